#include "game/notifications/News.h"

#include "engine/animation/Tween.h"
#include "engine/ui/graphics/CanvasGroup.h"

namespace Com::Velquor::Corvane {

COMPONENT(News)
COMPONENT(GivesWayToNews)

namespace {

constexpr float FadeOutSeconds = 0.1f, FadeInSeconds = 0.3f;

auto& shown = *new List<Ref<News>>;

// A banner that has faded stays where it is until the next spin.
bool CanBeSeen(const Ref<News>& news) {
    const auto group = news->OwnerSceneObject().Get<CanvasGroup>();
    return !group || group->Alpha() > 0;
}

}

void News::OnEnable() { shown.Add(this); }
void News::OnDisable() { shown.Remove(this); }

void GivesWayToNews::OnUpdate() {
    const bool hasNews = shown.Any(CanBeSeen);
    if (std::exchange(hasGivenWay, hasNews) == hasNews) return;
    Tween::Fade(OwnerSceneObject().GetOrAdd<CanvasGroup>(), hasNews ? 0 : 1, hasNews ? FadeOutSeconds : FadeInSeconds);
}

}
