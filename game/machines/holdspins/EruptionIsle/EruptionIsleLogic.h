#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSlotDataSTO.h"

namespace Com::Velquor::Corvane::EruptionIsle {

// The logic of the base game, with the gem meters of each bet.
class EruptionIsleBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The meters of the chosen bet. If it has never been played, each gem has its initial number of free spins.
    Ptr<EruptionIsleProgressInfo> CurrentProgress() const;
};

// The logic of the free game. It shows the wilds on the reels as those of the free game's gem, and also counts the wilds that this gem
// adds.
class EruptionIsleFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    SlotPayResults ProcessResult() override;

protected:
    void Replace(Shown& shown) const override;
    void PrintPayResultDetails(const SlotPayResult& payResult) const override;
};

}
