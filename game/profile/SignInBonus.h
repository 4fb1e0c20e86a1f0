#pragma once
#include "game/Corvane.h"

#include <cstdint>
#include <optional>

namespace Com::Velquor::Corvane {

// The coins that a player gets for signing in the first time. Empty if he has so many coins that these wouldn't tempt him.
std::optional<std::int64_t> TemptingSignInBonus();

}
