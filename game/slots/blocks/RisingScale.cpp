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

// The notes of an octave, in semitones above its first: a scale of five notes, which fits any music in the same key. Two octaves are used,
// and the recorded note is in their middle.
constexpr int Steps[] = {0, 2, 4, 7, 9}, StepsOfOctave = 5, Highest = 2 * StepsOfOctave, Dominant = Highest - 2;

// Prizes are counted faster and faster. The fourth takes about `QuickSeconds`, at a speed between `LeastGain` and `MostGain` times the
// usual one. No prize is counted at more than `Fastest` times the usual speed.
constexpr int QuickStep = 3, StepsToHalfOfGain = 8;
constexpr double QuickSeconds = 0.4, LeastGain = 2, MostGain = 4, LastGain = 1.5, Fastest = 8;

// If prizes are counted in more steps than this, the last step also plays a chord.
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
        // With more steps than notes, the melody goes down by a note `back` times while it climbs to the note `goal`. The last step plays
        // the highest note.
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
    // The time since the last prize, on the game's clock. When prizes are counted faster, that clock runs faster, too, so this is how long
    // a step takes at the usual speed.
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
    // Stops the last note first, or ChangeClipPitch would change that one instead of the new note.
    AudioUtils::StopAudioClip(NoteSoundId, 0.2f);
    if (AudioUtils::PlayAudioClip(NoteSoundId))
        GameEngine::AudioManager()->ChangeClipPitch(NoteSoundId, std::exp2(float(PitchOf(step, steps)) / 12));
    if (steps > std::max(few, WithoutChord) && step == steps - 1) AudioUtils::PlayAudioClip(EndSoundId);
}

}
