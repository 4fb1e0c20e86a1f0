#include "engine/scene/Scene.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/modules/IGameModule.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "framework/ui/view/ToggleListener.h"

namespace Com::Velquor::Pelmont {

// Every popup has it. If the popup is a window of its own, and no part of a screen, it ends when the player has left the room where it was
// opened: the lobby, a machine or a table. In an upright room its cross would lie beside the picture. Nobody waits for its end any more, as
// its opener has been left as well.
class GoesWithRoom : public Component {
    // A hidden popup doesn't listen: machines keep some of theirs for the next time.
    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }

    void Listen(bool isOn) {
        if (GameEngine::HasService<IGameEventsManager>())
            ToggleListener(isOn, BaseGameModuleEvent::TransitionedOut, {this, &GoesWithRoom::Go});
    }

    void Go() {
        if (OwnerSceneObject().Parent().Get() != &Scene::Root()) return;
        if (const auto view = OwnerSceneObject().Get<BaseViewComponent>()) view->Destroy();
    }

    FIELDS(GoesWithRoom, Component)
};

COMPONENT(GoesWithRoom)

}
