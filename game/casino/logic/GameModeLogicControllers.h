#pragma once
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/features/battles/BattlesContract.h"

namespace Com::Velquor::Corvane {

// The logic of a machine's standard game.
class BaseGameLogicController : public BaseSlotsLogicController {
public:
    using BaseSlotsLogicController::BaseSlotsLogicController;

    // Called with the record of a new or resumed game.
    virtual void OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData);
    // After the free game that the last reply has won.
    virtual void OnBackToStandardGame();
    // The free spins that the last reply has won, until they are played.
    int FreeSpinsToCome() const;
    // The free game's last reply knows the player's meters better than the one that has won the free game.
    void TakeMetersFrom(const BaseSlotsLogicController& feature) { newestReply = feature.CurrentSpinData(); }
    Ptr<const BaseSlotDataSTO> NewestReply() const override { return newestReply ? newestReply : CurrentSpinData(); }
    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) override;

    bool IsFreeOfCharge() const override { return Run().left > 0; }
    // What the earlier spins of its run have won.
    std::int64_t PreviousSpinAccumulatedWinnings() const override {
        return Run().hasBegun ? AccumulatedWinnings() - CurrentSpinData()->WinningsWithMystery() : 0;
    }

protected:
    void CountBattleSpin(IBattles& battle) override;
    void DetectFreeSpins() override;

private:
    bool isFreeGameOver = false;
    Ptr<const BaseSlotDataSTO> newestReply; // empty when it is the current one
};

// The logic of the free spins. Until its first reply it holds the record of the spin that triggered them. After a run of respins they count
// from 0, as the run's sum has been shown.
class BaseFreeGameLogicController : public BaseSlotsLogicController {
public:
    BaseFreeGameLogicController(Ref<IBaseGameLogicController> baseGameLogicController, std::string_view slotsConfigId, bool deductBet,
                                bool storesRewards, std::int64_t startingMultiplier, std::int64_t minBet)
        : BaseSlotsLogicController(slotsConfigId, deductBet, storesRewards, startingMultiplier, minBet),
          baseGameLogicController(std::move(baseGameLogicController)) {}

    const Ref<IBaseGameLogicController>& BaseGameLogicController() const { return baseGameLogicController; }
    // Includes the spin under way.
    int CurrentNumberOfSpins() const { return currentNumberOfSpins; }
    int TotalNumberOfFreeSpins() const { return totalNumberOfFreeSpins; }
    bool IsFirstSpin() const { return CurrentNumberOfSpins() == 0; }
    virtual bool IsLastSpin() const;
    bool IsCurrentSpinGreaterThanTotalSpins() const { return currentNumberOfSpins >= totalNumberOfFreeSpins; }
    // False while the current reply asks for a respin, which uses up no free spin.
    virtual bool CountsAsFreeSpin() const { return Run().left < 1; }
    std::int64_t AccumulatedWinnings() const override;
    std::int64_t PreviousSpinAccumulatedWinnings() const override { return previousSpinAccumulatedWinnings; }

    virtual void NewGameReadyToStart(std::int64_t playerBetMultiplier);
    void RequestSpin() override;
    virtual void GameEnded();
    virtual void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto);

protected:
    void CountBattleSpin(IBattles& battle) override;
    void DetectFreeSpins() override;

    int currentNumberOfSpins = 0, totalNumberOfFreeSpins = 0;
    std::int64_t previousSpinAccumulatedWinnings = 0;

private:
    Ref<IBaseGameLogicController> baseGameLogicController;
};

// The logic of the bonus spins that follow the free game on some machines; its converted symbols are wild.
class BaseBonusGameLogicController : public BaseSlotsLogicController {
public:
    BaseBonusGameLogicController(Ref<IFreeGameLogicController> freeGameLogicController, std::string_view slotsConfigId, bool deductBet,
                                 bool storesRewards, std::int64_t startingMultiplier, std::int64_t minBet)
        : BaseSlotsLogicController(slotsConfigId, deductBet, storesRewards, startingMultiplier, minBet),
          freeGameLogicController(std::move(freeGameLogicController)) {}

    const Ref<IFreeGameLogicController>& FreeGameLogicController() const { return freeGameLogicController; }
    int CurrentNumberOfSpins() const { return currentNumberOfSpins; }
    int TotalNumberOfBonusSpins() const { return totalNumberOfBonusSpins; }
    bool IsFirstSpin() const { return currentNumberOfSpins == 0; }
    virtual bool IsLastSpin() const;

    virtual void NewGameReadyToStart();
    void RequestSpin() override;
    virtual void GameEnded();
    virtual void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto);

    bool IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int col, int row) const override;
    bool IsMatchingSymbol(const Ptr<SlotSymbolVO>& symbol1, const Ptr<SlotSymbolVO>& symbol2, int col, int row) const override;

protected:
    void CountBattleSpin(IBattles& battle) override;
    void DetectFreeSpins() override;

    int currentNumberOfSpins = 0, totalNumberOfBonusSpins = 0;

private:
    Ref<IFreeGameLogicController> freeGameLogicController;
};

}
