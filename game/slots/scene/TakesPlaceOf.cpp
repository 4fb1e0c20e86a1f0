#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Hides `others` while this part of a machine's screen is shown, such as a figure whose place a feature's grid needs.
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
