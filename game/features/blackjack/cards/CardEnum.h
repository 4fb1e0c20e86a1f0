#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Corvane {

ENUM(CardSuitEnum, None, Clubs, Diamonds, Hearts, Spades)
// `One` is no card. It is there so that the number of each rank from `Two` to `Ten` is what the card counts.
ENUM(CardRankEnum, None, One, Two, Three, Four, Five, Six, Seven, Eight, Nine, Ten, Jack, Queen, King, Ace)
ENUM(CardStateEnum, None, FaceDown, FaceUp)

}
