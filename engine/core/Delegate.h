#pragma once
#include "engine/core/List.h"

namespace Com::Velquor {

// The part of a delegate that doesn't depend on its signature, so that comparing and copying is compiled only once.
class Callback {
public:
    // True while there is something to call and its owner lives.
    explicit operator bool() const { return bool(owner); }
    // The owner, or null if it is gone. Don't keep the pointer: it is valid only while the owner lives.
    const Object* OwnerObject() const { return owner ? object : nullptr; }
    friend bool operator==(const Callback& a, const Callback& b) {
        return a.owner == b.owner && a.method[0] == b.method[0] && a.method[1] == b.method[1] && a.self == b.self && a.closure == b.closure;
    }

protected:
    template <class F> struct Closure final : Held {
        explicit Closure(F function) : function(std::move(function)) {}
        F function;
    };

    void SetOwner(const Object& instance) {
        object = &instance;
        owner = instance.GetWatch();
    }

    // Converts an argument of a call to the type of the method's parameter. If the delegate passes a `Ptr<Base>`, the method may also take
    // a `Ptr<Derived>` or a `Derived&`. If the object is no Derived, the Ptr is empty, and the reference makes the call throw.
    template <class Wanted, class Given> static decltype(auto) Adapt(Given&& given) {
        using Plain = std::remove_cvref_t<Wanted>;
        if constexpr (std::is_convertible_v<Given&&, Wanted>) return std::forward<Given>(given);
        else if constexpr (requires { typename Plain::Element; }) return Cast<typename Plain::Element>(given);
        else return dynamic_cast<Wanted>(*given);
    }

    Watch owner;
    const Object* object = nullptr;
    void* self = nullptr;
    std::intptr_t method[2] = {};
    Keeper closure;
};

template <class Signature> class Delegate;

// A method or closure to call later, with the object that owns it: {this, &View::OnReply} or {this, [this, id] { … }}. Once the owner is
// gone, a call does nothing. The function may take all arguments of the delegate, or none. If it throws, the exception is logged and the
// call returns R().
template <class R, class... A> class Delegate<R(A...)> : public Callback {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) {}
    template <class O, class C, class Q, class... B> Delegate(O* instance, Q (C::*function)(B...)) {
        SetMethod<C, B...>(instance, function);
    }
    template <class O, class C, class Q, class... B> Delegate(O* instance, Q (C::*function)(B...) const) {
        SetMethod<const C, B...>(instance, function);
    }
    template <class O, class F> requires std::is_class_v<F> Delegate(O* instance, F function) {
        SetOwner(ObjectOf(*instance));
        closure = Keeper(new Closure<F>(std::move(function)));
        call = &CallClosure<F>;
    }

    R operator()(A... arguments) const {
        if (!owner) return R();
        const Keeper running = closure; // the call may destroy this delegate
        try {
            return call(*this, std::forward<A>(arguments)...);
        } catch (...) {
            ReportException();
            return R();
        }
    }

private:
    template <class C, class... B, class O, class M> void SetMethod(O* instance, M function) {
        static_assert(sizeof function == sizeof method);
        static_assert(sizeof...(B) == 0 || sizeof...(B) == sizeof...(A), "the method takes all of the delegate's parameters or none");
        SetOwner(ObjectOf(*instance));
        self = const_cast<void*>(static_cast<const void*>(static_cast<C*>(instance)));
        __builtin_memcpy(method, &function, sizeof function);
        call = &CallMethod<C, M, B...>;
    }
    template <class C, class M, class... B> static R CallMethod(const Delegate& delegate, [[maybe_unused]] A... arguments) {
        M function;
        __builtin_memcpy(&function, delegate.method, sizeof function);
        C* instance = static_cast<C*>(delegate.self);
        if constexpr (sizeof...(B) == 0) return static_cast<R>((instance->*function)());
        else return static_cast<R>((instance->*function)(Adapt<B>(std::forward<A>(arguments))...));
    }
    template <class F> static R CallClosure(const Delegate& delegate, [[maybe_unused]] A... arguments) {
        F& function = static_cast<Closure<F>*>(delegate.closure.Get())->function;
        if constexpr (std::is_invocable_v<F&, A...>) return static_cast<R>(function(std::forward<A>(arguments)...));
        else return static_cast<R>(function());
    }

    R (*call)(const Delegate&, A...) = nullptr;
};

enum class Priority { Normal = 5, High = 10 };

// The delegates of an event. A listener that is added during a call is called from the next call on. One that is removed during a call is
// still called by it.
template <class... A> class Listeners {
public:
    using Listener = Delegate<void(A...)>;

    void Add(Listener listener, Priority priority = Priority::Normal) {
        if (!listener || Contains(listener)) return;
        List<Listener>& list = Writable();
        list.Insert(priority == Priority::High ? 0 : list.Count(), std::move(listener));
    }
    void Remove(const Listener& listener) {
        if (Contains(listener)) Writable().Remove(listener);
    }
    void Clear() { all = nullptr; }
    bool Contains(const Listener& listener) const { return all && all->Contains(listener); }
    // Counts the listeners whose owners live.
    int Count() const { return all ? all->Count(IsAlive) : 0; }
    List<Listener> All() const { return all ? all->Where(IsAlive) : List<Listener>(); }

    void operator()(A... arguments) const {
        const Ptr<List<Listener>> now = all; // a listener may destroy this event
        if (!now) return;
        for (const Listener *listener = now->data(), *end = listener + now->Count(); listener != end; ++listener) (*listener)(arguments...);
    }

private:
    static bool IsAlive(const Listener& listener) { return bool(listener); }
    List<Listener>& Writable() {
        if (!all) all = Create<List<Listener>>();
        else if (all.GetKeeper().Get()->users > 1) all = Create<List<Listener>>(*all);
        all->RemoveAll(std::not_fn(IsAlive));
        return *all;
    }

    Ptr<List<Listener>> all;
};

}
