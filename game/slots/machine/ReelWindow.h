#pragma once
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The opening that a machine's reels stand in. It takes the size of its cells, and the scale at which they fill the room they are given.
class ReelWindow : public Component {
public:
    // Scales the window so that this many of its lowest rows fill the room, and the others reach beyond the picture. For a window that
    // stands on its lower edge; `shownRows` says with how many it opens.
    void ShowRows(float shown);

protected:
    void OnTemplateBuilt() override;

private:
    float Scale() const;

    int reels = 5, rows = 3;
    Vec2 cell{222, 210}, room{1142, 660};
    float gap = 8, shownRows = 100; // which is all

    FIELDS(ReelWindow, Component, reels, rows, cell, room, gap, shownRows)
};

}
