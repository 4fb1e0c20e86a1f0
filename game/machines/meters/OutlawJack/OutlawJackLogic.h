#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/OutlawJack/OutlawJackSlotDataSTO.h"

namespace Com::Velquor::Corvane::OutlawJack {

// Keeps the strongboxes of the chosen bet as the player sees them: a reply changes them only once its reels have stopped.
class OutlawJackBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    const OutlawJackExpansionStateEntry& CurrentState() const { return *currentState; }
    void RefreshCurrentState();
    void ClearState() { currentState = Create<OutlawJackExpansionStateEntry>(); }

    // In the base game, only hyper spins play with the cells whose strongbox is blown.
    bool AreBlownCellsOpen() const;
    bool IsLockedSymbol(Cell cell) const;

    void OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) override;
    void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) override;
    SlotPayResults ProcessResult() override;
    std::string ExtraAnalyticsParam() const override;

protected:
    // A scatter under a strongbox doesn't count.
    void Replace(Shown& shown) const override;

private:
    Ptr<OutlawJackExpansionStateEntry> currentState = Create<OutlawJackExpansionStateEntry>();
};

}
