#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

namespace Com::Velquor::Corvane {

// The modes of a machine. Respins are a mode of their own, also if they were won in a free game.
ENUM(MachineMode, Base, Free, Bonus, Respins)

// Shows a part of a machine's screen only in these modes: "OnlyIn": { "modes": ["Free"] }. If the part has an animator with the bool
// "IsVisible", sets that bool instead of switching the part off.
class OnlyIn : public Component {
public:
    static void Apply(const SceneObject& screen, MachineMode mode);

private:
    void Toggle(bool isShown);

    List<MachineMode> modes;

    FIELDS(OnlyIn, Component, modes)
};

}
