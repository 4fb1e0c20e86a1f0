#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

// Lets its object end where the rail of events begins.
class BesideRail : public Component {
    void OnUpdate() override {
        SceneObject& object = OwnerSceneObject();
        const Ref<PlayerHomeView> lobby = object.GetInParent<PlayerHomeView>();
        const Ref<SceneObject> events = lobby && lobby->BottomBar() ? lobby->BottomBar()->Events() : nullptr;
        const float right = events && events->IsActiveInHierarchy() ? std::min(events->AnchoredPosition().x - events->Width(), 0.0f) : 0;
        if (right != object.OffsetMax().x) object.SetOffsetMax({right, object.OffsetMax().y});
    }

    FIELDS(BesideRail, Component)
};

COMPONENT(BesideRail)

}
