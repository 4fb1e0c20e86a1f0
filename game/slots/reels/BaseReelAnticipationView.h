#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/reels/DrawingOrder.h"
#include "game/slots/reels/IReelView.h"

namespace Com::Velquor::Corvane {

// Lies over a reel while the spin can still win a feature. On the reel that decides about it, shows an effect. On the other reels, darkens
// all symbols but the scatters.
class BaseReelAnticipationView : public BaseViewComponent {
public:
    static constexpr int DEFAULT_CANVAS_SORTING_ORDER = DrawingOrder::Anticipation;

    void Populate(Ref<BaseReelView> reel);
    void ToggleDrama(bool isOn);
    void ToggleDimmer(bool isOn);
    void KillTween() { currentTween.Kill(); }

    static float FadeDuration();
    // The sorting order of the view's own canvas, or of its effect's canvas if it has none.
    int CanvasSortingOrder() const;
    void SetCanvasSortingOrder(int sortingOrder);
    // The parents for symbols that stay bright above the dimmer. In the first, they are cut off at the edges of the reel; in the second,
    // they may stick out.
    const Ref<SceneObject>& MaskedContainer() const { return maskedContainer; }
    const Ref<SceneObject>& UnmaskedContainer() const { return unmaskedContainer; }

private:
    Ref<Canvas> SortingCanvas() const;
    void Fade(bool isOn, Ref<SceneObject> look);

    Ref<BaseReelView> ownerReel;
    Tween currentTween;

    Ref<SceneObject> maskedContainer, unmaskedContainer;
    Ref<CanvasGroup> canvasGroup;
    Ref<Image> dimmer;
    Ref<SceneObject> vfxParent;

    FIELDS(BaseReelAnticipationView, BaseViewComponent, maskedContainer, unmaskedContainer, canvasGroup, dimmer, vfxParent)
};

}
