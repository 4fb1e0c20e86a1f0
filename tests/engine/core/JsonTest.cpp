/*
 * Reads and writes records whose members are listed with FIELDS, and compares the text, the
 * JsonValue document and the objects with each other. Hand has a member of most kinds that a
 * record can contain, so one text covers many cases. Two ways of reading are kept apart: FromJson
 * puts up with loosely written values from peers, while ReadContent is strict with the program's
 * own files and names file and line. Broken text is a JsonError in both.
 */
#include "engine/core/Json.h"
#include "engine/core/OtherMembers.h"

#include "engine/core/Color.h"
#include "engine/core/text/Markup.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

using JsonTest = EngineTest;

// The gap makes Clubs 5, so a number in JSON must be taken as the value and not as the position.
ENUM(Suit, Hearts, Spades = 4, Clubs)

struct Prize {
    virtual ~Prize() = default;
    std::int64_t Amount = 0;
    FIELDS(Prize, void, Amount)
};

struct WheelPrize : Prize {
    int Wedge = -1;
    FIELDS(WheelPrize, Prize, Wedge)
};

struct Hand {
    std::string Name;
    std::optional<std::string> Note;
    // The defaults here and below are what a member keeps when the text doesn't mention it.
    int Count = 3;
    float Ratio = 0;
    bool IsOpen = false;
    Suit Suit_ = Suit::Hearts;
    List<Ptr<Prize>> Prizes;
    Dictionary<int, List<int>> Rows;
    Color Tint;
    JsonValue Extra;
    // The underscore at the end of Suit_ is dropped in JSON, where the member is called Suit.
    FIELDS(Hand, void, Name, Note, Count, Ratio, IsOpen, Suit_, Prizes, Rows, Tint, Extra)
};

TEST_F(JsonTest, ARecordComesBackAsTheSameTextWithTheClassChosenAtRunTime) {
    // The amount is 2^53 + 1, which would change if it passed through a double. Rows has 7 before
    // 3, because the order of the keys is kept, and the empty Note must not turn into a missing
    // one.
    const std::string text = R"({"Name":"a\"b\\\n\u0001é","Note":"","Count":-2,"Ratio":0.1,"IsOpen":true,"Suit":5,)"
                             R"("Prizes":[{"Amount":9007199254740993,"Wedge":2},null],"Rows":{"7":[1,2],"3":[]},)"
                             R"("Tint":"#FF800040","Extra":{"any":[1.5,null]}})";
    // Use makes a WheelPrize wherever a Prize is asked for. Without it, Wedge would have no field
    // to go to and would be missing from the text.
    EXPECT_EQ(ToJson(*FromJson<Hand>(text, Use<Prize, WheelPrize>())), text);
    EXPECT_EQ(ToJson(*FromJsonValue<Hand>(JsonValue::Parse(text), Use<Prize, WheelPrize>())), text);
    EXPECT_EQ(JsonValue::Parse(JsonValue::Parse(text).ToText(true)), JsonValue::Parse(text));
}

TEST_F(JsonTest, ARecordsDocumentIsWhatItsTextIsReadAs) {
    for (const char* text :
         {R"({"Name":"a\"\u0001é","Note":"","IsOpen":true,"Suit":5,"Prizes":[{"Amount":9007199254740993,"Wedge":2},null],)"
          R"("Rows":{"7":[1,2],"3":[]},"Tint":"#FF800040","Extra":{"any":[1.5,null]}})",
          R"({"Ratio":0.1})", R"({"Ratio":5})", R"({"Ratio":1e30})"}) {
        const Ptr<Hand> hand = FromJson<Hand>(text, Use<Prize, WheelPrize>());
        const JsonValue document = JsonValueOf(*hand), read = JsonValue::Parse(ToJson(*hand));
        EXPECT_EQ(document, read) << text;
        EXPECT_EQ(document.ToText(), read.ToText());
        // The kinds are compared for a ratio left at its default, a fraction, a whole number and a
        // large one, as a float must get the same kind on both ways.
        EXPECT_EQ(document["Ratio"].Kind(), read["Ratio"].Kind()) << text;
    }
}

TEST_F(JsonTest, ANumberOutOfRangeIsTheNearestThatThereIs) {
    constexpr double largest = std::numeric_limits<double>::max();
    const std::string zeros(400, '0');
    // The fourth kind of text has a negative exponent and is still too large, 10^399, and the last
    // is too small with no exponent at all. So the size can't be judged by the exponent alone.
    for (const auto& [text, number] : std::initializer_list<std::pair<std::string, double>>{
             {"1e999", largest}, {"-1e999", -largest}, {"1" + zeros + "e-1", largest}, {"1e-999", 0}, {"0." + zeros + "1", 0}})
        EXPECT_EQ(JsonValue::Parse(text).AsDouble(), number) << text;
}

// Some characters must be escaped in JSON. The writer looks for them in eight characters at a time, so the test puts one at each place of
// texts of several lengths.
TEST_F(JsonTest, AnEscapeIsWrittenWhereverItStandsInAText) {
    // The first four need an escape. The last two don't: one is the direct neighbour of the
    // quotation mark, the other has its highest bit set, and both must come through unchanged.
    for (const char special : {'"', '\\', '\n', '\x1f', '!', '\xff'})
        for (int length = 1; length < 20; ++length)
            for (int at = 0; at < length; ++at) {
                std::string text(length, 'a');
                text[at] = special;
                EXPECT_EQ(JsonValue::Parse(JsonValue(text).ToText()).AsText(), text) << at << " of " << length;
            }
    // The text doubles in length when written, since each character gets a backslash.
    const std::string quotes(1000, '"');
    EXPECT_EQ(JsonValue::Parse(JsonValue(quotes).ToText()).AsText(), quotes);
}

