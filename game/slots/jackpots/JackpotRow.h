#pragma once
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane {

// The jackpot meters of a machine. Each has a number, its slot: 0 is the highest jackpot. One of the meters can light up, through a bool of
// its animator, and all can be frozen at earlier amounts. The meter of a won jackpot is lit as long as it shows what was paid.
class JackpotRow : public ProgressivesValuesDisplayView {
public:
    void Populate(const JackpotDisplayOptions& options) override;

    // What each jackpot of the row is worth now, in the order of its meters. Call it as a spin starts to know what that spin may win.
    List<std::int64_t> Values() const;
    // Shows these values, one for each meter, until SetIsUpdateStopped(false).
    void FreezeAt(const List<std::int64_t>& values);

    // Lights the meter of this jackpot and no other. If the row has no such meter, none is lit.
    void LightUp(int slot);
    void LightUp(JackpotTypeEnum type) { LightUp(SlotOf(type)); }
    void LightsOff() { LightUp(-1); }
    int LitSlot() const { return litSlot; }

    void ShowWin() override;
    void EndWin() override;

private:
    int litSlot = -1;

    // Whether a won jackpot lights up only at its celebration, as a feature has to reveal it first. Otherwise it does so as the reels stop.
    bool waitsForCelebration = false;

    FIELDS(JackpotRow, ProgressivesValuesDisplayView, waitsForCelebration)
};

}
