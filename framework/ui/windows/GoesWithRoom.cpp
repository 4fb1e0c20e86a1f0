#include "engine/scene/Scene.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/modules/IGameModule.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "framework/ui/view/ToggleListener.h"

namespace Com::Velquor::Pelmont {

// Closes a popup when the player leaves the lobby, machine or table. On the next screen, which may be a portrait one, its close button
// could lie outside the picture. Every popup has this component, but it does nothing if the popup belongs to a screen, with which it
// disappears anyway. The popup's callbacks aren't called, as the view that opened it is gone, too.
class GoesWithRoom : public Component {
    // A hidden popup isn't closed, as a machine may have hidden it to show it again later.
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
