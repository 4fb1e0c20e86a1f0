/*
 * Checks the info pages that draw pay lines as small tiles: a page builds its tiles over several
 * frames once it is turned to, and gives them up when it is left. Open() makes a screen with two
 * such pages, and TurnTo() moves its pager and waits for the end of the move.
 */
#include "game/machines/kit/PayPages.h"

#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct PayPagesTest : GameTest {
    // Opens an info screen whose pages show the lines of SavannaHunt, which has twenty.
    void Open(int lastIndex) {
        screen = Instantiate(
            Format(R"({{ "base": "infoScreen", "component": "PayPagesInfoScreen", "active": true, "alternativeSlotConfigId": "SavannaHunt",
            "children": {{ "ExtraPayLineViews0": {{ "base": "payPage", "before": "rules", "endIndex": 11 }},
                           "ExtraPayLineViews1": {{ "base": "payPage", "before": "rules", "startIndex": 12, "endIndex": {0} }} }} }})",
                   lastIndex));
        screen->Get<PayPagesInfoScreen>()->Populate("ScorchPepper", {}, 100);
    }
    // Turns to one of the pages that show pay lines. `payPage` is its number among these pages, from 0.
    void TurnTo(int payPage) {
        const Ref<SceneObject> wanted = screen->Find(Format("ExtraPayLineViews{0}", payPage));
        int page = 0;
        for (const SceneObject* child : wanted->Parent()->Children()) {
            if (child == wanted.Get()) break;
            // The pager counts active pages alone, so hidden siblings before the wanted page add
            // nothing.
            page += child->IsActive();
        }
        const auto pager = screen->GetInChildren<Pager>();
        bool hasEnded = false;
        const Delegate<void(int)> onEnded{this, [&] { hasEnded = true; }};
        pager->OnChangeEnded().Add(onEnded);
        pager->GoToPage(page);
        EXPECT_TRUE(StepUntil([&] { return hasEnded; }));
        // The delegate refers to a local variable, so it has to be removed before the function
        // returns.
        pager->OnChangeEnded().Remove(onEnded);
    }
    Ref<SceneObject> Part(int page, const char* name) const { return screen->Find(Format("ExtraPayLineViews{0}/{1}", page, name)); }
    int ShownTiles(int page) const {
        return Part(page, "grid")->Children().Count([](const SceneObject* tile) { return tile->IsActive(); });
    }

    Ref<SceneObject> screen;
};

TEST_F(PayPagesTest, TilesComeInFivesWhenTheirPageIsTurnedTo) {
    Open(19);
    EXPECT_EQ(ShownTiles(0), 0);
    TurnTo(0);
    List<int> counts;
    for (int frame = 0; frame < 10; ++frame, Step())
        if (const int count = ShownTiles(0); count > 0 && !counts.Contains(count)) counts.Add(count);
    // Twelve tiles in fives: 5, then 10, then the last 2.
    EXPECT_THAT(counts, testing::ElementsAre(5, 10, 12));
    EXPECT_FALSE(Part(0, "loadingScreen")->IsActive());

    TurnTo(1);
    StepSeconds(0.5);
    EXPECT_EQ(ShownTiles(0), 0);
    EXPECT_TRUE(Part(0, "loadingScreen")->IsActive());
    EXPECT_EQ(ShownTiles(1), 8);
}

TEST_F(PayPagesTest, ARangeBeyondTheLinesEndsWithThem) {
    Open(25);
    // Twenty lines end at index 19, so the range stops at 20 with a single error and leaves 8
    // tiles.
    ExpectError("Invalid index: 20] Invalid line list index provided", 1);
    EXPECT_EQ(Part(1, "grid")->ChildCount(), 8);
}

}
}
