#include "engine/ui/graphics/Afterimage.h"

#include "engine/core/Clock.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Painter.h"
#include "engine/ui/graphics/RawImage.h"

#include <algorithm>

namespace Com::Velquor {

COMPONENT(Afterimage)
COMPONENT(Shade)

namespace {

constexpr double FadeSeconds = 0.16, LongestWait = 0.3;
constexpr int AboveAll = 32000;

// While one of these objects exists, the picture of the last window doesn't fade. `AwaitNext` returns them, and its callers keep them.
List<Ref<Object>>& Awaited() {
    static auto& awaited = *new List<Ref<Object>>;
    awaited.RemoveAll([](const Ref<Object>& hold) { return !hold; });
    return awaited;
}

class FadingStill : public RawImage {
    void OnUpdate() override {
        if (waited < LongestWait && !Awaited().IsEmpty())
            return void(waited += Clock::FrameSeconds); // waits, as the next window isn't there yet, which may take long on a slow device
        // A long frame counts as at most two usual ones: building the next window may take so long that the fade would be over before
        // anybody saw it.
        SetAlpha(Alpha() - float(std::min(Clock::RealDeltaTime(), 2 * Clock::FrameSeconds) / FadeSeconds));
        if (Alpha() <= 0) OwnerSceneObject().Destroy();
    }
    // Draws nothing once the screen has turned, as the picture no longer fits it.
    void Draw(DrawList& list) override {
        if (OwnerSceneObject().Size() == Screen::ReferenceSize()) RawImage::Draw(list);
    }

    double waited = 0;
};

Ref<FadingStill> latest;

}

void Afterimage::OnEnable() {
    shownSince = Clock::Frame();
    Awaited().Clear(); // lets the picture of the last window fade, as the next window is there now
}

void Afterimage::Leave() const {
    if (IsActiveAndEnabled() && Clock::Frame() >= shownSince + 2) LeaveWholeScreen();
}

Ptr<Object> Afterimage::AwaitNext() {
    const Ptr<Object> hold = Create<Object>();
    Awaited().Add(hold);
    return hold;
}

void Afterimage::LeaveWholeScreen() {
    Ptr<Texture> still = Painter::TakeStill();
    if (!still) return;
    if (latest) latest->OwnerSceneObject().Destroy(); // the new picture already shows this one, as far as it hasn't faded
    const Ref<SceneObject> object = Scene::Root().AddChild("afterimage");
    object->Add<Canvas>()->SetSortingOrder(AboveAll);
    object->SetSize(Screen::ReferenceSize());
    latest = object->Add<FadingStill>();
    latest->SetTexture(std::move(still));
}

void Shade::OnEnable() {
    shownSince = Clock::Frame();
    takesOver = false;
}

// Makes the shade of a new window fully dark at once if the previous window still darkens the screen. Otherwise the screen would light up
// between the two windows.
void Shade::OnLateUpdate() {
    constexpr int OpeningFrames = 8;
    const Ref<CanvasGroup> group = OwnerSceneObject().Get<CanvasGroup>();
    if (!group || Clock::Frame() > shownSince + OpeningFrames) return;
    takesOver |= latest && latest->Alpha() > 0.5f; // `latest` is the fading picture of the previous window
    if (takesOver) group->SetAlpha(1);
}

}
