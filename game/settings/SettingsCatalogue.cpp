#include "game/settings/SettingsCatalogue.h"
#include "engine/assets/DefaultRows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::SettingsCatalogue {

namespace {

struct Line {
    const char* getter;
    const char* key;
    const char* seed;
    const char* seedOfKind = "";
    bool isOptional = false;
};

constexpr Line Lines[] = {
#define SETTING_AT(Kind, Getter, Key, ...) {#Getter, #Key, "" __VA_ARGS__, SettingKind::Kind::Seed},
#define OPTIONAL_SETTING(Kind, Getter, Key, seed) {#Getter, #Key, seed, "", true},
#define SYMBOLS_SETTING(Getter, Key) {#Getter, #Key, ""},
#include "game/settings/Catalogue.def"
};

const bool isOfferedToTheCook = DefaultRows::Register("Settings", [] {
    return Seeds().Entries().Select([](const auto& seed) { return JsonValue::Object({{"Id", seed.key}, {"Value", seed.value}}); });
});

}

std::string_view KeyOf(std::string_view name) {
    static const auto otherKeys = [] {
        Dictionary<std::string, std::string_view> keys;
        for (const Line& line : Lines) {
            if (std::string_view(line.getter) != line.key) keys.Set(line.getter, line.key);
        }
        return keys;
    }();
    return otherKeys.Get(name, name);
}

const Dictionary<std::string, std::string>& Seeds() {
    static const auto seeds = [] {
        Dictionary<std::string, std::string> values;
        for (const Line& line : Lines) {
            if (std::string& value = values.Ensure(line.key); value.empty()) value = *line.seed ? line.seed : line.seedOfKind;
        }
        return values;
    }();
    return seeds;
}

List<std::string> MissingKeys(const SettingsConfigController& settings) {
    List<std::string> keys;
    for (const Line& line : Lines) {
        if (!line.isOptional && !settings.GetVO(line.key) && !keys.Contains(line.key)) keys.Add(line.key);
    }
    return keys;
}

}
