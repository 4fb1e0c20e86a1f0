#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleMeters.h"
#include "game/machines/kit/band/BandWheelView.h"

namespace Com::Velquor::Corvane::PalmIsle {

// A wedge of the wheel. It wins either the coins of the collected orbs, multiplied, or as many cash spins (respins) as one of the machine's
// meters shows.
class PalmIsleWheelWedgeView : public BandWedgeView {
public:
    void ShowRow(const PalmIsleWheelInfoVO& row, const PalmIsleCashSpinsStateEntry& meters);
    void OnWin() override;
    const Ref<Label>& CashMultiplierText() const { return cashMultiplierText; }

private:
    Ref<SkeletonAnimationControllerComponent> cashMultiplierTile, cashSpinsTile;
    Ref<Label> cashMultiplierText, cashSpinsNumberText;

    FIELDS(PalmIsleWheelWedgeView, BandWedgeView, cashMultiplierTile, cashSpinsTile, cashMultiplierText, cashSpinsNumberText)
};

// The wheel, with the sum of the collected orbs beside it. If a multiplier is won, its wedge counts up to the multiplied sum.
class PalmIsleWheelView : public BandWheelView {
public:
    void StartSequence(const PalmIsleSlotDataSTO& data, std::int64_t collected, Delegate<void()> leaves, Delegate<void()> done);

protected:
    int WedgeCount() const override { return 18; }
    void ShowRow(const Ref<BandWedgeView>& wedge, int index) override;
    void ShowPrize(Delegate<void()> done) override;

private:
    PalmIsleCashSpinsStateEntry meters;
    std::int64_t prize = 0;
    Counter prizeCount;

    Ref<PalmIsleOrbMeterView> orbMeterView;

    FIELDS(PalmIsleWheelView, BandWheelView, orbMeterView)
};

}
