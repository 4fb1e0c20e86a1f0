#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Corvane {

// The background of the lobby's tiles, with a different look for each game mode.
class LobbyBackground : public BaseViewComponent {
public:
    static constexpr const char* IS_ACTIVE = "IsActive";

    void SetGameMode(GameMode mode);
    void Suspend() { SetGameMode(GameMode::Standard); }
    using BaseViewComponent::RefreshDisplayDefinition;

private:
    static void SetAnimators(const List<Ref<Animator>>& animators, bool isActive);

    List<Ref<SceneObject>> defaultTransforms, highRollerTransforms, invitationalTransforms, battleTransform, teamMiniTournamentTransforms;
    List<Ref<Animator>> highRollerAnimators, invitationalAnimators, battleAnimators, teamMiniTournamentAnimators;

    OPTIONAL(highRollerAnimators, invitationalAnimators, battleAnimators, teamMiniTournamentAnimators)
    FIELDS(LobbyBackground, BaseViewComponent, defaultTransforms, highRollerTransforms, invitationalTransforms, battleTransform,
           teamMiniTournamentTransforms, highRollerAnimators, invitationalAnimators, battleAnimators, teamMiniTournamentAnimators)
};

}
