/*
 * Cooks small art files in a test kitchen and checks the result down to single pixels, then tests
 * on its own how rectangles are packed onto pages. The fixture supplies a palette and four
 * recipes; CookArt replaces the one art file and runs the stage, after which Record finds a
 * sprite's entry and Pixel follows its frame to the page it lies on. A test therefore has to cook
 * before it looks. It may cook several times, as each run works on the kitchen that the last one
 * left.
 */
#include "engine/core/Json.h"
#include "engine/render/PageStrip.h"
#include "engine/render/SpriteRecords.h"
#include "tests/support/StageKitchen.h"
#include "tools/cook/art/AtlasLayout.h"

#include <gmock/gmock.h>
#include <random>

namespace Com::Velquor::Cook {
namespace {

using testing::HasSubstr;

// GoogleTest builds a new fixture for each test, so extra recipes or a changed isLoadedAtStart
// can't reach another test.
class ArtStageTest : public testing::Test {
protected:
    // The values element of a recipe gives the defaults of what a sprite may set: a patch is 20 by
    // 20 and red unless told otherwise. Its rectangle starts at minus half its size, here (-10,
    // -10), which puts the point (0, 0) in its middle.
    ArtStageTest() {
        kitchen.files["test.palette.jsonc"] = R"({ "Red": { "top": "#FF0000" }, "Blue": { "top": "#0000FF" } })";
        kitchen.files["patch.svg"] = R"-(<svg><values width="20" height="20" color="Red"/>
            <linearGradient id="paint"><stop stop-color="{color.top}"/></linearGradient>
            <rect x="{-width/2}" y="{-height/2}" width="{width}" height="{height}" fill="url(#paint)"/></svg>)-";
        kitchen.files["group.svg"] = R"(<svg><values parts="{[]}"/><part repeat="{parts}" from="{item}"/></svg>)";
        kitchen.files["sticker.svg"] = R"(<svg width="32" height="32"><values icon=""/><icon name="{icon}" size="32"/></svg>)";
        kitchen.files["letters.svg"] =
            R"(<svg width="200" height="60"><values text="" fit="200"/><path d="{outline(text, 'display', 60, fit)}"/></svg>)";
    }

    // Each call overwrites the same file and leaves the rest of the kitchen as it is. Faults
    // aren't checked here, since some tests want them.
    void CookArt(const std::string& art) {
        kitchen.files["test.art.jsonc"] = art;
        kitchen.Run(".art.jsonc");
    }

    // Throws if the kitchen has no such sprite, so a test that first asserts that there are no
    // faults fails with a clearer message.
    SpriteRecord Record(const std::string& id) { return *FromJson<SpriteRecord>(kitchen.entries.at("sprite " + id)); }

    // The colour of a pixel as 0xRRGGBBAA. `x` and `y` count from the frame's top left corner.
    std::uint32_t Pixel(const SpriteFrame& frame, int x, int y) {
        // The page is stored as strips from top to bottom, so the row is counted down strip by
        // strip: if strips were 256 high, row 300 would be row 44 of the second. Coordinates
        // outside the frame, such as -1, read what surrounds it on the page. A row below the last
        // strip gives 0.
        int row = frame.y + y;
        for (const PageStrip& strip : PageStrip::Of(kitchen.entries.at("texture " + frame.page))) {
            if (row < strip.height) {
                Pixels pixels = strip.Decode(false);
                const std::uint8_t* pixel = &pixels[(row * strip.width + frame.x + x) * 4];
                // The first byte is made unsigned before the shift, as 255 << 24 doesn't fit into
                // a signed int.
                return std::uint32_t(pixel[0]) << 24 | pixel[1] << 16 | pixel[2] << 8 | pixel[3];
            }
            row -= strip.height;
        }
        return 0;
    }

