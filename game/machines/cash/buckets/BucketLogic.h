#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/cash/buckets/BucketRecords.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane {

// What the reels hold: in the free game all that has landed in it, else what is kept for the bet. A reel without an entry is empty.
class BucketReels {
public:
    explicit BucketReels(const ISlotsLogicController& logic);

    const BucketReel& operator[](int col) const;
    // The value in that cell; empty where the strip shows.
    Ptr<BucketValue> At(Cell cell) const;
    bool IsFull(int col) const { return (*this)[col].TransferSymbolsList.Count() >= logic.NumberOfRowsInReel(col); }
    bool AreAllFull() const;
    // The value in that cell, times the reel's multiplier, which spares jackpots.
    std::int64_t WorthOf(Cell cell) const;
    // How many times the reel pays each of its values; 1 without a multiplier.
    std::int64_t FactorOf(int col) const;
    // For analytics: for each reel the sum of its plain values, and 0 for one that pays nothing yet.
    std::string Sums(bool onlyOfFullReels) const;

private:
    const ISlotsLogicController& logic;
    List<Ptr<BucketReel>> reels;
};

// A value takes the place of what the strip has behind it, for wins and scatters alike.
template <class Mode> class BucketLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && BucketReels(*this).At({shown.Col(), shown.Row()})) shown.As(this->OwnSetting("LightningSymbolId"));
    }
};

// Tells analytics the worth of its full reels.
class BucketBaseLogic : public BucketLogic<BaseGameLogicController> {
public:
    using BucketLogic::BucketLogic;
    std::string ExtraAnalyticsParam() const override;
};

// Its game ends early when every reel is full.
class BucketFreeLogic : public BucketLogic<BaseFreeGameLogicController> {
public:
    using BucketLogic::BucketLogic;
    bool IsLastSpin() const override { return BucketReels(*this).AreAllFull() || BucketLogic::IsLastSpin(); }
    std::string ExtraAnalyticsParam() const override;

protected:
    // In the free game the money covers the strip's symbols, but takes no scatter away.
    void Replace(Shown& shown) const override {
        if (!shown.IsForScatters()) BucketLogic::Replace(shown);
    }
};

}
