/*
 * Checks how numbers, colors, lists, dictionaries, enums and versions are turned into text or read
 * from it. The parsers differ in how they treat bad input, and the tests pin this down: some log
 * an error and give a fallback, some throw, and some leave a hole. Texts, settings and rows that a
 * helper looks up are set within the test that needs them, before the call.
 */
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/extensions/DictionaryExtension.h"
#include "framework/core/extensions/FloatExtensions.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/extensions/StringExtensions.h"
#include "tests/support/FrameworkTest.h"
#include <sstream>

namespace Com::Velquor::Pelmont {
namespace {

using namespace StringExtensions;
using testing::ElementsAre;

ENUM(ParsedPrize, None, Coins, Gems)

using TextExtensionsTest = FrameworkTest;

TEST_F(TextExtensionsTest, OrdinalsTakeTheMostExactSuffixThereIs) {
    // No ordinal text exists yet, so the bare number comes back. Once the texts are set, 111 is
    // matched by its last two digits before its last one: Ordinal11 gives th where Ordinal1 would
    // give st. 7 has no text of its own and takes the default.
    EXPECT_EQ(IntegerExtensions::FormatOrdinal(1001), "1001");
    SetText("Ordinal1", "st");
    SetText("Ordinal11", "th");
    SetText("OrdinalDefault", "th");
    EXPECT_EQ(IntegerExtensions::FormatOrdinal(111), "111th");
    EXPECT_EQ(IntegerExtensions::FormatOrdinal(21, true), Markup("21<sup>st</sup>"));
    EXPECT_EQ(IntegerExtensions::FormatOrdinal(7), "7th");
}

TEST_F(TextExtensionsTest, ShowsAmountsAndSizes) {
    EXPECT_EQ(IntegerExtensions::FormatWithCommas(1'234'567, false, true, 1, true), "1,234,567");
    // The short form cuts instead of rounding: 1.299 million becomes 1.2M, not 1.3M.
    EXPECT_EQ(IntegerExtensions::FormatWithCommas(1'299'000, true, true, 1, true), "1.2M");
    EXPECT_EQ(FloatExtensions::FormatToByteSize(1023), "1023.00B");
    EXPECT_EQ(FloatExtensions::FormatToByteSize(1536), "1.50KB");
    EXPECT_EQ(FloatExtensions::FormatToByteSize(1'048'576), "1.00MB");
}

TEST_F(TextExtensionsTest, EscapesChecksAndCuts) {
    // Escaping works on UTF-8 bytes, so é becomes two escapes, %c3%a9, in lower case hex.
    EXPECT_EQ(Escape("a b/c+é~*"), "a%20b%2fc%2b%c3%a9~*");
    EXPECT_EQ(UnEscape("a+b%2f%2520"), "a b/+");
    SetSetting("EmailRegexPattern", R"(\w@\w)");
    // The pattern is searched for within the text and need not cover all of it: here n@e is
    // enough.
    EXPECT_TRUE(ValidEmail("ann@example.test"));
    EXPECT_FALSE(ValidEmail("ann"));
    EXPECT_EQ(RemoveLastChar("café"), "caf");
    EXPECT_EQ(RemoveLastChar("abc", 5), "");
    // Underscores don't take part: the names compare as slota1, slota2 and slotab, which share
    // slota.
    EXPECT_EQ(GetPrefix({"slot_a_1", "slota2", "slot_ab"}), "slota");
    // Both letters begin with the byte C3 in UTF-8. The prefix must not end inside a character, so
    // nothing is left.
    EXPECT_EQ(GetPrefix("é", "è"), "");
    EXPECT_EQ(FirstCharToLowerCase("ÉA"), "éA");
}

TEST_F(TextExtensionsTest, ReadsColors) {
    EXPECT_EQ(HexToColor("#0xFF8800").ToText(true), "#FF8800FF");
    // Eight digits bring their own alpha, 40, which wins over the argument. With six digits the
    // argument is used: 0.5 * 255 = 127.5, rounded to 128, is 80 in hex.
    EXPECT_EQ(HexToColor("ff880040", 0.5f).ToText(true), "#FF880040");
    EXPECT_EQ(HexToColor("00ff00", 0.5f).ToText(true), "#00FF0080");
    // A wrong length is logged and gives the clear color, whereas a wrong digit or an alpha above
    // 1 throws.
    EXPECT_EQ(HexToColor("#FFF"), Color::Clear());
    ExpectError("fff is not a valid color string.", 1);
    EXPECT_THROW(HexToColor("00gg00"), std::invalid_argument);
    EXPECT_THROW(HexToColor("00ff00", 1.1f), std::invalid_argument);
    EXPECT_EQ(StringToColor("Grey"), StringToColor("gray"));
    EXPECT_THROW(StringToColor("teal"), std::invalid_argument);
}

TEST_F(TextExtensionsTest, ABadPieceIsLoggedAndKeepsItsPlace) {
    // Empty pieces are skipped and blanks around a number are ignored. The piece 4.2 is no int, so
    // it is logged and leaves a 0 in its place.
    EXPECT_THAT(StringToValueList<int>("5&& 7 &4.2&"), ElementsAre(5, 7, 0));
    ExpectError("Attempting to convert [4.2] string value to as [System.Int32] failed.", 1);
    EXPECT_EQ(StringToTwoDimensionList<int>("[[1,2],[],[3]]"), (List<List<int>>{{1, 2}, {}, {3}}));
    EXPECT_EQ(StringToTwoDimensionList<int>("[[1,2], [3]]"), (List<List<int>>{{1, 2, 3}}));
}

TEST_F(TextExtensionsTest, ADictionaryIsReadWholeOrNotAtAll) {
    // The second coins replaces the 100 but keeps the first place, and the third part of gems~5~x
    // is ignored. In the text further down, a pair without a value makes the whole result empty.
    const auto rewards = StringToDictionary<std::string, std::int64_t>("coins~100&gems~5~x&coins~7");
    EXPECT_EQ(DictionaryExtension::DictionaryToFormattedString(rewards.value()), "coins~7&gems~5");
    EXPECT_FALSE((StringToDictionary<std::string, int>("coins~100&gems")));
    ExpectError("[coins~100&gems] string value dictionary failed", 1);
}

TEST_F(TextExtensionsTest, ReadsEnumsByNameOrNumber) {
    EXPECT_EQ(MiscUtils::TryParseEnum<ParsedPrize>(" coins "), ParsedPrize::Coins);
    // Names joined by a comma combine their values, 1 and 2, into 3. A number is taken even if no
    // name belongs to it, like 7.
    EXPECT_EQ(MiscUtils::TryParseEnum<ParsedPrize>("Coins, Gems"), ParsedPrize(3));
    EXPECT_EQ(MiscUtils::TryParseEnum<ParsedPrize>("7"), ParsedPrize(7));
    // An empty text gives the default silently, while an unknown name also logs an error, hence
    // the count of 1.
    EXPECT_EQ(MiscUtils::TryParseEnum("", ParsedPrize::Gems), ParsedPrize::Gems);
    EXPECT_EQ(MiscUtils::TryParseEnum("Keys", ParsedPrize::Gems), ParsedPrize::Gems);
    ExpectError("Returning default value [Gems]", 1);
}

TEST_F(TextExtensionsTest, IdsWithoutARowLeaveHoles) {
    AddRows(R"({"EconomyItems": [{"Id": "a", "Title": "A"}]})");
    const Ptr<EconomyItemVO> a = GameEngine::GetVO<EconomyItemVO>("a"), none;
    // In a text the empty piece is dropped, and b, which has no row, becomes a null entry. A list
    // keeps a null for its empty id too, so that results stay in line with the ids.
    EXPECT_THAT(MiscUtils::VOsIDsToVOs<EconomyItemVO>("a&&b"), ElementsAre(a, none));
    EXPECT_THAT(MiscUtils::VOsIDsToVOs<EconomyItemVO>(List<std::string>{"", "a"}, false), ElementsAre(none, a));

    const Ptr<EconomyItemVO> copy = MiscUtils::Clone(a);
    EXPECT_TRUE(MiscUtils::EqualTOs(a, copy));
    copy->Title = "B";
    EXPECT_FALSE(MiscUtils::EqualTOs(a, copy));
}

TEST_F(TextExtensionsTest, VersionsCompareByTheirNumberOfPartsFirst) {
    // Fewer parts mean a lower version whatever the numbers are, so 2.5 comes before 2.4.1. Parts
    // compare as numbers: 10 is above 9, and 02 equals 2. A part that is no number ranks below 0.
    const std::tuple<const char*, const char*, int> cases[] = {
        {"1.10", "1.9", 1}, {"1.02", "1.2", 0}, {"2.5", "2.4.1", -1}, {"1.a", "1.0", -1}, {"1.0", "1.a", 1}, {"", "1.0", -1}, {"1", "", 1}};
    for (const auto& [a, b, order] : cases) EXPECT_EQ(MiscUtils::CompareVersionString(a, b), order) << a << " against " << b;
}

TEST_F(TextExtensionsTest, SmallUtilities) {
    EXPECT_EQ(MiscUtils::Unzip(MiscUtils::Zip("é\xFF")), "é\uFFFD");
    EXPECT_EQ(MiscUtils::Digits(-999), 3);
    // As a double this number rounds up to 10^18, so a count based on a floating point logarithm
    // would give 19.
    EXPECT_EQ(MiscUtils::Digits(999'999'999'999'999'999), 18);
    EXPECT_EQ(MiscUtils::ParseResponseCode("HTTP/1.1 404 Not Found"), 404);
    // A status line without a reason phrase is not parsed and gives 0.
    EXPECT_EQ(MiscUtils::ParseResponseCode("HTTP/2 200"), 0);
    std::stringstream source(std::string(5000, 'x')), destination;
    MiscUtils::CopyStream(source, destination);
    EXPECT_EQ(destination.str().size(), 5000u);
}

}
}