    StageKitchen kitchen;
};

TEST_F(ArtStageTest, SiblingsLieOnOnePageWithTheirEdgesRepeated) {
    // One entry becomes two sprites, with the colour put into the name. The second number of the
    // border is the one for the top.
    CookArt(R"({ "patch{color}": { "each": { "color": ["Red", "Blue"] }, "recipe": "patch", "width": 40, "border": [4, 6] } })");
    ASSERT_EQ(kitchen.faults, "");
    SpriteRecord red = Record("patchRed"), blue = Record("patchBlue");
    EXPECT_EQ(red.frame.page, blue.frame.page);
    EXPECT_EQ(blue.border.top, 6);
    // The frame has columns 0 to 39, so column 40 in row -1 is the repeated corner just outside
    // it. Without such a margin, smooth scaling would mix a neighbour's colour into the edge.
    EXPECT_EQ(Pixel(red.frame, 40, -1), 0xFF0000FF);
    EXPECT_EQ(Pixel(blue.frame, -1, 0), 0x0000FFFF);
}

// If small and large pictures shared pages, a feature's button in the lobby would load all the feature's pictures.
TEST_F(ArtStageTest, LargePicturesHaveTheirOwnPagesInWhatIsLoadedAtTheStart) {
    const std::string art =
        R"({ "badge": { "recipe": "patch" }, "button": { "recipe": "patch" }, "castle": { "recipe": "patch", "width": 400, "height": 300 } })";
    CookArt(art);
    EXPECT_EQ(Record("castle").frame.page, Record("button").frame.page);
    // The same art is cooked again, so only this flag can account for the different pages.
    kitchen.isLoadedAtStart = true;
    CookArt(art);
    EXPECT_NE(Record("castle").frame.page, Record("button").frame.page);
    EXPECT_EQ(Record("badge").frame.page, Record("button").frame.page);
}

TEST_F(ArtStageTest, PartsArePlacedWithYUpAndKeepTheirOwnIds) {
    // Both parts use the gradient id "paint". If the ids weren't kept apart, both parts could be
    // filled with the same colour.
    CookArt(R"({ "flag": { "width": 20, "height": 40, "overhang": [10, 0, 0, 0], "parts": [
        { "recipe": "patch", "at": [0, 10] }, { "recipe": "patch", "color": "Blue", "at": [0, -10] } ] } })");
    SpriteRecord flag = Record("flag");
    EXPECT_EQ(flag.width, 20);
    // The overhang adds 10 columns on the left of the frame but nothing to the sprite's width:
    // columns 0 to 9 are empty and 10 to 29 hold the parts. The red part lies 10 above the middle
    // and fills rows 0 to 19, the blue one rows 20 to 39.
    EXPECT_EQ(Pixel(flag.frame, 9, 5), 0u);
    EXPECT_EQ(Pixel(flag.frame, 10, 5), 0xFF0000FF);
    EXPECT_EQ(Pixel(flag.frame, 29, 35), 0x0000FFFF);
}

TEST_F(ArtStageTest, WhatRushesByIsSmearedLengthwiseFarBeyondItsPlace) {
    CookArt(R"({ "flag": { "width": 200, "height": 200, "smeared": true, "parts": [
        { "recipe": "patch", "width": 200, "height": 100, "at": [0, 50] },
        { "recipe": "patch", "width": 200, "height": 100, "color": "Blue", "at": [0, -50] } ] } })");
    ASSERT_EQ(kitchen.faults, "");
    const SpriteRecord flag = Record("flag");
    // The smeared picture reaches flag.smear units beyond the sprite at both ends, so its whole
    // length is the height plus twice that. The middle, 100 units from the top, is always at share
    // 0.5, and -flag.smear is the first row. The shift picks a channel out of 0xRRGGBBAA.
    const auto channel = [&](double unitsFromTop, int shift) {
        const double share = (unitsFromTop + flag.smear) / (flag.height + 2 * flag.smear);
        return Pixel(flag.smeared, flag.smeared.width / 2, int(share * flag.smeared.height)) >> shift & 255;
    };
    constexpr int Red = 24, Blue = 8, Alpha = 0;
    EXPECT_GT(channel(50, Red), 2 * channel(50, Blue));
    EXPECT_GT(channel(50, Blue), 0u) << "the colours run into each other";
    EXPECT_GT(channel(150, Blue), 2 * channel(150, Red));
    // Here the two parts meet; the smear must not open a gap between them.
    EXPECT_GT(channel(100, Alpha), 240u);
    EXPECT_GT(channel(-40, Alpha), 60u);
    // The smear has to fade out by the end of its picture, or it would stop at a visible edge.
    EXPECT_LT(channel(-flag.smear, Alpha), 10u);
}

TEST_F(ArtStageTest, DrawsIconsFittedLettersAndFilesFromDrawingPrograms) {
    // The viewBox maps 2 units to 20 pixels, so the square covers only the top left 10 by 10
    // pixels: (2, 2) is green and (12, 12) is empty.
    kitchen.files["drawn.svg"] = R"(<svg width="20" height="20" viewBox="0 0 2 2"><rect width="1" height="1" fill="#0F0"/></svg>)";
    // The file draws over the icon whose name it bears, so the icon element inside it must mean
    // the set's icon and not this file again. At 32 pixels the circle's radius is 3.2, which
    // leaves (16, 24) to the heart.
    kitchen.files["icon-blue-heart.svg"] =
        R"(<svg width="100" height="100"><icon name="blue-heart" size="100"/><circle r="10" fill="#0F0"/></svg>)";
    CookArt(R"({ "heart": { "icon": "red-heart" }, "dotted": { "icon": "blue-heart" }, "wide": { "text": "III" },
                 "narrow": { "text": "III", "fit": 10 }, "drawn": { "recipe": "drawn" } })");
    ASSERT_EQ(kitchen.faults, "");
    EXPECT_GT(Pixel(Record("heart").frame, 16, 16) >> 24, 200u);
    EXPECT_EQ(Pixel(Record("dotted").frame, 16, 16), 0x00FF00FFu);
    EXPECT_GT(Pixel(Record("dotted").frame, 16, 24) >> 8 & 255, 150u) << "the set's icon below it";
    EXPECT_EQ(Pixel(Record("wide").frame, 100, 15), 0x000000FFu);
    // Fitted into 10 units the letters become so small that they no longer reach this point, 15
    // pixels above the middle, where the wide ones are black.
    EXPECT_EQ(Pixel(Record("narrow").frame, 100, 15), 0u);
    EXPECT_EQ(Pixel(Record("drawn").frame, 2, 2), 0x00FF00FFu);
    EXPECT_EQ(Pixel(Record("drawn").frame, 12, 12), 0u);
}

