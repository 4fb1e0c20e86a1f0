#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Fields.h"

namespace Com::Velquor {

// Lets the reader create a `derived` record for each Ptr whose type is `base`.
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
    // For the project's own files: an unknown key or enum name, or a text in place of a number, throws a JsonError.
    bool isStrict = false;
    // Sets a Ref to the object at `path`. Without this delegate all Refs are skipped.
    Delegate<void(void* reference, const Type& type, const JsonValue& path)> wire;
};

// JSON keys must be exactly the members' names. A member whose key is missing or null keeps its value, and unknown keys are ignored. A
// number that is too large or small for its member becomes the nearest one that fits. Text that is no JSON or has the wrong shape throws a
// JsonError.
void ReadJson(std::string_view json, void* target, const Type& type, const JsonOptions& options = {});
void ReadJsonValue(const JsonValue& json, void* target, const Type& type, const JsonOptions& options = {});

// Members are written in the order of their FIELDS line, and enums as numbers. If a Ptr points to a subclass, the subclass's members are
// written, too.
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

// Reads JSON of the project's own files, with `isStrict`.
template <class T> void ReadContent(const JsonValue& json, T& target) { ReadJsonValue(json, &target, TypeOf<T>(), {.isStrict = true}); }

template <class T> std::string ToJson(const T& source, bool isIndented = false) { return WriteJson(&source, TypeOf<T>(), isIndented); }
template <class T> JsonValue JsonValueOf(const T& source) { return WriteJsonValue(&source, TypeOf<T>()); }

}
