#pragma once
#include <string>
#include <type_traits>
#include <typeinfo>

// Returns a text that contains the full name of T. The function must stand outside all namespaces, as the compiler leaves out those that T
// shares with it.
template <class T> const char* CorvaneTypeSignature() { return __PRETTY_FUNCTION__; }

namespace Com::Velquor::Pelmont {

// Stands for a class in the registries of services, rows, records and pools. The class need only be declared.
struct TypeInfo {
    // `FullName` returns the class's name with its namespaces, such as "Com.Velquor.Pelmont.IAudioManager", and `Name` returns it without
    // them.
    std::string FullName() const;
    std::string Name() const;

    const char* (*signature)();
};
using TypeKey = const TypeInfo*;

template <class T> inline constexpr TypeInfo typeInfoOf{&CorvaneTypeSignature<T>};
template <class T> constexpr TypeKey KeyOfType() { return &typeInfoOf<T>; }

// A dynamic_cast that is fast if the object is exactly a T, as rows of the configuration mostly are. It then needs no search through the
// base classes.
template <class T, class From> T* QuickCast(From* from) {
    if constexpr (std::is_base_of_v<T, From>) {
        return from;
    } else {
        if constexpr (!std::is_abstract_v<T>)
            if (from && &typeid(*from) == &typeid(T)) return static_cast<T*>(dynamic_cast<void*>(from));
        return dynamic_cast<T*>(from);
    }
}

}
