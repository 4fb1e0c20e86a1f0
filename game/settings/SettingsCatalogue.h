#pragma once
#include "engine/core/Dictionary.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::SettingsCatalogue {

// One declared setting: a line of Catalogue.def, or of a machine's or feature's own class.
struct Line {
    const char* getter;
    const char* key;
    const char* seed;
    void (*read)(const SettingsReader& settings, std::string_view getter);
    bool isOptional = false;
};

// All of them; those of a machine stand together, in the order of its list.
const List<Line>& Lines();

// These are for the initializer of a static flag. Without a seed of its own, the setting has that of its kind.
bool Add(const Line& line);
template <class Kind> bool Add(const char* getter, const char* key, const char* seed, bool isOptional = false) {
    const auto read = [](const SettingsReader& settings, std::string_view name) { static_cast<void>(settings.Get<Kind>(name)); };
    return Add({getter, key, *seed ? seed : Kind::Seed, read, isOptional});
}

// The key that a getter reads. Any other name is taken to be a key.
std::string_view KeyOf(std::string_view name);
// Every key, with the value it has until a feature's rows give another.
const Dictionary<std::string, std::string>& Seeds();
// The keys whose getters would throw.
List<std::string> MissingKeys(const SettingsConfigController& settings);

}
