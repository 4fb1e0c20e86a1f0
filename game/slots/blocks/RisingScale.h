#pragma once

namespace Com::Velquor::Corvane {

// A row of equal steps, such as prizes that are counted one by one. However many there are, their notes climb one scale, and only the last
// is its highest tonic. A long row goes up by a few notes and back by one, so that none is repeated. It gathers speed, as long as its
// machine is held and notes its progress: from the fourth step on none takes more than 0.4 seconds, or a quarter of the first. Only the
// last one takes its time again, and comes with a chord.
class RisingScale {
public:
    static constexpr const char *NoteSoundId = "countedNote", *EndSoundId = "countedEnd";
    static constexpr int Few = 2;
    static constexpr double UsualSeconds = 1.25;

    // More than `few` steps are a long row. One that follows another, which had `before` steps, sets out at that one's speed.
    void Begin(int steps, int few = Few, int before = 0);
    // Plays the next step's note. Call it when the step's prize arrives. After the last step it does nothing.
    void PlayNext();
    // The same for steps that have a sound of their own: the note is heard only in a long row.
    void Next();
    // How much of the row has been played, 1 after the last step. What shows the steps may grow by it.
    float Rise() const { return steps > 0 ? float(done) / float(steps) : 0; }

    // The step's pitch, in semitones from the recorded note.
    static int PitchOf(int step, int steps);
    // How many times faster than usual a step goes by, if it usually takes so many seconds.
    static double PaceOf(int step, int steps, int few = Few, double seconds = UsualSeconds);
    // How many steps at the usual pace take as long as the whole row.
    static double LengthOf(int steps, int few = Few, double seconds = UsualSeconds);
    // The pace of the step under way. It is 1 again once the row or the machine's hold is over.
    static double Pace() { return pace; }
    static void EndPace() { pace = 1; }

private:
    void Play(int step) const;
    void SetPace() { pace = PaceOf(before + done, before + steps, few, shortest); }

    int steps = 0, done = 0, few = Few, before = 0;
    // What its shortest step so far would have taken at the usual pace.
    double shortest = UsualSeconds, lastTime = 0;
    // All rows share one pace, as there is one clock.
    static inline double pace = 1;
};

}
