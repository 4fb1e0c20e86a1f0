#pragma once
#include "engine/animation/Animator.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/notifications/BaseTooltip.h"

// Padlocks on a button that the player may not use yet, and the hint that a tap on it shows.
namespace Com::Velquor::Corvane::ClanLocks {

inline void Show(const List<Ref<Animator>>& locks, bool isLocked) {
    for (const Ref<Animator>& lock : locks) lock->OwnerSceneObject().SetActive(isLocked);
}

inline void Refuse(BaseTooltip& tooltip, std::string_view reason, const List<Ref<Animator>>& locksToShake) {
    AudioUtils::PlaySadButtonSound();
    tooltip.ToggleTooltip(true, reason);
    for (const Ref<Animator>& lock : locksToShake) lock->SetTrigger("Shake");
}

}
