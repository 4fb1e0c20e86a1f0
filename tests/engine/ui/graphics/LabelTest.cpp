#include "engine/ui/graphics/Label.h"

#include "engine/assets/Resources.h"
#include "engine/core/files/Aside.h"
#include "engine/core/text/Markup.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Screen.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/ui/graphics/Painter.h"
#include "tests/support/PictureTest.h"

namespace Com::Velquor {
namespace {

struct LabelTest : PictureTest {
    LabelTest() {
        AddDisplayFont();
        Resources::Add("style", "default", R"({ "font": "display", "size": 100 })");
        Resources::Add("style", "counter", R"({ "base": "default", "digitWidth": 0.64, "commaWidth": 0.31 })");
    }

    static Ref<Label> Make(const std::string& fields) { return Instantiate("{" + fields + "}")->Get<Label>(); }

    static std::string LinesOf(Ref<Label> label) {
        std::string lines;
        int line = 0;
        for (const TextCharacter& letter : label->Geometry().characters) {
            for (; line < letter.line; ++line) lines += '|';
            if (letter.isVisible) lines += letter.character < 128 ? char(letter.character) : '*';
        }
        return lines;
    }
};

TEST_F(LabelTest, AStyleCutsItsGradientOutlinesTheLetterAndDropsTheOutline) {
    Resources::Add("style", "cut", R"({ "base": "default", "size": 300, "fill": [[0.5, "#FF0000"], [0.51, "#00FF00"]],
                                        "outlines": [{ "color": "#0000FF", "width": 0.2, "drop": 0.1 }] })");
    const auto label = Make(R"("text": "H", "style": "cut")");
    const auto [bottomLeft, topLeft, topRight, bottomRight] = label->Geometry().characters[0].vertices;
    Look();
    EXPECT_EQ(SeenAt({topRight.x - 25, 10}), 'R');
    EXPECT_EQ(SeenAt({topRight.x - 25, -10}), 'G');
    EXPECT_EQ(SeenAt({topRight.x + 15, 0}), 'B');
    EXPECT_NEAR(Ink().max.y, topLeft.y + 30, 4);
    EXPECT_NEAR(Ink().min.y, bottomLeft.y - 60, 4);

    label->SetColor(Color::Black());
    label->SetOutlineColor(Color::White());
    Look();
    EXPECT_EQ(SeenAt({topRight.x - 25, 10}), '.');
    EXPECT_EQ(SeenAt({topRight.x + 15, 0}), 'W');
}

TEST_F(LabelTest, ACounterKeepsItsWidthAndMakesNoTexture) {
    const auto label = Make(R"("text": "1,111", "style": "counter")");
    Look();
    const int textures = Renderer::Current()->TextureCount();
    for (const char* amount : {"2,345", "6,789", "9,000"}) {
        label->SetText(amount);
        EXPECT_NEAR(label->PreferredSize().x, 4 * 64 + 31, 0.01);
        Look();
    }
    EXPECT_EQ(Renderer::Current()->TextureCount(), textures);
}

TEST_F(LabelTest, LettersThatAnotherThreadHasDrawnLookNoOther) {
    Resources::Add("style", "rich", R"({ "base": "default", "fill": [[0, "#FFFF00"], [1, "#FF0000"]], "outlines": [
        { "color": "#0000FF", "width": 0.1, "drop": 0.05 }, { "color": "#00FF00", "width": 0.2, "blur": 0.1 }] })");
    const auto label = Make(R"("text": "Ág8\u4E00", "style": "rich")");
    const std::vector<std::uint8_t> expected = Look().rgba;
    GlyphAtlas::Get().Clear();
    GlyphAtlas::Get().Expect(label->Style(), 100 * Screen::Scale(), label->Text());
    GlyphAtlas::Get().DrawAhead();
    AsideThreads::AwaitAll();
    EXPECT_TRUE(Look().rgba == expected);
}

