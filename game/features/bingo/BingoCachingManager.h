#pragma once
#include "game/features/bingo/BingoRecords.h"

// What the device stores of each player's bingo: the card, which the window shows after its round is over, and the numbers whose balls he
// has already seen. A value that was never stored reads as empty.
namespace Com::Velquor::Corvane::BingoCachingManager {

// Returns the stored card. Only its cells, dropped numbers, hits, type and spend threshold are stored, so its other members are empty.
BingoCardTO Card();
void SetCard(const BingoCardTO& card);

std::string SeenDroppedNumbers();
void SetSeenDroppedNumbers(std::string_view numbers);

}
