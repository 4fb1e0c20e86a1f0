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

// The logic of the free game. The player wins it for one of four gems, and the wilds look different for each gem. Wilds that the gem has
// added to the reels count, too.
class EruptionIsleFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    SlotPayResults ProcessResult() override;

protected:
    void Replace(Shown& shown) const override;
    void PrintPayResultDetails(const SlotPayResult& payResult) const override;
};

}
