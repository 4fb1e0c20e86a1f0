#pragma once
#include "engine/core/Dictionary.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::SettingsCatalogue {

// One setting: a line of Catalogue.def, or of the settings class of a machine or a feature.
struct Line {
    const char* getter;
    const char* key;
    // the value in the settings table, unless a file in `content` sets another one
    const char* seed;
    void (*read)(const SettingsReader& settings, std::string_view getter);
    bool isOptional = false;
};

// All settings. Those of one machine follow each other, in the order of its class.
const List<Line>& Lines();

// Adds a setting. The macros call this to initialize a static variable. If `seed` is empty, the default of the setting's type is used.
bool Add(const Line& line);
template <class Kind> bool Add(const char* getter, const char* key, const char* seed, bool isOptional = false) {
    const auto read = [](const SettingsReader& settings, std::string_view name) { static_cast<void>(settings.Get<Kind>(name)); };
    return Add({getter, key, *seed ? seed : Kind::Seed, read, isOptional});
}

// The key that the getter `name` reads. If there is no such getter, `name` itself is the key.
std::string_view KeyOf(std::string_view name);
// The default value of each setting, by key. `tools/cook` adds it to the settings table if no file in `content` sets another one.
const Dictionary<std::string, std::string>& Seeds();
// The keys of settings that are missing in the table and whose getters would throw.
List<std::string> MissingKeys(const SettingsConfigController& settings);

}
