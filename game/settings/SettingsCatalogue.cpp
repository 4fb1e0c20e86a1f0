/*
 * Gathers all settings in one list while static variables are initialized, and derives the keys
 * and default values from it. Both derived tables are built at their first use and then never
 * change, so KeyOf and Seeds must not be called before every setting has been added.
 */
#include "game/settings/SettingsCatalogue.h"
#include "engine/assets/DefaultRows.h"
#include "framework/core/economy/EconomyItemVO.h"

namespace Com::Velquor::Corvane::SettingsCatalogue {

namespace {

List<Line>& All() {
    // Created at the first call, so it exists even if another file's static variable adds a
    // setting first. It is never deleted, so it also outlasts other static objects.
    static auto& all = *new List<Line>;
    return all;
}

const bool areAdded[] = {
#define SETTING_AT(Kind, Getter, Key, ...) Add<SettingKind::Kind>(#Getter, #Key, "" __VA_ARGS__),
#define OPTIONAL_SETTING(Kind, Getter, Key, seed) Add<SettingKind::Kind>(#Getter, #Key, seed, true),
#include "game/settings/Catalogue.def"
};

// Passes a function instead of the seeds, as other files may still be adding settings.
const bool isOfferedToTheCook = DefaultRows::Register("Settings", [] {
    return Seeds().Entries().Select([](const auto& seed) { return JsonValue::Object({{"Id", seed.key}, {"Value", seed.value}}); });
});

}

const List<Line>& Lines() { return All(); }

bool Add(const Line& line) {
    All().Add(line);
    return true;
}

std::string_view KeyOf(std::string_view name) {
    static const auto otherKeys = [] {
        Dictionary<std::string, std::string_view> keys;
        for (const Line& line : Lines()) {
            if (std::string_view(line.getter) != line.key) keys.Set(line.getter, line.key);
        }
        return keys;
    }();
    return otherKeys.Get(name, name);
}

const Dictionary<std::string, std::string>& Seeds() {
    static const auto seeds = [] {
        Dictionary<std::string, std::string> values;
        for (const Line& line : Lines()) {
            // The first seed that isn't empty wins: "", "5" and "7" for one key give "5".
            if (std::string& value = values.Ensure(line.key); value.empty()) value = line.seed;
        }
        return values;
    }();
    return seeds;
}

List<std::string> MissingKeys(const SettingsConfigController& settings) {
    List<std::string> keys;
    for (const Line& line : Lines()) {
        // Several getters may share a key, which is listed once.
        if (!line.isOptional && !settings.GetVO(line.key) && !keys.Contains(line.key)) keys.Add(line.key);
    }
    return keys;
}

}
