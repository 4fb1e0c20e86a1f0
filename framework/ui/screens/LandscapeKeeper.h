#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Pelmont {

// Turns the screen to landscape for a window, and keeps it so while that is shown. An upright machine takes the screen back whenever
// anything closes, also a message over the window, whose buttons would then lie beside the picture.
class LandscapeKeeper : public Component {
public:
    static void Join(const Component& window) { window.OwnerSceneObject().GetOrAdd<LandscapeKeeper>(); }

private:
    void OnEnable() override {
        Turn();
        GameEngine::AddEventListener(BaseUIElementEvent::OnClosed, {this, &LandscapeKeeper::Turn});
    }

    void Turn() {
        const bool isShown = IsActiveAndEnabled() && !OwnerSceneObject().IsBeingDestroyed();
        if (isShown) GameEngine::ChangeOrientation(GameEngine::GameOrientation::Horizontal);
    }
};

}
