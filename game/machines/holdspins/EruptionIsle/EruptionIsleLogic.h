#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSlotDataSTO.h"

namespace Com::Velquor::Corvane::EruptionIsle {

// The logic of the base game, with the gem meters of each bet.
class EruptionIsleBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The number of free spins that the player has collected for each of the four gems at the chosen bet. At a bet that he has never
    // played, it is the initial number.
    Ptr<EruptionIsleProgressInfo> CurrentProgress() const;
};

// The logic of the free game, which the player has won with one of four gems. The gem decides how the wilds look, and may add wilds to the
// reels.
class EruptionIsleFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    SlotPayResults ProcessResult() override;

protected:
    void Replace(Shown& shown) const override;
    void PrintPayResultDetails(const SlotPayResult& payResult) const override;
};

}
