/*
 * Draws random numbers from a 256-bit state that `Seed` fills from one 64-bit number. Each new
 * generator takes the next number of a shared atomic counter, which starts from the system's
 * random device. After `SeedAll`, generators created in the same order repeat their draws;
 * existing ones, except the shared one, keep their state.
 */
#include "engine/core/values/Random.h"
#include <atomic>
#include <bit>
#include <random>
#include <stdexcept>

namespace Com::Velquor {

namespace {

std::atomic<std::uint64_t>& NextSeed() {
    static std::atomic<std::uint64_t> next = std::uint64_t{std::random_device()()} << 32 | std::random_device()();
    return next;
}

}

Random::Random() { Seed(NextSeed()++); }

Random& Random::Shared() {
    static Random shared;
    return shared;
}

void Random::SeedAll(std::uint64_t seed) {
    Shared().Seed(seed);
    NextSeed() = seed + 1;
}

// SplitMix64 spreads the seed, so that neighbouring seeds give unrelated draws.
void Random::Seed(std::uint64_t seed) {
    for (std::uint64_t& word : state) {
        word = seed += 0x9E3779B97F4A7C15;
        word = (word ^ word >> 30) * 0xBF58476D1CE4E5B9;
        word = (word ^ word >> 27) * 0x94D049BB133111EB;
        word ^= word >> 31;
    }
}

// One step of the generator xoshiro256**.
std::uint64_t Random::NextBits() {
    const std::uint64_t bits = std::rotl(state[1] * 5, 7) * 9;
    const std::uint64_t shifted = state[1] << 17;
    state[2] ^= state[0];
    state[3] ^= state[1];
    state[1] ^= state[2];
    state[0] ^= state[3];
    state[2] ^= shifted;
    state[3] = std::rotl(state[3], 45);
    return bits;
}

std::int64_t Random::RangeLong(std::int64_t min, std::int64_t max) {
    if (min > max) std::swap(min, max);
    // Unsigned, because the distance between two signed numbers may not fit a signed one.
    const std::uint64_t span = static_cast<std::uint64_t>(max) - static_cast<std::uint64_t>(min);
    // Also keeps the shift below from being 64, which is undefined.
    if (span == 0) return min;
    // Drawing again, rather than taking a remainder, keeps every outcome equally likely.
    std::uint64_t offset = 0;
    // Keeps just the bits that `span` needs. A span of 5 needs three, so 6 and 7 are drawn again.
    do offset = NextBits() >> std::countl_zero(span);
    while (offset > span);
    return static_cast<std::int64_t>(static_cast<std::uint64_t>(min) + offset);
}

int Random::Index(int count) {
    if (count < 1) throw std::out_of_range("A random pick needs something to pick from.");
    return Range(0, count - 1);
}

// 53 bits fill a double exactly, so the result is at least 0 and below 1.
double Random::Value() { return static_cast<double>(NextBits() >> 11) * 0x1p-53; }

}
