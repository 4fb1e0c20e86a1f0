#pragma once
#include "engine/animation/Curve.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor::Pelmont {

// Lays its children out in a centred row, and bends the row onto `curve`. A value of 0 on the curve is the bottom edge, and 1 the top edge.
class UICurvedTransformLayout : public BaseViewComponent {
public:
    float Spacing() const { return itemSpacing; }
    void SetChildrenHorizontalPosition();

private:
    void OnComponentStarted() override { SetChildrenHorizontalPosition(); }
    void OnChildrenChanged() override { SetChildrenHorizontalPosition(); }
    void OnUpdate() override;
    float CalculateRotation(float place) const;

    Curve curve;
    float itemSpacing = 10, rotationOffset = 0.01f;

    FIELDS(UICurvedTransformLayout, BaseViewComponent, curve, itemSpacing, rotationOffset)
};

// Makes an endless carousel of the UICurvedTransformLayout on its object, whose children also swing to and fro. It can stop as soon as a
// chosen child reaches the centre.
class UICurvedTransformScroller : public BaseViewComponent {
public:
    virtual void StartScrolling();
    // Lets the carousel stop as soon as its child at `index` is in the centre, and then calls `onComplete`. Does nothing if the carousel
    // stands still.
    virtual void StopScrollingAtIndex(int index, Delegate<void()> onComplete);
    void Reset();

private:
    bool IsValidComponent() override { return bool(OwnerSceneObject().Get<UICurvedTransformLayout>()); }
    void OnUpdate() override;
    void Rock(int index);
    void Scroll(int index, float way, float spacing);
    void StopInTheCentre();

    List<float> randomRotations;
    Delegate<void()> onScrollerStopped;

    float scrollSpeed = 1, rotationSpeed = 1, rotationRangeMin = 10, rotationRangeMax = 30, stopDetectionRange = 50;
    bool shouldScrolling = false;
    int stopIndex = -1;

    FIELDS(UICurvedTransformScroller, BaseViewComponent, scrollSpeed, rotationSpeed, rotationRangeMin, rotationRangeMax, stopDetectionRange,
           shouldScrolling, stopIndex)
};

}
