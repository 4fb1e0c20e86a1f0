#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Canvas;
}

namespace Com::Velquor::Pelmont {

// Marks the canvas of a screen. The engine draws every canvas through the main camera, so all that is left to check is that there is one.
class UICanvasComponent : public BaseViewComponent {
public:
    bool IsValidComponent() override;

private:
    Ref<Canvas> canvas;

    FIELDS(UICanvasComponent, BaseViewComponent)
};

}
