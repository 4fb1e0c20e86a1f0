#include "framework/core/extensions/IntegerExtensions.h"
#include "game/machines/cash/CloudPups/CloudPupsMachineView.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

using CloudPups::CloudPupsHouseView;
using CloudPups::CloudPupsReelView;

struct CloudPupsTest : MachineFixture, testing::WithParamInterface<const char*> {
    static const Wheel& TheWheel() { return *Child("wheelStage/stand/wheel")->Get<Wheel>(); }
    static std::int64_t Meter() { return Machine()->ResultsRenderer()->WinMeter().Shown(); }

    // The level of each house on the reels, or a point without a house: "..0 1.2 …".
    static std::string Shown() {
        std::string levels;
        for (const auto& reel : Machine()->Reels()) {
            for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) {
                const auto house = Cast<CloudPupsReelView>(reel)->GetStickySymbol(row);
                levels += house->IsStanding() ? ToText(house->StickyLevel()) : ".";
            }
            levels += " ";
        }
        return levels;
    }
    std::string Listed() const {
        std::string levels = "... ... ... ... ... ";
        for (const JsonValue& house : replies.Last().record["TransferSymbols"].Items())
            levels[house["Col"].AsInt() * 4 + house["Row"].AsInt()] = char('0' + house["Level"].AsInt());
        return levels;
    }
    // The amounts on the houses, in their short form.
    static List<std::string> Rewards() {
        List<std::string> rewards;
        for (const auto& house : Machine()->OwnerSceneObject().GetAllInChildren<CloudPupsHouseView>())
            if (const auto label = house->OwnerSceneObject().Find("rewardText"); label->IsActiveInHierarchy())
                rewards.Add(label->Get<Label>()->Text());
        return rewards;
    }
    List<std::string> ListedValues() const {
        return replies.Last().record["TransferSymbols"].Items().Select(
            [](const JsonValue& house) { return IntegerExtensions::FormatWithCommas(house["Value"].AsInt64(), true); });
    }
};

TEST_P(CloudPupsTest, FromTheWheelToTheWolfEveryHouseIsTheServersAndSoIsTheTotal) {
    Enter("CloudPups");
    Ask(GetParam());
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->WaitsFor() == "the wheel"; }));
    StepSeconds(6);
    const int wedge = replies[0].record["WheelIndex"].AsInt();
    EXPECT_EQ(TheWheel().UnderPointer(), wedge);
    EXPECT_TRUE(Child(Format("featureIntro/{0}", replies[0].record["FreeGameMode"].AsText()))->IsActiveInHierarchy());

    const std::string first = Listed();
    EXPECT_THAT(first, testing::ContainsRegex("[0-2]"));
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(Shown(), first);

    // After each spin, houses are built on the reels before the wins are shown.
    PlayUntil([] { return Machine()->WaitsFor() == "the houses"; });
    PlayUntil([] { return Machine()->WaitsFor() != "the houses"; });
    const std::string standing = Listed();
    EXPECT_EQ(Shown(), standing);
    RestartAndResume();
    EXPECT_EQ(Shown(), standing);
    EXPECT_EQ(TheWheel().UnderPointer(), wedge);

    PlayUntil([] { return Machine()->WaitsFor() == "the wolf"; });
    std::int64_t last = Meter();
    bool hasGoneDown = false;
    List<std::string> shown;
    while (Machine()->WaitsFor() == "the wolf") {
        hasGoneDown |= Meter() < last;
        last = Meter();
        if (Rewards().Count() > shown.Count()) shown = Rewards();
        Step();
    }
    EXPECT_FALSE(hasGoneDown) << "the win meter";
    EXPECT_EQ(last, replies.Last().record["AccumulatedWinnings"].AsInt64());
    EXPECT_THAT(shown, testing::UnorderedElementsAreArray(ListedValues()));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(Shown(), "... ... ... ... ... ");
    EXPECT_FALSE(Child("wolfSkeleton")->IsActiveInHierarchy());
}

