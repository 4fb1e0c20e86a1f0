#pragma once
#include "game/settings/OwnSettings.h"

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
