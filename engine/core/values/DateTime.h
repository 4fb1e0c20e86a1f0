#pragma once
#include "engine/core/values/TimeSpan.h"
#include <optional>
#include <string_view>

namespace Com::Velquor {

enum class DateTimeKind { Unspecified, Utc, Local };
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A moment between the years 1 and 9999, in ticks since 0001-01-01. 0 ticks, the start value, means "none". Comparisons and differences
// ignore the DateTimeKind. A sum that would be too early or late gives the first or last date.
class DateTime {
public:
    static constexpr std::int64_t MaxTicks = 3'155'378'975'999'999'999;
    static constexpr std::int64_t UnixEpochTicks = 621'355'968'000'000'000;

    constexpr DateTime() = default;
    // Both throw std::out_of_range if there is no such date.
    explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, DateTimeKind kind = DateTimeKind::Unspecified);

    static constexpr DateTime MinValue() { return {}; }
    static DateTime MaxValue() { return DateTime(MaxTicks); }
    static DateTime UnixEpoch() { return DateTime(UnixEpochTicks, DateTimeKind::Utc); }
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds) { return UnixEpoch().AddMilliseconds(milliseconds); }
    static DateTime UtcNow();
    static DateTime Now() { return UtcNow().ToLocalTime(); }
    static int DaysInMonth(int year, int month);

    // Reads 2024-03-09, 3/9/2024, 03-09-2024, "March 9, 2024" and "9 Mar 2024", each with an optional weekday, time, AM or PM and time
    // zone. The kind is Utc if the text names a zone, else Unspecified.
    static std::optional<DateTime> TryParse(std::string_view text);
    // Like `TryParse`, but throws std::invalid_argument if the text is no date.
    static DateTime Parse(std::string_view text);

    constexpr std::int64_t Ticks() const { return ticks; }
    constexpr DateTimeKind Kind() const { return kind; }
    constexpr bool IsNone() const { return ticks == 0; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    Velquor::DayOfWeek DayOfWeek() const { return static_cast<Velquor::DayOfWeek>((ticks / TimeSpan::TicksPerDay + 1) % 7); }
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan::TicksPerDay); }
    DateTime Date() const { return *this - TimeOfDay(); }
    // Treats the ticks as UTC, whatever the kind is.
    std::int64_t UnixMilliseconds() const { return (*this - UnixEpoch()).WholeMilliseconds(); }

    DateTime Add(TimeSpan span) const;
    template <class Number> DateTime AddDays(Number days) const { return Add(TimeSpan::FromDays(days)); }
    template <class Number> DateTime AddHours(Number hours) const { return Add(TimeSpan::FromHours(hours)); }
    template <class Number> DateTime AddMinutes(Number minutes) const { return Add(TimeSpan::FromMinutes(minutes)); }
    template <class Number> DateTime AddSeconds(Number seconds) const { return Add(TimeSpan::FromSeconds(seconds)); }
    template <class Number> DateTime AddMilliseconds(Number ms) const { return Add(TimeSpan::FromMilliseconds(ms)); }
    // The day is at most the last of the new month: a month after January 31 is the end of February.
    DateTime AddMonths(int months) const;

    DateTime WithKind(DateTimeKind newKind) const { return DateTime(ticks, newKind); }
    // An unspecified date counts as UTC for ToLocalTime, and as local time for ToUniversalTime.
    DateTime ToLocalTime() const;
    DateTime ToUniversalTime() const;

    // `format` is a pattern of yyyy yy MMMM MMM MM M dddd ddd dd d HH H hh h mm m ss s f… tt zzz K and 'quoted text', or one of the letters
    // d and D (short, long date), t and T (short, long time), g, G, s, u, o. The default is G, "3/9/2024 1:05:00 PM", which TryParse reads
    // back.
    std::string ToString(std::string_view format = {}) const;
    std::string ToShortDateString() const { return ToString("d"); }
    std::string ToLongDateString() const { return ToString("D"); }

    friend DateTime operator+(DateTime date, TimeSpan span) { return date.Add(span); }
    friend DateTime operator-(DateTime date, TimeSpan span) { return date.Add(-span); }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.ticks - b.ticks); }
    DateTime& operator+=(TimeSpan span) { return *this = Add(span); }
    friend constexpr bool operator==(DateTime a, DateTime b) { return a.ticks == b.ticks; }
    friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.ticks <=> b.ticks; }

private:
    std::int64_t ticks = 0;
    DateTimeKind kind = DateTimeKind::Unspecified;
};

// The source of DateTime::UtcNow and of the local time: the device's clock, unless a test or a script calls one of these functions.
namespace WallClock {

// Sets the date and time. From then on they advance with Clock::RealTime, not with the device's clock.
void Set(DateTime utcNow);
// Moves the date and time ahead without running frames, as after a night in the background.
void Advance(TimeSpan span);
// Sets how far local time is ahead of UTC, in place of the device's time zone.
void SetZone(TimeSpan offset);

TimeSpan ZoneOffsetAt(DateTime utc);

}

}
