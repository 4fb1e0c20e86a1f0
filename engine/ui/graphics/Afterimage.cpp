#include "engine/ui/graphics/Afterimage.h"

#include "engine/core/Clock.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/Painter.h"
#include "engine/ui/graphics/RawImage.h"

namespace Com::Velquor {

COMPONENT(Afterimage)

namespace {

constexpr double FadeSeconds = 0.16, LongestWait = 0.3;
constexpr int AboveAll = 32000;

bool awaitsNext = false;

class FadingStill : public RawImage {
    void OnUpdate() override {
        if (awaitsNext && waited < LongestWait) return void(waited += Clock::FrameSeconds);
        SetAlpha(Alpha() - float(Clock::FrameSeconds / FadeSeconds));
        if (Alpha() <= 0) OwnerSceneObject().Destroy();
    }
    // It is no picture of a screen that has turned.
    void Draw(DrawList& list) override {
        if (OwnerSceneObject().Size() == Screen::ReferenceSize()) RawImage::Draw(list);
    }

    double waited = 0;
};

}

void Afterimage::OnEnable() {
    shownSince = Clock::Frame();
    awaitsNext = false; // this is it
}

void Afterimage::Leave() const {
    if (IsActiveAndEnabled() && Clock::Frame() >= shownSince + 2) LeaveWholeScreen();
}

void Afterimage::SetAwaitsNext(bool value) { awaitsNext = value; }

void Afterimage::LeaveWholeScreen() {
    Ptr<Texture> still = Painter::TakeStill();
    if (!still) return;
    static Ref<SceneObject> latest; // the new still has it in it, as faded as it is
    if (latest) latest->Destroy();
    latest = Scene::Root().AddChild("afterimage");
    latest->Add<Canvas>()->SetSortingOrder(AboveAll);
    latest->SetSize(Screen::ReferenceSize());
    latest->Add<FadingStill>()->SetTexture(std::move(still));
}

}
