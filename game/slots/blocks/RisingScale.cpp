#include "game/slots/blocks/RisingScale.h"

#include "engine/core/Clock.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Com::Velquor::Corvane {

namespace {

// Five notes to the octave rub against no music in their key. The recorded one is in the middle of the two octaves.
constexpr int Steps[] = {0, 2, 4, 7, 9}, StepsOfOctave = 5, Highest = 2 * StepsOfOctave, Dominant = Highest - 2;

// By its fourth step a long row is `LeastGain` to `MostGain` times as fast, so that a step takes `QuickSeconds` at most, if that is enough.
// Later steps go a little faster still, by less than `LastGain` times.
constexpr int QuickStep = 3, StepsToHalfOfGain = 8;
constexpr double QuickSeconds = 0.4, LeastGain = 2, MostGain = 4, LastGain = 1.5, Fastest = 8;

// The longest row that ends on a single note.
constexpr int WithoutChord = 4;

}

void RisingScale::Begin(int count, int fewSteps, int stepsBefore) {
    steps = count;
    few = fewSteps;
    before = stepsBefore;
    done = 0;
    if (before == 0) shortest = UsualSeconds;
    SetPace();
}

int RisingScale::PitchOf(int step, int steps) {
    int note = Highest - (steps - 1 - step);
    if (steps - 1 > Highest && step < steps - 1) {
        // The notes climb to the dominant, or to the note above it if the number of moves is odd, and the last one leaps to the tonic. In a
        // longer row some moves, spread evenly, go back by a note.
        const int moves = steps - 2, goal = Dominant + moves % 2, back = (moves - goal) / 2;
        note = step - 2 * ((2 * step * back + moves) / (2 * moves));
    }
    return note / StepsOfOctave * 12 + Steps[note % StepsOfOctave] - 12;
}

double RisingScale::PaceOf(int step, int steps, int few, double seconds) {
    if (steps <= std::max(few, 2) || step >= steps - 1) return 1;
    const double quick = std::clamp(seconds / QuickSeconds, LeastGain, MostGain);
    const int more = step - QuickStep;
    const double pace = more < 0 ? std::pow(quick, double(step) / QuickStep) : quick * (1 + LastGain * more / (more + StepsToHalfOfGain));
    return std::min(pace, Fastest);
}

double RisingScale::LengthOf(int steps, int few, double seconds) {
    double length = 0;
    for (int step = 0; step < steps; ++step) length += 1 / PaceOf(step, steps, few, seconds);
    return length;
}

void RisingScale::PlayNext() {
    if (done >= steps) return;
    // Measures the step by the clock, which runs faster with the pace. So the result is the time at the usual pace.
    const double seconds = Clock::Time() - std::exchange(lastTime, Clock::Time());
    if (done > 0) shortest = done == 1 && before == 0 ? seconds : std::min(shortest, seconds);
    Play(done++);
    SetPace();
}

void RisingScale::Next() {
    if (steps > few) return PlayNext();
    done = std::min(done + 1, steps);
}

void RisingScale::Play(int step) const {
    // Stops the last note first, as a new pitch would go to the oldest one that still sounds.
    AudioUtils::StopAudioClip(NoteSoundId, 0.2f);
    if (AudioUtils::PlayAudioClip(NoteSoundId))
        GameEngine::AudioManager()->ChangeClipPitch(NoteSoundId, std::exp2(float(PitchOf(step, steps)) / 12));
    if (steps > std::max(few, WithoutChord) && step == steps - 1) AudioUtils::PlayAudioClip(EndSoundId);
}

}
