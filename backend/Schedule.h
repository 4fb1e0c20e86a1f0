#pragma once
#include "engine/core/values/TimeSpan.h"

namespace Com::Velquor::Server {

// One run of a Schedule. Its times are the clock's milliseconds, and `end` is the first that no longer belongs to it.
struct Occurrence {
    bool IsRunning(std::int64_t now) const { return start <= now && now < end; }
    // For things that take turns from run to run, such as a tournament's themes: returns the one whose turn it is in this run.
    template <class Items> auto Pick(const Items& items) const { return items[TurnOf(std::ssize(items))]; }
    std::int64_t TurnOf(std::int64_t count) const; // the index of the item whose turn it is

    // The run's number. It stays the same after a restart, and so is a good key for the documents of this run. It is negative if the clock
    // stands before 1970.
    std::int64_t number = 0;
    std::int64_t start = 0, end = 0;
};

// Something that comes again and again, such as a tournament or a season. Its times follow from the clock alone, counted from the Unix
// epoch, so nothing has to be stored:
//
//     constexpr Schedule Races{.length = TimeSpan::FromMinutes(2), .pause = TimeSpan::FromMinutes(1)};
struct Schedule {
    Occurrence Numbered(std::int64_t number) const;
    // The run that is going on, or in a pause the one that has just ended.
    Occurrence Latest(std::int64_t now) const;
    Occurrence Next(std::int64_t now) const { return Numbered(Latest(now).number + 1); }
    Occurrence LastEnded(std::int64_t now) const;

    TimeSpan length, pause;
    TimeSpan offset; // how long after the epoch the first run starts; the epoch was a Thursday's midnight in UTC
};

}
