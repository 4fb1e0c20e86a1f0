#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/OutlawJack/OutlawJackSlotDataSTO.h"

namespace Com::Velquor::Corvane::OutlawJack {

// The logic of the base game. Strongboxes cover its upper rows until dynamite blows them open, and each bet has its own. If a spin changes
// them, that takes effect only once the reels have stopped.
class OutlawJackBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    const OutlawJackExpansionStateEntry& CurrentState() const { return *currentState; }
    void RefreshCurrentState();
    void ClearState() { currentState = Create<OutlawJackExpansionStateEntry>(); }

    // Whether the cells behind opened strongboxes take part in the spin. In the base game they do so only in "hyper spins", which are free.
    bool AreBlownCellsOpen() const;
    bool IsLockedSymbol(Cell cell) const;

    void OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) override;
    void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) override;
    SlotPayResults ProcessResult() override;
    std::string ExtraAnalyticsParam() const override;

protected:
    // Scatters under a strongbox don't count.
    void Replace(Shown& shown) const override;

private:
    Ptr<OutlawJackExpansionStateEntry> currentState = Create<OutlawJackExpansionStateEntry>();
};

}
