#include "engine/ui/controls/ScrollView.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/features/journey/JourneyCheatServices.h"
#include "game/features/journey/JourneyManager.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"
#include "game/lobby/whatsnew/WhatsNewPopups.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/TimedEventTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::HasSubstr;
using testing::Not;

struct JourneyTest : TimedEventTest {
    static void Open() {
        Stats()->OnOneTimePopupDisplayed("JourneyIntro");
        ScrollTo("JourneyTile/tileButton");
        Press("JourneyTile/tileButton");
        Play("wait for JourneyView/closeButton \n wait 500ms");
    }
    static void ClaimAll() { Press("claimAllButton"), Press("JourneyModal_Claim/claimButton"); }
    static void Refresh() {
        bool isDone = false;
        Journey().Refresh({&Journey(), [&] { isDone = true; }});
        ASSERT_TRUE(StepUntil([&] { return isDone; }));
    }
    static std::int64_t Unclaimed(std::string_view itemId) {
        return StorageItemUtils::SumOfRewards(Journey().PlayerJourneyData()->UnclaimedRewardList, itemId);
    }
    static float StripPosition() { return ScriptPlayer::FindShown("mapStrip")->Get<ScrollView>()->ContentPosition().x; }

    template <class Row> void Change(const char* table, void (*change)(Row&)) {
        const List<Ptr<Row>> rows = GameEngine::GetVOList<Row>();
        for (const Ptr<Row>& row : rows) change(*row);
        AddRows(JsonValue::Object({{table, JsonValueOf(rows)}}).ToText());
    }

    void SetUp() override {
        backend.Command("journey on");
        Start();
    }
};

