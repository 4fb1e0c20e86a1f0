#pragma once

namespace Com::Velquor::Pelmont {

// The start of the game that sends a request, and the few before it on that device, the latest first. What one of those had still on its
// way counts no more: the player would find his coins changed by a spin that he never saw.
inline constexpr const char* GameStartsHeader = "X-Game-Starts";

}
