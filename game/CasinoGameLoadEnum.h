#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(CasinoGameFamilyEnum, None, Slots, Blackjack)

// From where the player has opened a game.
ENUM(CasinoGameLoadSource, None, HighRollerRoom, All, Favorite, Popular, Quest, Competitive, Category, Journey)

}
