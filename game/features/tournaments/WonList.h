#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "game/Corvane.h"

#include <optional>

// Reads texts that list the prizes to claim. Each entry begins with the tournament's id and a separator, and ends with ",".
namespace Com::Velquor::Corvane::WonList {

inline constexpr char Scheduled = '@', Mini = '#';

inline bool IsEntryOf(std::string_view entry, std::string_view id, char separator) {
    return Text::Trim(entry.substr(0, entry.find(separator))) == id;
}

inline bool Has(std::string_view list, std::string_view id, char separator) {
    return Text::Split(list, ',', Text::Empties::Drop).Any([&](const std::string& entry) { return IsEntryOf(entry, id, separator); });
}

inline std::string Without(std::string_view list, std::string_view id, char separator) {
    std::string rest;
    for (const std::string& entry : Text::Split(list, ',', Text::Empties::Drop))
        if (!IsEntryOf(entry, id, separator)) rest += entry + ",";
    return rest;
}

// The sum of the coins of all prizes in the list. A prize of an invitational has no coins and counts as 0. No value if the list is empty.
inline std::optional<std::int64_t> CoinsIn(std::string_view list) {
    std::optional<std::int64_t> coins;
    for (const std::string& entry : Text::Split(list, ',', Text::Empties::Drop))
        coins =
            Saturate::Add(coins.value_or(0), Parse::Long(entry.substr(entry.find_last_of(std::string{Scheduled, Mini}) + 1)).value_or(0));
    return coins;
}

}
