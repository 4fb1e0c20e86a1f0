#pragma once

#include "engine/animation/Tween.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Says what a message does in each of its steps, and when. With these two rows, a panel appears a second after the step begins, and the
// next button works half a second later: {{Step::Message, At(1.0), Visible(panel, true)}, {Step::Message, Then(0.5), Ready()}}.
class Timetable : public Object {
public:
    // How long a step waits for its animation before it logs an error and goes on.
    static constexpr float LongestAnimationSeconds = 15;

    struct When {
        enum class Kind { At, Then, AfterAnimation } kind;
        float seconds = 0;
    };

    struct Row {
        template <class Step> Row(Step step, When when, Delegate<void()> action) : step(int(step)), when(when), action(std::move(action)) {}

        int step;
        When when;
        Delegate<void()> action;
    };
    using Rows = List<Row>;

    // The row runs this many seconds after its step begins. If the step has an `AfterAnimation` row above it, the seconds count from the
    // end of that animation. With 0, the row runs at once and not in the next frame.
    static When At(double seconds) { return {When::Kind::At, float(seconds)}; }
    // The row runs this many seconds after the row above it in the same step.
    static When Then(double seconds) { return {When::Kind::Then, float(seconds)}; }
    // For a row that must wait until `AnimationComplete` is called. The rows below it in the same step wait, too.
    static When AfterAnimation() { return {When::Kind::AfterAnimation}; }

    void SetRows(Rows value);
    // Starts a step. From now on, each of its rows runs its action when it is due.
    void Play(int step);
    // Call this when an animation has ended, so that the rows that wait for it (see `AfterAnimation`) can run.
    void AnimationComplete();
    void Stop();

private:
    void PlayFrom(int firstRow, bool hasWaited);
    void OnAnimationMissed();

    Rows rows;
    int currentStep = 0, waitingRow = -1;
    int run = 0; // Counts the calls of Play and Stop, so that PlayFrom notices if an action has called one of them
    List<Tween> pending;
    Running limit;
};

}
