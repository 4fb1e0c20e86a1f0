#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Fields.h"

namespace Com::Velquor {

// Has the reader make a `derived` wherever a record has a Ptr to a `base`.
struct Instead {
    const Type* base = nullptr;
    const Type* derived = nullptr;
};

template <class Base, class Derived> Instead Use() {
    static_assert(std::is_base_of_v<Base, Derived>);
    return {&TypeOf<Base>(), &TypeOf<Derived>()};
}

struct JsonOptions {
    Instead instead;
    // For our own content: an unknown key or enum name, or a text where a number belongs, is a fault.
    bool isStrict = false;
    // Finds the object at `path` for a Ref. Without this delegate each Ref is skipped.
    Delegate<void(void* reference, const Type& type, const JsonValue& path)> wire;
};

// Members are matched by their exact names. A missing or null one keeps the start value, an unknown one is ignored, and numbers
// saturate. Text that is no JSON or has the wrong shape throws a JsonError.
void ReadJson(std::string_view json, void* target, const Type& type, const JsonOptions& options = {});
void ReadJsonValue(const JsonValue& json, void* target, const Type& type, const JsonOptions& options = {});

// Fields come in declaration order, enums as numbers, and a Ptr to a polymorphic record as the class it really is.
std::string WriteJson(const void* source, const Type& type, bool isIndented = false);
// Gives the same value as parsing the text of `WriteJson`.
JsonValue WriteJsonValue(const void* source, const Type& type);

template <class T> Ptr<T> FromJson(std::string_view json, Instead instead = {}) {
    const Ptr<T> made = Create<T>();
    ReadJson(json, made.Get(), TypeOf<T>(), {instead});
    return made;
}

template <class T> Ptr<T> FromJsonValue(const JsonValue& json, Instead instead = {}) {
    const Ptr<T> made = Create<T>();
    ReadJsonValue(json, made.Get(), TypeOf<T>(), {instead});
    return made;
}

// Reads JSON of the game's own content into a value: with `isStrict`.
template <class T> void ReadContent(const JsonValue& json, T& target) { ReadJsonValue(json, &target, TypeOf<T>(), {.isStrict = true}); }

template <class T> std::string ToJson(const T& source, bool isIndented = false) { return WriteJson(&source, TypeOf<T>(), isIndented); }
template <class T> JsonValue JsonValueOf(const T& source) { return WriteJsonValue(&source, TypeOf<T>()); }

}
