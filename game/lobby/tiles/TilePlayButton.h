#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// The button on a machine's tile. It says PLAY. If even the lowest bet is still locked, as can happen in the high-roller room, it names the
// level that the player needs.
class TilePlayButton : public BaseViewComponent {
public:
    void Populate();

private:
    Ref<SceneObject> open, locked;
    Ref<Label> levelNeeded;

    FIELDS(TilePlayButton, BaseViewComponent, open, locked, levelNeeded)
};

}
