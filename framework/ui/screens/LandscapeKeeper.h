#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Pelmont {

// Keeps the screen in landscape while its window is shown. Otherwise a portrait machine would turn the screen back as soon as a popup over
// that window closes.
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
