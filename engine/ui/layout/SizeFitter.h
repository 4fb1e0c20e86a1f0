#pragma once
#include "engine/core/Geometry.h"
#include "engine/ui/layout/Layout.h"

namespace Com::Velquor {

class Label;

// Gives its object the size that its layout group or its graphic needs. It grows around the pivot.
class SizeFitter : public LayoutController {
private:
    void Apply() override;
    bool IsStale() override;

    Ref<Label> measuredLabel;
    std::string measuredText;
    float measuredFontSize = 0;

    bool fitWidth = false, fitHeight = false;
    Vec2 minSize, maxSize; // 0 sets no limit

    FIELDS(SizeFitter, LayoutController, fitWidth, fitHeight, minSize, maxSize)
};

}
