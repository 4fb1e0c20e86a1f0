#include "game/slots/reels/MotionBlur.h"

#include "engine/render/DrawList.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"

namespace Com::Velquor::Corvane {

COMPONENT(MotionBlur)

void MotionBlur::SetLength(float value) {
    if (std::exchange(length, value) == value) return;
    image->SetEnabled(length <= 0);
    OwnerSceneObject().SetActive(length > 0);
    SetDirty();
}

void MotionBlur::Draw(DrawList& list) {
    // Shares of the length, the outermost first. Together the copies hide nine tenths of what is behind them.
    static constexpr float places[] = {-0.5f, 0.5f, -0.36f, 0.36f, -0.21f, 0.21f, -0.07f, 0.07f};
    constexpr float CopyAlpha = 0.25f;

    Sprite* sprite = image->ShownSprite().Get();
    if (!sprite) return;
    const Rect rect = OwnerSceneObject().LocalRect();
    Vec2 size = rect.Size();
    if (image->PreservesAspect()) size = sprite->Size() * std::min(size.x / sprite->Size().x, size.y / sprite->Size().y);
    const Color tint = image->GetColor().WithAlpha(image->Alpha() * CopyAlpha);
    for (const float place : places) list.AddSprite(sprite, rect.Center() + Vec2{0, place * length}, size, 0, tint);
}

}
