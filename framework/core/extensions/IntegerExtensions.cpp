/*
 * Turns whole numbers into display text and makes simple random draws. The int and double versions
 * of FormatTimeFromMilliSeconds hand over to the 64-bit one, which splits the time into its units.
 */
#include "framework/core/extensions/IntegerExtensions.h"
#include "engine/core/text/Markup.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/TimeSpan.h"
#include "framework/core/GameEngine.h"
#include "framework/core/localization/ILocalizationManager.h"

namespace Com::Velquor::Pelmont::IntegerExtensions {

std::string FormatWithCommas(std::int64_t value, bool useTextShorts, bool pad, int padAmount, bool noRound) {
    return FormatCount(value, {useTextShorts ? CountForm::Short : CountForm::Separators, pad, padAmount, noRound});
}

std::string FormatOrdinal(std::int64_t value, bool superscript) {
    const Ptr<ILocalizationManager> texts = GameEngine::LocalizationManager();
    // The keys go from specific to general. 11 must be looked up as "Ordinal11" before "Ordinal1",
    // or it would get the suffix of 1; 21 reaches "Ordinal1" if there is no "Ordinal21".
    for (const std::string& key : {Format("Ordinal{0}", value % 100), Format("Ordinal{0}", value % 10), std::string("OrdinalDefault")}) {
        if (texts->HasString(key)) return Markup(Format(superscript ? "{0}<sup>{1}</sup>" : "{0}{1}", value, texts->GetString(key)));
    }
    return ToText(value);
}

std::string FormatCurrency(int value) { return ToText(value, "C2"); }

std::string FormatTimeFromMilliSeconds(std::int64_t milliseconds, bool includeMS) {
    const TimeSpan time = TimeSpan::FromMilliseconds(milliseconds);
    std::string text = time.Days() >= 1 ? Format("{0:D1}d:", time.Days()) : "";
    // Hours are what remains after whole days: 90061001 ms is one day plus 01h:01m:01s:001ms.
    AppendFormat(text, "{0:D2}h:{1:D2}m:{2:D2}s", time.Hours(), time.Minutes(), time.Seconds());
    if (includeMS) AppendFormat(text, ":{0:D3}ms", time.Milliseconds());
    return text;
}

std::string FormatTimeFromMilliSeconds(int milliseconds, bool includeMS) {
    // The conversion selects the 64-bit overload; a plain int would make this function call itself
    // without end.
    return FormatTimeFromMilliSeconds(std::int64_t{milliseconds}, includeMS);
}

std::string FormatTimeFromMilliSeconds(double milliseconds, bool includeMS) {
    return FormatTimeFromMilliSeconds(Saturate::ToLong(milliseconds), includeMS);
}

int RandomRange(int min, int max) { return Random::Shared().Range(min, max); }

// Widened before adding, so two large weights can't overflow an int. With 1 and 3 the draw is 0 to
// 4, and 0 or 1 gives true.
bool GetRandomChance(int won, int notWon) { return Random().RangeLong(0, std::int64_t{won} + notWon) <= won; }

}
