#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Canvas;
}

namespace Com::Velquor::Pelmont {

// Makes sure that a screen's object has a canvas.
class UICanvasComponent : public BaseViewComponent {
public:
    bool IsValidComponent() override;

private:
    Ref<Canvas> canvas;

    FIELDS(UICanvasComponent, BaseViewComponent)
};

}
