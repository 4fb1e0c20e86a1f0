#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace Com::Velquor {

[[noreturn]] void Throw(std::string what);
[[noreturn]] void ThrowEmpty(const char* user);
[[noreturn]] void ThrowRange(std::int64_t index, int count);

// Logs the exception that is being handled, so call it inside a catch block.
void ReportException() noexcept;

// Calls `action`. If it throws, logs the exception and returns false.
template <class F> bool Guarded(F&& action) noexcept {
    try {
        action();
        return true;
    } catch (...) {
        ReportException();
        return false;
    }
}

// Refers to an object and tells whether it still exists.
class Watch {
public:
    Watch() = default;
    Watch(const Watch& other) : life(other.life) {
        if (life) ++life->users;
    }
    Watch(Watch&& other) noexcept : life(std::exchange(other.life, nullptr)) {}
    Watch& operator=(Watch other) noexcept {
        std::swap(life, other.life);
        return *this;
    }
    ~Watch() {
        if (life && --life->users == 0) Free(life);
    }
    explicit operator bool() const { return life && life->isOn; }
    bool operator==(const Watch&) const = default;

private:
    friend class Object;
    friend class Routines;
    struct Life {
        std::uint32_t users = 1;
        bool isOn = true;
        bool hasRoutines = false;
    };
    static void Free(Life* life) noexcept;
    Life* life = nullptr;
};

// A reference-counted block of memory, which Ptrs and the closures of delegates keep alive.
struct Held {
    Held() = default;
    Held(const Held&) = delete;
    virtual ~Held() = default;
    virtual void Free() { delete this; }
    std::uint32_t users = 1;
};

// Keeps a `Held`, a reference-counted block of memory, alive: the last Keeper frees it. The count is not atomic, so two threads must not
// use the same block at once.
class Keeper {
public:
    Keeper() = default;
    explicit Keeper(Held* held) : held(held) {}
    Keeper(const Keeper& other) : held(other.held) {
        if (held) ++held->users;
    }
    Keeper(Keeper&& other) noexcept : held(std::exchange(other.held, nullptr)) {}
    Keeper& operator=(Keeper other) noexcept {
        std::swap(held, other.held);
        return *this;
    }
    ~Keeper() {
        if (held && --held->users == 0) held->Free();
    }
    Held* Get() const { return held; }
    bool operator==(const Keeper&) const = default;

private:
    Held* held = nullptr;
};

// The base class of everything that owns delegates or that a Ref points to, such as components and services.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    const Watch& GetWatch() const;

    // Ends the object's life: its delegates are no longer called, its Refs become empty and its routines end. An owner calls it before the
    // destructors run.
    void EndLife();

protected:
    // Called by Create after the constructors, so virtual calls reach the derived class.
    virtual void OnCreated() {}

private:
    friend struct Creation;
    mutable Watch watch;
    Held* holder = nullptr;
};

// `instance` as an Object. Its type may be an interface that doesn't derive from Object.
template <class T> const Object& ObjectOf(const T& instance) {
    if constexpr (std::is_base_of_v<Object, T>) return instance;
    else return dynamic_cast<const Object&>(instance);
}

template <class From, class To>
concept PointsTo = requires(From* from, void (&take)(To*)) { take(from); };

// A pointer that shares the ownership of an object. Using an empty one throws.
template <class T> class Ptr {
public:
    using Element = T;

    Ptr() = default;
    Ptr(std::nullptr_t) {}
    Ptr(T* object, Keeper keeper) : pointer(object), keeper(std::move(keeper)) {}
    Ptr(const Ptr&) = default;
    Ptr(Ptr&& other) noexcept : pointer(std::exchange(other.pointer, nullptr)), keeper(std::move(other.keeper)) {}
    template <PointsTo<T> U> Ptr(const Ptr<U>& other) : pointer(other.Get()), keeper(other.GetKeeper()) {}
    Ptr& operator=(Ptr other) noexcept {
        std::swap(pointer, other.pointer);
        std::swap(keeper, other.keeper);
        return *this;
    }

    explicit operator bool() const { return pointer; }
    T* Get() const { return pointer; }
    T* operator->() const {
        if (!pointer) ThrowEmpty(__PRETTY_FUNCTION__);
        return pointer;
    }
    T& operator*() const { return *operator->(); }
    const Keeper& GetKeeper() const { return keeper; }
    friend bool operator==(const Ptr& a, const Ptr& b) { return a.pointer == b.pointer; }

private:
    T* pointer = nullptr;
    Keeper keeper;
};

// A pointer that doesn't keep its object alive. It becomes empty when the object is gone, and using an empty one throws.
template <class T> class Ref {
public:
    using Element = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : pointer(object) {
        if (object) watch = ObjectOf(*object).GetWatch();
    }
    Ref(T* object, Watch watch) : pointer(object), watch(object ? std::move(watch) : Watch()) {}
    template <PointsTo<T> U> Ref(const Ref<U>& other) : pointer(other.Get()), watch(other.GetWatch()) {}
    template <PointsTo<T> U> Ref(const Ptr<U>& other) : Ref(Ref<U>(other.Get()).Get()) {}

    explicit operator bool() const { return bool(watch); }
    T* Get() const { return watch ? pointer : nullptr; }
    T* operator->() const {
        if (!watch) ThrowEmpty(__PRETTY_FUNCTION__);
        return pointer;
    }
    T& operator*() const { return *operator->(); }
    const Watch& GetWatch() const { return watch; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

private:
    T* pointer = nullptr;
    Watch watch;
};

// The same object as a T, which may be another class or an interface. Empty if the object is no T.
template <class T, class U> Ref<T> Cast(const Ref<U>& from) { return {dynamic_cast<T*>(from.Get()), from.GetWatch()}; }
template <class T, class U> Ptr<T> Cast(const Ptr<U>& from) {
    T* to = dynamic_cast<T*>(from.Get());
    return to ? Ptr<T>(to, from.GetKeeper()) : nullptr;
}

// Used only by Create and PtrTo.
struct Creation {
    template <class T> struct Holder final : Held {
        template <class... A> explicit Holder(A&&... arguments) : value(std::forward<A>(arguments)...) {}
        void Free() override {
            if constexpr (std::is_base_of_v<Object, T>) Retire(value, this);
            else delete this;
        }
        T value;
    };
    static void Finish(Object& made, Held* holder);
    static Keeper KeeperOf(const Object& object);

    // Called when the last Ptr to `object` is gone. Ends the object's life at once, but frees its memory only at the end of the frame, as
    // one of its functions may still be running.
    static void Retire(Object& object, Held* holder);
    static void FreeRetired();
};

// Constructs an object and then calls its OnCreated.
template <class T, class... A> Ptr<T> Create(A&&... arguments) {
    auto* holder = new Creation::Holder<T>(std::forward<A>(arguments)...);
    Ptr<T> made(&holder->value, Keeper(holder));
    if constexpr (std::is_base_of_v<Object, T>) Creation::Finish(holder->value, holder);
    return made;
}

// Another Ptr to an Object that Create made, usually `this`. Empty in the object's constructor and once its last Ptr is gone.
template <class T> Ptr<T> PtrTo(T* object) {
    Keeper keeper = object ? Creation::KeeperOf(ObjectOf(*object)) : Keeper();
    return keeper.Get() ? Ptr<T>(object, std::move(keeper)) : nullptr;
}

}
