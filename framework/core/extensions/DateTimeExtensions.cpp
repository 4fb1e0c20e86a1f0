/*
 * Converts between dates, Unix counts, which start in 1970, and calendar milliseconds, which start
 * at tick 0. Mixing up the two counts shifts a date by the whole span up to 1970. The current time
 * comes from ServerTime. Dates are also kept as text in the player's local data, where a text that
 * can't be parsed is read as the earliest date.
 */
#include "framework/core/extensions/DateTimeExtensions.h"
#include "engine/core/Clock.h"
#include "framework/core/GameEngine.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Pelmont::DateTimeExtensions {

namespace {

DateTime FromUnix(std::int64_t count, std::int64_t ticksPerUnit, const char* errorFormat) {
    // Both steps saturate, so an overflowing count lands outside the valid ticks and fails the
    // check below, instead of wrapping round to a wrong date.
    const std::int64_t ticks = Saturate::Add(DateTime::UnixEpochTicks, Saturate::Multiply(count, ticksPerUnit));
    if (ticks >= 0 && ticks <= DateTime::MaxTicks) return DateTime(ticks, DateTimeKind::Utc);
    GameEngine::LogError(errorFormat, count);
    // A count of 0 is 1970 and in range, so here the sign tells which end was passed.
    return count < 1 ? DateTime::MinValue() : DateTime::MaxValue();
}

// Rounds the date to whole units since 1970; a half is rounded to the even neighbour.
std::int64_t ToUnix(DateTime date, std::int64_t ticksPerUnit) {
    // Works on ticks from 0, which aren't negative, so dates before 1970 round like later ones.
    // With units of 10 ticks, 25 gives 2 and a tie, and stays 2 as that is even; 35 gives 3 and a
    // tie, and goes up to 4.
    const std::int64_t whole = date.Ticks() / ticksPerUnit;
    const std::int64_t twiceTheRest = date.Ticks() % ticksPerUnit * 2;
    const bool goesUp = twiceTheRest > ticksPerUnit || (twiceTheRest == ticksPerUnit && whole % 2 == 1);
    return whole + goesUp - DateTime::UnixEpochTicks / ticksPerUnit;
}

}

DateTime FromUnixTimeSecondsToUTC(std::int64_t unixSeconds) {
    return FromUnix(unixSeconds, TimeSpan::TicksPerSecond, "Unable to parse unix timestamp: {0}s");
}

DateTime FromUnixMsToUtcDate(std::int64_t unixMs) {
    return FromUnix(unixMs, TimeSpan::TicksPerMillisecond, "Unable to parse unix timestamp: {0}ms");
}
// The argument counts from 1970 and is moved to the calendar count that FromMsToDate expects.
DateTime FromUtcMsToDate(std::int64_t unixMs) { return FromMsToDate(FromUnixMsToUtcMs(unixMs)); }
DateTime FromUtcMsToLocalDateTime(std::int64_t unixMs) { return FromUtcMsToDate(unixMs).ToLocalTime(); }
DateTime FromMsToDate(std::int64_t calendarMs) { return DateTime(TimeSpan::FromMilliseconds(calendarMs).Ticks(), DateTimeKind::Utc); }

std::int64_t FromUnixMsToUtcMs(std::int64_t unixMs) {
    return Saturate::Add(unixMs, DateTime::UnixEpochTicks / TimeSpan::TicksPerMillisecond);
}
// A calendar count for FromMsToDate, not a Unix one.
std::int64_t UtcNowMs() { return ServerTime::UtcNow().Ticks() / TimeSpan::TicksPerMillisecond; }

DateTime UtcDateTimeStringToDate(std::string_view text) { return DateTime::Parse(text).ToUniversalTime(); }
DateTime SafeParse(std::string_view text, DateTime fallback) { return DateTime::TryParse(text).value_or(fallback); }

// The result says whether the key exists, not whether its text was readable: a garbled entry gives
// true and the earliest date.
bool LoadDateTime(const ILocalPlayerDataManager& storage, std::string_view key, DateTime& result) {
    std::string text;
    const bool exists = storage.GetString(key, text);
    result = SafeParse(text, DateTime::MinValue());
    return exists;
}

void StoreNow(std::string_view key) { GameEngine::LocalPlayerDataManager()->SetString(key, ServerTime::UtcNow().ToString()); }
// An entry that can't be parsed counts as the earliest date, so the span becomes huge and a
// waiting time appears to be over.
TimeSpan TimeSince(std::string_view key) {
    return ServerTime::UtcNow() - SafeParse(GameEngine::LocalPlayerDataManager()->GetString(key), DateTime::MinValue());
}

std::int64_t ToUnixSecond(DateTime date) { return ToUnix(date, TimeSpan::TicksPerSecond); }
std::int64_t ToUnixSecondMs(DateTime date) { return ToUnix(date, TimeSpan::TicksPerMillisecond); }

float TimeSinceAppStart() { return GameEngine::IsMainThread() ? static_cast<float>(Clock::RealTime()) : 0; }

std::string ToRelativeOrShortString(DateTime date) {
    const int days = DaysDifference(ServerTime::Now(), date);
    // A difference of 1 to 6 days reads "ThisWeek", whichever weekday it is; from 7 on, the date
    // is written out.
    return days < 7 ? GameEngine::GetLocalizedString(days < 1 ? "Today" : "ThisWeek") : date.ToShortDateString();
}

DateTime StartOfWeek(DateTime date, DayOfWeek firstDay) {
    // Adding 7 keeps the remainder from going negative. For weekday 0 and first day 1, (0 - 1 + 7)
    // % 7 goes 6 days back; on the first day itself it is 0.
    return date.Date().AddDays(-((static_cast<int>(date.DayOfWeek()) - static_cast<int>(firstDay) + 7) % 7));
}

// Gives the start of that day, without the time of `date`, so later hours of the last day lie
// after the result.
DateTime LastDayOfMonth(DateTime date) { return DateTime(date.Year(), date.Month(), DateTime::DaysInMonth(date.Year(), date.Month())); }

}
