/*
 * Runs coroutines piece by piece along with the frames. Routines::Start puts a routine's State
 * into one shared list and runs it up to its first wait, which an await_transform records in that
 * State. In each frame RoutineSteps counts down the times and resumes the routines that are due,
 * and EndOfFrameSteps later resumes those that wait for the end of the frame and removes the ended
 * ones. A routine also ends when its owner does, through StopAllOf.
 */
#include "engine/core/Routine.h"

#include "engine/core/Clock.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/WakeAtOnce.h"

namespace Com::Velquor {

// Counts itself in the answer's `copiesOut` for as long as it exists. Copies of its Keeper share
// one Token and so count once. The answer may go first, and then the Ref is empty and nothing is
// left to count down.
struct AnswerBase::Token final : Held {
    explicit Token(AnswerBase* answer) : answer(answer) { ++answer->copiesOut; }
    ~Token() override {
        if (answer) --answer->copiesOut;
    }
    Ref<AnswerBase> answer;
};

Keeper AnswerBase::NewToken() {
    wasGiven = true;
    return Keeper(new Token(this));
}

// What is known about one routine, shared by its handles and the list. It can outlive the
// coroutine frame, which End destroys early, so a Running can still ask about a routine that has
// ended.
struct Routine::State final : Held {
    enum class Wait : std::uint8_t { Start, Time, RealTime, FrameEnd, Answer, Routine, Now, Over };

    ~State() override {
        // Reached with a frame when a routine was never started.
        if (frame) frame.destroy();
    }

    promise_type::Pause Until(Wait what, std::source_location place, double seconds = 0) {
        wait = what;
        where = place;
        left = seconds;
        // Remembers the frame in which the wait began, so that a timed wait can't end within that
        // same frame.
        since = Clock::Frame();
        return {};
    }

    // If the routine is running at this moment, it ends at its next wait.
    void End() {
        isStopped = true;
        // A coroutine that is running must not be destroyed, so Resume calls End again once it has
        // paused.
        if (isInside) return;
        wait = Wait::Over;
        // Stops the awaited routine only if this one started it by waiting for it. A routine
        // awaited through a Running belongs to others and goes on.
        if (Running awaited = std::exchange(other, {}); ownsOther) awaited.Stop();
        // The handle is cleared before the frame is destroyed, so if a destructor in the frame
        // calls End again, that call finds nothing left to do.
        if (const auto ended = std::exchange(frame, nullptr)) ended.destroy();
    }

    void Resume() {
        // IsDue is false for Now, so a routine that is already running isn't resumed a second
        // time.
        wait = Wait::Now;
        other = {};
        isInside = true;
        frame.resume();
        isInside = false;
        // The owner may have ended while the routine ran, so it is checked again here.
        if (isStopped || frame.done() || !owner) End();
    }

    bool IsDue() const {
        switch (wait) {
        case Wait::Time:
        // The small tolerance absorbs rounding: taking 0.1 from 1 ten times leaves a tiny rest
        // above 0, which would cost another frame.
        case Wait::RealTime: return since != Clock::Frame() && left <= 1e-6;
        // An answer that no longer exists counts as over, or the routine would wait for ever.
        case Wait::Answer: return !answer || answer->IsOver();
        case Wait::Routine: return !other;
        default: return false;
        }
    }

    std::coroutine_handle<> frame;
    Watch owner;
    Wait wait = Wait::Start;
    bool isInside = false;
    bool isStopped = false;
    bool ownsOther = false;
    double left = 0;
    std::int64_t since = 0;
    std::source_location where;
    Ref<AnswerBase> answer;
    Running other;
};

namespace {

using State = Routine::State;
using Wait = State::Wait;
using Pause = Routine::promise_type::Pause;

State& StateOf(const Keeper& kept) { return static_cast<State&>(*kept.Get()); }

// Ended routines stay in the list until the end of the frame, so that a loop over it by index stays valid.
List<Keeper>& All() {
    static auto& all = *new List<Keeper>;
    return all;
}

struct RoutineSteps final : FrameSystem {
    RoutineSteps() : FrameSystem(FramePhase::Routines) {}

    void Step() override {
        for (const Keeper& kept : All()) {
            State& state = StateOf(kept);
            // A wait that began in this frame isn't charged for it. With frames of 0.25 seconds, a
            // wait of 0.5 that begins in frame 10 has 0.25 left in frame 11 and ends in frame 12.
            if (state.since == Clock::Frame()) continue;
            if (state.wait == Wait::Time) state.left -= Clock::DeltaTime();
            if (state.wait == Wait::RealTime) state.left -= Clock::RealDeltaTime();
        }
        // If a routine has ended, goes through the list again, so that a routine that waits for it resumes in the same frame.
        for (int round = 0, ended = 1; ended && round < 32; ++round) {
            ended = 0;
            // The end of the loop is fixed when it begins, so routines started during this pass
            // are not visited in it.
            for (const Keeper& kept : All()) {
                // Resuming may start routines and make the list grow, which leaves `kept`
                // dangling. The State itself doesn't move, so the code below uses only that.
                State& state = StateOf(kept);
                if (!state.IsDue()) continue;
                state.Resume();
                ended += state.wait == Wait::Over;
            }
        }
    }
    void Reset() override { Routines::StopAll(); }
    void Report(List<std::string>& lines) const override {
        for (const Keeper& kept : All())
            if (const State& state = StateOf(kept); state.wait != Wait::Over)
                lines.Add(std::string("routine ") + state.where.function_name() + " waits in line " + std::to_string(state.where.line()));
    }
} routineSteps;

struct EndOfFrameSteps final : FrameSystem {
    EndOfFrameSteps() : FrameSystem(FramePhase::EndOfFrame) {}

