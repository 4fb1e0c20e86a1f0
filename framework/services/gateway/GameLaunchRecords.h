#pragma once

namespace Com::Velquor::Pelmont {

// The ids of the game's launch that sends a request and of the few before it on that device, the latest first. A request that an earlier
// launch still had on its way counts no more: the player would find his coins changed by a spin that he never saw.
inline constexpr const char* GameLaunchesHeader = "X-Game-Launches";

}
