/*
 * Runs a test's round again and again on randomly spoilt input. `Repeat` seeds the generator and
 * calls the round, which can get its input from `Damaged`, for broken bytes, or from `Reshaped`,
 * for JSON that still parses but holds unexpected values. Both draw from `random`.
 */
#pragma once
#include "tests/support/EngineTest.h"

#include <chrono>
#include <random>

namespace Com::Velquor {

// Feeds damaged input to readers, while the sanitizers watch. Each test runs a few rounds with a fixed seed. With CORVANE_FUZZ_SECONDS=60
// it runs for a minute, with a new seed.
template <class Fixture> class Fuzzing : public Fixture {
protected:
    template <class F> void Repeat(int rounds, F round) {
        const char* seconds = std::getenv("CORVANE_FUZZ_SECONDS");
        // Without the variable the end is now, so `rounds` alone decides. With it, at least
        // `rounds` are still run.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds ? std::atoi(seconds) : 0);
        const unsigned seed = seconds ? std::random_device()() : 1;
        random.seed(seed);
        int done = 0;
        // Flushed before the first round, so that the seed is known even if a round crashes.
        std::cout << "Seed " << seed << std::endl;
        for (; done < rounds || std::chrono::steady_clock::now() < end; ++done) {
            round();
            this->ForgetErrors();
        }
        std::cout << done << " rounds" << std::endl;
    }

    // Returns 0 to `count` - 1, and 0 if `count` is 0, which would otherwise divide by zero.
    std::size_t Below(std::size_t count) { return count ? random() % count : 0; }

    std::string Damaged(std::string bytes) {
        static const std::string pieces[] = {
            "{", "}", "[", "]", "\"", "\\", "\\u", "\\ud83d", ",", ":", "/*", "//", "-", "1e999", "null", "\xFF\xFF\xFF\x7F", {0, 0}};
        for (std::size_t left = 1 + Below(4); left-- && !bytes.empty();) {
            const std::size_t at = Below(bytes.size());
            switch (Below(6)) {
            case 0: bytes[at] = char(random()); break;
            case 1: bytes.erase(at, 1 + Below(8)); break;
            case 2: bytes.insert(at, pieces[Below(std::size(pieces))]); break;
            case 3: bytes.replace(at, 4, pieces[Below(std::size(pieces))]); break;
            case 4: bytes.insert(at, bytes.substr(Below(bytes.size()), Below(40))); break;
            // Three times in four this changes nothing. Otherwise it cuts the text at `at`; a cut
            // at 0 empties it and ends the loop.
            default: bytes.resize(Below(4) ? bytes.size() : at);
            }
        }
        return bytes;
    }

    // Goes down to a random child, but stops one time in six, so that whole branches are picked
    // too. The result refers into `value` itself.
    JsonValue& AnyValueIn(JsonValue& value) {
        if (value.Count() == 0 || Below(6) == 0) return value;
        return AnyValueIn(value.IsArray() ? value.Items()[Below(value.Count())] : value.Members()[Below(value.Count())].value);
    }

    // Returns valid JSON: `document`, with odd values or parts of `donor` in place of some of its values.
    std::string Reshaped(JsonValue document, JsonValue donor) {
        static const JsonValue oddities = JsonValue::Parse(
            R"([null, true, 0, -1, 1e30, -1e30, 1e-30, 300, "", ".", "..", "$x", "${", "@", [], {}, [0, 0], [1e30, -1e30]])");
        for (std::size_t left = 1 + Below(3); left--;) {
            JsonValue& target = AnyValueIn(document);
            JsonValue& graft = AnyValueIn(donor);
            // The root can be merged into but not replaced, as nothing of the document would be
            // left. If it is picked without a merge, this pass changes nothing.
            if (target.IsObject() && graft.IsObject() && Below(3)) target.Merge(graft);
            else if (&target != &document) target = Below(3) ? oddities[int(Below(oddities.Count()))] : graft;
        }
        return document.ToText();
    }

    std::mt19937 random;
};

}
