/*
 * Checks text functions that work on UTF-8 by character, and the parsers and regular expressions
 * beside them. Bad input is not met with an exception here: broken bytes turn into replacement
 * characters, positions out of range give empty text, most parsers return nothing, and an invalid
 * pattern is logged.
 */
#include "engine/core/text/Text.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Regex.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

using testing::ElementsAre;

TEST(TextTest, LengthsAndCutsCountCharacters) {
    // The five characters take 1, 2, 3, 4 and 1 bytes, so counting bytes would give 11.
    const std::string text = "aé€😀z";
    EXPECT_EQ(Text::Length(text), 5);
    EXPECT_EQ(Text::Substring(text, 1, 3), "é€😀");
    EXPECT_EQ(Text::Substring(text, 4), "z");
    EXPECT_EQ(Text::Substring(text, 9, 2), "");
    EXPECT_EQ(Text::Left(text, -1), "");
    EXPECT_EQ(Text::PadLeft("é", 3, '0'), "00é");
    EXPECT_EQ(Text::Encode(Text::Decode(text)), text);
}

TEST(TextTest, BrokenSequencesBecomeReplacementCharacters) {
    // In order: a stray continuation byte, two sequences cut short, an overlong form, a surrogate,
    // a value above U+10FFFF, and a byte that UTF-8 never uses. Each gives one replacement
    // character, however many bytes it has.
    for (const std::string broken : {"\x80", "\xC3", "\xE2\x82", "\xE0\x80\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xFF"}) {
        EXPECT_EQ(Text::Repair("a" + broken + "z"), "a\uFFFDz");
        EXPECT_EQ(Text::Repair(broken), "\uFFFD");
    }
}

TEST(TextTest, SplitsTrimsAndReplaces) {
    EXPECT_THAT(Text::Split("a,,b,", ','), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(Text::Split("a&&&b&&&&&&", "&&&", Text::Empties::Drop), ElementsAre("a", "b"));
    EXPECT_THAT(Text::Split("", ','), ElementsAre(""));
    EXPECT_EQ(Text::Join(List<std::string>{"", "b"}, "-"), "-b");
    EXPECT_EQ(Text::Trim(" \t a b\n"), "a b");
    EXPECT_EQ(Text::Trim("   "), "");
    // Inserted text is not searched again, or this would never end.
    EXPECT_EQ(Text::Replace("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(Text::Replace("abc", "", "x"), "abc");
}

TEST(TextTest, LetterCaseCoversLatinAccents) {
    // The division sign lies among the lower-case Latin letters, 32 above the multiplication sign,
    // and must not be shifted like them.
    EXPECT_EQ(Text::ToUpper("café ÷ 1€"), "CAFÉ ÷ 1€");
    EXPECT_TRUE(Text::EqualsIgnoreCase("ÉCLAIR", "éclair"));
    // These two also differ by 32, like a letter and its capital, but are no letters.
    EXPECT_FALSE(Text::EqualsIgnoreCase("[", "{"));
    EXPECT_FALSE(Text::EqualsIgnoreCase("é", "ee"));
}

TEST(ParseTest, WholeNumbersAreDigitsOnly) {
    EXPECT_EQ(Parse::Int(" +42 "), 42);
    EXPECT_EQ(Parse::Long("-9223372036854775808"), INT64_MIN);
    for (const char* bad : {"", " ", "4.2", "1,000", "0x10", "2147483648", "+-1", "- 1", "1 2"})
        EXPECT_EQ(Parse::Int(bad), std::nullopt) << bad;
    EXPECT_EQ(Parse::Count("9,000,000,000"), 9'000'000'000);
    // `Count` answers unreadable text with 0, unlike `Int`, which returns nothing.
    EXPECT_EQ(Parse::Count("1.5K"), 0);
}

TEST(ParseTest, FractionsTakeCommasAndExponents) {
    EXPECT_EQ(Parse::Float("1,000.5"), 1000.5f);
    EXPECT_EQ(Parse::Double(" -2e3"), -2000);
    EXPECT_EQ(Parse::Double(".5"), 0.5);
    // 1e99 would fit a double, but is beyond the range of a float.
    for (const char* bad : {"", "nan", "inf", "1e99", ",5", "1.0,5", "1f"}) EXPECT_EQ(Parse::Float(bad), std::nullopt) << bad;
    EXPECT_EQ(Parse::Bool(" TRUE "), true);
    EXPECT_EQ(Parse::Bool("1"), std::nullopt);
}

using RegexTest = EngineTest;

TEST_F(RegexTest, AHyphenAfterAClassMeansItself) {
    // The hyphen follows `\d`, which cannot begin a range, so it has to be taken literally.
    const Regex phone(R"(^[\d-()+ ]+$)");
    EXPECT_TRUE(phone.IsMatch("+1 (555) 010-9999"));
    for (const char* other : {"555.0101", "555\n", "", "5\xFF"}) EXPECT_FALSE(phone.IsMatch(other)) << other;
}

TEST_F(RegexTest, ABadPatternLogsAndMatchesNothing) {
    EXPECT_FALSE(Regex("(").IsMatch("("));
    ExpectError("Invalid regular expression [(]", 1);
}

}
}
