#include "game/slots/blocks/RisingScale.h"

#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor::Corvane {

namespace {

// Five notes to the octave rub against no music in their key. The recorded one is in the middle of the two octaves.
constexpr int Steps[] = {0, 2, 4, 7, 9}, StepsOfOctave = 5, Highest = 2 * StepsOfOctave, Dominant = Highest - 2;

constexpr double Fastest = 4;

}

void RisingScale::Begin(int count, int fewSteps) {
    steps = count;
    few = fewSteps;
    done = 0;
    pace = 1;
}

int RisingScale::PitchOf(int step, int steps) {
    int note = Highest - (steps - 1 - step);
    if (steps - 1 > Highest && step < steps - 1) {
        // Up to the dominant, or to the note above it where their number is odd, whence the last one leaps home. Each move that goes back
        // takes one up with it, and they are spread evenly.
        const int moves = steps - 2, goal = Dominant + moves % 2, back = (moves - goal) / 2;
        note = step - 2 * ((2 * step * back + moves) / (2 * moves));
    }
    return note / StepsOfOctave * 12 + Steps[note % StepsOfOctave] - 12;
}

double RisingScale::PaceOf(int step, int steps, int few) {
    if (steps <= std::max(few, 2) || step >= steps - 1) return 1;
    return std::pow(std::min(double(steps) / few, Fastest), double(step) / (steps - 2));
}

double RisingScale::LengthOf(int steps, int few) {
    double length = 0;
    for (int step = 0; step < steps; ++step) length += 1 / PaceOf(step, steps, few);
    return length;
}

void RisingScale::PlayNext() {
    if (done >= steps) return;
    Play(done++);
    pace = PaceOf(done, steps, few);
}

void RisingScale::Next() {
    if (steps > few) return PlayNext();
    done = std::min(done + 1, steps);
}

void RisingScale::Play(int step) const {
    // A pitch is that of the oldest note that still sounds.
    AudioUtils::StopAudioClip(NoteSoundId, 0.2f);
    if (AudioUtils::PlayAudioClip(NoteSoundId))
        GameEngine::AudioManager()->ChangeClipPitch(NoteSoundId, std::exp2(float(PitchOf(step, steps)) / 12));
    if (steps > std::max(few, Few) && step == steps - 1) AudioUtils::PlayAudioClip(EndSoundId);
}

}
