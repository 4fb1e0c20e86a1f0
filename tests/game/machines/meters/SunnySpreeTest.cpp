/*
 * Plays the SunnySpree machine with scripted outcomes and compares its collection meter with what
 * the replies say was collected. `Told` reads the count from the last record, `InMeter` and
 * `Slots` read the scene, and `SlotsFor` gives the size expected for a count. The first test
 * follows one bag from the first spin through a restart into the bonus game, so its steps depend
 * on one another. The second starts a single figure by hand to check where its flight begins and
 * ends.
 */
#include "engine/render/Sprite.h"
#include "engine/ui/layout/Layout.h"
#include "game/machines/meters/SunnySpree/SunnySpreeViews.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SunnySpreeTest : WildMachineFixture {
    static int InMeter() { return Child("collectedSymbolsContainer")->ChildCount(); }
    // The width is taken as 25 units plus 89 for each place, so a width of 381 gives (381 - 25) /
    // 89 = 4. The cast drops any fraction before the integer division.
    static int Slots() { return int(Child("symbolCollectionMeterTransform")->Width() - 25) / 89; }
    int Told() const { return LastRecord()["CollectedSymbols"].Count(); }
    // The meter grows before it is full to the brim: 3 symbols have 4 places, but the fourth
    // already brings 8, and the eighth brings 11.
    static int SlotsFor(int symbols) { return symbols >= 8 ? 11 : symbols >= 4 ? 8 : 4; }
    static Ref<SceneObject> LastFigure() { return Child("collectedSymbolsContainer")->Children().Last()->Find("figure"); }
};

TEST_F(SunnySpreeTest, WhatWinsWithAWildGoesIntoTheBagAndIsWildInTheBonusGame) {
    Enter("SunnySpree");
    Ask("fullBag");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && InMeter() == 1; });
    EXPECT_EQ(Slots(), 4);
    // The meter must show all collected symbols when the wins are lit. If they fill it, it must have more places when the reels turn again.
    int told = 1;
    PlayUntil([&] {
        if (Machine()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::HighlightAll) {
            EXPECT_EQ(InMeter(), told = Told());
        }
        // By now the last record belongs to the spin that is still turning, so the size is
        // compared with `told`, which was kept when the previous wins were lit.
        if (Machine()->IsInFreeGame() && Machine()->IsSpinning() && Machine()->IsResultReceived() && !Machine()->IsHeld()) {
            EXPECT_EQ(Slots(), SlotsFor(told));
        }
        return Machine()->IsInBonusGame();
    });
    EXPECT_GE(InMeter(), 4);
    RestartAndResume();
    EXPECT_EQ(InMeter(), Told());
    EXPECT_EQ(Slots(), SlotsFor(Told()));

    PlayUntil([&] { return replies.Last().record["SlotConfigId"] == "SunnySpreeBonus" && Machine()->IsShowingWinnings(); });
    Play("expect freeGamesContainer/bonusCaption BONUS SPIN");
    EXPECT_FALSE(IsShown("freeGamesContainer/caption"));
    for (const auto& reel : Machine()->Reels())
        for (const auto& view : reel->CurrentResultSymbols()) {
            const bool isCollected = LastRecord()["CollectedSymbols"].Items().Contains(view->SymbolId());
            const auto gold = view->OwnerSceneObject().FindChild("goldLook");
            EXPECT_EQ(gold && gold->IsActive(), isCollected) << view->SymbolId();
            const Ref<Image>& image = view->SymbolImage();
            EXPECT_TRUE(!isCollected || (image->IsActiveAndEnabled() && image->ShownSprite()->Smeared()))
                << view->SymbolId() << " can't be seen while its reel turns";
            // A collected symbol must count as wild in the controller's rules as well as look
            // golden, and the machine's own wild must stay one without being collected.
            EXPECT_EQ(Machine()->ActiveController()->IsWildSymbol(view->SymbolVO(), 0, 0), isCollected || view->SymbolId() == "SSP_Wild");
        }
    WaitIdle();
    EXPECT_FALSE(Child("symbolCollectionMeterTransform")->IsActive());
}

TEST_F(SunnySpreeTest, ASymbolSetsOutForTheBagFromItsPlaceOnTheReels) {
    Enter("SunnySpree");
    Ask("freeGames");
    Spin();
    PlayUntil([] { return InMeter() == 1; });
    EXPECT_TRUE(Machine()->IsSpinning()) << "the first free spin doesn't wait for the meter";
    const auto machine = Cast<SunnySpree::SunnySpreeMachineView>(Machine());
    const Vec2 place = machine->Reels()[4]->GetImageWorldRect(2).Center();
    machine->AddCollectedSymbolToMeter(*machine->FreeLogic().CollectedSymbolsList().First(), place);
    Layout::RebuildAll();
    EXPECT_LT((LastFigure()->WorldPosition() - place).Length(), 0.01f);
    // The anchored position is relative to the figure's parent, so zero means that the figure has
    // come to rest in its place in the meter.
    StepSeconds(1.1);
    EXPECT_EQ(LastFigure()->AnchoredPosition(), Vec2()) << "the win is shown by now";
}

}
}
