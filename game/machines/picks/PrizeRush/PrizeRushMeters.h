#pragma once
#include "game/slots/jackpots/JackpotRow.h"

namespace Com::Velquor::Corvane::PrizeRush {

// The six meters, which count from the lowest jackpot. A won one is lit, called out, and says what it has paid.
class PrizeRushProgressivesValuesDisplayView : public JackpotRow {
public:
    // The first number in the third part of the id, less one: 2 for "PrizeRush_Pool_JP3". Negative when there is none.
    static int GetJackpotIndex(std::string_view progressiveId);

    void ToggleProgressivesBackgroundHighlighter(int meter);
    void ResetProgressivesBackgroundHighlighter() { EndWin(); }

    FIELDS(PrizeRushProgressivesValuesDisplayView, JackpotRow)
};

}