// Shows more letters than the atlas pages hold. A text that stays must be right in every frame, and the pages must be reused.
TEST_F(LabelTest, ATextStaysWhileCountlessLettersComeAndGo) {
    const std::string thin = R"({ "width": 0.04 })", all = thin + "," + thin + "," + thin + "," + thin;
    Resources::Add("style", "rich", R"({ "base": "default", "outlines": [)" + all + "] }");
    Make(R"("text": "I", "fontSize": 300, "at": [-600, 0])");
    const auto other =
        Make(R"("text": "", "style": "rich", "fontSize": 300, "size": [900, 900], "wrap": true, "shrink": false, "at": [400, 0])");
    Painter::SetOnDemand(false);
    Step();
    const int generation = GlyphAtlas::Get().Generation();
    for (char32_t letter = 'A'; letter < 'A' + 300;) {
        std::string text;
        while (text.size() < 12) Text::Append(text, letter++);
        other->SetText(text);
        Step();
        picture = Renderer::Current()->Read();
        ASSERT_EQ(SeenAt({-600, 0}), 'W') << "beside " << text;
    }
    EXPECT_GT(GlyphAtlas::Get().Generation(), generation);
    EXPECT_LE(Renderer::Current()->TextureCount(), 8);
}

TEST_F(LabelTest, TagsAreReadInOurOwnTextsOnlyAndEachIsGivenBackUntouched) {
    AddSprite("coin", {"G"}, 20);
    const auto label = Make(R"("text": "")");
    const std::pair<const char*, const char*> cases[] = {{"a<br>b\n\nc", "a|b||c"},
                                                         {"<color=#FF0000>a</color><sup>2</sup><s>b</s></color>", "a2b"},
                                                         {"1 < 2 <b>x</b> <what>", "1<2x<what>"},
                                                         {"<color=mud>a<", "<color=mud>a<"},
                                                         {"5<sprite name=\"coin\">", "5*"},
                                                         {"\xc3\xa9\xff\xe2\x82", "***"},
                                                         {"<></>", "<></>"}};
    for (const auto& [text, shown] : cases) {
        label->SetText(Markup(text));
        EXPECT_EQ(LinesOf(label), shown);
        EXPECT_EQ(label->Text(), Markup(text));
        Look();
    }
    // Tags in a player's name are shown as they are typed, even if the name stands in a text whose own tags work.
    const std::string name = "<size=900%><sprite=x>";
    label->SetText(Markup("<s>Hi</s><br>") + name);
    EXPECT_EQ(LinesOf(label), "Hi|" + name);
    EXPECT_EQ(label->Geometry().characters.Last().scale, 1);

    label->SetText(Markup("<color=#FF0000>I</color>I<sprite name=coin>"));
    Look();
    std::string seen;
    for (const TextCharacter& letter : label->Geometry().characters) seen += SeenAt((letter.vertices[0] + letter.vertices[2]) / 2);
    EXPECT_EQ(seen, "RWG");
}

TEST_F(LabelTest, LeavesNoWordAloneBelowCentredLines) {
    const std::string text = R"("text": "WIN BIG EVERY DAY NOW", "size": [900, 0], "wrap": true)";
    EXPECT_EQ(LinesOf(Make(text + R"(, "align": "Left")")), "WINBIGEVERYDAY|NOW");
    EXPECT_EQ(LinesOf(Make(text)), "WINBIGEVERY|DAYNOW");
}

TEST_F(LabelTest, WrapsBetweenWordsAndShrinksRatherThanSplitOne) {
    const auto label = Make(R"("text": "WIN BIG EVERY DAY", "size": [500, 0], "wrap": true)");
    EXPECT_EQ(LinesOf(label), "WINBIG|EVERYDAY");
    EXPECT_EQ(label->FontSize(), 100);
    EXPECT_NEAR(label->PreferredSize(500).y, 215, 0.01);

    label->SetText("CONGRATULATIONS");
    EXPECT_EQ(LinesOf(label), "CONGRATULATIONS");
    EXPECT_NEAR(label->Geometry().bounds.Width(), 498, 3);

    label->SetShrinks(false);
    EXPECT_EQ(label->Geometry().lines.Count(), 2);
}

