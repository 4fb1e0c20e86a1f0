#pragma once
#include "engine/core/List.h"

namespace Com::Velquor {

// The values and names of an enum, read from the text of its declaration.
struct EnumNames {
    struct Entry {
        std::string name;
        std::int64_t value;
    };

    EnumNames(const char* name, std::string_view declaration);
    // Empty if no name has this value.
    std::string_view NameOf(std::int64_t value) const;
    // Ignores upper and lower case. Null if there is no such name.
    const Entry* Find(std::string_view name) const;
    // Logs an error and returns `otherwise` if there is no such name.
    std::int64_t ValueOf(std::string_view name, std::int64_t otherwise) const;

    std::string name;
    List<Entry> entries;
};

template <class E>
concept NamedEnum = requires(E value) { NamesOf(value); };

template <NamedEnum E> std::string_view NameOf(E value) { return NamesOf(value).NameOf(std::int64_t(value)); }
template <NamedEnum E> E ValueOf(std::string_view name, E otherwise = E()) {
    return E(NamesOf(E()).ValueOf(name, std::int64_t(otherwise)));
}
template <NamedEnum E> List<E> ValuesOf() {
    return NamesOf(E()).entries.Select([](const EnumNames::Entry& entry) { return E(entry.value); });
}

}

// ENUM(GameMode, None, Standard = 1, Battle = 4) declares an enum with names. It works only outside classes, and values must be plain
// numbers.
#define ENUM(Name, ...)                                                                                                                    \
    enum class Name : std::int32_t { __VA_ARGS__ };                                                                                        \
    [[maybe_unused]] inline const ::Com::Velquor::EnumNames& NamesOf(Name) {                                                               \
        static const auto& names = *new ::Com::Velquor::EnumNames(#Name, #__VA_ARGS__);                                                    \
        return names;                                                                                                                      \
    }
