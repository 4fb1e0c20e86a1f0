#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Hides the objects in `others` while its own object is shown. For example, the grid of a feature hides the figure that usually stands
// there.
class TakesPlaceOf : public Component {
protected:
    void OnEnable() override { Toggle(false); }
    void OnDisable() override { Toggle(true); }

private:
    void Toggle(bool isShown) {
        for (const auto& other : others)
            if (other) other->SetActive(isShown);
    }

    List<Ref<SceneObject>> others;

    FIELDS(TakesPlaceOf, Component, others)
};

COMPONENT(TakesPlaceOf)

}
