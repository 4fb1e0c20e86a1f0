#pragma once
#include "engine/core/values/TimeSpan.h"

namespace Com::Velquor::Server {

// One run of something that recurs. Its times are the clock's milliseconds; the end is no longer part of it.
struct Occurrence {
    bool IsRunning(std::int64_t now) const { return start <= now && now < end; }
    // What it is about, when themes or rows take turns.
    template <class Items> auto Pick(const Items& items) const { return items[TurnOf(std::ssize(items))]; }
    std::int64_t TurnOf(std::int64_t count) const; // from 0

    // The same after every restart: a good key for the documents of this run. Negative before the epoch, near which a device's clock begins
    // after its battery was empty.
    std::int64_t number = 0;
    std::int64_t start = 0, end = 0;
};

// Something that comes again and again, such as a tournament or a season. It follows from the clock alone, counted from the Unix epoch, so
// there is nothing to store and it is alive on any date:
//
//     constexpr Schedule Races{.length = TimeSpan::FromMinutes(2), .pause = TimeSpan::FromMinutes(1)};
struct Schedule {
    Occurrence Numbered(std::int64_t number) const;
    // The one that runs, or in a pause the one that has just ended.
    Occurrence Latest(std::int64_t now) const;
    Occurrence Next(std::int64_t now) const { return Numbered(Latest(now).number + 1); }
    Occurrence LastEnded(std::int64_t now) const;

    TimeSpan length, pause;
    TimeSpan offset; // of the first start from the epoch, which was a Thursday's midnight in UTC
};

}
