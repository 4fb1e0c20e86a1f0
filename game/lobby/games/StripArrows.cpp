#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Taps.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/tiles/SharedTileHolder.h"

namespace Com::Velquor::Corvane {

// An arrow at each end of the lobby's row of tiles, shown while there are more tiles beyond it. A tap scrolls by most of a screen. A mark
// on the arrow shows that a gift waits there. At the last tile the arrow stays for a moment, or a player who taps on would open the game
// beneath it.
class StripArrows : public BaseViewComponent, public IDragHandler {
public:
    // Passes on a swipe that begins on an arrow, so that it scrolls the tiles.
    bool TakesDrag(Vec2 /*direction*/) const override { return false; }
    void OnBeginDrag(const PointerEvent& event) override { strip->OnBeginDrag(event); }
    void OnDrag(const PointerEvent& event) override { strip->OnDrag(event); }
    void OnEndDrag(const PointerEvent& event) override { strip->OnEndDrag(event); }

protected:
    void OnComponentReady() override {
        earlierButton->SetOnClick({this, [this] { Turn(1); }});
        laterButton->SetOnClick({this, [this] { Turn(-1); }});
        strip->OnValueChanged().Add({this, &StripArrows::Refresh});
    }

private:
    static constexpr float ShareOfScreen = 0.7f, TurnSeconds = 0.45f, Margin = 40;
    static constexpr double SecondsToStay = TurnSeconds + Taps::SecondsToNotice;
    static constexpr int FramesBetweenLooks = 10;

    float Leftmost() const { return std::min(0.0f, strip->Viewport().Width() - strip->Content()->Width()); }

    void Refresh() {
        const float x = strip->ContentPosition().x;
        Show(earlierButton, x < -Margin);
        Show(laterButton, x > Leftmost() + Margin);
    }

    void Show(const Ref<Button>& arrow, bool leadsOn) const {
        SceneObject& object = arrow->OwnerSceneObject();
        object.SetActive(Leftmost() < 0 && (leadsOn || (object.IsActive() && Clock::Time() < stayEnd)));
    }

    void OnUpdate() override {
        if (strip->IsDragging()) turn.Kill();
        if (Clock::Frame() % FramesBetweenLooks != 0) return;
        Refresh();
        const auto viewport = strip->Viewport().WorldCorners();
        bool isEarlier = false, isLater = false;
        for (const SceneObject* column : strip->Content()->Children()) {
            const Ref<SharedTileHolder> holder = column->Get<SharedTileHolder>();
            if (!holder) continue;
            const auto corners = holder->OwnerSceneObject().WorldCorners();
            const float middle = (corners[0].x + corners[2].x) / 2;
            if (middle > viewport[0].x && middle < viewport[2].x) continue;
            if (holder->HasGifts() && !LobbyPopupQueue::IsForNewcomer()) (middle < viewport[0].x ? isEarlier : isLater) = true;
        }
        earlierGift->SetActive(isEarlier);
        laterGift->SetActive(isLater);
    }

    void Turn(float direction) {
        AudioUtils::PlaySwipeSound();
        strip->StopMovement();
        turn.Kill();
        stayEnd = Clock::Time() + SecondsToStay;
        const float to = strip->ContentPosition().x + direction * ShareOfScreen * strip->Viewport().Width();
        turn = Tween::MoveAnchoredX(strip->Content(), std::clamp(to, Leftmost(), 0.0f), TurnSeconds).Ease(Ease::OutCubic);
    }

    Tween turn;
    double stayEnd = 0;

    Ref<ScrollView> strip;
    Ref<Button> earlierButton, laterButton;
    Ref<SceneObject> earlierGift, laterGift;

    FIELDS(StripArrows, BaseViewComponent, strip, earlierButton, laterButton, earlierGift, laterGift)
};

COMPONENT(StripArrows)

}
