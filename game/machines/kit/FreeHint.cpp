#include "game/machines/kit/FreeHint.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

void TellFreeHint(const BaseSlotsMachineView& machine, std::string_view textId) {
    const Ref<SceneObject> hint = machine.OwnerSceneObject().Find("freeHint");
    if (const auto label = hint ? hint->GetInChildren<Label>(Search::IncludeInactive) : nullptr)
        label->SetText(GameEngine::GetLocalizedString(std::string(textId)));
}

}
