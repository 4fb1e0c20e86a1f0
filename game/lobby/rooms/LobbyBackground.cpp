#include "game/lobby/rooms/LobbyBackground.h"

#include "engine/animation/Animator.h"

namespace Com::Velquor::Corvane {

COMPONENT(LobbyBackground)

void LobbyBackground::SetGameMode(GameMode mode) {
    const auto showIn = [mode](GameMode room, const List<Ref<SceneObject>>& parts, const List<Ref<Animator>>& animators) {
        for (const Ref<SceneObject>& part : parts) part->SetActive(mode == room);
        SetAnimators(animators, mode == room);
    };
    showIn(GameMode::Standard, defaultTransforms, {});
    showIn(GameMode::HighRoller, highRollerTransforms, highRollerAnimators);
    showIn(GameMode::Invitational, invitationalTransforms, invitationalAnimators);
    showIn(GameMode::Battle, battleTransform, battleAnimators);
    showIn(GameMode::TeamMiniTournaments, teamMiniTournamentTransforms, teamMiniTournamentAnimators);
}

void LobbyBackground::SetAnimators(const List<Ref<Animator>>& animators, bool isActive) {
    for (const Ref<Animator>& animator : animators) animator->SetBoolIfActive(IS_ACTIVE, isActive);
}

}
