#include "game/machines/wilds/JazzCellar/JazzCellarSeatView.h"

#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane::JazzCellar {

COMPONENT(JazzCellarSeatView)

bool JazzCellarSeatView::Seat(int players) {
    const int before = std::exchange(seated, players);
    if (players > 1) count->SetText(Format("×{0}", players));
    animator->SetBool("IsPlaying", players > 1);
    if (players <= before) return false;
    animator->SetTriggerIfActive("Join");
    return true;
}

void JazzCellarSeatView::PlayFirstNotes() const { AudioUtils::PlayAudioClip(soundId); }

}