    void Step() override {
        // Visits each routine once, so one that waits for the end of the frame again resumes at
        // the next Step and not in this one.
        for (const Keeper& kept : All())
            if (State& state = StateOf(kept); state.wait == Wait::FrameEnd) state.Resume();
        Sweep();
    }
    void Restore() override { Sweep(); }
    static void Sweep() {
        All().RemoveAll([](const Keeper& kept) { return StateOf(kept).wait == Wait::Over; });
    }
} endOfFrameSteps;

// The coroutine frame holds its own copy of `action`, so the caller's may be gone by the time of
// the call.
Routine Delayed(const Object&, double seconds, Delegate<void()> action) {
    co_await Seconds{seconds};
    action();
}

}

void Routine::promise_type::Begin(const Watch& owner) {
    state = new State;
    state->frame = std::coroutine_handle<promise_type>::from_promise(*this);
    state->owner = owner;
}

// A new State starts with one use, which this Keeper takes over.
Routine Routine::promise_type::get_return_object() { return {Keeper(state)}; }

// A wait of 0 real seconds: it is due at once, but not before the frame number changes.
Pause Routine::promise_type::await_transform(NextFrame, Where where) { return state->Until(Wait::RealTime, where); }
Pause Routine::promise_type::await_transform(EndOfFrame, Where where) { return state->Until(Wait::FrameEnd, where); }
Pause Routine::promise_type::await_transform(Seconds time, Where where) { return state->Until(Wait::Time, where, time.left); }
Pause Routine::promise_type::await_transform(RealSeconds time, Where where) { return state->Until(Wait::RealTime, where, time.left); }

Pause Routine::promise_type::await_transform(AnswerBase& answer, Where where) {
    if (answer.IsOver()) return {!state->isStopped};
    state->answer = &answer;
    return state->Until(Wait::Answer, where);
}

Pause Routine::promise_type::await_transform(Routine& inner, Where where) {
    // A routine that has been stopped must not start another one.
    if (state->isStopped) return {};
    Running running = Routines::Start(inner);
    const Pause pause = await_transform(running, where);
    // Comes after the call above, because that overload sets it to false.
    state->ownsOther = true;
    return pause;
}

Pause Routine::promise_type::await_transform(Running& other, Where where) {
    if (!other) return {!state->isStopped};
    state->other = other;
    state->ownsOther = false;
    return state->Until(Wait::Routine, where);
}

// A routine that was stopped while running counts as ended at once, though its frame still exists
// until it pauses.
Running::operator bool() const { return state.Get() && StateOf(state).wait != Wait::Over && !StateOf(state).isStopped; }

void Running::Stop() {
    const Keeper stopped = state; // ending the routine may destroy this handle
    if (stopped.Get()) StateOf(stopped).End();
}

Running Routines::Start(Routine routine) {
    // Starting a routine a second time just returns another handle to it, and an empty one gives
    // an empty handle.
    if (!routine.state.Get() || StateOf(routine.state).wait != Wait::Start) return {routine.state};
    State& state = StateOf(routine.state);
    if (state.owner) {
        state.owner.life->hasRoutines = true;
        // Listed before it first runs, so that StopAllOf finds it if its owner ends during that
        // run.
        All().Add(routine.state);
        state.Resume();
    } else {
        // The owner is already gone, so the body never runs.
        state.End();
    }
    return {routine.state};
}

void WakeAtOnce(const AnswerBase& answer) {
    // Finds the first routine that waits for this answer. Find returns a copy of the Keeper, which
    // keeps the State alive while it resumes, even if the list changes.
    const Keeper waiting = All().Find([&](const Keeper& kept) {
        const State& state = StateOf(kept);
        return state.wait == Wait::Answer && state.answer.Get() == &answer;
    });
    if (waiting.Get()) StateOf(waiting).Resume();
}

void Routines::StopAllOf(const Watch& owner) {
    for (const Keeper& kept : All())
        if (State& state = StateOf(kept); state.owner == owner) state.End();
}

void Routines::StopAll() {
    // Ended routines stay listed until the next Sweep, so this can be called while a loop over the
    // list is under way.
    for (const Keeper& kept : All()) StateOf(kept).End();
}

int Routines::Count() {
    return All().Count([](const Keeper& kept) { return StateOf(kept).wait != Wait::Over; });
}

Running CallAfter(double seconds, Delegate<void()> action) {
    const Object* owner = action.OwnerObject();
    // Without an owner nothing could end the routine early, so the action is dropped and the
    // handle is empty.
    return owner ? Routines::Start(Delayed(*owner, seconds, std::move(action))) : Running();
}

}
