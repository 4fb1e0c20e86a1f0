#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveSlotDataSTO.h"

namespace Com::Velquor::Corvane::CaravanTrove {

// The logic of the base game. A free game is won by scatters or by a random feature. `OnFreeGameMatchTriggered` is only dispatched for
// scatters.
class CaravanTroveBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

protected:
    void DetectFreeSpins() override;
};

// The logic of the free game. Every wild shows an amount of coins. If the wild is part of a win, its amount is added to
// `CurrentTotalWildValue`. In the bonus game after the free game, each crystal ball pays this sum.
class CaravanTroveFreeGameLogicController : public BaseFreeGameLogicController {
public:
    struct CollectedWild {
        Cell cell;
        std::int64_t value;
    };

    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::int64_t CurrentTotalWildValue() const { return Data<CaravanTroveSlotDataSTO>()->TotalWildValue; }
    // The wilds that were part of the last spin's wins. Sorted by reel, and on a reel from the top.
    const List<CollectedWild>& LastSpinCollectedWilds() const { return lastSpinCollectedWilds; }
    std::int64_t LastSpinNewWildValue() const;

    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) override;
    SlotPayResults ProcessResult() override;

protected:
    void Replace(Shown& shown) const override;

private:
    std::int64_t GetWildValue(int reel, int stripIndex) const;

    List<List<std::int64_t>> wildValues;
    List<CollectedWild> lastSpinCollectedWilds;
};

// The bonus game, in which the wilds are golden crystal balls. At its end, each ball that has landed pays `TotalWildsValue`: the sum of all
// wild values that the free game has collected.
class CaravanTroveBonusGameLogicController : public BaseBonusGameLogicController {
public:
    using BaseBonusGameLogicController::BaseBonusGameLogicController;

    std::int64_t TotalWildsValue() const { return Data<CaravanTroveSlotDataSTO>()->TotalWildValue; }
    int TotalNumberOfGoldCrystals() const { return Data<CaravanTroveSlotDataSTO>()->TotalNumberOfGoldCrystals; }
    const List<Cell>& LastSpinCrystals() const { return lastSpinCrystals; }
    // The coins of the crystal balls, until the winnings include them: after the closing message, or at once in a battle.
    std::int64_t CrystalsReward() const;
    // Call this once the closing message has shown the coins of the crystal balls. From then on, they are part of the winnings.
    void CountCrystalsReward() { isCrystalsRewardCounted = true; }

    void NewGameReadyToStart() override;
    SlotPayResults ProcessResult() override;
    void GameEnded() override;

    // The next two functions leave out what the crystal balls pay, as the player learns of it only in the closing message.
    std::int64_t AccumulatedWinnings() const override;
    std::int64_t AllWinnings() const override;
    // How many crystal balls there were and what each has paid, "3 X 12500". Empty before the last bonus spin.
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
    WinTotals GetWinsForValidation() const override;

private:
    bool isCrystalsRewardCounted = false;
    List<Cell> lastSpinCrystals;
};

}
