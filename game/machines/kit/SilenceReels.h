#pragma once
#include "framework/services/audio/AudioUtils.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// For a show that holds PreOnAllReelsStopped: the reels stand, but their whirr would only end with that step.
inline void SilenceReels(const BaseSlotsMachineView& machine) {
    AudioUtils::StopAudioClip(machine.ActiveSlotsConfigVO()->AudioConfigVO()->SpinSound, 0.2f);
}

}
