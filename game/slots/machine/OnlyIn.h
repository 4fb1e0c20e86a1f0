#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

namespace Com::Velquor::Corvane {

// What a machine plays. Respins are a mode of their own, in the free game too.
ENUM(MachineMode, Base, Free, Bonus, Respins)

// Makes a part of a machine's screen come and go with the modes: "OnlyIn": { "modes": ["Free"] }. With an animator it does so by that one's
// "IsVisible", else at once.
class OnlyIn : public Component {
public:
    static void Apply(const SceneObject& screen, MachineMode mode);

private:
    void Toggle(bool isShown);

    List<MachineMode> modes;

    FIELDS(OnlyIn, Component, modes)
};

}
