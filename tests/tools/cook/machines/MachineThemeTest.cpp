/*
 * Checks which choices a machine's theme ends up with: the defaults, those that follow from
 * another choice, and the errors for choices that are unknown or don't go together.
 */
#include "tools/cook/machines/MachineTheme.h"

#include "tests/support/StageKitchen.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Cook {
namespace {

MachineTheme ChoicesOf(const std::string& title, const std::string& theme = "{}") {
    StageKitchen kitchen;
    kitchen.files["plain.machine.jsonc"] = R"({ "reels": 3, "rows": 3 })";
    kitchen.files[title + ".machine.jsonc"] = "{\n\"theme\": " + theme + "}";
    // The sources are looked up only after a run. No file here ends in ".none".
    kitchen.Run(".none");
    return MachineTheme(MachineFile(kitchen, *kitchen.FindSource(title + ".machine.jsonc")));
}

TEST(MachineThemeTest, WhatAThemeLeavesOutIsPlainAndTheReelsAreMadeLikeTheFrame) {
    EXPECT_EQ(ChoicesOf("FrostRealm").frame, "wood");
    EXPECT_EQ(ChoicesOf("FrostRealm").weather, "none");
    // A candy frame brings jelly reels with it, unless the theme names a material.
    EXPECT_EQ(ChoicesOf("Tiny", R"({ "frame": "candy" })").material, "jelly");
    EXPECT_EQ(ChoicesOf("Tiny", R"({ "frame": "candy", "material": "ice" })").material, "ice");
}

TEST(MachineThemeTest, ADrumIsLinedOrOfAnyColor) {
    EXPECT_EQ(ChoicesOf("Tiny", R"({ "drum": "sand" })").lining, "sand");
    EXPECT_EQ(ChoicesOf("Tiny", R"({ "drum": "#F0CE8C" })").lining, "");
}

TEST(MachineThemeTest, AnUnknownChoiceNamesItsLineAndTheKnownOnes) {
    // The last theme has only known choices, but they don't suit each other: ice is not a dark
    // drum.
    for (const auto& [theme, fault] : {std::pair{R"({ "plates": "oval" })", R"("plates" cannot be "oval"; known are square, round)"},
                                       {R"({ "drum": "tin" })", R"("drum" cannot be "tin"; known are clay, honey)"},
                                       {R"({ "drum": "ice", "letters": "neon" })", "neon letters shine only on a dark drum"}})
        EXPECT_THAT([theme = theme] { ChoicesOf("Tiny", theme); },
                    testing::ThrowsMessage<JsonError>(testing::HasSubstr(std::string("Tiny.machine.jsonc:2: ") + fault)));
}

}
}
