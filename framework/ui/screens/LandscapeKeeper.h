#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Pelmont {

// Turns the screen to landscape for a window, and keeps it so while the window is shown. A portrait machine turns the screen back whenever
// a window closes, even a message over this one, whose buttons would then lie outside the picture.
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
