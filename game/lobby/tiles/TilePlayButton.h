#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// The button on a machine's tile. It says PLAY, or names the level that the player needs, as in the high-roller room even the lowest bet
// may be locked.
class TilePlayButton : public BaseViewComponent {
public:
    void Populate();

private:
    Ref<SceneObject> open, locked;
    Ref<Label> levelNeeded;

    FIELDS(TilePlayButton, BaseViewComponent, open, locked, levelNeeded)
};

}
