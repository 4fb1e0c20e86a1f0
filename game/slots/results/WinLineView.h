#pragma once

#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
class Polyline;
}

namespace Com::Velquor::Corvane {

// A pay line that draws itself across the reels, from one edge of its rectangle to the other, with its number at both ends.
class WinLineView : public BaseViewComponent {
public:
    // Draws the line within `seconds`. `worldPoints` are the centres of its cells.
    void Draw(const List<Vec2>& worldPoints, Color color, int lineNumber, float seconds);
    void Clear();

protected:
    void OnComponentReady() override { Clear(); }

private:
    Tween drawing;

    Ref<Polyline> line;
    Ref<SceneObject> startTag;
    Ref<SceneObject> endTag;

    FIELDS(WinLineView, BaseViewComponent, line, startTag, endTag)
};

}