TEST_F(JsonTest, OnlyOurOwnTextsHaveTags) {
    // The control character from a parsed text is replaced, so what follows stays plain text. The
    // tags of a Markup are written as they were given.
    EXPECT_EQ(JsonValue::Parse(R"("\u0002s>")").AsText(), "\uFFFDs>");
    EXPECT_EQ(JsonValue(Markup("9<sup>th</sup>")).ToText(), R"("9<sup>th</sup>")");
}

struct Parcel {
    std::string Name;
    OtherMembers Slices;
    FIELDS(Parcel, void, Name, Slices)
};

TEST_F(JsonTest, MembersWithoutAFieldStayInTheObjectForWhoeverKnowsThem) {
    // The text has a member with the very name of the field that collects the others. It must be
    // kept like any unknown member and not be read into the field itself.
    const std::string text = R"({"Name":"n","Amount":9007199254740993,"Slices":[1]})";
    const Ptr<Parcel> parcel = FromJson<Parcel>(text);
    EXPECT_EQ(ToJson(*parcel), text);
    EXPECT_EQ(JsonValueOf(*parcel).ToText(), text);
    EXPECT_EQ(parcel->Slices.As<Prize>()->Amount, 9007199254740993);

    // Adding a record replaces members that are there already, in their place, and appends new
    // ones: Amount becomes 0 before Slices, and Wedge comes last.
    parcel->Slices.Add(WheelPrize());
    EXPECT_EQ(ToJson(*parcel), R"({"Name":"n","Amount":0,"Slices":[1],"Wedge":-1})");
    EXPECT_EQ(ToJson(Parcel()), R"({"Name":""})");
    // Nothing was collected, so the record is made with its defaults.
    EXPECT_EQ(Parcel().Slices.As<WheelPrize>()->Wedge, -1);
}

TEST_F(JsonTest, WhatPeersSendLooselyIsReadSensibly) {
    // A number is taken as text and the other way round, null empties a member, 1e30 is held at
    // the largest int, and names of an enum ignore case. Of the surrogates, the pair becomes one
    // character and the single one U+FFFD.
    const auto hand = FromJson<Hand>(R"({"Unknown":[{"a":1}],"Name":12,"Note":null,"Count":1e30,"Ratio":"2.5","IsOpen":"true",)"
                                     R"("Suit":"SPADES","Prizes":null,"Extra":"\ud83d\ude00\ud83d"})");
    EXPECT_EQ(hand->Name, "12");
    EXPECT_FALSE(hand->Note);
    EXPECT_EQ(hand->Count, INT32_MAX);
    EXPECT_EQ(hand->Ratio, 2.5f);
    EXPECT_TRUE(hand->IsOpen);
    EXPECT_EQ(hand->Suit_, Suit::Spades);
    EXPECT_TRUE(hand->Prizes.IsEmpty());
    EXPECT_EQ(hand->Extra.AsText(), "😀\uFFFD");
    EXPECT_EQ(FromJson<Hand>("{}")->Count, 3);
}

TEST_F(JsonTest, BrokenTextAndWrongShapesThrow) {
    // Deep nesting inside a member that is merely skipped. It must end in an error too, not in a
    // stack overflow.
    const std::string deep = R"({"Unknown":)" + std::string(5000, '[');
    for (const std::string text :
         {"", "null", "[]", "{", "{} x", R"({"Name":"a)", R"({"Name":"a\")", R"({"Count":1,})", R"({"Count":-})", R"({"Count":"many"})",
          R"({"Count":[1]})", R"({"Prizes":{}})", R"({"Prizes":[3]})", R"({"Rows":{"x":[]}})", R"({"Name":"\u12"})", R"({"Tint":"#12"})",
          "{/* no comments from outside */}", deep.c_str()})
        EXPECT_THROW(FromJson<Hand>(text), JsonError) << text;
}

TEST_F(JsonTest, AFaultInOurOwnFilesNamesFileAndLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"{ // a comment\n \"Cuont\": 1,\n}", "hand.jsonc:2: Hand has no field [Cuont]"},
        {"{ /* two\nlines */\n \"Suit\": \"Cups\" }", "hand.jsonc:3: no Suit is named [Cups]"},
        {"{\n \"Count\": \"1\" }", "hand.jsonc:2: a number is expected"},
        {"{ \"Count\": 1,\n \"Count\": 2 }", "hand.jsonc:2: the key [Count] is given twice"},
    };
    for (const auto& [text, message] : cases) {
        const auto read = [source = text] {
            Hand hand;
            // Parses the whole file first and then fills the record, so the values have to
            // remember their lines for the messages.
            ReadContent(JsonValue::ParseFile(source, "hand.jsonc"), hand);
        };
        EXPECT_THAT(read, testing::ThrowsMessage<JsonError>(testing::StrEq(message)));
    }
}

}
}
