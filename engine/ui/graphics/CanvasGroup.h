#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// Fades its object with all descendants, and can keep the pointer from reaching them.
class CanvasGroup : public Visual {
public:
    CanvasGroup() : Visual(Role::Group) {}

    // False if a canvas group on the object or an ancestor forbids interaction.
    static bool AllowsInteraction(const SceneObject& object);

    float Alpha() const { return alpha; }
    // Clamped to 0..1.
    void SetAlpha(float value);
    void SetInteractable(bool value) { interactable = value; }
    // How a pressed control is drawn: the scale of all of it, and how far the object's children have sunk. These change only the picture;
    // for the pointer, clips and tweens the object keeps its size and place.
    float DrawnScale() const { return drawnScale; }
    void SetDrawnScale(float value);
    float DrawnSinking() const { return drawnSinking; }
    void SetDrawnSinking(float value);
    bool BlocksRaycasts() const { return blocksRaycasts; }
    void SetBlocksRaycasts(bool value) { blocksRaycasts = value; }

private:
    float drawnScale = 1, drawnSinking = 0;

    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;

    FIELDS(CanvasGroup, Visual, alpha, interactable, blocksRaycasts)
};

}
