/*
 * Checks number types and helpers at the places where built-in arithmetic overflows, rounds or is
 * undefined. `Saturate` stops at the ends of the integer range, `Decimal` keeps decimal fractions
 * exact, `NonZero` guards a divisor, and `Random` gives repeatable sequences from a seed.
 */
#include "engine/core/JsonValue.h"
#include "engine/core/values/Decimal.h"
#include "engine/core/values/NonZero.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/Saturate.h"
#include <gmock/gmock.h>

namespace Com::Velquor {
namespace {

Decimal Exact(const char* text) { return Decimal::Parse(text).value(); }

TEST(SaturateTest, StopsAtTheEnds) {
    EXPECT_EQ(Saturate::Add(INT64_MAX, 1), INT64_MAX);
    // The true result is 2^63, one more than fits.
    EXPECT_EQ(Saturate::Subtract(0, INT64_MIN), INT64_MAX);
    EXPECT_EQ(Saturate::Multiply(INT64_MAX, -2), INT64_MIN);
    EXPECT_EQ(Saturate::ToInt(2147483648.0f), INT32_MAX);
    EXPECT_EQ(Saturate::ToInt(std::int64_t{-5'000'000'000}), INT32_MIN);
    EXPECT_EQ(Saturate::ToLong(NAN), 0);
    // Halves go to the even neighbour: 2.5 down to 2, -3.5 to -4.
    EXPECT_EQ(Saturate::RoundToInt(2.5), 2);
    EXPECT_EQ(Saturate::RoundToInt(-3.5), -4);
}

TEST(DecimalTest, MultipliersAreExact) {
    // The float 1.15 is really about 1.14999998, which times 100 would be cut to 114. `From` has
    // to take it as 1.15.
    EXPECT_EQ((100 * Decimal::From(1.15f)).ToLong(), 115);
    EXPECT_EQ((Decimal(2) + Decimal(25) / 100).ToString(), "2.25");
    EXPECT_EQ((Decimal(4'000'000'000'000'000'001) * Exact("-2.25")).ToString(), "-9000000000000000002.25");
    EXPECT_EQ((Decimal(INT64_MAX) * INT64_MAX).ToLong(), INT64_MAX);
    EXPECT_EQ((Decimal(-1) / 3).ToString(), "-0.333333333333");
    EXPECT_THROW(Decimal(1) / 0, std::domain_error);
}

TEST(DecimalTest, RoundsAndTravelsAsJson) {
    EXPECT_EQ(Exact("2.5").Round(), 2);
    // Halves go to the even digit here too, so -0.135 becomes -0.14 just as 2.5 becomes 2.
    EXPECT_EQ(Exact("-0.135").Round(2), Exact("-0.14"));
    Decimal price;
    price.ReadJson(Exact("1,004.99").ToJsonValue());
    EXPECT_EQ(price.ToString("C2"), "$1,004.99");
}

TEST(NonZeroTest, ADivisorThatIsZeroThrowsOnEveryProcessor) {
    EXPECT_EQ(12 / NonZero(4), 3);
    // The check happens on construction, before any division. An integer division by zero is
    // undefined and does not stop the program on every processor.
    EXPECT_THROW(NonZero(0), std::domain_error);
}

TEST(RandomTest, WholeNumbersIncludeBothEndsEvenly) {
    Random random(7);
    List<int> counts = List<int>::Filled(5, 0);
    for (int i = 0; i < 10'000; ++i) ++counts[random.Range(-2, 2) + 2];
    // 10,000 draws over five values make 2000 each. The standard deviation is 40, so 150 leaves
    // ample room.
    for (int count : counts) EXPECT_NEAR(count, 2000, 150);
    // This range has 2^64 values, a number that itself does not fit into 64 bits.
    EXPECT_NE(random.RangeLong(INT64_MIN, INT64_MAX), random.RangeLong(INT64_MIN, INT64_MAX));
    EXPECT_THROW(random.Pick(List<int>()), std::out_of_range);
}

TEST(RandomTest, OneSeedRepeatsAWholeRun) {
    const auto run = [](int seed) {
        Random::SeedAll(seed);
        List<int> cards = {1, 2, 3, 4, 5, 6, 7, 8};
        Random::Shared().Shuffle(cards);
        // A generator made without a seed has to follow `SeedAll` as well, not just the shared
        // one.
        Random().Shuffle(cards);
        return cards;
    };
    EXPECT_EQ(run(1), run(1));
    EXPECT_NE(run(1), run(2));
    EXPECT_THAT(run(1), testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
}

}
}
