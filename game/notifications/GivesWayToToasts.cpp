/*
 * Checks in each update whether a toast or a registered coverer overlaps the picture, and fades
 * the picture out or in when the answer changes. CoversLikeAToast objects are in the shared list
 * only while they are enabled.
 */
#include "game/notifications/GivesWayToToasts.h"

#include "engine/animation/Tween.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

COMPONENT(GivesWayToToasts)
COMPONENT(CoversLikeAToast)

constexpr float FadeSeconds = 0.15f;

// The upright box around the object's corners. A turned object counts with its whole box: a square
// of side 2, turned by 45 degrees, is about 2.83 wide.
static Rect PlaceOf(const SceneObject& object) {
    const std::array<Vec2, 4> corners = object.WorldCorners();
    return Rect{corners[0], corners[0]}.Including(corners[1]).Including(corners[2]).Including(corners[3]);
}

static auto& coverers = *new List<Ref<SceneObject>>;

void CoversLikeAToast::OnEnable() { coverers.Add(&OwnerSceneObject()); }
void CoversLikeAToast::OnDisable() { coverers.Remove(&OwnerSceneObject()); }

void GivesWayToToasts::OnUpdate() {
    const auto covers = [this](const SceneObject& other) {
        return other.IsActiveInHierarchy() && PlaceOf(other).Overlaps(PlaceOf(OwnerSceneObject()));
    };
    const Ref<NotificationView> toast = NotificationView::Latest();
    const bool isInTheWay =
        (toast && covers(toast->OwnerSceneObject())) || coverers.Any([&](const Ref<SceneObject>& each) { return covers(*each); });
    // Goes on only when the state changes; otherwise every frame would start another fade.
    if (std::exchange(hasGivenWay, isInTheWay) == isInTheWay) return;
    const auto group = OwnerSceneObject().GetOrAdd<CanvasGroup>();
    group->SetBlocksRaycasts(!isInTheWay);
    Tween::Fade(group, isInTheWay ? 0 : 1, FadeSeconds);
}

}
