#include "game/slots/reels/MotionBlur.h"

#include "engine/render/DrawList.h"
#include "engine/render/Sprite.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

COMPONENT(MotionBlur)

namespace {

// The speeds, in rows a frame, between which symbols become blurred: slower ones are sharp, and of faster ones only the blur is seen.
constexpr float SlowestBlurred = 0.12f, FastestSharp = 0.44f;
// How visible the blur still is as the reel lands, and how long it takes to fade.
constexpr float TrailAlpha = 0.5f, TrailSeconds = 0.12f;

}

void MotionBlur::ShowSpeed(float rowsPerFrame) {
    const float share = std::clamp((rowsPerFrame - SlowestBlurred) / (FastestSharp - SlowestBlurred), 0.0f, 1.0f);
    symbols->SetAlpha(1 - share);
    if (share > 0) {
        trail.Kill();
        SetAlpha(std::min(1.0f, 2 * share));
    } else if (isMoving) {
        SetAlpha(TrailAlpha);
        trail = Tween::Fade(this, 0, TrailSeconds);
    }
    isMoving = share > 0;
}

void MotionBlur::Draw(DrawList& list) {
    list.UseWorldSpace();
    for (const auto& view : reel->CurrentDisplayedSymbolsList()) {
        const Ref<Image>& image = view->SymbolImage();
        const Ptr<Sprite>& sprite = image->ShownSprite();
        if (!sprite || !sprite->Smeared() || !image->IsActiveAndEnabled()) continue;
        const SceneObject& figure = image->OwnerSceneObject();
        const Affine& place = figure.LocalToCanvas();
        const Rect rect = figure.LocalRect();
        list.AddSprite(sprite->Smeared().Get(), place * rect.Center(), rect.Size() * Vec2{place.xAxis.Length(), place.yAxis.Length()}, 0,
                       image->GetColor());
    }
}

}
