#pragma once
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/features/battles/BattlesContract.h"

namespace Com::Velquor::Corvane {

class BaseGameLogicController : public BaseSlotsLogicController {
public:
    using BaseSlotsLogicController::BaseSlotsLogicController;

    // Called with the server's record when a game is started or resumed.
    virtual void OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData);
    // Called when the free game that the last reply has won is over.
    virtual void OnBackToStandardGame();
    // How many free spins the last reply has won. 0 once they are played.
    int FreeSpinsToCome() const;
    // Called when a free game has ended. Until the next spin, `NewestReply` then returns the free game's last reply.
    void TakeMetersFrom(const BaseSlotsLogicController& feature) { newestReply = feature.CurrentSpinData(); }
    Ptr<const BaseSlotDataSTO> NewestReply() const override { return newestReply ? newestReply : CurrentSpinData(); }
    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) override;

    bool IsFreeOfCharge() const override { return Run().left > 0; }

protected:
    void CountBattleSpin(IBattles& battle) override;
    void DetectFreeSpins() override;

private:
    bool isFreeGameOver = false;
    Ptr<const BaseSlotDataSTO> newestReply; // the last reply of a free game that is over; null from the next spin on
};

// The logic of the free spins. Until the reply to the first of them, it has the record and the winnings of the spin that has won them. If
// that was a respin, the winnings are 0, as the player has already seen the total of the respins.
class BaseFreeGameLogicController : public BaseSlotsLogicController {
public:
    BaseFreeGameLogicController(Ref<IBaseGameLogicController> baseGameLogicController, std::string_view slotsConfigId, bool deductBet,
                                bool storesRewards, std::int64_t startingMultiplier, std::int64_t minBet)
        : BaseSlotsLogicController(slotsConfigId, deductBet, storesRewards, startingMultiplier, minBet),
          baseGameLogicController(std::move(baseGameLogicController)) {}

    const Ref<IBaseGameLogicController>& BaseGameLogicController() const { return baseGameLogicController; }
    // How many free spins have started: 0 before the first one, and 1 from its start on.
    int CurrentNumberOfSpins() const { return currentNumberOfSpins; }
    int TotalNumberOfFreeSpins() const { return totalNumberOfFreeSpins; }
    bool IsFirstSpin() const { return CurrentNumberOfSpins() == 0; }
    virtual bool IsLastSpin() const;
    bool IsCurrentSpinGreaterThanTotalSpins() const { return currentNumberOfSpins >= totalNumberOfFreeSpins; }
    // Whether the next spin uses up one of the free spins. A respin doesn't.
    virtual bool CountsAsFreeSpin() const { return Run().left < 1; }
    std::int64_t AccumulatedWinnings() const override;

    virtual void NewGameReadyToStart(std::int64_t playerBetMultiplier);
    void RequestSpin() override;
    virtual void GameEnded();
    virtual void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto);

protected:
    void CountBattleSpin(IBattles& battle) override;
    void DetectFreeSpins() override;

    int currentNumberOfSpins = 0, totalNumberOfFreeSpins = 0;
    // What AccumulatedWinnings returns while the free game and the base game have the same record: before the reply to the first free spin,
    // the winnings of the base game; after the last one, the total of the free game.
    std::int64_t wonBefore = 0;

private:
    Ref<IBaseGameLogicController> baseGameLogicController;
};

// The logic of the bonus spins, which follow the free game on some machines. In them, a symbol is also wild after `Convert` was called for
// it.
class BaseBonusGameLogicController : public BaseSlotsLogicController {
public:
    BaseBonusGameLogicController(Ref<BaseFreeGameLogicController> freeGameLogicController, std::string_view slotsConfigId, bool deductBet,
                                 bool storesRewards, std::int64_t startingMultiplier, std::int64_t minBet)
        : BaseSlotsLogicController(slotsConfigId, deductBet, storesRewards, startingMultiplier, minBet),
          freeGameLogicController(std::move(freeGameLogicController)) {}

    const Ref<BaseFreeGameLogicController>& FreeGameLogicController() const { return freeGameLogicController; }
    int CurrentNumberOfSpins() const { return currentNumberOfSpins; }
    int TotalNumberOfBonusSpins() const { return totalNumberOfBonusSpins; }
    bool IsFirstSpin() const { return currentNumberOfSpins == 0; }
    virtual bool IsLastSpin() const;

    virtual void NewGameReadyToStart();
    void RequestSpin() override;
    virtual void GameEnded();
    virtual void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto);

    bool IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int col, int row) const override;

protected:
    void CountBattleSpin(IBattles& battle) override;
    void DetectFreeSpins() override;

    int currentNumberOfSpins = 0, totalNumberOfBonusSpins = 0;

private:
    Ref<BaseFreeGameLogicController> freeGameLogicController;
};

}
