#pragma once
#include "engine/core/Delegate.h"

#include <coroutine>
#include <source_location>

namespace Com::Velquor {

struct NextFrame {};
// Waits until this frame is laid out and drawn, so that all sizes are up to date.
struct EndOfFrame {};
struct Seconds {
    double left;
};
// Waits in real time, which also passes while the time scale is 0.
struct RealSeconds {
    double left;
};

// Lets a routine wait for a callback: pass the answer where a Delegate is wanted, then co_await it. `HasCome` is true once the delegate has
// been called. If all its copies are destroyed without a call, the wait ends, too, and `HasCome` stays false.
class AnswerBase : public Object {
public:
    bool HasCome() const { return hasCome; }
    bool IsOver() const { return hasCome || (wasGiven && copiesOut == 0); }

protected:
    // Each delegate made from the answer keeps a token, so the answer knows when the last one is gone.
    Keeper NewToken();
    bool hasCome = false;

private:
    struct Token;
    int copiesOut = 0;
    bool wasGiven = false;
};

// An answer that keeps the callback's first argument as its `value`.
template <class T = void> class Answer : public AnswerBase {
public:
    template <class A, class... Rest> operator Delegate<void(A, Rest...)>() {
        return {this, [this, token = NewToken()](A first, Rest...) {
                    if (!std::exchange(hasCome, true)) value = first;
                }};
    }
    T value{};
};

template <> class Answer<void> : public AnswerBase {
public:
    template <class... A> operator Delegate<void(A...)>() {
        return {this, [this, token = NewToken()] { hasCome = true; }};
    }
};

// The return type of coroutines, which are member functions of an Object and take their parameters by value. A routine does nothing until
// it is started or awaited, and ends when its object does.
struct [[nodiscard]] Routine {
    struct promise_type;
    struct State;
    Keeper state;
};

// A routine that has been started. Converts to false once the routine has ended.
struct Running {
    explicit operator bool() const;
    void Stop();
    Keeper state;
};

struct Routine::promise_type {
    using Where = std::source_location;
    struct Pause {
        bool isOver = false;
        bool await_ready() const noexcept { return isOver; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}
    };

    template <class O, class... A> explicit promise_type(O& owner, A&...) { Begin(owner.GetWatch()); }
    Routine get_return_object();
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { ReportException(); }

    Pause await_transform(NextFrame, Where where = Where::current());
    Pause await_transform(EndOfFrame, Where where = Where::current());
    Pause await_transform(Seconds time, Where where = Where::current());
    Pause await_transform(RealSeconds time, Where where = Where::current());
    // These functions take references, not temporaries, because g++ 12 destroys a temporary closure beside a co_await twice.
    Pause await_transform(AnswerBase& answer, Where where = Where::current());
    Pause await_transform(Routine& inner, Where where = Where::current());
    Pause await_transform(Running& other, Where where = Where::current());

private:
    void Begin(const Watch& owner);
    State* state = nullptr;
};

// Starts and stops routines. The frame loop resumes them.
class Routines {
public:
    // Runs the routine up to its first wait. Components have a `Start` of their own, which also ends the routine when the object is
    // deactivated.
    static Running Start(Routine routine);
    static void StopAllOf(const Watch& owner);
    static void StopAll();
    static int Count();
};

inline Running Start(Routine routine) { return Routines::Start(std::move(routine)); }

// Calls `action` once after so many seconds of frame time; 0 means in the next frame. Drops the call if the returned `Running` is stopped
// or the owner of `action` is gone.
Running CallAfter(double seconds, Delegate<void()> action);

}

template <class O, class... A> struct std::coroutine_traits<Com::Velquor::Routine, O&, A...> {
    static_assert(std::is_base_of_v<Com::Velquor::Object, O>, "a routine is a member function of an Object, not a lambda");
    static_assert(!(std::is_reference_v<A> || ...), "a routine takes its parameters by value: it outlives the call");
    static_assert(!(std::is_same_v<A, std::string_view> || ...), "a routine takes a std::string: it outlives the call");
    using promise_type = Com::Velquor::Routine::promise_type;
};
