#pragma once
#include "game/Corvane.h"

#include <cstdint>
#include <optional>

namespace Com::Velquor::Corvane {

// The coins that a first sign-in pays. Empty for a player who has so many that they would be no reason to sign in.
std::optional<std::int64_t> TemptingSignInBonus();

}
