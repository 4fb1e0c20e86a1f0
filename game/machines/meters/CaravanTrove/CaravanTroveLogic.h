#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveSlotDataSTO.h"

namespace Com::Velquor::Corvane::CaravanTrove {

// Looks for free spins among the symbols only if these have won them (`WonFreeGame`), and not if a random feature has.
class CaravanTroveBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

protected:
    void DetectFreeSpins() override;
};

// Every wild shows an amount of coins. The amounts of the wilds that are part of a win add up to `CurrentTotalWildValue`.
class CaravanTroveFreeGameLogicController : public BaseFreeGameLogicController {
public:
    struct CollectedWild {
        Cell cell;
        std::int64_t value;
    };

    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::int64_t CurrentTotalWildValue() const { return currentTotalWildValue; }
    // Sorted by reel, and on a reel from the top.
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

// The wilds are golden crystal balls. For each one that has landed, the end of the bonus game pays the free game's total of wild values.
class CaravanTroveBonusGameLogicController : public BaseBonusGameLogicController {
public:
    using BaseBonusGameLogicController::BaseBonusGameLogicController;

    std::int64_t TotalWildsValue() const { return totalWildsValue; }
    int TotalNumberOfGoldCrystals() const { return totalNumberOfGoldCrystals; }
    const List<Cell>& LastSpinCrystals() const { return lastSpinCrystals; }
    // What the crystal balls pay, until the closing message has told it. 0 in a battle, which may end without that message: there the pay
    // counts at once.
    std::int64_t CrystalsReward() const;
    // Called once the closing message has told the crystal balls' pay, which then counts as won.
    void CountCrystalsReward() { isCrystalsRewardCounted = true; }

    void NewGameReadyToStart() override;
    void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) override;
    SlotPayResults ProcessResult() override;
    void GameEnded() override;

    // `AccumulatedWinnings` and `AllWinnings` leave out `CrystalsReward()`.
    std::int64_t AccumulatedWinnings() const override;
    std::int64_t AllWinnings() const override;
    // How many crystal balls there were and what each has paid, "3 X 12500". Empty before the last bonus spin.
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
