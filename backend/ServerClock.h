#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Server {

// The backend's only clock, in milliseconds since the Unix epoch. It follows its source, the device's clock, but goes back only if `Set` is
// called. If the device's clock is set back, this clock goes on from the time that it has told last, and may stay ahead for good. So no
// stored time lies in the future by mistake.
class ServerClock {
public:
    using Source = std::int64_t (*)();
    static std::int64_t WallClock();

    // The latest time that the clock has returned, and the time of its source at that moment. After a restart the clock goes on from there.
    struct LatestTime {
        std::int64_t Told = 0, Source = 0;

        FIELDS(LatestTime, void, Told, Source)
    };

    explicit ServerClock(Source source = WallClock) : source(source) {}

    std::int64_t Now() const { return Latest().Told; }
    const LatestTime& Latest() const;
    void GoOnFrom(const LatestTime& time) { latest = time; }

    void Set(std::int64_t now) {
        sourceAtStart = source();
        startsAt = now;
        latest = {now, now};
    }
    void Shift(std::int64_t milliseconds) { Set(Now() + milliseconds); }
    void SetSpeed(double factor) {
        Set(Now());
        speed = factor;
    }

private:
    Source source;
    std::int64_t sourceAtStart = 0, startsAt = 0;
    double speed = 1;
    mutable LatestTime latest;
};

}
