#include "game/slots/blocks/RisingScale.h"

#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"

#include <cmath>

namespace Com::Velquor::Corvane {

namespace {

// Five notes to the octave rub against no music in their key. The recorded one is in the middle of the two octaves.
constexpr int Steps[] = {0, 2, 4, 7, 9}, StepsOfOctave = 5, Highest = 2 * StepsOfOctave;

}

void RisingScale::Begin(int count) {
    notes = count;
    played = 0;
}

int RisingScale::PitchOf(int note, int notes) {
    const int left = notes - 1 - note;
    const int step = Highest - (notes - 1 <= Highest ? left : left * Highest / (notes - 1));
    return step / StepsOfOctave * 12 + Steps[step % StepsOfOctave] - 12;
}

void RisingScale::PlayNext() {
    if (played >= notes) return;
    const int pitch = PitchOf(played++, notes);
    // A pitch is that of the oldest note that still sounds.
    AudioUtils::StopAudioClip(NoteSoundId, 0.2f);
    if (AudioUtils::PlayAudioClip(NoteSoundId)) GameEngine::AudioManager()->ChangeClipPitch(NoteSoundId, std::exp2(float(pitch) / 12));
}

}
