#pragma once
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The area of a machine's reels. Its size is worked out from `reels`, `rows` and `cell`, and it is scaled to fill `room`.
class ReelWindow : public Component {
public:
    // Lets the player see only the lowest `shown` rows, and scales the window so that they fill `room`. The window's pivot must be at its
    // lower edge.
    void ShowRows(float shown);

protected:
    void OnTemplateBuilt() override;

private:
    float Scale() const;

    int reels = 5, rows = 3;
    Vec2 cell{222, 210}, room{1142, 660};
    float gap = 8, shownRows = 100; // `shownRows` is how many rows the player sees at first; 100 means all

    FIELDS(ReelWindow, Component, reels, rows, cell, room, gap, shownRows)
};

}
