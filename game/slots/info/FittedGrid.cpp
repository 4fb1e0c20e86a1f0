#include "game/slots/info/FittedGrid.h"

namespace Com::Velquor::Corvane {

COMPONENT(FittedGrid)

void FittedGrid::Arrange() {
    const List<SceneObject*>& tiles = OwnerSceneObject().Children();
    const Vec2 room = OwnerSceneObject().Size();
    if (tiles.IsEmpty() || room.x <= 0 || room.y <= 0) return;

    const int count = tiles.Count();
    const Vec2 cell = tiles.First()->Size() + Vec2{spacing, spacing};
    const auto rowsFor = [&](int columns) { return (count + columns - 1) / columns; };
    int columns = 1;
    float scale = 0;
    for (int tried = 1; tried <= count; ++tried) {
        const float fit = std::min({maxScale, room.x / (cell.x * float(tried)), room.y / (cell.y * float(rowsFor(tried)))});
        if (fit > scale) {
            columns = tried;
            scale = fit;
        }
    }

    for (int i = 0; i < count; ++i) {
        const int row = i / columns, inRow = std::min(columns, count - row * columns);
        const Vec2 fromCentre{float(i % columns) - float(inRow - 1) / 2, float(rowsFor(columns) - 1) / 2 - float(row)};
        tiles[i]->SetAnchoredPosition(fromCentre * cell * scale);
        tiles[i]->SetScale(scale);
    }
}

}
