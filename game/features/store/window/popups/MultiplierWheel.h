#pragma once
#include "framework/ui/wheel/Wheel.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

// A wedge that shows its multiplier, or that it is the jackpot.
class MultiplierWedge : public WheelWedge {
public:
    void Populate(const MultiplierWedgeVO& row);
    void Pop();

private:
    Ref<SceneObject> jackpotMarker;

    FIELDS(MultiplierWedge, WheelWedge, jackpotMarker)
};

// The wheel that multiplies a purchase, with the sum under its pointer and the collect button. It stands beside the view of each of the
// three popups that have one.
class MultiplierWheel : public BaseViewComponent {
public:
    enum class Kind { Upsell, FirstPurchase };
    using Row = Ptr<MultiplierWedgeVO>;

    void Populate(Kind kind, std::int64_t baseAmount, Delegate<void()> onCollect);
    const List<Row>& Rows() const { return rows; }

    void Idle();
    void SpinTo(const Row& won);
    // Ends a spin at once. Does nothing if the wheel isn't spinning.
    void AnimationComplete();
    // Records the analytics event of the two upsell wheels.
    void RecordCollection(const StoreProductVO& product) const;

protected:
    void OnDisable() override;

private:
    std::int64_t WinOf(const MultiplierWedgeVO& row) const { return Saturate::Multiply(baseAmount, std::int64_t(row.Multiplier)); }
    std::string AppearSoundId() const;
    void ShowStage(bool hasSpun);
    void OnWedgePassed(int place);
    void PopResult();

    Kind kind = Kind::Upsell;
    std::int64_t baseAmount = 0;
    List<Row> rows;
    Row result;
    bool isSpinning = false;

    Ref<Wheel> wheel;
    List<Color> wedgeColors;
    Color jackpotColor;
    Ref<SceneObject> jackpotTransform, rewardPopEffect;
    Ref<Label> totalText, multiplierText;
    List<Ref<Label>> jackpotTexts;
    Ref<Button> collectButton;
    List<Ref<Animator>> resultPopAnimators;
    Ref<Animator> jackpotAnimator;
    List<Ref<SceneObject>> visiblePreSpin, visiblePostSpin;

    FIELDS(MultiplierWheel, BaseViewComponent, wheel, wedgeColors, jackpotColor, jackpotTransform, rewardPopEffect, totalText,
           multiplierText, jackpotTexts, collectButton, resultPopAnimators, jackpotAnimator, visiblePreSpin, visiblePostSpin)
};

}
