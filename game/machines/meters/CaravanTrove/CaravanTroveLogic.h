#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveSlotDataSTO.h"

namespace Com::Velquor::Corvane::CaravanTrove {

// A random feature's free game counts as no free-game match.
class CaravanTroveBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

protected:
    void DetectFreeSpins() override;
};

// Every wild carries coins, and the total takes in those of the wilds that win.
class CaravanTroveFreeGameLogicController : public BaseFreeGameLogicController {
public:
    struct CollectedWild {
        Cell cell;
        std::int64_t value;
    };

    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::int64_t CurrentTotalWildValue() const { return currentTotalWildValue; }
    // Reel by reel, each from the top.
    const List<CollectedWild>& LastSpinCollectedWilds() const { return lastSpinCollectedWilds; }
    std::int64_t LastSpinNewWildValue() const;

    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override;
    void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) override;
    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) override;
    SlotPayResults ProcessResult() override;

protected:
    void Replace(Shown& shown) const override;

private:
    std::int64_t GetWildValue(int reel, int stripIndex) const;

    List<List<std::int64_t>> wildValues;
    std::int64_t currentTotalWildValue = 0;
    List<CollectedWild> lastSpinCollectedWilds;
};

// The wilds are crystal balls of gold. Each that lands pays the free game's total in the end, wherever it stands.
class CaravanTroveBonusGameLogicController : public BaseBonusGameLogicController {
public:
    using BaseBonusGameLogicController::BaseBonusGameLogicController;

    std::int64_t TotalWildsValue() const { return totalWildsValue; }
    int TotalNumberOfGoldCrystals() const { return totalNumberOfGoldCrystals; }
    const List<Cell>& LastSpinCrystals() const { return lastSpinCrystals; }
    // The crystal balls' pay, which waits for the outro. None in a battle, which may end without one: there it counts at once.
    std::int64_t CrystalsReward() const;
    // From now on it is won like the rest.
    void CountCrystalsReward() { isCrystalsRewardCounted = true; }

    void NewGameReadyToStart() override;
    void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) override;
    SlotPayResults ProcessResult() override;
    void GameEnded() override;

    // These two leave out the crystal balls' pay.
    std::int64_t AccumulatedWinnings() const override;
    std::int64_t AllWinnings() const override;
    // "3 X 12500" with the last spin.
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
    WinTotals GetWinsForValidation() const override;

private:
    std::int64_t totalWildsValue = 0;
    int totalNumberOfGoldCrystals = 0;
    bool isCrystalsRewardCounted = false;
    List<Cell> lastSpinCrystals;
};

}
