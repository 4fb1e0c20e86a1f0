#pragma once
#include "game/slots/jackpots/JackpotRow.h"

namespace Com::Velquor::Corvane::PrizeRush {

// The six jackpot meters, of which number 0 is the lowest. A meter that has won lights up and shows how much was paid.
class PrizeRushProgressivesValuesDisplayView : public JackpotRow {
public:
    // The meter's number for a jackpot's id: 2 for "PrizeRush_Pool_JP3". Negative if the id's third part has no number.
    static int GetJackpotIndex(std::string_view progressiveId);

    // Plays the sounds of this meter's jackpot.
    void PlayWinSounds(int meter) const;

    FIELDS(PrizeRushProgressivesValuesDisplayView, JackpotRow)
};

}
