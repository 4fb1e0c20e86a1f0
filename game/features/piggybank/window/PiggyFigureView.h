#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Corvane {

// The picture of the piggy bank. Each tap adds a crack, and one more tap after the last crack bursts it.
class PiggyFigureView : public BaseViewComponent {
public:
    // Shows the picture of the piggy bank at that level. Levels above the last picture show the last one.
    void ShowLevel(int level);
    void Ready();
    void Tap();
    void Restart();

    bool IsWhole() const { return blows <= cracks.Count(); }
    bool IsBusy() const;

private:
    void OnBurstAnimationEvent();

    int blows = 0;

    Ref<Animator> animator;
    List<Ref<SceneObject>> looks, cracks;

    CALLS(PiggyFigureView, OnBurstAnimationEvent)
    FIELDS(PiggyFigureView, BaseViewComponent, animator, looks, cracks)
};

}
