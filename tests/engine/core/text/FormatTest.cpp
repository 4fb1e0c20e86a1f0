/*
 * Compares formatted text with what is expected for placeholders, numbers and shortened counts.
 * `Format` fills numbered placeholders and passes on what follows the colon as the format of the
 * value. `ToText` applies such a format to a single number, and `FormatCount` follows a
 * `CountStyle` instead. The tables mostly hold values at an edge: halves, a carry into a new
 * digit, a sign in front of zero, and the ends of the integer types.
 */
#include "engine/core/text/Format.h"
#include "engine/core/Enum.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/DateTime.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

ENUM(FormattedMetal, Bronze, Gold = 4)

using FormatTest = EngineTest;

TEST_F(FormatTest, FillsPlaceholdersWithAnyKindOfValue) {
    // Doubled braces stand for literal ones, so `{{{0}}}` is a brace, a placeholder and a brace.
    EXPECT_EQ(Format("{1} {0} {{{0}}}", "a", std::string("b")), "b a {a}");
    // An empty optional is written as nothing, and an enum value by its name.
    EXPECT_EQ(Format("{0} {1} {2} [{3}] {4}", true, '~', FormattedMetal::Gold, std::optional<int>(), std::optional(7)), "True ~ Gold [] 7");
    // The number after the comma is a width: positive pads on the left, negative on the right. The
    // format comes first, so 7 turns into "07" and then gets two spaces.
    EXPECT_EQ(Format("[{0,4}|{0,-4:D2}] {1:yyyy-MM-dd}", 7, DateTime(2024, 3, 9)), "[   7|07  ] 2024-03-09");
    // Neither value survives a detour: the first does not fit a signed 64-bit integer, and the
    // second has no positive counterpart in one.
    EXPECT_EQ(Format("{0} {1:n0}", UINT64_MAX, INT64_MIN), "18446744073709551615 -9,223,372,036,854,775,808");
}

TEST_F(FormatTest, ABrokenPlaceholderIsLoggedAndStays) {
    // One value is given, so `{1}` has none, `{x}` is no number and the last brace is never
    // closed. All three stay as written, and `{0}` is still filled.
    EXPECT_EQ(Format("{0} of {1} {x} {", 5), "5 of {1} {x} {");
    ExpectError("does not fit its 1 value(s)", 1);
}

TEST_F(FormatTest, WritesNumbersInEveryFormat) {
    // Halves round away from zero, judged by the decimal digits and not by the binary value: 1.005
    // is stored slightly below itself and still gives 1.01. Without a format, 0.30000000000000004
    // is shortened to 0.3. A negative number that rounds to zero loses its sign, as -0.0004 does.
    const std::tuple<double, const char*, const char*> cases[] = {{0, "", "0"},
                                                                  {0.1 + 0.2, "", "0.3"},
                                                                  {-1500, "n0", "-1,500"},
                                                                  {999.5, "N0", "1,000"},
                                                                  {1234.5, "N", "1,234.50"},
                                                                  {-5, "D2", "-05"},
                                                                  {123, "00", "123"},
                                                                  {2.5, "0", "3"},
                                                                  {1.005, "F2", "1.01"},
                                                                  {0.004, "0.00", "0.00"},
                                                                  {0.005, "F", "0.01"},
                                                                  {-0.0004, "0.###", "0"},
                                                                  {9.9996, "0.###", "10"},
                                                                  {0.05, "0.0##", "0.05"},
                                                                  {-1234.5, "C2", "-$1,234.50"},
                                                                  {0.256, "P0", "26%"},
                                                                  {0.5, "0%", "50%"},
                                                                  {1e6, "#,##0", "1,000,000"},
                                                                  {2, "0.0x", "2.0x"},
                                                                  {1.5e300, "", "1.5E+300"},
                                                                  {NAN, "n0", "NaN"}};
    for (const auto& [value, format, expected] : cases) EXPECT_EQ(ToText(value, format), expected) << value << " as " << format;
    // A float keeps its own short form; widened to double it would show as 0.10000000149011612.
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(10, "X2"), "0A");
    // "R" has to keep enough digits to read back the identical double, which the default "0.3"
    // would not.
    EXPECT_EQ(Parse::Double(ToText(0.1 + 0.2, "R")), 0.1 + 0.2);
}

TEST_F(FormatTest, ShortCountsRoundInSinglePrecision) {
    // After the form come whether zeros fill up the decimals, how many decimals there are, and
    // whether further digits are cut off instead of rounded.
    constexpr CountStyle Short{CountForm::Short}, Padded{CountForm::Short, true, 2}, Cut{CountForm::Short, false, 3, true};
    // The expected texts include the errors of a float. 999,999,999 becomes 1,000,000,000 and so
    // "1B", and 1.234 is stored slightly below itself, so cutting gives 1.233. With one decimal,
    // 1,259,000 gives 1.3M even with the cut, so the cut is not made at that decimal. B is the
    // largest suffix, which leaves INT64_MIN with ten digits before it, the last three of them
    // zeros.
    const std::tuple<std::int64_t, CountStyle, const char*> cases[] = {{0, Short, "0"},
                                                                       {999, Short, "999"},
                                                                       {1000, Short, "1K"},
                                                                       {999'999, Short, "999.999K"},
                                                                       {1'234'567, Short, "1.235M"},
                                                                       {999'999'999, Short, "1B"},
                                                                       {-1500, Short, "-1.5K"},
                                                                       {123'456'789'012, Short, "123.457B"},
                                                                       {1500, Padded, "1.50K"},
                                                                       {500, Padded, "500.00"},
                                                                       {1'234'567, Cut, "1.234M"},
                                                                       {1234, Cut, "1.233K"},
                                                                       {1500, {CountForm::Short, false, 0}, "2K"},
                                                                       {1'259'000, {CountForm::Short, false, 1, true}, "1.3M"},
                                                                       {INT64_MIN, Short, "-9223372000B"},
                                                                       {1'234'567, {CountForm::Plain}, "1234567"},
                                                                       {1'234'567, {}, "1,234,567"}};
    for (const auto& [count, style, expected] : cases) EXPECT_EQ(FormatCount(count, style), expected) << count;
}

}
}