TEST_F(ArtStageTest, DrawsOnlyWhatChanged) {
    CookArt(R"({ "a": { "recipe": "patch" }, "b": { "recipe": "patch", "width": 30 } })");
    kitchen.Run(".art.jsonc");
    EXPECT_THAT(kitchen.made, testing::IsEmpty());
    CookArt(R"({ "a": { "recipe": "patch" }, "b": { "recipe": "patch", "width": 30, "color": "Blue" } })");
    // Only "b" is drawn again, but the page has to be put together anew because it holds "b". The
    // matcher also demands this order.
    EXPECT_THAT(kitchen.made, testing::ElementsAre("sprite", "page"));
}

TEST_F(ArtStageTest, AMistakeIsNamedWithItsLineAndSparesTheOtherSprites) {
    kitchen.files["endless.svg"] = R"(<svg width="8" height="8"><part recipe="endless"/></svg>)";
    kitchen.files["typo.svg"] = "<svg width=\"8\" height=\"8\">\n\n<rect x=\"{1 + wdth}\"/></svg>";
    // Each pair is the inside of a sprite and a part of its fault. A border of 11 fails because 11
    // on both sides makes 22, more than the patch's 20.
    const std::pair<std::string, std::string> cases[] = {
        {R"("recipe": "pach")", R"(unknown recipe "pach")"},
        {R"("recipe": "patch", "colour": "Red")", R"(unknown key "colour": patch.svg takes width height color)"},
        {R"("recipe": "patch", "color": "Pink")", R"(unknown name "Pink")"},
        {R"("recipe": "patch", "width": "wide")", R"("wide" is not a number)"},
        {R"("recipe": "patch", "width": 1e9)", "at most 4096"},
        {R"("recipe": "patch", "border": 11)", "borders are wider"},
        {R"("icon": "mammot")", R"(unknown icon "mammot": there are mammoth)"},
        {R"("icon": "money-bag")", "shows a currency sign"},
        {R"("recipe": "endless")", "contains itself"},
        {R"("recipe": "typo")", R"(unknown name "wdth" (typo.svg:3))"},
        {R"("recipe": "patch", "theme": ["#FFF"])", "five colours"},
    };
    for (const auto& [sprite, fault] : cases) {
        CookArt("{ \"good\": { \"recipe\": \"patch\" },\n\"bad\": { " + sprite + " } }");
        EXPECT_THAT(kitchen.faults, testing::AllOf(testing::StartsWith("test.art.jsonc:2:"), HasSubstr(fault)));
        EXPECT_TRUE(kitchen.entries.contains("sprite good"));
    }
}

TEST(AtlasLayoutTest, SpritesNeverTouchOrLeaveTheirPage) {
    std::mt19937 dice(1);
    std::vector<AtlasLayout::Size> sizes{{1920, 1080}, {2600, 100}, {60, 40, true}};
    // The fixed seed gives the same sizes on each run. They are even numbers from 2 to 600.
    for (int i = 0; i < 200; ++i) sizes.push_back({int(dice() % 300 + 1) * 2, int(dice() % 300 + 1) * 2});
    AtlasLayout layout(sizes);
    EXPECT_EQ(std::ranges::count(layout.places, layout.places[2].page, &AtlasLayout::Place::page), 1) << "what is apart shares no page";
    for (std::size_t a = 0; a < sizes.size(); ++a) {
        auto [page, x, y] = layout.places[a];
        ASSERT_LE(x + sizes[a].width, layout.pages[page].width);
        ASSERT_LE(y + sizes[a].height, layout.pages[page].height);
        ASSERT_LE(layout.pages[page].height, AtlasLayout::PageSize);
        for (std::size_t b = 0; b < a; ++b) {
            // Each of the four numbers is the free space on one side, negative where the two
            // overlap in that direction. One side is enough to part them, hence the largest: a
            // sprite 100 wide at x 0 and another at x 110 have a gap of 10. Both need room for
            // their repeated edges, so the gap is at least two bleeds.
            AtlasLayout::Place other = layout.places[b];
            int gap = std::max(
                {other.x - x - sizes[a].width, x - other.x - sizes[b].width, other.y - y - sizes[a].height, y - other.y - sizes[b].height});
            ASSERT_TRUE(other.page != page || gap >= 2 * AtlasLayout::Bleed) << a << " and " << b;
        }
    }
}

}
}
