#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// Invites to play, or names the level that it takes: in the high-roller room even the lowest bet may have yet to open.
class TilePlayButton : public BaseViewComponent {
public:
    void Populate();

private:
    Ref<SceneObject> open, locked;
    Ref<Label> levelNeeded;

    FIELDS(TilePlayButton, BaseViewComponent, open, locked, levelNeeded)
};

}
