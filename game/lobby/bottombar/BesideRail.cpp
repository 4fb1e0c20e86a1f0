#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

// Keeps the lobby's tiles, or a game's page that covers them, clear of the column of event buttons at the right edge. A swipe that begins
// on the column scrolls the tiles, too.
class BesideRail : public Component {
    void OnUpdate() override {
        SceneObject& object = OwnerSceneObject();
        const Ref<PlayerHomeView> lobby = object.GetInParent<PlayerHomeView>();
        const Ref<SceneObject> events = lobby && lobby->BottomBar() ? lobby->BottomBar()->Events() : nullptr;
        const float right = events && events->IsActiveInHierarchy() ? std::min(events->AnchoredPosition().x - events->Width(), 0.0f) : 0;
        if (right != object.OffsetMax().x) object.SetOffsetMax({right, object.OffsetMax().y});
        if (events && std::exchange(rail, events) != events) Follow(*events->GetOrAdd<DragRelay>());
    }

    void Follow(DragRelay& swipes) {
        swipes.Began.Add({this, &BesideRail::PassOn<&IDragHandler::OnBeginDrag>});
        swipes.Moved.Add({this, &BesideRail::PassOn<&IDragHandler::OnDrag>});
        swipes.Ended.Add({this, &BesideRail::PassOn<&IDragHandler::OnEndDrag>});
    }

    template <auto Hook> void PassOn(const PointerEvent& event) {
        const SceneObject& object = OwnerSceneObject();
        if (!object.IsActiveInHierarchy()) return;
        if (const auto strip = object.Get<ScrollView>()) ((*strip).*Hook)(event);
        if (const auto pages = object.Get<DragRelay>()) ((*pages).*Hook)(event);
    }

    Ref<SceneObject> rail;

    FIELDS(BesideRail, Component)
};

COMPONENT(BesideRail)

}
