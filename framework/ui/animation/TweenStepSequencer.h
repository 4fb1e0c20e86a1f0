#pragma once
#include "engine/animation/Tween.h"
#include <optional>
#include <source_location>

namespace Com::Velquor::Pelmont {

// A sequence of tweens, pauses and callbacks that a view can use again and again. If a callback throws, a warning is logged, and the
// sequence goes on.
class TweenStepSequencer {
public:
    // A callback in the sequence, written like a delegate: {this, &View::Collect}.
    class Step {
    public:
        template <class O, class F> Step(O* owner, F function) {
            run = {owner, [owner, function]() mutable -> std::optional<std::string> {
                       try {
                           if constexpr (std::is_member_pointer_v<F>) (owner->*function)();
                           else function();
                           return {};
                       } catch (const std::exception& exception) {
                           return exception.what();
                       }
                   }};
        }
        // Makes a step from a ready delegate or an Answer.
        template <std::convertible_to<Delegate<void()>> D> Step(D&& given) {
            const Delegate<void()> call = std::forward<D>(given);
            if (call) *this = Step(call.OwnerObject(), call);
        }

    private:
        friend class TweenStepSequencer;
        Delegate<std::optional<std::string>()> run;
    };

    // Begins a new sequence, while the old one plays on.
    void Refresh();
    // Begins a new sequence and stops the old one.
    void Restart();
    // The next three functions add a step to the sequence. If that is already over, they begin a new one.
    Sequence Append(const Tween& t) { return Current().Append(t); }
    Sequence AppendInterval(float interval) { return Current().AppendInterval(interval); }
    Sequence AppendCallback(const Step& callback, std::source_location where = std::source_location::current());
    void Kill(bool complete = false) { animationSequence.Kill(complete); }
    bool IsPlaying() const { return animationSequence.IsPlaying(); }

private:
    static void LogTweenException(int order, const std::source_location& where, const Object* owner, const std::string& exception);
    const Sequence& Current();

    Sequence animationSequence;
    Ptr<int> callbackOrder; // shared with the callbacks, which may outlive this object
};

}
