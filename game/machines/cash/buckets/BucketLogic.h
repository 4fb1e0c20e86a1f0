#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/cash/buckets/BucketRecords.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane {

// The money symbols that stay on the reels: in the free game all that have landed so far, in the base game those of the present bet.
class BucketReels {
public:
    explicit BucketReels(const BaseSlotsLogicController& logic);

    const BucketReel& operator[](int col) const;
    // The money symbol that stays in that cell; empty if there is none.
    Ptr<BucketValue> At(Cell cell) const;
    bool IsFull(int col) const { return (*this)[col].TransferSymbolsList.Count() >= logic.NumberOfRowsInReel(col); }
    bool AreAllFull() const;
    // What the money in that cell pays: its value times the reel's multiplier, or for a jackpot just the value.
    std::int64_t WorthOf(Cell cell) const;
    // By how much the reel multiplies its values; 1 without a multiplier.
    std::int64_t FactorOf(int col) const;
    // The sum of each reel's values for analytics, without the reel's multiplier. `onlyOfFullReels` writes 0 for reels that aren't full.
    std::string Sums(bool onlyOfFullReels) const;

private:
    const BaseSlotsLogicController& logic;
    List<Ptr<BucketReel>> reels;
};

// A logic for machines whose reels hold money symbols. Where one is held, it counts for wins and scatters, and the symbol under it doesn't.
template <class Mode> class BucketLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && BucketReels(*this).At({shown.Col(), shown.Row()})) shown.As(this->OwnSetting("LightningSymbolId"));
    }
};

// The logic of the base game. After each spin, it tells analytics what the money symbols of each full reel are worth together.
class BucketBaseLogic : public BucketLogic<BaseGameLogicController> {
public:
    using BucketLogic::BucketLogic;
    std::string ExtraAnalyticsParam() const override;
};

// The logic of the free game, which ends early if every reel is full.
class BucketFreeLogic : public BucketLogic<BaseFreeGameLogicController> {
public:
    using BucketLogic::BucketLogic;
    bool IsLastSpin() const override { return BucketReels(*this).AreAllFull() || BucketLogic::IsLastSpin(); }
    std::string ExtraAnalyticsParam() const override;

protected:
    // In the free game, held money stays until the end, and would hide more and more scatters. So a scatter under it still counts.
    void Replace(Shown& shown) const override {
        if (!shown.IsForScatters()) BucketLogic::Replace(shown);
    }
};

}
