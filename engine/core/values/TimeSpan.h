/*
 * Stores a duration as one signed 64-bit tick count, and derives everything else from it. The
 * factories and the constructor with parts turn their units into ticks through `Of`, and the
 * operators work on ticks directly. These paths go through Saturate, so a result out of range
 * stops at the nearest limit instead of wrapping round. Readers such as `Hours` return one part of
 * the duration, while `TotalHours` and its kind return the whole duration in that unit.
 */
#pragma once
#include "engine/core/values/Saturate.h"
#include <compare>
#include <string>

namespace Com::Velquor {

// A duration in ticks of 100 nanoseconds. If it is negative, so are its days, hours and so on. A sum that is too large gives the largest
// duration.
class TimeSpan {
public:
    static constexpr std::int64_t TicksPerMillisecond = 10'000;
    static constexpr std::int64_t TicksPerSecond = TicksPerMillisecond * 1000;
    static constexpr std::int64_t TicksPerMinute = TicksPerSecond * 60;
    static constexpr std::int64_t TicksPerHour = TicksPerMinute * 60;
    static constexpr std::int64_t TicksPerDay = TicksPerHour * 24;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : ticks(ticks) {}
    // The 64-bit 24 makes the whole sum 64-bit, so even the largest int of days can't overflow
    // before `FromMilliseconds` saturates. For 1 day, 2 hours, 3 minutes and 4 seconds it gives 26
    // hours, 1563 minutes, 93,784 seconds and then 93,784,000 ms.
    constexpr TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds = 0)
        : ticks(FromMilliseconds((((days * std::int64_t{24} + hours) * 60 + minutes) * 60 + seconds) * 1000 + milliseconds).ticks) {}

    template <class Number> static constexpr TimeSpan FromDays(Number days) { return Of(days, TicksPerDay); }
    template <class Number> static constexpr TimeSpan FromHours(Number hours) { return Of(hours, TicksPerHour); }
    template <class Number> static constexpr TimeSpan FromMinutes(Number minutes) { return Of(minutes, TicksPerMinute); }
    template <class Number> static constexpr TimeSpan FromSeconds(Number seconds) { return Of(seconds, TicksPerSecond); }
    template <class Number> static constexpr TimeSpan FromMilliseconds(Number ms) { return Of(ms, TicksPerMillisecond); }

    constexpr std::int64_t Ticks() const { return ticks; }
    constexpr int Days() const { return static_cast<int>(ticks / TicksPerDay); }
    // Division and remainder both cut towards zero, so the parts keep the sign of the duration:
    // minus 90 minutes has -1 hours and -30 minutes.
    constexpr int Hours() const { return static_cast<int>(ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(ticks / TicksPerMillisecond % 1000); }

    constexpr double TotalHours() const { return static_cast<double>(ticks) / TicksPerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(ticks) / TicksPerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(ticks) / TicksPerMillisecond; }
    // The fraction of a millisecond is cut off.
    constexpr std::int64_t WholeMilliseconds() const { return ticks / TicksPerMillisecond; }

    // Writes [-][d.]hh:mm:ss[.fffffff].
    std::string ToString() const;

    // The smallest tick count has no positive counterpart, so its negation becomes the largest
    // one.
    constexpr TimeSpan operator-() const { return TimeSpan(Saturate::Subtract(0, ticks)); }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(Saturate::Add(a.ticks, b.ticks)); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(Saturate::Subtract(a.ticks, b.ticks)); }
    constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
    friend constexpr auto operator<=>(const TimeSpan&, const TimeSpan&) = default;

private:
    template <class Number> static constexpr TimeSpan Of(Number count, std::int64_t unit) {
        // Whole numbers stay in integer arithmetic, so large counts lose no ticks to the rounding
        // of a double.
        if constexpr (std::is_integral_v<Number>) return TimeSpan(Saturate::Multiply(count, unit));
        else return TimeSpan(Saturate::ToLong(count * static_cast<double>(unit) + (count < 0 ? -0.5 : 0.5)));
    }

    // The only state, which the defaulted comparison therefore orders by.
    std::int64_t ticks = 0;
};

}
