#pragma once
#include "engine/core/Dictionary.h"
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

// The animations of a machine that exist once for each id. They play far outside the visible scene, where a camera films them for all
// symbols that show them.
class OffScreenAnimations {
public:
    // Adds an animation, and returns it. If there is one with that id already, returns null.
    Ref<SceneObject> Add(std::string_view id, const Template& animationTemplate);
    Ref<SceneObject> Find(std::string_view id) const { return instances.Get(id); }
    void Clear();

private:
    Ref<SceneObject> root;
    Dictionary<std::string, Ref<SceneObject>> instances;
};

}
