#pragma once
#include "game/features/bingo/BingoRecords.h"

// What the device keeps of each player's bingo: the last running card, for the window to show once its round is over, and the numbers that
// he has watched being called. What is missing reads as empty.
namespace Com::Velquor::Corvane::BingoCachingManager {

// The kept card has only its cells, dropped numbers, hits, type and spend threshold.
BingoCardTO Card();
void SetCard(const BingoCardTO& card);

std::string SeenDroppedNumbers();
void SetSeenDroppedNumbers(std::string_view numbers);

}
