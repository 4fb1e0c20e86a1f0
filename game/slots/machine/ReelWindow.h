#pragma once
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The opening that a machine's reels stand in. It takes the size of its cells, and the scale at which they fill the room they are given.
class ReelWindow : public Component {
protected:
    void OnTemplateBuilt() override {
        const Vec2 size{float(reels) * (cell.x + gap) - gap, float(rows) * cell.y};
        OwnerSceneObject().SetSize(size);
        OwnerSceneObject().SetScale(std::min(room.x / size.x, room.y / size.y));
    }

private:
    int reels = 5, rows = 3;
    Vec2 cell{222, 210}, room{1142, 660};
    float gap = 8;

    FIELDS(ReelWindow, Component, reels, rows, cell, room, gap)
};

}
