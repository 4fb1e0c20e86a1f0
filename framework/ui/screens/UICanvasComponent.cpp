#include "framework/ui/screens/UICanvasComponent.h"

#include "engine/ui/graphics/Canvas.h"

namespace Com::Velquor::Pelmont {

COMPONENT(UICanvasComponent)

bool UICanvasComponent::IsValidComponent() {
    canvas = OwnerSceneObject().Get<Canvas>();
    return bool(canvas);
}

}
