#include "game/features/journey/JourneyRecords.h"

#include "engine/core/text/Parse.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/extensions/StringExtensions.h"
#include "game/casino/config/SlotReelRecords.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(JourneyRequirements, JourneyRequirementsVO)
CONFIG_TABLE(JourneyGameSymbols, JourneyGameSymbolsVO)
CONFIG_TABLE(JourneyTitles, JourneyTitlesVO)
CONFIG_TABLE(JourneyGameFeatures, JourneyGameFeaturesVO)
CONFIG_TABLE(JourneyVariables, JourneyVariablesVO)

namespace {

// The positions of '{', ':' and '}' in a "{key:type}".
struct Placeholder {
    std::size_t open, colon, close;
};

// Finds the first "{key:type}" in the text. It must contain no space, but there must be a space between two of them.
std::optional<Placeholder> FirstPlaceholder(std::string_view text) {
    for (std::size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
        const std::string_view word = text.substr(open, text.find_first_of(" \t\r\n", open) - open);
        const std::size_t close = word.rfind('}');
        if (close == word.npos || close < 2) continue;
        const std::size_t colon = word.rfind(':', close - 2);
        if (colon != word.npos && colon > 1) return Placeholder{open, open + colon, open + close};
    }
    return std::nullopt;
}

std::string GetDetailsForDescription(const std::string& key, const std::string& type) {
    if (Text::EqualsIgnoreCase(type, "CasinoGameName"))
        return GameEngine::GetLocalizedString(NameOf(MiscUtils::TryParseEnum<CasinoGamesEnum>(key)));
    if (Text::EqualsIgnoreCase(type, "SlotSymbolId"))
        if (const auto symbol = GameEngine::GetVO<SlotSymbolVO>(key); symbol && !symbol->Description.empty())
            return GameEngine::GetLocalizedString(symbol->Description);
    GameEngine::LogWarning("Unable to format description for {0}:{1}", key, type);
    return key;
}

}

CasinoGamesEnum JourneyLocation::GamesEnum() const { return MiscUtils::TryParseEnum<CasinoGamesEnum>(GameId); }

const std::string& JourneyLocation::FormattedDescription() const {
    std::string& text = formattedDescription;
    if (!text.empty()) return text;
    text = Description;
    while (const std::optional<Placeholder> found = FirstPlaceholder(text)) {
        const auto [open, colon, close] = *found;
        text.replace(open, close + 1 - open,
                     GetDetailsForDescription(text.substr(open + 1, colon - open - 1), text.substr(colon + 1, close - colon - 1)));
    }
    return text;
}

List<Ptr<StorageItemSTO>> JourneyLocation::OwnRewards() const {
    List<Ptr<StorageItemSTO>> items;
    for (const std::string& entry : StringExtensions::TrimSplit(Rewards, '&')) {
        const List<std::string> halves = Text::Split(entry, '~');
        if (const auto amount = halves.Count() == 2 ? Parse::Long(halves[1]) : std::nullopt)
            items.Add(Create<StorageItemSTO>(StorageItemSTO{halves[0], *amount}));
        else GameEngine::LogWarning("Unable to parse storage item from reward {0}", entry);
    }
    return items;
}

}
