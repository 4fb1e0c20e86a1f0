/*
 * Lets callers set up and steer tweens through handles that share one `TweenState`. The option
 * methods change that state and return the same handle for chaining, and do nothing once the tween
 * has ended. A `Sequence` is a handle whose state has entries in place of a writer. Its methods
 * put tweens and callbacks on the time line, and `lastAppendTime` remembers where `Join` starts a
 * tween.
 */
#include "engine/animation/TweenState.h"

namespace Com::Velquor {

using Status = TweenState::Status;

Tween Tween::Ease(Velquor::Ease ease) const {
    if (!IsActive()) return *this;
    state->timing.ease = ease;
    // A curve left in place would win over the ease, as `SeekInPass` uses the ease only without a
    // curve or at the end.
    state->curve = {};
    return *this;
}

Tween Tween::Ease(const Curve& curve) const {
    if (IsActive()) state->curve = curve;
    return *this;
}

Tween Tween::Delay(float seconds) const {
    if (!IsActive() || !(seconds > 0)) return *this;
    state->timing.delay = seconds;
    state->Postpone();
    return *this;
}

Tween Tween::Loops(int passes, LoopType type) const {
    if (!IsActive()) return *this;
    // Below 0 is endless, if the tween has a duration. 0 counts as one pass in `Length`.
    state->timing.passes = passes;
    state->timing.loopType = type;
    return *this;
}

Tween Tween::Snap() const {
    if (IsActive()) state->timing.snaps = true;
    return *this;
}

Tween Tween::OnUpdate(Delegate<void()> call) const {
    if (IsActive()) state->onUpdate = std::move(call);
    return *this;
}

Tween Tween::OnComplete(Delegate<void()> call) const {
    if (IsActive()) state->onComplete = std::move(call);
    return *this;
}

// `held` keeps the state alive, as a callback may assign another tween to this object. `Complete` and `Rewind` do the same.
void Tween::Kill(bool complete) const {
    if (const Ptr<TweenState> held = state) complete ? held->Complete(false) : held->End(Status::Killed);
}

void Tween::Complete(bool withCallbacks) const {
    if (const Ptr<TweenState> held = state) held->Complete(withCallbacks);
}

void Tween::Rewind() const {
    if (const Ptr<TweenState> held = state) held->Rewind();
}

void Tween::Play() const {
    if (IsActive()) state->timing.status = Status::Playing;
}

bool Tween::IsActive() const { return state && state->IsActive(); }
bool Tween::IsPlaying() const { return IsActive() && state->timing.status == Status::Playing; }
bool Tween::IsComplete() const { return state && state->timing.status == Status::Completed; }
float Tween::Duration() const { return state ? float(state->timing.duration) : 0; }

Sequence Sequence::New() { return New(nullptr); }

Sequence Sequence::New(const Object* owner) {
    Sequence sequence;
    sequence.state = TweenState::New(owner, 0, nullptr, nullptr);
    return sequence;
}

Sequence Sequence::Append(const Tween& tween) const {
    // Taken before `Insert` lengthens the sequence. After appending 0.5 s and then 0.3 s, this is
    // 0.5, so a joined tween starts together with the second one.
    if (IsActive()) state->timing.lastAppendTime = state->timing.duration;
    return Join(tween);
}

Sequence Sequence::Join(const Tween& tween) const { return Insert(IsActive() ? float(state->timing.lastAppendTime) : 0, tween); }

Sequence Sequence::Insert(float time, const Tween& tween) const {
    const Ptr<TweenState>& inner = TweenState::Of(tween);
    if (!tween || inner == state || inner->timing.isNested) return *this;
    if (!IsActive()) {
        tween.Kill();
        return *this;
    }
    inner->timing.isNested = true;
    // An endless tween has no end that could be placed on the time line, so here it plays once.
    inner->timing.passes = std::max(inner->timing.passes, 1);
    inner->Postpone();
    // `Postpone` may write a value through a caller's delegate, which could have ended this
    // sequence.
    if (IsActive()) state->Insert({std::max(time, 0.0f), inner});
    return *this;
}

Sequence Sequence::AppendInterval(float seconds) const {
    if (!IsActive()) return *this;
    state->timing.lastAppendTime = state->timing.duration;
    if (seconds > 0) state->timing.duration += seconds;
    return *this;
}

// The empty interval moves `lastAppendTime` to the end, so a tween joined next starts with the
// callback.
Sequence Sequence::AppendCallback(Delegate<void()> call) const { return AppendInterval(0).InsertCallback(Duration(), std::move(call)); }

Sequence Sequence::InsertCallback(float time, Delegate<void()> call) const {
    if (IsActive()) state->Insert({std::max(time, 0.0f), nullptr, std::move(call)});
    return *this;
}

Sequence Sequence::PrependInterval(float seconds) const {
    if (!IsActive() || !(seconds > 0)) return *this;
    for (TweenState::Entry& entry : state->entries) entry.time += seconds;
    state->timing.duration += seconds;
    state->timing.lastAppendTime += seconds;
    return *this;
}

}
