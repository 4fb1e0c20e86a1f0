#include "game/slots/machine/ReelWindow.h"

#include "engine/animation/Tween.h"

namespace Com::Velquor::Corvane {

COMPONENT(ReelWindow)

void ReelWindow::OnTemplateBuilt() {
    OwnerSceneObject().SetSize({float(reels) * (cell.x + gap) - gap, float(rows) * cell.y});
    OwnerSceneObject().SetScale(Scale());
}

float ReelWindow::Scale() const {
    return std::min(room.x / OwnerSceneObject().Width(), room.y / (std::min(shownRows, float(rows)) * cell.y));
}

void ReelWindow::ShowRows(float shown) {
    if (std::exchange(shownRows, shown) != shown) Tween::Scale(&OwnerSceneObject(), Scale(), 0.5f).Ease(Ease::InOutSine);
}

}
