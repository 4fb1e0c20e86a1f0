/*
 * Fits an object to its layout group or, without one, to its graphic. If that graphic is a label,
 * its text and largest font size are kept, so that IsStale notices when either changes.
 */
#include "engine/ui/layout/SizeFitter.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace Com::Velquor {

COMPONENT(SizeFitter)

void SizeFitter::Apply() {
    SceneObject& object = OwnerSceneObject();
    const Ref<LayoutGroup> group = object.Get<LayoutGroup>();
    const Ref<Graphic> graphic = group ? nullptr : object.Get<Graphic>();
    // A width that isn't fitted is passed on, so that the graphic can measure itself for it.
    Vec2 needed = group ? group->PreferredSize() : graphic ? graphic->PreferredSize(fitWidth ? 0 : object.Width()) : object.Size();
    for (int axis : {0, 1})
        needed[axis] = std::max(minSize[axis], maxSize[axis] > 0 ? std::min(needed[axis], maxSize[axis]) : needed[axis]);
    object.SetSize({fitWidth ? needed.x : object.Width(), fitHeight ? needed.y : object.Height()});

    measuredLabel = Cast<Label>(graphic);
    if (!measuredLabel) return;
    measuredText = measuredLabel->Text();
    measuredFontSize = measuredLabel->MaxFontSize();
}

bool SizeFitter::IsStale() {
    return measuredLabel && (measuredLabel->Text() != measuredText || measuredLabel->MaxFontSize() != measuredFontSize);
}

}
