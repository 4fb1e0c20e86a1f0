#pragma once
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane {

// The meters of a machine whose feature plays for its jackpots: one of them can light up, and all can stand still at amounts of the past.
// Amounts go by slot, the highest jackpot first. A meter lights through a bool of its own animator.
class JackpotRow : public ProgressivesValuesDisplayView {
public:
    void Populate(const JackpotDisplayOptions& options) override;

    // What the jackpots are worth now. Asked as a spin starts, they still hold what that spin may win.
    List<std::int64_t> Values() const;
    // The meters keep these values until SetIsUpdateStopped(false). With another number of them it logs, and keeps its texts.
    void FreezeAt(const List<std::int64_t>& values);

    // Lights only this meter; none for a slot or a jackpot that the row doesn't have.
    void LightUp(int slot);
    void LightUp(JackpotTypeEnum type) { LightUp(SlotOf(type)); }
    void LightsOff() { LightUp(-1); }
    int LitSlot() const { return litSlot; }

    // Until EndWin, the meter of the jackpot that the spin has won is lit and says what it has paid.
    void ShowWin();
    void ShowWinOn(int slot);
    void EndWin();

protected:
    void OnComponentDestroyed() override;

private:
    int litSlot = -1;

    std::string litParameter = "IsActive";
    // Shows a win by itself, from the stop of its spin to the next spin, purchase or change of bet.
    bool showsWins = false;

    FIELDS(JackpotRow, ProgressivesValuesDisplayView, litParameter, showsWins)
};

}
