#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Canvas;
}

namespace Com::Velquor::Pelmont {

// Marks the canvas of a screen, and checks that there is one.
class UICanvasComponent : public BaseViewComponent {
public:
    bool IsValidComponent() override;

private:
    Ref<Canvas> canvas;

    FIELDS(UICanvasComponent, BaseViewComponent)
};

}
