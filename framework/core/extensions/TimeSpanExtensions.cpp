/*
 * Writes a length of time as text in the forms the game shows. FormatTime only chooses a writer
 * and its flags. One writer gives the largest unit alone, rounded, and the other a row of
 * two-digit counts. Unit names and letters are looked up in the localized strings at each call, so
 * the result follows the loaded language.
 */
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"

namespace Com::Velquor::Pelmont {

std::string FormatTime(TimeSpan left, TimeForm form) {
    switch (form) {
    case TimeForm::Clock: return TimeSpanExtensions::ToFriendlyShortString(left);
    case TimeForm::Letters: return TimeSpanExtensions::ToFriendlyShortString(left, false, true);
    case TimeForm::Units: return IntegerExtensions::FormatTimeFromMilliSeconds(left.WholeMilliseconds(), false);
    case TimeForm::Rough: return TimeSpanExtensions::ToFriendlyString(left);
    case TimeForm::Short: return TimeSpanExtensions::ToFriendlyString(left, true, false);
    case TimeForm::Spaced: return TimeSpanExtensions::ToFriendlyString(left, true);
    }
    // Reached only with a value outside the enum, which gives an empty text.
    return {};
}

namespace TimeSpanExtensions {

std::string ToFriendlyString(TimeSpan duration, bool abbreviate, bool includeSpace) {
    const auto text = [&](int count, const char* shortKey, const char* singleKey, const char* multiKey) {
        const std::string key = GetFriendlyStringLocKey(abbreviate, count, shortKey, singleKey, multiKey);
        return Format(includeSpace ? "{0} {1}" : "{0}{1}", count, GameEngine::GetLocalizedString(key));
    };
    // Rounds up only past the half: 1 day 13 hours gives 2, but 1 day 12 hours 59 minutes gives 1,
    // because only whole hours are compared.
    if (duration.Days() >= 1) return text(duration.Days() + (duration.Hours() > 12), "DayShort", "Day", "Days");
    if (duration.Hours() >= 1) return text(duration.Hours() + (duration.Minutes() > 30), "HourShort", "Hour", "Hours");
    if (duration.Minutes() >= 1) return text(duration.Minutes() + (duration.Seconds() > 30), "MinuteShort", "Minute", "Minutes");
    // Zero also ends here and takes the plural key, as only a count of exactly 1 takes the single
    // one.
    return text(duration.Seconds(), "SecondShort", "Second", "Seconds");
}

std::string ToFriendlyShortString(TimeSpan duration, bool addDaysToHours, bool useLetters) {
    std::string text;
    const auto add = [&](int count, const char* letterKey) {
        // The separator goes before a part, so none leads the text when the days are left out.
        if (!text.empty()) text += useLetters ? ' ' : ':';
        text += ToText(count, "00");
        if (useLetters) text += GameEngine::GetLocalizedString(letterKey);
    };
    if (!addDaysToHours && duration.Days() >= 1) add(duration.Days(), "DayShort");
    add(duration.Hours() + (addDaysToHours ? duration.Days() * 24 : 0), "HourShort");
    add(duration.Minutes(), "MinuteShort");
    add(duration.Seconds(), "SecondShort");
    return text;
}

std::string GetFriendlyStringLocKey(bool abbreviate, int count, std::string_view shortKey, std::string_view singleKey,
                                    std::string_view multiKey) {
    return std::string(abbreviate ? shortKey : count == 1 ? singleKey : multiKey);
}

}

}
