#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleMeters.h"
#include "game/machines/kit/band/BandWheelView.h"

namespace Com::Velquor::Corvane::PalmIsle {

// A multiplier for the cash that was won, or the respins that one of the meters has gathered.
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

// Turns with the collected cash beside it, which a multiplier takes and counts up on its wedge.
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
