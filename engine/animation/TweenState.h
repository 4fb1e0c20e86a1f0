#pragma once
#include "engine/animation/Curve.h"
#include "engine/animation/Tween.h"
#include <array>

namespace Com::Velquor {

// The data of one tween, which all `Tween` objects for it share. When the last of them is gone, the memory is used for another tween.
struct TweenState final : Held {
    using Values = std::array<float, 4>;
    using Reader = Values (*)(TweenState&);
    using Writer = void (*)(TweenState&, float progress);
    enum class Status : std::uint8_t { Playing, Paused, Completed, Killed };

    // One tween or callback of a sequence.
    struct Entry {
        double time = 0;
        Ptr<TweenState> tween;
        Delegate<void()> call;
        bool isDone = false;
    };

    struct Timing {
        double duration = 0, delay = 0, elapsed = 0, lastAppendTime = 0;
        int passes = 1, pass = 0;
        LoopType loopType = LoopType::Restart;
        Ease ease = Ease::OutQuad;
        Status status = Status::Playing;
        bool hasStarted = false, isNested = false, isCompleting = false, snaps = false;
    };

    // Makes the state of a tween, which begins in the next frame. Without `write`, makes the state of a Sequence, which only runs other
    // tweens and callbacks.
    static Ptr<TweenState> New(const Object* target, float seconds, Reader read, Writer write);
    // Returns the Tween for the state. Call it when the state has all its values, as a tween without duration jumps to its end at once.
    static Tween Launch(const Ptr<TweenState>& state);
    static const Ptr<TweenState>& Of(const Tween& tween) { return tween.state; }

    template <class T> T& Target() const { return static_cast<T&>(const_cast<Object&>(*target)); }
    float At(float progress, int index = 0) const;
    Vec2 VectorAt(float progress) const { return {At(progress, 0), At(progress, 1)}; }

    // An earlier tween that is moving the same property of the same target, or null.
    const TweenState* Rival() const;

    bool IsActive() const { return timing.status <= Status::Paused && (!target || life); }
    bool IsEndless() const { return timing.passes < 0 && timing.duration > 0; }
    double Length() const { return timing.delay + timing.duration * std::max(timing.passes, 1); }

    void Advance(double seconds);
    void Complete(bool withCallbacks);
    void Rewind();
    // Undoes the first step of a tween without duration. Such a tween jumps to its end value as soon as it is made. That is too early if
    // it then gets a delay or a place in a sequence.
    void Postpone();
    void End(Status status);
    void Insert(Entry entry);
    void KillAllOf(const Object& object, bool complete);
    void Free() override;

    Timing timing;
    const Object* target = nullptr;
    Watch life;
    Reader read = nullptr;
    Writer write = nullptr;
    Values from{}, to{};
    Curve curve;
    Delegate<void()> onUpdate, onComplete;
    List<Entry> entries;

    // Further data of certain tweens, for which `from`, `to` and `curve` aren't enough.
    std::int64_t wholeFrom = 0, wholeTo = 0;
    List<Vec2> points;
    Ptr<Material> material;
    std::string name;
    Delegate<void(float)> setValue;
    Delegate<void(std::int64_t)> setWhole;

private:
    // Seek, SeekInPass and PlayEntries return false if a callback has ended or rewound the tween.
    bool Seek(double time, bool withCallbacks);
    bool SeekInPass(double time, bool withCallbacks);
    bool PlayEntries(double time, bool withCallbacks);
    void BeginNextPass();
    void BackToStart(bool shifts);
    void Shift();
    void Finish();
    bool HasWork() const;

    unsigned epoch = 0;
};

}
