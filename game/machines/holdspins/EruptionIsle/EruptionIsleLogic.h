#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSlotDataSTO.h"

namespace Com::Velquor::Corvane::EruptionIsle {

// Keeps the meters of each bet.
class EruptionIsleBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The meters of the chosen bet. One that has never been played has every gem at its first number of free spins.
    Ptr<EruptionIsleProgressInfo> CurrentProgress() const;
};

// Shows the reels' wilds as those of the game's gem, and counts the wilds that it adds.
class EruptionIsleFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    SlotPayResults ProcessResult() override;

protected:
    void Replace(Shown& shown) const override;
    void PrintPayResultDetails(const SlotPayResult& payResult) const override;
};

}
