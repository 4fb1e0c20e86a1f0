#include "engine/animation/Skeleton.h"
#include "game/machines/wilds/BrightCarat/BrightCaratSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct BrightCaratTest : MachineFixture {
    // The multipliers whose badges are shown on a symbol: "25" for ×2 and ×5.
    static std::string Badges(const Ref<BaseReelSymbolComponent>& view) {
        std::string shown;
        for (int i = 0; i < 3; ++i)
            if (view->OwnerSceneObject().Find("multipliersChildObject" + ToText(i))->IsActive()) shown += "235"[i];
        return shown;
    }
    static std::string Logo() { return Machine()->OwnerSceneObject().Find("topLogoSkeletonAnimation")->Get<Skeleton>()->AnimationName(); }
};

TEST_F(BrightCaratTest, BadgesLandWhereTheReplySaysAndMultiplyTheirWin) {
    Enter("BrightCarat");
    for (const char* outcome : {"allBadges", "lose", "lose"}) {
        PlayOutcome(outcome);
        Dictionary<std::string, std::string> listed;
        for (const JsonValue& badge : replies.Last().record["MultiplierMapInfo"].Items())
            listed.Set(badge["Location"].AsText(), badge["CurrentMultiplier"].ToText());
        for (int col = 0; col < 5; ++col)
            for (int row = 0; row < 3; ++row)
                EXPECT_EQ(Badges(Machine()->Reels()[col]->GetSymbolView(row)), listed.Get(Format("{0}~{1}", col, row)));
    }
    EXPECT_EQ(replies.First().record["SlotPayResultInfos"][0]["Multiplier"].AsInt(), 30);
    EXPECT_EQ(Child("productText")->Get<Label>()->Text(), "×30");
    EXPECT_TRUE(IsInSync());
}

TEST_F(BrightCaratTest, TheFirstEntryOfAPlaceCountsAndAnUnknownMultiplierShowsNoBadge) {
    Enter("BrightCarat");
    Forge(Machine()->Data<BrightCaratSlotDataSTO>()).MultiplierMapInfo = {
        Create<BrightCaratMultiplierMapInfo>(BrightCaratMultiplierMapInfo{"1~0", 5, 7}),
        Create<BrightCaratMultiplierMapInfo>(BrightCaratMultiplierMapInfo{"1~0", 2, 7}),
        Create<BrightCaratMultiplierMapInfo>(BrightCaratMultiplierMapInfo{"1~1", 4, 8}),
        Create<BrightCaratMultiplierMapInfo>(BrightCaratMultiplierMapInfo{"nowhere", 3, 9})};
    const auto reel = Machine()->Reels()[1];
    reel->SetReelDisplayedSymbols(7);
    EXPECT_THAT(reel->CurrentResultSymbols().Select(Badges), testing::ElementsAre("5", "", ""));
}

TEST_F(BrightCaratTest, TheLogoCelebratesFromTheFirstStopOfAWinningSpin) {
    Enter("BrightCarat");
    SetTurbo(false);
    for (const auto& [outcome, state] : {std::pair{"win", "animation"}, {"lose", "Idle"}}) {
        Ask(outcome);
        Spin();
        EXPECT_EQ(Logo(), "Idle");
        ASSERT_TRUE(StepUntil([] { return Machine()->Reels()[0]->IsStopped(); }));
        EXPECT_EQ(Logo(), state);
        WaitIdle();
    }
}

}
}
