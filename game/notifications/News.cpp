#include "game/notifications/News.h"

#include "engine/ui/graphics/CanvasGroup.h"

namespace Com::Velquor::Corvane {

COMPONENT(News)
COMPONENT(GivesWayToNews)

namespace {

constexpr float FadeOutSeconds = 0.1f, FadeInSeconds = 0.3f;

auto& shown = *new List<Ref<News>>;

}

void News::OnEnable() {
    const auto own = OwnerSceneObject().GetOrAdd<CanvasGroup>();
    if (!whole) whole = own;
    fade.Kill();
    if (std::exchange(hasGivenWay, false)) whole->SetAlpha(1);
    if (isSign)
        for (const Ref<News>& earlier : shown) earlier->GiveWay();
    shown.Add(this);
}

void News::OnDisable() { shown.Remove(this); }

void News::GiveWay() {
    if (isSign && !std::exchange(hasGivenWay, true)) fade = Tween::Fade(whole, 0, FadeOutSeconds);
}

// Whether the message is visible. One that has faded out may stay in the scene: a banner does so until the next spin.
bool News::CanBeSeen() const { return !hasGivenWay && OwnerSceneObject().Get<CanvasGroup>()->Alpha() > 0; }

void GivesWayToNews::OnUpdate() {
    const bool hasNews = shown.Any([](const Ref<News>& news) { return news->CanBeSeen(); });
    if (std::exchange(hasGivenWay, hasNews) == hasNews) return;
    fade.Kill(); // ends the previous fade, which might go on after the new one
    fade = Tween::Fade(OwnerSceneObject().GetOrAdd<CanvasGroup>(), hasNews ? 0 : 1, hasNews ? FadeOutSeconds : FadeInSeconds);
}

}
