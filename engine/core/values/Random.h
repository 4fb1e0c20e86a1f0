#pragma once
#include <cstdint>
#include <utility>

namespace Com::Velquor {

// A pseudo-random generator: the same seed gives the same draws on every platform. Not for secrets.
class Random {
public:
    // Each new generator gets another seed. The first seed is random, unless `SeedAll` has set it.
    Random();
    explicit Random(std::uint64_t seed) { Seed(seed); }

    // The generator that all code on the main thread shares.
    static Random& Shared();
    // Makes a run repeatable: seeds the shared generator, and also decides the seeds of all generators that are made later.
    static void SeedAll(std::uint64_t seed);

    void Seed(std::uint64_t seed);
    std::uint64_t NextBits();

    // `min` and `max` can both be drawn, and may be given in either order.
    int Range(int min, int max) { return static_cast<int>(RangeLong(min, max)); }
    std::int64_t RangeLong(std::int64_t min, std::int64_t max);
    float Range(float min, float max) { return static_cast<float>(min + (static_cast<double>(max) - min) * Value()); }
    // Draws from 0 to count - 1. Throws if `count` is 0.
    int Index(int count);
    // Draws a number of at least 0 and less than 1.
    double Value();
    bool Chance(double probability) { return Value() < probability; }

    template <class Items> auto Pick(const Items& items) { return items[Index(static_cast<int>(items.size()))]; }

    template <class Items> void Shuffle(Items& items) {
        using std::swap;
        for (int count = static_cast<int>(items.size()); count > 1; --count) swap(items[Index(count)], items[count - 1]);
    }

private:
    std::uint64_t state[4] = {};
};

}
