#pragma once
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane {

// The jackpot meters of a machine. Each has a number, its slot: 0 is the highest jackpot. One of the meters can light up, through a bool of
// its animator, and all can be frozen at earlier amounts.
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

    // Lights the meter of the jackpot that the spin has won, and shows the amount won on it until EndWin.
    void ShowWin();
    void ShowWinOn(int slot);
    void EndWin();

private:
    int litSlot = -1;

    std::string litParameter = "IsActive";
    // Whether the row calls ShowWin by itself when a spin wins a jackpot, and EndWin at the next spin or change of bet.
    bool showsWins = false;

    FIELDS(JackpotRow, ProgressivesValuesDisplayView, litParameter, showsWins)
};

}