TEST_F(JourneyTest, PlayAloneLeadsOverAWholeMapAndOnToTheNext) {
    // Makes all tasks short. Those for a certain machine can be done on any.
    Change<JourneyVariablesVO>("JourneyVariables", [](auto& row) {
        if (row.Difficulty == "MapFinish") return;
        row.SpinCount = row.SymbolCount = row.CoinWinAmount = 1, row.FeatureCount = 0, row.Rewards = "Coins~1000";
    });
    Change<JourneyRequirementsVO>("JourneyRequirements", [](auto& row) {
        if (row.TriggerTargetItemId == "Game") row.TriggerTargetItemId = "ANY", row.Requirement = "Anywhere";
    });
    Change<JourneyGameSymbolsVO>("JourneyGameSymbols", [](auto& row) { row.CasinoGame = "SavannaHuntSlots", row.Symbols = "SVH_Lion"; });
    StartWith({"journey end -1"});
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();

    Play("enter SavannaHunt \n wait idle");
    std::string reported;
    for (int spins = 0; !Text::Contains(reported, "journey_location_index=9"); ++spins) {
        ASSERT_LT(spins, 60) << reported;
        Play("wait for spinButton \n tap spinButton \n wait 500ms \n wait idle within 300s");
        reported += analytics->Take();
    }
    Play("leave \n wait 1s \n expect laterGift");
    ScrollTo("JourneyTile/tileButton");
    Press("JourneyTile/tileButton"), Press("continueButton");
    Play("wait for claimAllButton \n expect unclaimedRewardsText 10 \n expect location9/check");

    const std::string firstMap = Journey().ActiveMap().Id;
    const std::int64_t before = Coins();
    ClaimAll();
    Play("wait for ScratcherView/nextButton");
    EXPECT_EQ(Coins(), before + 10'000);
    EXPECT_THAT(analytics->Take(),
                HasSubstr("total_coin_rewards=10000L bronze_scratcher_count=0L silver_scratcher_count=0L gold_scratcher_count=1L"));
    ScratchACard(), Press("letsGoButton");
    Play("wait for JourneyView/closeButton \n expect location0/taskText \n expect unclaimedRewardsText 0");
    EXPECT_FALSE(IsShown("letsGoButton"));
    EXPECT_NE(Journey().ActiveMap().Id, firstMap);

    Press("JourneyView/closeButton"), StepSeconds(4);
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(ShownCoins(), Coins());
    EXPECT_TRUE(IsInSync());
    Press("avatarButton"), Press("createButton");
    Play("wait 2s \n expect journeyTextFields0 1 \n expect journeyTextFields1 1 \n expect journeyTextFields2 0");
}

TEST_F(JourneyTest, TheWindowShowsWhereHeIsPaysForWhatIsBehindHimAndLeadsToTheMachine) {
    Refresh();
    const int index = Journey().ActiveMap().Locations[2]->GameId.empty() ? 3 : 2;
    StartWith({Format("journey upto {0}", index - 1)});
    ScrollTo("JourneyTile/tileButton");
    EXPECT_EQ(TextOf("JourneyTile/notification/label"), Format("{0}", index));
    Open();
    const Ptr<JourneyLocation> location = Journey().CurrentLocation();
    EXPECT_EQ(StripPosition(), 500 - float(index) * 380);
    EXPECT_EQ(TextOf("JourneyView/title"), "LUCKY LAGOON");
    EXPECT_THAT(TextOf("currentTaskText"), testing::EndsWith("</color> " + TextOf(Format("location{0}/taskText", index))));
    EXPECT_EQ(TextOf("journeyInfoView/progressBar/label"), "0/" + FormatCount(location->TriggerAmount));
    Play(Format("tap location{0}/tooltipButton \n wait 500ms \n expect location{0}/completedText", index - 1));
    EXPECT_FALSE(IsShown("infoTooltip/Coins") || IsShown("taskText"));
    Play(Format("tap location{0}/tooltipButton \n wait 500ms \n expect location{0}/lockedText \n expect location{0}/Coins", index + 1));
    EXPECT_TRUE(IsShown("location4/medalImage") && !IsShown("location3/medalImage"));

    const std::int64_t expected = Coins() + Unclaimed("Coins");
    ClaimAll();
    Play("wait gone JourneyModal_Claim \n wait 4s \n expect unclaimedRewardsText 0");
    EXPECT_FALSE(IsOn("claimAllButton") || Journey().DisplayCompletedPopup);
    EXPECT_EQ(ShownCoins(), expected);

    Play("tap objectiveButton \n wait machine \n wait idle");
    EXPECT_EQ(GameEngine::GetService<CorvaneGameModulesManger>()->CurrentCasinoGameEnum(), location->GamesEnum());
    EXPECT_TRUE(Journey().NeedsRefresh);
    Play(Format("leave \n wait lobby \n enter {0} \n wait idle \n backend next bigWin \n tap spinButton \n wait 1s",
                location->GameId == "ScorchPepperSlots" ? "SavannaHunt" : "ScorchPepper"));
    Refresh();
    EXPECT_EQ(Journey().CurrentLocation()->Progress, 0) << "another machine does not count";
}

TEST_F(JourneyTest, TheTileTellsWhatHeHasWonSinceHeLookedAtTheMap) {
    Open();
    Press("JourneyView/closeButton");
    Play("enter ScorchPepper \n wait idle \n backend journey step \n leave \n wait lobby");
    ScrollTo("JourneyTile/tileButton");
    EXPECT_EQ(TextOf("JourneyTile/notification/label"), "1");
}

TEST_F(JourneyTest, AnOpenMapFollowsHisOtherDevice) {
    Open();
    backend.Command("journey upto 1");
    Stats()->RequestFetchStateIfInLobby();
    Play("wait 3s \n expect location2/taskText \n expect unclaimedRewardsText 2");
}

TEST_F(JourneyTest, ATaskForAnyMachineLeadsToTheGames) {
    Refresh();
    const int index = Journey().ActiveMap().Locations.FindIndex([](const auto& location) { return location->GameId.empty(); });
    if (index > 0) StartWith({Format("journey upto {0}", index - 1)});
    Open();
    EXPECT_FALSE(IsShown("objectiveButton"));
    Play("tap journeyInfoView/gamesButton \n wait gone JourneyView \n wait for gamesListView/scrollView");
}

TEST_F(JourneyTest, AClaimPaysOnceWhateverBecomesOfItsReply) {
    StartWith({"journey upto 0"}), Open();
    std::int64_t expected = Coins() + Unclaimed("Coins");
    backend.Command("fail lose claimRewards");
    ClaimAll();
    Play("wait gone JourneyModal_Claim");
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    EXPECT_EQ(Coins(), expected);

    StartWith({"journey upto 1"}), Open();
    expected += Unclaimed("Coins");
    backend.Command("fail 1 claimRewards");
    ClaimAll();
    Play("wait for primaryButton \n expect JourneyModal_Claim");
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    ExpectError("Failed to claim Journey rewards");
    ForgetErrors();

    Restart(), Refresh();
    backend.Command("delay 1000");
    Journey().ClaimAll();
    ASSERT_TRUE(StepUntil([&] { return ServerStats().RegularCurrency != Coins(); }, 3));
    StartWith({"heal"}), Refresh();
    Journey().ClaimAll(), StepSeconds(1);
    EXPECT_EQ(Coins(), expected);
    EXPECT_TRUE(IsInSync());

    backend.Command("journey step"), Refresh();
    expected += Unclaimed("Coins");
    OtherDevice(backend).Play("journeyService/claimRewards", Journey().ActiveMap().Id + "/1");
    Journey().ClaimAll(), StepSeconds(2);
    EXPECT_EQ(Coins(), expected);
}

TEST_F(JourneyTest, ItsTileSaysWhenAMapHasEndedOrNeedsANewerGame) {
    backend.Command("journey step");
    ExpireJourneyMap.Send(GameEngine::GameVersion(), 1), Refresh();
    Stats()->RequestFetchStateIfInLobby();
    ScrollTo("JourneyTile/tileButton");
    EXPECT_TRUE(WhatsNewPopups::IsWhatNewActionEnabled(WhatsNewActions::Journey));
    ASSERT_TRUE(StepUntil([] { return TextOf("JourneyTile/messageText") == Localized("JourneyTileEndedHasRewards"); }, 60));
    EXPECT_FALSE(WhatsNewPopups::IsWhatNewActionEnabled(WhatsNewActions::Journey));
    StepSeconds(13);
    Play("expect JourneyTile/messageText Ends in");

    Journey().CurrentLocation()->MinAppVersion = "99.0.0.0";
    EXPECT_EQ(Journey().ActiveMenuTileInfo()->messages.First().MessageLocKey, "UpdateRequiredTitle");
    StartWith({"journey off"});
    EXPECT_EQ(Journey().ActiveMenuTileInfo()->messages.First().MessageLocKey, "Ended");
}

TEST_F(JourneyTest, WhatHeLeavesOnAnEndedMapComesByTheInboxAndHisJourneyGoesOn) {
    StartWith({"journey upto 1"}), Refresh();
    const std::int64_t won = Unclaimed("Coins");
    backend.Command("clock +20d");
    Restart(), Refresh();
    EXPECT_EQ(Journey().UnclaimedRewards(), 0);
    EXPECT_TRUE(Journey().ActiveMap().Time().IsActive());
    Press("inboxButton");
    Play(Format("wait 500ms \n expect message0/titleText From your journey"));
    const std::int64_t before = Coins();
    Press("message0/actionButton"), StepSeconds(1);
    EXPECT_EQ(Coins(), before + won);
    EXPECT_TRUE(IsInSync());
}

TEST_F(JourneyTest, AFinishedMapWaitsForHimForADayAndThenHisPlayCountsForTheNext) {
    backend.Command("clock +5d"); // into the middle of a season, as the map would also end with the season
    StartWith({"journey upto 9"}), Refresh();
    const std::string finished = Journey().ActiveMap().Id;
    backend.Command("clock +23h"), Refresh();
    EXPECT_EQ(Journey().ActiveMap().Id, finished);

    backend.Command("clock +2h");
    Stats()->RequestFetchStateIfInLobby();
    EXPECT_TRUE(StepUntil([] { return Journey().UnclaimedRewards() == 0; })) << "a fetch tells of the next map";
    EXPECT_TRUE(Journey().CurrentLocation()->InProgress());
    Restart(), Press("inboxButton");
    Play("wait 500ms \n expect message0/titleText From your journey");
}

TEST_F(JourneyTest, AMapThatEndsBeforeHisEyesOffersNoMorePlay) {
    ExpireJourneyMap.Send(GameEngine::GameVersion(), 1), Refresh();
    Open();
    const char* wayOn = Journey().CurrentLocation()->GameId.empty() ? "gamesButton" : "objectiveButton";
    EXPECT_TRUE(IsOn(wayOn) && IsShown("currentTaskText"));
    EXPECT_TRUE(StepUntil([] { return IsShown("endedText"); }, 70));
    EXPECT_FALSE(IsOn(wayOn) || IsShown("currentTaskText"));
}

TEST_F(JourneyTest, TasksAndPrizesFollowHisUsualBet) {
    struct Case {
        std::int64_t bet, leastPrize;
    };
    for (const auto& [bet, leastPrize] : {Case{100'000, 33'000}, Case{5'000'000, 330'000}}) {
        backend.Command(Format("usualbet {0}", bet));
        for (int map = 0; map < 3; ++map) {
            SetCurrentJourneyMap.Send(GameEngine::GameVersion(), "Cove", "0"), Refresh();
            for (const Ptr<JourneyLocation>& location : Journey().ActiveMap().Locations) {
                const bool isForCoins = location->TriggerSubtype == "Bet" || location->TriggerSubtype == "CoinsWon";
                EXPECT_GE(location->TriggerAmount, isForCoins ? 3 * bet : 4) << location->Description;
                EXPECT_LE(location->TriggerAmount, isForCoins ? 100 * bet : 100) << location->Description;
                EXPECT_GE(StorageItemUtils::SumOfRewards(location->OwnRewards(), "Coins"), leastPrize) << location->Description;
            }
        }
    }

    // He has lost his coins and bets less, so the open tasks must ask for less.
    for (const char* command : {"journey step", "usualbet 3000"}) backend.Command(command);
    Refresh();
    for (const Ptr<JourneyLocation>& location : Journey().ActiveMap().Locations) {
        EXPECT_TRUE(location->IsComplete() || location->TriggerAmount <= 100 * 3000) << location->Description;
        EXPECT_THAT(location->Description, HasSubstr(FormatCount(location->TriggerAmount)));
    }
}

TEST_F(JourneyTest, EveryMapNamesOnlyMachinesThatHeCanOpenAndTheCheatsMoveHimOverIt) {
    const std::string version = GameEngine::GameVersion();
    for (int stage = 0; stage < 6; ++stage) {
        SetCurrentJourneyMap.Send(version, "Cove", Format("{0}", stage)), Refresh();
        for (const Ptr<JourneyLocation>& location : Journey().ActiveMap().Locations) {
            EXPECT_FALSE(ITileInfoExtensions::LobbyGamesConfig()->LobbyExcludedGames.Contains(location->GameId));
            EXPECT_THAT(location->FormattedDescription(), Not(testing::ContainsRegex("[][{}_]|Slots")));
            EXPECT_NE(JourneyManager::GetJourneyKeyArtAssetIdFromGame(location->GameId), "");
        }
    }
    for (const auto& row : GameEngine::GetVOList<JourneyGameSymbolsVO>())
        for (const std::string& symbol : Text::Split(row->Symbols, '&'))
            EXPECT_NE((JourneyLocation{.Description = "{" + symbol + ":SlotSymbolId}"}).FormattedDescription(), symbol);

    FinishJourneyLocationUpto.Send(version, 2), FinishCurrentLocation.Send(version), Refresh();
    EXPECT_EQ(Journey().CurrentLocation()->Index, 4);
    FinishCurrentMap.Send(version), Refresh();
    EXPECT_EQ(Journey().UnclaimedRewards(), 10);
    EXPECT_EQ(Journey().RewardsList(*Journey().CurrentLocation()).Last()->StorageItemId, "GoldScratcher");
    EXPECT_NE(Journey().RewardsList(*Journey().ActiveMap().Locations[4]).Last()->StorageItemId, "GoldScratcher");
    ResetJourneyState.Send(version), Refresh();
    EXPECT_EQ(Journey().UnclaimedRewards(), 0);

    const std::pair<const char*, const char*> descriptions[] = {
        {"{} {a:} {:b} {a :b}", "{} {a:} {:b} {a :b}"},
        {"{SVH_Lion:SLOTSYMBOLID}s in {SavannaHuntSlots:casinogamename}!", "Lions in Savanna Hunt!"},
        {"Find {a:b:Thing}.", "Find a:b."}};
    for (const auto& [raw, formatted] : descriptions) EXPECT_EQ(JourneyLocation{.Description = raw}.FormattedDescription(), formatted);
    EXPECT_TRUE(WasLogged("Unable to format description for a:b:Thing"));
    EXPECT_EQ(JourneyLocation{.Rewards = "Coins~5&&Gems~x&Gems~1~2&Gems~2"}.OwnRewards().Count(), 2);
    EXPECT_TRUE(WasLogged("Unable to parse storage item from reward Gems~x"));
}

}
}
