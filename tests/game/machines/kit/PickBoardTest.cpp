/*
 * Checks a board of covered tiles on which the order of the picks, and not the tile, decides what
 * is revealed. Open() hands over the list of tiers, Pick() taps tiles, and Faces() turns the board
 * into a short string to compare; `ends` counts how often the board reports its end.
 */
#include "game/machines/kit/pick/PickBoard.h"

#include "engine/core/text/Text.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct PickBoardTest : FrameworkTest {
    void SetUp() override {
        UseCookedContent();
        const auto screen = Instantiate(R"({ "base": "screen", "children": {
            "board": { "base": "pickBoard", "tiles": 6, "active": true } } })");
        board = screen->GetInChildren<PickBoard>();
    }

    void Open(std::string_view reveals, bool hasWinner = true) {
        ends = 0;
        board->Open(Text::Split(reveals, ' ', Text::Empties::Drop), {this, [this] { ++ends; }}, hasWinner);
        StepSeconds(0.5);
    }

    static void Pick(std::string_view tiles) {
        // One digit names one tile, so a string of picks can reach tiles 0 to 9.
        for (const char tile : tiles) Tap(std::string("tile") + tile);
    }

    // A letter for each tile: the first one of its tier, as a capital while it celebrates; "." for a covered tile, "_" for an empty one.
    std::string Faces() const {
        std::string letters;
        for (const Ref<PickTile>& tile : board->Tiles()) {
            SceneObject& object = tile->OwnerSceneObject();
            char& letter = letters.append(object.Find("cover")->IsActive() ? "." : "_").back();
            for (const char* tier : {"Bronze", "Silver", "Gold", "Platinum", "Max"})
                if (object.Find(tier)->IsActive()) letter = char(object.Find("light")->IsActive() ? tier[0] : std::tolower(tier[0]));
        }
        return letters;
    }

    Ref<PickBoard> board;
    int ends = 0;
};

TEST_F(PickBoardTest, AnyTileShowsTheNextTierAndAllOfTheLastOneWin) {
    const struct {
        const char *reveals, *picks, *faces;
        bool hasWinner = true;
    } cases[] = {{"Gold Silver Gold Max Gold", "50314", "sm.GGG"},
                 {"Gold Silver Gold", "22201", "sGG..."},
                 {"Gold Tin Gold", "012", "G_G..."},
                 {"Gold Silver Gold", "012", "gsg...", false},
                 {"", "3", "......"},
                 {"Max Gold Silver Gold Silver Bronze Max Max", "012345", "Mgsgsb"}};
    // In the first case tile 5 gets Gold, 0 Silver, 3 Gold, 1 Max and 4 Gold, which reads
    // "sm.GGG", as the last tier, Gold, wins. Repeated taps on a tile use up one reveal. In the
    // last case two reveals find no tile, yet Max still wins as the last in the list.
    for (const auto& [reveals, picks, faces, hasWinner] : cases) {
        SCOPED_TRACE(reveals);
        Open(reveals, hasWinner);
        Pick(picks);
        // The end is due between 1.7 and 2.1 seconds after the picks.
        StepSeconds(1.7);
        EXPECT_EQ(Faces(), faces);
        EXPECT_EQ(ends, 0);
        StepSeconds(0.4);
        EXPECT_EQ(ends, 1);
    }
}

TEST_F(PickBoardTest, ItWaitsForEveryPickAndEndsOnceHoweverOftenItIsTapped) {
    Open("Gold Silver Gold");
    const auto word = [&] { return board->OwnerSceneObject().Find("secondaryText")->IsActive(); };
    EXPECT_FALSE(word());
    Pick("01");
    // Even after a minute the board does not pick for the player; it just shows its second text.
    StepSeconds(60);
    EXPECT_TRUE(word());
    EXPECT_EQ(ends, 0);

    Pick("2");
    StepSeconds(0.7);
    EXPECT_EQ(Faces(), "gsg...");
    // Tile 5 stays covered, as all reveals are used up, and the extra taps bring no second end.
    for (int tap = 0; tap < 8; ++tap) Pick("5"), StepSeconds(0.3);
    EXPECT_EQ(Faces(), "GsG...");
    EXPECT_EQ(ends, 1);
    StepSeconds(5);
    EXPECT_EQ(ends, 1);
}

}
}
