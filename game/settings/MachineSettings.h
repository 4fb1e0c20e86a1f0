#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct SlotSymbolVO;

namespace SettingKind {
using Symbols = ListOf<Row<SlotSymbolVO>>;
}

// The base of a machine's own settings, which are in its file <Title>Settings.h. In the machine's namespace, `GameSettings()` has these and
// all others.
struct MachineSettings : SettingsReader {
    using SettingsReader::SettingsReader;

protected:
    // Returns the landing sound of each symbol, by the symbol's id. `soundsBySymbol` names the settings: the pair {"Wild", "Wild"} stands
    // for <Title>WildSymbolId and <Title>WildLandingSoundId.
    const TextMap& LandingSounds(const std::string& title, SettingKind::Keep when, const TextMap& soundsBySymbol) const {
        return Remember<TextMap>(title + "LandingSounds", when, [&](TextMap& sounds) {
            for (const auto& [symbol, sound] : soundsBySymbol)
                SettingKind::AddOnce(sounds, TextAt(title + symbol + "SymbolId"), TextAt(title + sound + "LandingSoundId"));
        });
    }
};

}
