#pragma once
#include "game/settings/SettingsCatalogue.h"

namespace Com::Velquor::Corvane {

struct SlotSymbolVO;

namespace SettingKind {
using Symbols = ListOf<Row<SlotSymbolVO>>;
}

// The base of a machine's own settings, which stand in its <Title>Settings.h. In the machine's namespace `GameSettings()` has these and all
// others.
struct MachineSettings : SettingsReader {
    using SettingsReader::SettingsReader;

protected:
    // From a symbol's id to the sound of its landing. The pairs are the middles of the keys <title>…SymbolId and <title>…LandingSoundId.
    const TextMap& LandingSounds(const std::string& title, SettingKind::Keep when, const TextMap& soundsBySymbol) const {
        return Remember<TextMap>(title + "LandingSounds", when, [&](TextMap& sounds) {
            for (const auto& [symbol, sound] : soundsBySymbol)
                SettingKind::AddOnce(sounds, TextAt(title + symbol + "SymbolId"), TextAt(title + sound + "LandingSoundId"));
        });
    }
};

}

// A setting, as a line of the machine's class. It makes the getter, the seeded row and the entry of the completeness check.
//
//   SETTING(Kind, Getter[, "seed"])               the key is the getter's name; kinds are in SettingKinds.h
//   SETTING_AT(Kind, Getter, Key[, "seed"])       it reads another key, as most lists do
//
// Without a seed it is empty, 0 or false. The machine file gives the real values under "settings".
#define SETTING(Kind, Getter, ...) SETTING_AT(Kind, Getter, Getter, __VA_ARGS__)
#define SETTING_AT(Kind, Getter, Key, ...)                                                                                                 \
    SettingKind::Kind::Result Getter() const { return Read<SettingKind::Kind>(#Getter, #Key); }                                            \
    static inline const bool is##Getter##Added = SettingsCatalogue::Add<SettingKind::Kind>(#Getter, #Key, "" __VA_ARGS__);
