#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Corvane {

ENUM(CardSuitEnum, None, Clubs, Diamonds, Hearts, Spades)
// No deck has a card of the rank `One`.
ENUM(CardRankEnum, None, One, Two, Three, Four, Five, Six, Seven, Eight, Nine, Ten, Jack, Queen, King, Ace)
ENUM(CardStateEnum, None, FaceDown, FaceUp)

}
