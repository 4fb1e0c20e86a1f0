#include "framework/ui/screens/BaseUIScreen.h"

#include "engine/ui/graphics/Canvas.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Pelmont {

void BaseUIScreen::Show() {
    ToggleVisibility(true);
    GameEngine::Dispatch<BaseUIScreenEvent>(BaseUIScreenEvent::OnScreenShown, this);
}

void BaseUIScreen::Hide(bool destroy) {
    ToggleVisibility(false);
    GameEngine::Dispatch<BaseUIScreenEvent>(BaseUIScreenEvent::OnScreenClosed, this);
    if (destroy) BaseViewComponent::Destroy();
}

int BaseUIScreen::SortOrder() const { return OwnerSceneObject().Get<Canvas>()->SortingOrder(); }
void BaseUIScreen::SetSortOrder(int order) { OwnerSceneObject().Get<Canvas>()->SetSortingOrder(order); }

}
