#pragma once

namespace Com::Velquor::Pelmont {

// The HTTP header that tells the backend which run of the game has sent a request. It lists the id of this run, and those of the few runs
// before it on the same device, latest first. If a request of an earlier run arrives late, the backend then refuses it. Otherwise a spin
// that the player never saw could change his coins.
inline constexpr const char* GameLaunchesHeader = "X-Game-Launches";

}
