/*
 * Declares the config table of card tiers, compares cards for `BingoManager`, and parses lists of
 * numbers for the stored card.
 */
#include "game/features/bingo/BingoRecords.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/DateTimeExtensions.h"

#include <tuple>

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(BingoTiers, BingoTierVO)

DateTime BingoCardTO::StartTime() const { return DateTimeExtensions::FromUnixMsToUtcDate(StartEpochMillisecond); }

bool BingoCardTO::Equals(const BingoCardTO& other) const {
    // A change to a field that isn't listed here, such as `IsRoundRunning`, doesn't count, and
    // `DispatchDeltaEvents` then sends no event for it.
    const auto compared = [](const BingoCardTO& card) {
        return std::tie(card.BingoRoundId, card.CardConfigId, card.DroppedNumbers, card.HitIndices, card.CurrentSpend, card.IsWon,
                        card.MaxWinners, card.NumberOfWinners, card.StartEpochMillisecond, card.TimeInMinutes);
    };
    return compared(*this) == compared(other);
}

List<int> ParseBingoNumbers(const std::optional<std::string>& text) {
    List<int> numbers;
    // "5,x,17" gives 5 and 17, so 17 gets index 1.
    for (const std::string& piece : Text::Split(text.value_or(""), ','))
        if (const std::optional<int> number = Parse::Int(piece)) numbers.Add(*number);
    return numbers;
}

}
