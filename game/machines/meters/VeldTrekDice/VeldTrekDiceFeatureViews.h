#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceWedges.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane::VeldTrekDice {

// A feature wheel and a strip of its wedges. The game doesn't use them: the machine has no such wheel.

using Wedges = List<Ptr<VeldTrekDiceWedgesInfoVO>>;

// The labels on a wedge of the feature wheel: one for each kind of prize.
class WedgeLabels : public BaseViewComponent {
protected:
    Ref<SceneObject> cashpotTextParent, creditTextParent, freeSpinTextParent;
    Ref<Label> cashpotText, creditText, freeSpinText;

    FIELDS(WedgeLabels, BaseViewComponent, cashpotTextParent, creditTextParent, freeSpinTextParent, cashpotText, creditText, freeSpinText)
};

class VeldTrekDiceFeatureMeterView;

// A wedge on the moving strip, `VeldTrekDiceFeatureMeterView`. It scrolls down, and then comes back on top as the next wedge.
class VeldTrekDiceFeatureMeterWedgeView : public WedgeLabels {
public:
    void Populate(Ptr<VeldTrekDiceWedgesInfoVO> wedge, Ref<VeldTrekDiceFeatureMeterView> strip);
    Ptr<VeldTrekDiceWedgesInfoVO> CurrentWedgeInfo() const { return currentWedgeInfo; }

private:
    void AnimateMeterWedge(float seconds);
    void ResetWedgePosition();

    Ptr<VeldTrekDiceWedgesInfoVO> currentWedgeInfo;
    Ref<VeldTrekDiceFeatureMeterView> meterView;

    float initSpeed = 2; // how many seconds a wedge takes from `topY` down to `bottomY`
    float coFactor = 1;  // the share of `initSpeed` for a wedge's first way down, which starts below `topY`
    float topY = -266.95f, bottomY = -506;

    FIELDS(VeldTrekDiceFeatureMeterWedgeView, WedgeLabels, initSpeed, coFactor, topY, bottomY)
};

// A strip on which all wedges of the feature wheel scroll past, or only those from `wedgeMinIndex` to `wedgeMaxIndex`.
class VeldTrekDiceFeatureMeterView : public BaseViewComponent {
public:
    void Populate();
    Ptr<VeldTrekDiceWedgesInfoVO> GetWedgeInfo();

private:
    Wedges allWedges;
    int currentWedgeIndex = -1;

    int wedgeMinIndex = 0, wedgeMaxIndex = 0;
    List<Ref<VeldTrekDiceFeatureMeterWedgeView>> meterWheelWedges;

    FIELDS(VeldTrekDiceFeatureMeterView, BaseViewComponent, wedgeMinIndex, wedgeMaxIndex, meterWheelWedges)
};

// A wedge of the feature wheel. It shows only the label for its kind of prize.
class VeldTrekDiceFeatureWheelWedgeView : public WedgeLabels {
public:
    void Populate(const VeldTrekDiceWedgesInfoVO& wedge);

    FIELDS(VeldTrekDiceFeatureWheelWedgeView, WedgeLabels)
};

class VeldTrekDiceFeatureWheelView : public BaseViewComponent {
public:
    static constexpr int WedgeCount = 9;

    bool IsValidComponent() override { return wheelWedges.Count() == WedgeCount && Base::IsValidComponent(); }
    void Populate();

private:
    Ref<Skeleton4AnimationControllerComponent> featureWheelSkeleton, featureWheelHeaderSkeleton;
    List<Ref<VeldTrekDiceFeatureWheelWedgeView>> wheelWedges;

    FIELDS(VeldTrekDiceFeatureWheelView, BaseViewComponent, featureWheelSkeleton, featureWheelHeaderSkeleton, wheelWedges)
};

}