TEST_F(CloudPupsTest, AHatOnAGoldenHouseFliesToAFreeCell) {
    Enter("CloudPups");
    Ask("buzzsaw");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(Shown(), "... ... .0. .1. .2. ");
    PlayUntil([] { return Child("flyingHat")->IsActiveInHierarchy(); });
    const List<JsonValue> houses = replies.Last().record["TransferSymbols"].Items();
    const JsonValue source = houses.Find([](const JsonValue& house) { return house["IsSource"] == true; });
    EXPECT_EQ(source["Col"], 4);
    const int target = source["TargetCol"].AsInt() * 4 + source["TargetRow"].AsInt();
    EXPECT_EQ(Shown()[target], '.');
    PlayUntil([] { return Machine()->WaitsFor() != "the houses"; });
    EXPECT_EQ(Shown()[target], '0');
}

TEST_F(CloudPupsTest, ATapDuringTheLastWinsLeavesTheHousesCoinsToTheWolf) {
    Enter("CloudPups");
    Ask("megahat");
    Spin();
    PlayUntil([] {
        return Child("freeHint")->IsActiveInHierarchy() && Machine()->IsShowingWinnings() &&
               Cast<CloudPups::CloudPupsMachineView>(Machine())->IsLastFreeSpin();
    });
    const std::int64_t houses = replies.Last().record["TotalAdditionalPay"].AsInt64(),
                       total = replies.Last().record["AccumulatedWinnings"].AsInt64();
    Machine()->SkipWinnings();
    EXPECT_GT(houses, 0);
    EXPECT_EQ(Meter(), total - houses);
    WaitIdle();
    EXPECT_EQ(highestWinShown, total);
}

TEST_F(CloudPupsTest, ABoughtGameShowsItsSawsAndTurnsTheWheel) {
    Enter("CloudPups");
    Buy(1);
    ASSERT_TRUE(StepUntil([] { return Machine()->WaitsFor() == "the wheel"; }));
    const List<Cell> saws = Machine()->GetSymbolViewsInResult("CLP_Saw").Select([](const auto& saw) {
        return Cell{saw->OwnerReelView()->ReelNumber(), saw->ResultIndex()};
    });
    EXPECT_EQ(saws.Count(), 3);
    EXPECT_EQ(Rules::CellText::Write(saws, Rules::CellText::HeldCells), replies[0].record["HyperBonusScatterLocations"]);
    WaitIdle();
    EXPECT_EQ(replies.Count(), 11);
    EXPECT_EQ(highestWinShown, replies.Last().record["AccumulatedWinnings"].AsInt64());
}

// Puts a jackpot into the replies, as the development backend has none for this machine.
struct CloudPupsJackpotTest : MachineFixture {
    static constexpr std::int64_t Jackpot = 50000;

    void SetUp() override {
        meddler.StepIn();
        MachineFixture::SetUp();
        Enter("CloudPups");
        meddler.spoil = [](JsonValue& answer) {
            JsonValue* record = answer.Find("SlotData");
            if (!record) return;
            for (const char* sum : {"ProgressivesWins", "AccumulatedWinnings"}) record->Set(sum, Jackpot);
            record->Set("WheelIndex", -1);
        };
    }
    static bool CanLeave() { return Machine()->InfoButton()->Interactable(); }

    Meddler meddler{backend};
};

TEST_F(CloudPupsJackpotTest, AJackpotIsCountedBeforeThePlayerCanLeave) {
    Ask("lose");
    Spin();
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_FALSE(CanLeave());
    PlayUntil([] { return Machine()->IsAtRest(); });
    EXPECT_TRUE(CanLeave());
    EXPECT_EQ(highestWinShown, Jackpot);
}

TEST_F(CloudPupsJackpotTest, ABoughtJackpotTakesTheFreeGamesPlace) {
    const std::int64_t before = Stats()->RegularCurrency();
    Buy(0);
    PlayUntil([] { return Machine()->IsAtRest() && !Machine()->IsPurchasing(); });
    EXPECT_EQ(replies.Count(), 1);
    EXPECT_EQ(Stats()->RegularCurrency(), before - replies[0].cost + Jackpot);
    EXPECT_TRUE(CanLeave() && Machine()->HyperBonusButton()->Interactable() && Machine()->IsReadyToSpin());
}

INSTANTIATE_TEST_SUITE_P(, CloudPupsTest, testing::Values("respin", "mansion", "megahat", "buzzsaw"),
                         [](const auto& tested) { return std::string(tested.param); });

}
}
