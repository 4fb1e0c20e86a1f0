#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "game/Corvane.h"

#include <optional>

// The prizes that wait for a claim are one text: entries that begin with their tournament's id and a separator, each followed by ",".
namespace Com::Velquor::Corvane::WonList {

inline constexpr char Scheduled = '@', Mini = '#';

inline bool IsEntryOf(std::string_view entry, std::string_view id, char separator) {
    return Text::Trim(entry.substr(0, entry.find(separator))) == id;
}

inline bool Has(std::string_view list, std::string_view id, char separator) {
    return Text::Split(list, ',', Text::Empties::Drop).Any([&](const std::string& entry) { return IsEntryOf(entry, id, separator); });
}

// The list without the entries of that id, whatever else they say.
inline std::string Without(std::string_view list, std::string_view id, char separator) {
    std::string rest;
    for (const std::string& entry : Text::Split(list, ',', Text::Empties::Drop))
        if (!IsEntryOf(entry, id, separator)) rest += entry + ",";
    return rest;
}

// Each entry ends with its coins; an invitational's are counted as they are collected. Empty without an entry.
inline std::optional<std::int64_t> CoinsIn(std::string_view list) {
    std::optional<std::int64_t> coins;
    for (const std::string& entry : Text::Split(list, ',', Text::Empties::Drop))
        coins =
            Saturate::Add(coins.value_or(0), Parse::Long(entry.substr(entry.find_last_of(std::string{Scheduled, Mini}) + 1)).value_or(0));
    return coins;
}

}
