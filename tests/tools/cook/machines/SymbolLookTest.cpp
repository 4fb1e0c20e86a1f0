/*
 * Checks how the short forms of a symbol's look are written out as the parts of a sprite. PartsOf
 * returns either the parts or the error as text, so one table can hold good and bad looks alike.
 */
#include "tools/cook/machines/SymbolLook.h"

#include "tests/support/StageKitchen.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Cook {
namespace {

// The parts of the sprite that is made for the symbol "It", or the error.
std::string PartsOf(const std::string& symbol) {
    StageKitchen kitchen;
    kitchen.files["plain.machine.jsonc"] = R"({ "reels": 3, "rows": 3 })";
    kitchen.files["Tiny.machine.jsonc"] = R"({ "theme": { "icons": ["lion", "leaf"] }, "symbols": {
        "Lion": { "look": { "plate": "lion", "color": "Blue" } }, "K": {}, "It": )" +
                                          symbol + "} }";
    kitchen.Run(".none");
    try {
        const MachineFile machine(kitchen, *kitchen.FindSource("Tiny.machine.jsonc"));
        return SymbolLook(machine, machine.Symbol("It")).sprite["parts"].ToText();
    } catch (const JsonError& error) {
        return error.what();
    }
}

TEST(SymbolLookTest, ShortFormsAreWrittenOutAndMistakesNameTheirLine) {
    // A look that is like another keeps what it doesn't change: Lion's icon stays, Blue gives way
    // to Gold, and "times" adds a badge as a second part. Being like itself would never end, so
    // that is an error.
    const std::pair<const char*, const char*> cases[] = {
        {R"({ "look": "drum" })", R"([{"recipe":"looseSymbol","icon":"drum"}])"},
        {R"({ "scatter": true, "look": "drum" })", R"("text":"BONUS")"},
        {R"({ "look": { "wild": "fire", "plate": "Gold" } })", R"("text":"WILD","color":"Purple","plate":"Gold","icon":"fire")"},
        {R"({ "like": "K" })", R"([{"recipe":"letterSymbol","icon":"leaf","text":"K"}])"},
        {R"({ "look": { "like": "Lion", "color": "Gold", "times": 3 } })",
         R"("icon":"lion","color":"Gold"},{"recipe":"symbolBadge","text":"×3"}])"},
        {R"({})", R"(Tiny.machine.jsonc:2: the symbol "It" needs a "look")"},
        {R"({ "look": { "color": "Red" } })", "Tiny.machine.jsonc:2: a look needs a form"},
        {R"({ "look": { "like": "It" } })", "in a circle"},
    };
    for (const auto& [symbol, expected] : cases) EXPECT_THAT(PartsOf(symbol), testing::HasSubstr(expected)) << symbol;
}

}
}
