#include "game/notifications/GivesWayToToasts.h"

#include "engine/animation/Tween.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

COMPONENT(GivesWayToToasts)

constexpr float FadeSeconds = 0.15f;

static Rect PlaceOf(const SceneObject& object) {
    const std::array<Vec2, 4> corners = object.WorldCorners();
    return Rect{corners[0], corners[0]}.Including(corners[1]).Including(corners[2]).Including(corners[3]);
}

void GivesWayToToasts::OnUpdate() {
    const Ref<NotificationView> toast = NotificationView::Latest();
    const bool isInTheWay = toast && toast->IsVisible() && PlaceOf(toast->OwnerSceneObject()).Overlaps(PlaceOf(OwnerSceneObject()));
    if (std::exchange(hasGivenWay, isInTheWay) == isInTheWay) return;
    Tween::Fade(OwnerSceneObject().GetOrAdd<CanvasGroup>(), isInTheWay ? 0 : 1, FadeSeconds);
}

}
