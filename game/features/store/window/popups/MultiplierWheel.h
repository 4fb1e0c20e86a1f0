#pragma once
#include "framework/ui/wheel/Wheel.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

// A wedge of the wheel that multiplies a purchase's coins. It shows its multiplier, or a sign if it is the jackpot.
class MultiplierWedge : public WheelWedge {
public:
    void Populate(const MultiplierWedgeVO& row);
    void Pop();

private:
    Ref<SceneObject> jackpotMarker;

    FIELDS(MultiplierWedge, WheelWedge, jackpotMarker)
};

// A wheel that multiplies the coins of a purchase. It also shows the coins times the multiplier that is under the pointer, and a button to
// collect them.
class MultiplierWheel : public BaseViewComponent {
public:
    enum class Kind { Upsell, FirstPurchase };
    using Row = Ptr<MultiplierWedgeVO>;

    void Populate(Kind kind, std::int64_t baseAmount, Delegate<void()> onCollect);
    const List<Row>& Rows() const { return rows; }

    void Idle();
    void SpinTo(const Row& won);
    // Ends the spin at once. Does nothing if the wheel isn't spinning.
    void AnimationComplete();
    // Reports to analytics that the player has collected the coins of an upsell. There is no such event for a first purchase.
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
