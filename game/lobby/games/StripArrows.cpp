#include "engine/animation/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// An arrow at each end of the strip beyond which there are more tiles. A tap on one moves the strip on by most of a screen.
class StripArrows : public BaseViewComponent {
protected:
    void OnComponentReady() override {
        earlierButton->SetOnClick({this, [this] { Turn(1); }});
        laterButton->SetOnClick({this, [this] { Turn(-1); }});
        strip->OnValueChanged().Add({this, &StripArrows::Refresh});
    }

private:
    static constexpr float ShareOfScreen = 0.7f, TurnSeconds = 0.45f, Margin = 40;

    float Leftmost() const { return std::min(0.0f, strip->Viewport().Width() - strip->Content()->Width()); }

    void Refresh() {
        const float x = strip->ContentPosition().x;
        earlierButton->OwnerSceneObject().SetActive(Leftmost() < 0 && x < -Margin);
        laterButton->OwnerSceneObject().SetActive(Leftmost() < 0 && x > Leftmost() + Margin);
    }

    void Turn(float direction) {
        AudioUtils::PlaySwipeSound();
        strip->StopMovement();
        turn.Kill();
        const float to = strip->ContentPosition().x + direction * ShareOfScreen * strip->Viewport().Width();
        turn = Tween::MoveAnchoredX(strip->Content(), std::clamp(to, Leftmost(), 0.0f), TurnSeconds).Ease(Ease::OutCubic);
    }

    Tween turn;

    Ref<ScrollView> strip;
    Ref<Button> earlierButton, laterButton;

    FIELDS(StripArrows, BaseViewComponent, strip, earlierButton, laterButton)
};

COMPONENT(StripArrows)

}
