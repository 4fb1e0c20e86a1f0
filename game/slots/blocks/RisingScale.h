#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The sound and speed with which prizes are counted one by one. Each prize is a step with a note. The notes rise, and only the last step
// plays the highest. If there are more than `few` steps, each is faster than the one before, except the last.
class RisingScale {
public:
    static constexpr const char *NoteSoundId = "countedNote", *EndSoundId = "countedEnd";
    static constexpr int Few = 2;
    static constexpr double UsualSeconds = 1.25;

    // Starts to count `steps` prizes. They come faster and faster if there are more than `few`. `before` says how many others were counted
    // just before: the speed goes on from there.
    void Begin(int steps, int few = Few, int before = 0);
    // Plays the note for the next prize. Call it when the prize arrives where it is counted. After the last prize it does nothing.
    void PlayNext();
    // Like `PlayNext`, but for a prize that has a sound of its own. If there are no more than `few` steps, that sound is enough, and no
    // note is played.
    void Next();
    // The share of the steps that have been played, from 0 to 1.
    float Rise() const { return steps > 0 ? float(done) / float(steps) : 0; }

    // How many semitones higher than it was recorded the note is played in this step.
    static int PitchOf(int step, int steps);
    // How many times faster than usual the prize number `step` is counted. `seconds` is how long a prize usually takes.
    static double PaceOf(int step, int steps, int few = Few, double seconds = UsualSeconds);
    // The duration of all steps together, as a multiple of one step at the usual speed.
    static double LengthOf(int steps, int few = Few, double seconds = UsualSeconds);
    // How many times faster than usual the whole game should run now, so that a long count of prizes doesn't take too long. The class Haste
    // sets the game's clock to this speed, and calls EndPace.
    static double Pace() { return pace; }
    static void EndPace() { pace = 1; }

private:
    void Play(int step) const;
    void SetPace() { pace = PaceOf(before + done, before + steps, few, shortest); }

    int steps = 0, done = 0, few = Few, before = 0;
    // `shortest` is the shortest time that a step has taken so far, in seconds at the usual speed. The longer it is, the more the steps
    // speed up.
    double shortest = UsualSeconds, lastTime = 0;
    static inline double pace = 1;
};

}
