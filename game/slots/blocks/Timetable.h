#pragma once

#include "engine/animation/Tween.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// What a message does in each of its steps, and when: {{Step::Message, At(1.0), Visible(panel, true)}, {Step::Message, Then(0.5),
// Ready()}}. A plain member of its view. Starting a step drops what the one before has still to do.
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

    // From the step's start, or from the last AfterAnimation above the row. At 0 it runs inside the call that gets there.
    static When At(double seconds) { return {When::Kind::At, float(seconds)}; }
    // From the step's row above.
    static When Then(double seconds) { return {When::Kind::Then, float(seconds)}; }
    // This row and the step's further ones wait for AnimationComplete.
    static When AfterAnimation() { return {When::Kind::AfterAnimation}; }

    void SetRows(Rows value);
    // A step without rows does nothing.
    void Play(int step);
    // Ignored when no row waits for it.
    void AnimationComplete();
    void Stop();

private:
    void PlayFrom(int firstRow, bool hasWaited);
    void OnAnimationMissed();

    Rows rows;
    int currentStep = 0, waitingRow = -1;
    int run = 0; // tells an action that has started another step, or stopped this one
    List<Tween> pending;
    Tween limit;
};

}
