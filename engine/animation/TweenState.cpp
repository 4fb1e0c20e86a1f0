/*
 * Runs the tweens, once per frame. `New` puts a state into the system's list, and `Step` calls
 * `Advance` on it until it has ended. `Advance` adds the frame time and calls `Seek`, which deals
 * with delay and passes, then `SeekInPass`, which writes a value or, for a sequence, plays the
 * entries through their own `Seek`. Callbacks may end or rewind a tween in the middle of this, so
 * `End` and `Rewind` raise `epoch`, and the running steps stop when they see that it has changed.
 */
#include "engine/animation/TweenState.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/TypeName.h"
#include "engine/core/text/Format.h"
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {
namespace {

// Frame times don't add up exactly. Without this tolerance, a tween of 0.1 s could take a fourth frame.
constexpr double TweenSlack = 1e-5;

// The states of ended tweens, which new tweens use again. The list is never destroyed, as a static `Tween` may still need it when the
// program ends.
List<TweenState*>& Spare() {
    static auto& spare = *new List<TweenState*>;
    return spare;
}

class TweenSystem final : public FrameSystem {
public:
    TweenSystem() : FrameSystem(FramePhase::Animation) {}

    // Advances all tweens, except those that a callback creates meanwhile: they begin with the next step.
    void Step() override {
        for (int i = 0, count = all.Count(); i < count; ++i)
            if (TweenState* state = all[i].Get(); !state->timing.isNested) Guarded([&] { state->Advance(Clock::DeltaTime()); });
        all.RemoveAll(
            [](const Ptr<TweenState>& state) { return state->timing.isNested || state->timing.status > TweenState::Status::Paused; });
    }

    void Reset() override {
        Tween::KillAll();
        all.Clear();
    }

    void Report(List<std::string>& lines) const override {
        for (const auto& state : all)
            if (IsRunning(state))
                lines.Add(Format("{0} of {1}, at {2:0.##} of {3} s", state->write ? "tween" : "sequence", NameOfTarget(*state),
                                 state->timing.elapsed, state->IsEndless() ? "endless" : ToText(state->Length(), "0.##")));
    }

    static bool IsRunning(const Ptr<TweenState>& state) { return state->IsActive() && !state->timing.isNested; }

    List<Ptr<TweenState>> all;

private:
    static std::string NameOfTarget(const TweenState& state) {
        if (const auto* object = dynamic_cast<const SceneObject*>(state.target)) return object->Path();
        if (const auto* component = dynamic_cast<const Component*>(state.target)) return component->OwnerSceneObject().Path();
        return state.target ? TypeName(typeid(*state.target)) : "no object";
    }
} tweens;

}

void Tween::KillAll() {
    for (int i = 0, count = tweens.all.Count(); i < count; ++i) tweens.all[i]->End(TweenState::Status::Killed);
}

void Tween::KillAllOf(const Object& target, bool complete) {
    for (int i = 0, count = tweens.all.Count(); i < count; ++i) tweens.all[i]->KillAllOf(target, complete);
}

int Tween::ActiveCount() { return tweens.all.Count(TweenSystem::IsRunning); }

Ptr<TweenState> TweenState::New(const Object* target, float seconds, Reader read, Writer write) {
    TweenState* state = Spare().IsEmpty() ? new TweenState : Spare().TakeLast();
    state->users = 1;
    // `timing` is reset as a whole, but `from`, `to`, `points` and `name` may still hold values of
    // the tween that used this state before.
    state->timing = {.duration = seconds > 0 ? seconds : 0};
    state->target = target;
    state->life = target ? target->GetWatch() : Watch();
    state->read = read;
    state->write = write;
    return tweens.all.Add({state, Keeper(state)});
}

Tween TweenState::Launch(const Ptr<TweenState>& state) {
    Tween tween;
    tween.state = state;
    // The end value shows at once, but the tween stays active until the next step, so an
    // `OnComplete` that is set on the returned handle is still called.
    if (state->write && state->timing.duration == 0) state->Seek(0, false);
    return tween;
}

void TweenState::Free() {
    End(Status::Killed);
    life = {};
    Spare().Add(this);
}

// Ends the tween and drops its delegates. If a routine awaits one of them, dropping it resumes the routine.
void TweenState::End(Status status) {
    if (timing.status > Status::Paused) return;
    // Set before anything is dropped, so code that runs because of the dropping finds the tween
    // ended, and a second `End` returns at once.
    timing.status = status;
    ++epoch;
    while (!entries.IsEmpty())
        if (const Entry entry = entries.TakeLast(); entry.tween) entry.tween->End(status);
    onUpdate = onComplete = nullptr;
    setValue = nullptr;
    setWhole = nullptr;
    material = nullptr;
    curve = {};
}

void TweenState::KillAllOf(const Object& object, bool complete) {
    if (target == &object && IsActive()) return complete ? Complete(false) : End(Status::Killed);
    for (int i = 0; i < entries.Count(); ++i)
        if (const Ptr<TweenState> tween = entries[i].tween) tween->KillAllOf(object, complete);
}

void TweenState::Insert(Entry entry) {
    // The tween's length counts as it is now, with delay and passes. With a duration of 0.5, a
    // tween of 0.3 s put at 0.4 makes it 0.7.
    timing.duration = std::max(timing.duration, entry.time + (entry.tween ? entry.tween->Length() : 0));
    int at = entries.Count();
    while (at > 0 && entries[at - 1].time > entry.time + TweenSlack) --at;
    entries.Insert(at, std::move(entry));
}

// The writer stands for the kind of tween, so a `Scale` is no rival of a `Punch`, though both set
// the scale. `hasStarted` is needed as `from` isn't read before that.
const TweenState* TweenState::Rival() const {
    const Ptr<TweenState> found = tweens.all.Find([this](const Ptr<TweenState>& other) {
        return other.Get() != this && other->target == target && other->write == write && other->timing.hasStarted && other->IsActive();
    });
    return found.Get();
}

float TweenState::At(float progress, int index) const {
    const float value = progress == 1 ? to[index] : Lerp(from[index], to[index], progress);
    return timing.snaps ? std::nearbyint(value) : value;
}

bool TweenState::HasWork() const {
    return IsActive() &&
           (write || onUpdate || entries.Any([](const Entry& entry) { return entry.tween ? entry.tween->HasWork() : bool(entry.call); }));
}

void TweenState::Advance(double seconds) {
    // If the target is gone, the tween ends here without `onComplete`. An endless sequence whose
    // tweens have all ended, and that has no callbacks, would otherwise run for ever.
    if (!IsActive() || (IsEndless() && !HasWork())) return End(Status::Killed);
    // A paused tween ends when nobody holds a handle to it any more, as nobody could play it again.
    if (timing.status == Status::Paused) return users == 1 ? End(Status::Killed) : void();
    timing.elapsed += seconds;
    if (Seek(timing.elapsed, true) && !IsEndless() && timing.elapsed + TweenSlack >= Length()) Finish();
}

void TweenState::Complete(bool withCallbacks) {
    if (!IsActive() || timing.isCompleting) return;
    // Makes the present pass the last one, which gives `Length` an end: in the third pass, `pass`
    // is 2 and `passes` becomes 3.
    if (IsEndless()) timing.passes = timing.pass + 1;
    timing.isCompleting = true;
    const bool isThere = Seek(Length(), withCallbacks);
    timing.isCompleting = false;
    if (isThere) Finish();
}

void TweenState::Finish() {
    // `End` clears the delegate, so a copy is called, and only when the handle already reports the
    // tween as complete.
    const Delegate<void()> done = onComplete;
    End(Status::Completed);
    done();
}

bool TweenState::Seek(double time, bool withCallbacks) {
    time -= timing.delay;
    // The start value isn't read during the delay, as the target may still move. After `Rewind`,
    // `hasStarted` is still true, so the code goes on and shows the known start values during the
    // delay.
    if (time < -TweenSlack && !timing.hasStarted) return true;
    if (!std::exchange(timing.hasStarted, true) && read) from = read(*this);

    // A tween can repeat its movement. If a long frame reaches into the next repetition, the present one is first played to its end.
    while (timing.duration > 0 && (IsEndless() || timing.pass + 1 < timing.passes) &&
           time > (timing.pass + 1) * timing.duration + TweenSlack) {
        // A plain tween can skip the rest of a pass, but a sequence still has entries to play in
        // it. With a duration of 0.2 and 3 passes, a jump to 0.5 finishes passes 0 and 1 and
        // continues at 0.1 in pass 2.
        if (!write && !SeekInPass(timing.duration, withCallbacks)) return false;
        BeginNextPass();
    }
    const unsigned before = epoch;
    if (!IsActive() || !SeekInPass(time - timing.pass * timing.duration, withCallbacks)) return false;
    onUpdate();
    return epoch == before && IsActive();
}

bool TweenState::SeekInPass(double time, bool withCallbacks) {
    const unsigned before = epoch;
    const bool isBackwards = timing.loopType == LoopType::Yoyo && timing.pass % 2 == 1;
    const bool isBefore = time < -TweenSlack;
    time = !isBefore && time + TweenSlack >= timing.duration ? timing.duration : std::max(time, 0.0);
    if (isBackwards) time = timing.duration - time;

    if (write) {
        const float share = timing.duration > 0 ? float(time / timing.duration) : isBefore ? 0 : 1;
        write(*this, curve.IsEmpty() || share == 1 ? Eased(timing.ease, share) : curve.Evaluate(share));
    } else if (isBackwards) {
        // On the way back, callbacks are left out. With tweens of 0.3 s at 0 and 0.2 s at 0.3, a
        // time of 0.2 gives the second one -0.1, which holds it at its start, and the first one
        // 0.2.
        for (int i = entries.Count() - 1; i >= 0 && epoch == before; --i)
            if (const Entry entry = entries[i]; entry.tween && entry.tween->IsActive() && time <= entry.time + entry.tween->Length())
                entry.tween->Seek(time - entry.time, false);
    } else if (!PlayEntries(time, withCallbacks)) {
        return false;
    }
    return epoch == before && IsActive();
}

bool TweenState::PlayEntries(double time, bool withCallbacks) {
    const unsigned before = epoch;
    for (int i = 0; i < entries.Count() && entries[i].time <= time + TweenSlack; ++i) {
        if (entries[i].isDone) continue;
        const Ptr<TweenState> tween = entries[i].tween;
        const double into = time - entries[i].time;
        const bool isOver = entries[i].isDone = !tween || into + TweenSlack >= tween->Length();
        if (!tween) {
            if (withCallbacks) entries[i].call();
        } else if (tween->IsActive() && tween->Seek(isOver ? tween->Length() : into, withCallbacks) && isOver && withCallbacks) {
            // Calls the callback without `Finish`, as the tween must stay active to be played
            // again in the sequence's next pass.
            tween->onComplete();
        }
        if (epoch != before || !IsActive()) return false;
    }
    return true;
}

void TweenState::BeginNextPass() {
    ++timing.pass;
    const bool shifts = timing.loopType == LoopType::Incremental;
    if (timing.loopType == LoopType::Yoyo && timing.pass % 2 == 1) return;
    if (write && shifts) Shift();
    // Goes from last to first, so that if several entries move the same thing, the start value of
    // the earliest is written last. The index is checked anew, as a write can run a delegate that
    // ends the sequence and empties the list.
    for (int i = entries.Count() - 1; entries.HasIndex(i); --i) {
        entries[i].isDone = false;
        if (const Ptr<TweenState> tween = entries[i].tween) tween->BackToStart(shifts);
    }
}

void TweenState::Shift() {
    // From 10 to 30 becomes from 30 to 50.
    for (std::size_t i = 0; i < to.size(); ++i) from[i] = std::exchange(to[i], 2 * to[i] - from[i]);
}

void TweenState::BackToStart(bool shifts) {
    if (!IsActive() || !timing.hasStarted) return;
    timing.pass = 0;
    for (int i = entries.Count() - 1; entries.HasIndex(i); --i) {
        entries[i].isDone = false;
        if (const Ptr<TweenState> tween = entries[i].tween) tween->BackToStart(shifts);
    }
    if (write) shifts ? Shift() : write(*this, 0);
}

void TweenState::Rewind() {
    if (!IsActive() || timing.isNested) return;
    // Stops a step of this tween that is still running, if one of its callbacks called this.
    ++epoch;
    timing.elapsed = 0;
    timing.status = Status::Paused;
    BackToStart(false);
}

void TweenState::Postpone() {
    // `hasStarted` is cleared so that `Seek` reads the start value again when the tween's time
    // comes.
    if (!write || timing.duration > 0 || !IsActive() || !std::exchange(timing.hasStarted, false)) return;
    write(*this, 0);
}

}
