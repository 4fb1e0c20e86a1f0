/*
 * Turns ticks into calendar dates and back with std::chrono, and decides what time it is now. A
 * date stores only ticks and a kind; year, month and day are worked out from the ticks at each
 * call. Adding a span goes through `Add`, which clamps, while the constructors throw. The current
 * time and the zone offset depend on two atomics that WallClock writes. While these hold
 * `FromDevice`, the system clock and localtime_r answer instead.
 */
#include "engine/core/values/DateTime.h"
#include "engine/core/Clock.h"
#include "engine/core/text/Format.h"
#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <stdexcept>

namespace Com::Velquor {

namespace {

// 719,162 days. Adding this to a std::chrono day count, which starts at 1970-01-01, gives the days
// since 0001-01-01.
constexpr std::int64_t DaysBeforeUnixEpoch = DateTime::UnixEpochTicks / TimeSpan::TicksPerDay;

// The time and the zone offset that a test has set, in ticks. `FromDevice` means that the device's own are used. Both are atomic because
// worker threads ask for the time, too.
constexpr std::int64_t FromDevice = Saturate::Smallest;
// Holds not the time that was set, but the time this implies for the moment when Clock::RealTime
// was 0.
std::atomic<std::int64_t> timeAtFrameClockStart = FromDevice;
std::atomic<std::int64_t> zoneOffset = FromDevice;

std::chrono::year_month_day CalendarDay(std::int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::TicksPerDay - DaysBeforeUnixEpoch));
}

std::int64_t FrameClockTicks() { return TimeSpan::FromSeconds(Clock::RealTime()).Ticks(); }

}

std::string TimeSpan::ToString() const {
    const TimeSpan length = ticks < 0 ? -*this : *this;
    std::string out = ticks < 0 ? "-" : "";
    if (length.Days() > 0) AppendFormat(out, "{0}.", length.Days());
    AppendFormat(out, "{0:D2}:{1:D2}:{2:D2}", length.Hours(), length.Minutes(), length.Seconds());
    if (const std::int64_t fraction = length.ticks % TicksPerSecond) AppendFormat(out, ".{0:D7}", fraction);
    return out;
}

DateTime::DateTime(std::int64_t ticks, DateTimeKind kind) : ticks(ticks), kind(kind) {
    if (ticks < 0 || ticks > MaxTicks) throw std::out_of_range(Format("{0} ticks lie outside the range of dates.", ticks));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : kind(kind) {
    const auto within = [](int value, int min, int max) { return value >= min && value <= max; };
    // The order matters: || stops at the first failure, so `DaysInMonth` is asked only about a
    // valid year and month.
    if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, DaysInMonth(year, month)) || !within(hour, 0, 23) ||
        !within(minute, 0, 59) || !within(second, 0, 59)) {
        throw std::out_of_range(Format("There is no date {0}-{1}-{2} {3}:{4}:{5}.", year, month, day, hour, minute, second));
    }
    const std::chrono::sys_days midnight = std::chrono::year(year) / month / day;
    ticks = TimeSpan(static_cast<int>(midnight.time_since_epoch().count() + DaysBeforeUnixEpoch), hour, minute, second).Ticks();
}

DateTime DateTime::UtcNow() {
    // Read once into a local, so that the test and the sum use the same value even if another
    // thread sets the clock in between.
    if (const std::int64_t start = timeAtFrameClockStart; start != FromDevice) {
        return DateTime(0, DateTimeKind::Utc) + TimeSpan(start + FrameClockTicks());
    }
    // A tick is 100 nanoseconds.
    return UnixEpoch() + TimeSpan(std::chrono::nanoseconds(std::chrono::system_clock::now().time_since_epoch()).count() / 100);
}

int DateTime::DaysInMonth(int year, int month) {
    return static_cast<int>(unsigned((std::chrono::year(year) / month / std::chrono::last).day()));
}

int DateTime::Year() const { return static_cast<int>(CalendarDay(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(unsigned(CalendarDay(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(unsigned(CalendarDay(ticks).day())); }
int DateTime::DayOfYear() const { return (*this - DateTime(Year(), 1, 1)).Days() + 1; }

DateTime DateTime::Add(TimeSpan span) const {
    return DateTime(std::clamp<std::int64_t>(Saturate::Add(ticks, span.Ticks()), 0, MaxTicks), kind);
}

DateTime DateTime::AddMonths(int months) const {
    // Counts months from year 0, with January as 0. January 31, 2024 plus one month: 24288 + 0 + 1
    // = 24289, which is year 2024, remainder 1, so February, and the day drops to 29. 64 bits keep
    // a huge `months` from overflowing.
    const std::int64_t reached = Year() * std::int64_t{12} + Month() - 1 + months;
    const int year = static_cast<int>(reached / 12);
    const int month = static_cast<int>(reached % 12) + 1;
    if (year < 1 || year > 9999) return DateTime(year < 1 ? 0 : MaxTicks, kind);
    return DateTime(year, month, std::min(Day(), DaysInMonth(year, month)), 0, 0, 0, kind) + TimeOfDay();
}

DateTime DateTime::ToLocalTime() const {
    // "None" must stay at 0 ticks. Shifted by an offset, it would turn into a real date.
    if (kind == DateTimeKind::Local || IsNone()) return WithKind(DateTimeKind::Local);
    return Add(WallClock::ZoneOffsetAt(*this)).WithKind(DateTimeKind::Local);
}

DateTime DateTime::ToUniversalTime() const {
    if (kind == DateTimeKind::Utc || IsNone()) return WithKind(DateTimeKind::Utc);
    // `ZoneOffsetAt` needs the time in UTC, which isn't known yet. A guess is near enough to tell whether summer time applies.
    const DateTime guess = *this - WallClock::ZoneOffsetAt(*this);
    return (*this - WallClock::ZoneOffsetAt(guess)).WithKind(DateTimeKind::Utc);
}

// If the frame clock stands at 40 s, the start lies 40 s before `utcNow`. Ten seconds later
// `UtcNow` adds 50 s and gives `utcNow` plus 10 s.
void WallClock::Set(DateTime utcNow) { timeAtFrameClockStart = utcNow.Ticks() - FrameClockTicks(); }
void WallClock::Advance(TimeSpan span) { Set(DateTime::UtcNow() + span); }
void WallClock::SetZone(TimeSpan offset) { zoneOffset = offset.Ticks(); }

TimeSpan WallClock::ZoneOffsetAt(DateTime utc) {
    // An offset that was set holds for every date, with no summer time.
    if (const std::int64_t offset = zoneOffset; offset != FromDevice) return TimeSpan(offset);
    const std::time_t seconds = utc.UnixMilliseconds() / 1000;
    std::tm local{};
    return localtime_r(&seconds, &local) ? TimeSpan::FromSeconds(local.tm_gmtoff) : TimeSpan();
}

}
