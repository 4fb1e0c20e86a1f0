#pragma once
#include "game/slots/jackpots/JackpotRow.h"

namespace Com::Velquor::Corvane::PrizeRush {

// The six jackpot meters. Number 0 is the lowest jackpot. One that was won is lit and called out, and shows what was paid.
class PrizeRushProgressivesValuesDisplayView : public JackpotRow {
public:
    // The number of the meter for this id: 2 for "PrizeRush_Pool_JP3". Negative if the id has no number in its third part.
    static int GetJackpotIndex(std::string_view progressiveId);

    void ToggleProgressivesBackgroundHighlighter(int meter);
    void ResetProgressivesBackgroundHighlighter() { EndWin(); }

    FIELDS(PrizeRushProgressivesValuesDisplayView, JackpotRow)
};

}
