#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(CasinoGameFamilyEnum, None, Slots, Blackjack)

// Where the player opened a game from.
ENUM(CasinoGameLoadSource, None, HighRollerRoom, All, Favorite, Popular, Quest, Competitive, Category, Journey)

}