TEST_F(LabelTest, ShrinksToItsRectangleAndGrowsBack) {
    const auto label = Make(R"("text": "999,999,999", "size": [300, 100], "align": "Right")");
    Look();
    EXPECT_NEAR(Ink().min.x, -150, 6);
    EXPECT_NEAR(Ink().max.x, 150, 6);

    label->OwnerSceneObject().SetSize({1000, 100});
    Look();
    EXPECT_EQ(label->FontSize(), 100);
    EXPECT_NEAR(Ink().max.x, 500, 8);
}

// Players write in every script, but the font doesn't have them all.
TEST_F(LabelTest, ALetterThatTheFontLacksLosesItsAccentOrBecomesABullet) {
    const auto widthOf = [](const char* text) { return Make(R"("text": ")" + std::string(text) + '"')->PreferredSize().x; };
    for (const auto& [text, shown] :
         {std::pair("Ż", "Z"), {"ł", "l"}, {"好", "•"}, {"한", "•"}, {"🙂", "•"}, {"e\u0301", "e"}, {"a\u200d\ufe0f", "a"}})
        EXPECT_EQ(widthOf(text), widthOf(shown)) << text;
}

TEST_F(LabelTest, KnowsTheLinkUnderThePointer) {
    const auto label =
        Make(R"("text": "<link=\"https://a.test/?x=1\">Terms</link><br>or<br><link=privacy>Privacy</link>", "at": [300, 0])");
    const auto linkAt = [&](Vec2 place) { return label->LinkAt(Screen::FromWorld(place / CanvasUnitsPerWorldUnit)); };
    EXPECT_EQ(linkAt({300, 115}), "https://a.test/?x=1");
    EXPECT_EQ(linkAt({300, 0}), "");
    EXPECT_EQ(linkAt({300, -115}), "privacy");
    EXPECT_EQ(linkAt({0, -115}), "");
}

TEST_F(LabelTest, OnlyATemplatesKeyIsTranslated) {
    Label::SetTranslator({this, [](std::string_view key) { return "the " + std::string(key); }});
    const auto label = Make(R"("text": "@Title")");
    EXPECT_EQ(label->Text(), "the Title");
    label->SetText("@player");
    EXPECT_EQ(label->OwnerSceneObject().Clone()->Get<Label>()->Text(), "@player");
}

TEST_F(LabelTest, IsRebuiltOnceAFrameAndDrawnWhereAListenerMovedIt) {
    const auto label = Make(R"("text": "A")");
    int rebuilds = 0;
    Label::TextChanged().Add({this, [&](Ref<Label> changed) {
                                  ++rebuilds;
                                  for (Vec2& vertex : changed->Geometry().characters[0].vertices) vertex = {300 - vertex.y, vertex.x};
                              }});
    label->SetText("B");
    label->SetText("l");
    Step(3);
    EXPECT_EQ(rebuilds, 1);
    Look();
    EXPECT_NEAR(Ink().Center().x, 300, 4);
    EXPECT_GT(Ink().Width(), 2 * Ink().Height());
}

TEST_F(LabelTest, ABadFontOrStyleCostsOneLogLineAndTheTextStillShows) {
    Resources::Add("font", "scribble", "no font at all");
    Resources::Add("style", "scribbled", R"({ "font": "scribble" })");
    Resources::Add("style", "lost", R"({ "font": "lostFont" })");
    Resources::Add("style", "circular", R"({ "base": "circular" })");
    Resources::Add("style", "misspelt", R"({ "sice": 3 })");
    for (const auto& [style, named] :
         {std::pair{"scribbled", "scribble"}, {"lost", "lostFont"}, {"circular", "own base"}, {"misspelt", "sice"}, {"absent", "absent"}}) {
        const auto label = Make(R"("text": "WIN", "style": ")" + std::string(style) + '"');
        Look();
        EXPECT_GT(Ink().Width(), 50) << style;
        ExpectError(named, 1);
        label->OwnerSceneObject().Destroy();
    }
}

}
}
