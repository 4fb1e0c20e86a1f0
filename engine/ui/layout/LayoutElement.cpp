/*
 * Has the parent's layout controllers run again when what this child asks for changes.
 */
#include "engine/ui/layout/LayoutElement.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/Layout.h"

namespace Com::Velquor {

COMPONENT(LayoutElement)

void LayoutElement::TellGroup() {
    if (const Ref<SceneObject> parent = OwnerSceneObject().Parent()) Layout::MarkForRebuild(*parent);
}

}
