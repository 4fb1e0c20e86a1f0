#pragma once
#include <cstdint>

namespace Com::Velquor::Server {

// The backend's one clock, in milliseconds since the Unix epoch. It follows its source, shifted and sped up on command.
class ServerClock {
public:
    using Source = std::int64_t (*)();
    static std::int64_t WallClock();

    explicit ServerClock(Source source = WallClock) : source(source) {}

    std::int64_t Now() const { return startsAt + std::int64_t(double(source() - sourceAtStart) * speed); }
    void Set(std::int64_t now) {
        sourceAtStart = source();
        startsAt = now;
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
};

}
