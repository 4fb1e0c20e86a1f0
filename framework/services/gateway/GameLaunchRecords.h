#pragma once

namespace Com::Velquor::Pelmont {

// The header with the id of the game launch that sends a request, and those of the few launches before it on the device, latest first. The
// backend refuses late requests of the earlier launches: the player would find his coins changed by a spin that he never saw.
inline constexpr const char* GameLaunchesHeader = "X-Game-Launches";

}
