#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseReelView;

// Draws the symbols of a turning reel blurred. The sharp symbols fade out meanwhile, with everything on them, such as amounts, and are back
// at once when the reel lands.
class MotionBlur : public Graphic {
public:
    void ShowSpeed(float rowsPerFrame);
    void Draw(DrawList& list) override;

private:
    bool isMoving = false;
    Tween trail;

    Ref<BaseReelView> reel;
    Ref<CanvasGroup> symbols;

    FIELDS(MotionBlur, Graphic, reel, symbols)
};

}
