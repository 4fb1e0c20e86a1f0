#include "engine/platform/Preferences.h"
#include "engine/render/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/features/raids/RaidServices.h"
#include "game/features/raids/RaidsConfigSerializer.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/machine/RaidsGameModule.h"
#include "game/features/raids/server/Raider.backend.h"
#include "game/features/social/SocialContract.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreRecords.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct RaidsTest : LobbyScreenTest {
    RaidsTest() {
        backend.Command("raid on");
        SetSetting("MenuTileOrder", "Raid");
    }

    // Starts the game for a player who has already seen the guide to the raids. Otherwise it would open on his first visit.
    void Start() {
        LobbyScreenTest::Start();
        Stats()->OnOneTimePopupDisplayed("RaidsFUE");
    }
    void Enter(const List<std::string>& commands = {}) {
        Start();
        for (const std::string& command : commands) backend.Command(command);
        Raids().RequestRaidsInfo();
        Play("wait 500ms \n raid");
    }
    static void Spin() { Play("tap spinButton \n wait idle"); }
    static void Steal() {
        Play("wait for chest0 \n wait 500ms \n tap chest0 \n wait 2500ms \n tap chest2 \n wait 2500ms \n tap chest4"), StashTheHaul();
    }
    static void StashTheHaul() { Press("RaidsSuccessModal/continueButton"), Play("wait gone cave"); }
    static Ref<BaseSlotsMachineView> Machine() { return Scene::Root().GetInChildren<BaseSlotsMachineView>(); }
    static std::string Face() {
        return Text::Join(Machine()->Reels().Select([](const auto& reel) { return reel->GetSymbolView(0)->SymbolId(); }), " ");
    }
    static std::string FaceOfLatestRaider() {
        const auto picture = ScriptPlayer::FindShown("attacker0/profileImageView/playerImage")->Get<Image>()->OverrideSprite();
        return picture ? picture->Name() : "";
    }
    static std::int64_t StolenCoins() {
        std::int64_t sum = 0;
        for (const AttackerInfo& raid : Raids().LatestUserRaidData()->attackerList) sum += raid.coinsRaided;
        return sum;
    }
};

TEST_F(RaidsTest, ASpinWithTwoAttacksAndAChestPlaysToIdle) {
    SetSetting("RaidsEnableStashMultiplierAnimation", true);
    Start();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Press("RaidTile/tileButton");
    Play("wait for spinButton \n wait idle \n expect energyText 30 / 30 \n tap betUpButton \n expect betMeter/caption BET ×2");
    for (const char* command : {"raid next RaidSwords+RaidSwords+RaidStash", "raid enemy bot7", "raid chests 1000,0,3000"})
        backend.Command(command);
    backend.Core().Command("give RaidShield -3", "bot7");
    analytics->Take();

    SCOPED_TRACE("the first attack");
    Play("tap spinButton \n expect energyText 28 / 30 \n wait for chest0 \n wait 500ms \n expect attempts/label 3 PICKS LEFT");
    EXPECT_EQ(Face(), "RaidSwords RaidSwords RaidSwords");
    EXPECT_FALSE(IsOn("revengeButton"));
    Play("tap chest1 \n wait 2s \n expect chest1/coinsText 1,000 \n tap chest1 \n wait 1s \n expect attempts/label 2 PICKS LEFT \n"
         "tap chest0 \n wait 1s \n expect chest0/nothing \n expect attempts/label 1 PICK LEFT \n tap chest3 \n wait 2800ms");
    EXPECT_FALSE(ScriptPlayer::FindShown("RaidsSuccessModal"));
    Play("wait 1s \n expect totalAmountStolenBeforeMultiplier 4,000 \n expect totalAmountStolen 8,000");
    StashTheHaul();
    EXPECT_EQ(backend.CountRequests("/steal/"), 1);

    SCOPED_TRACE("the second attack and the stash");
    Play("wait for chest0");
    EXPECT_EQ(Raids().StoredCoins(), 18'000);
    EXPECT_FALSE(IsOn("homeButton") || IsOn("spinButton") || IsOn("betUpButton"));
    Steal();
    ASSERT_TRUE(StepUntil([] { return !Raids().CanRaid() && Raids().StoredCoins() > 18'000; }));
    const std::int64_t stash = Raids().StoredCoins();
    Play("wait idle \n wait 1100ms \n expect stashAmountText 10K");
    EXPECT_FALSE(ScriptPlayer::FindShown("spinWait/notice")) << "the connection is to blame for nothing";
    EXPECT_EQ(ShownCoins(), 1'000'000 + 2 * stash);
    EXPECT_TRUE(IsOn("homeButton") && IsOn("spinButton") && IsOn("betUpButton") && IsOn("getMoreButton"));

    const std::string events = analytics->Take();
    for (const std::string& event :
         {std::string("raid_spin_result win_type='RaidAttack' bet_multiplier=2L total_amount=3L stash_coin_amount=10000L"),
          std::string(
              "raid_steal_result opponent_user_id='bot7' total_amount=4000L bet_multiplier=2 vip_level=0L stash_coin_amount=18000L"),
          Format("raid_stash_result total_amount={0}L bet_multiplier=2L vip_level=0L stash_coin_amount=10000L", 2 * stash)})
        EXPECT_TRUE(Text::Contains(events, event)) << events;
    Play("tap homeButton \n wait lobby \n wait for RaidTile/tileButton \n expect RaidTile/energyText 28 / 30");
    EXPECT_TRUE(IsInSync());
}

TEST_F(RaidsTest, TheGuideOpensByItselfOnTheFirstVisitOnly) {
    LobbyScreenTest::Start();
    Play("raid \n wait for RaidsFUE/continueButton \n wait 500ms \n tap RaidsFUE/continueButton \n wait 1s");
    Spin();
    Play("leave \n wait lobby");
    Restart();
    Play("raid \n wait 1s");
    EXPECT_FALSE(IsShown("RaidsFUE"));
}

TEST_F(RaidsTest, ANewcomersWelcomeWaitsForAMachineThatTakesCoins) {
    SetSetting("FirstTimeFUEPopupAssetId", "FirstTimeFUEPopup");
    Enter();
    StepSeconds(1);
    EXPECT_FALSE(ScriptPlayer::FindShown("letsGoButton"));
    Play("leave \n wait lobby \n enter ScorchPepper \n wait for letsGoButton");
}

TEST_F(RaidsTest, WhoHasOnlyRaidedIsNoNewcomerAnyMore) {
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    Enter();
    EXPECT_TRUE(LobbyPopupQueue::IsForNewcomer());
    Spin();
    Play("leave \n wait lobby");
    Restart();
    EXPECT_FALSE(LobbyPopupQueue::IsForNewcomer());
}

TEST_F(RaidsTest, NobodyIsPraisedForEmptyChests) {
    Enter({"raid next RaidSwords RaidSwords", "raid chests 0,0,0"});
    for (const char* title : {"ALL EMPTY!", "WELL RAIDED!"}) {
        Play("tap spinButton \n wait for chest0 \n wait 500ms \n tap chest0 \n wait 2500ms \n tap chest2 \n wait 2500ms \n tap chest4");
        Play(Format("wait for RaidsSuccessModal/continueButton \n expect RaidsSuccessModal/title {0}", title));
        StashTheHaul(), Play("wait idle");
    }
}

TEST_F(RaidsTest, ARaidedPlayerIsToldOnceAndTakesHisRevenge) {
    Enter({"give RaidCoin 500000", "raid next RaidGuard RaidGuard RaidNoMatch RaidNoMatch RaidSwords"});
    Play("tap betUpButton");
    Spin(), Spin();
    EXPECT_EQ(Raids().StoredShields(), 3);
    EXPECT_EQ(Raids().StoredEnergy(), 27) << "the fourth shield comes back as energy";

    backend.Command("raid attack");
    Play("wait for RaidsAttackedNotification/dismissButton \n wait 500ms \n tap RaidsAttackedNotification/dismissButton");
    const std::int64_t left = Raids().StoredCoins();
    EXPECT_LT(left, 510'000);
    Play(Format("expect attacker0/amountStolen {0:n0} \n expect attacker1/nobody", 510'000 - left));
    EXPECT_EQ(Raids().StoredShields(), 2);
    const std::string face = FaceOfLatestRaider();
    EXPECT_NE(face, "");
    Spin();
    EXPECT_EQ(Raids().StoredCoins(), left + 300);
    EXPECT_EQ(Raids().StoredShields(), 2);
    EXPECT_EQ(FaceOfLatestRaider(), face);

    // Without the socket, he learns of a raid from the next reply.
    backend.Command("kill socket");
    backend.Command("raid attack");
    Spin();
    const AttackerInfo thief = Raids().LatestUserRaidData()->attackerList.First();
    EXPECT_EQ(Raids().StoredCoins(), left + 600 - thief.coinsRaided);
    Play(Format("wait 500ms \n expect attacker0/userName {0} \n expect attacker1/amountStolen {1:n0} \n expect attacker2/nobody",
                thief.playerName, 510'000 - left));

    Play("tap spinButton");
    Press("revengeButton"), Press("raidButton");
    Play(Format("wait gone RaidsPlayerList \n wait 500ms \n expect enemy/label {0}", thief.playerName));
    EXPECT_FALSE(IsOn("revengeButton"));
    backend.Core().Command("give RaidShield 1", thief.playerId);
    backend.Command("raid chests 9000,100,0");
    Play("tap chest0 \n wait 600ms \n expect blockTransform \n wait gone blockTransform \n tap chest1 \n tap chest2 \n"
         "wait 100ms \n expect attempts/label 0 PICKS LEFT \n expect chest0/consolationText +2.5K");
    StashTheHaul();
    Play("wait idle");
    EXPECT_EQ(GameEngine::LocalPlayerDataManager()->GetString("Raid.RevengeHistory"),
              Format("&{0}~{1}", thief.playerId, thief.raidTimeStamp));
    for (int time = 1; time <= 6; ++time) {
        EXPECT_TRUE(RaidsManager::IsInRevengeAttackerHistory(thief.playerId, thief.raidTimeStamp));
        RaidsManager::RegisterRevengeAttack("p", time);
    }
    EXPECT_FALSE(RaidsManager::IsInRevengeAttackerHistory(thief.playerId, thief.raidTimeStamp));
}

TEST_F(RaidsTest, ARaidInTheMiddleOfASpinCountsOnce) {
    Enter({"give RaidCoin 500000", "give RaidShield 3", "raid next RaidNoMatch RaidNoMatch RaidNoMatch RaidNoMatch"});
    // He is raided before the server has played his spin, or while the reels turn.
    for (const int frames : {0, 30}) {
        const std::int64_t before = Raids().StoredCoins();
        Machine()->OrderSpins(1);
        Step(frames);
        backend.Command("raid attack");
        Play("wait idle");
        EXPECT_LT(Raids().StoredCoins(), before) << frames;
        Spin();
    }
    EXPECT_EQ(Raids().StoredCoins(), 510'600 - StolenCoins());
    EXPECT_EQ(Raids().StoredShields(), 1);
}

TEST_F(RaidsTest, EnergyThatIsBoughtInTheMiddleOfASpinCountsOnce) {
    Enter({"raid next RaidNoMatch RaidNoMatch RaidNoMatch RaidNoMatch"});
    for (const int frames : {0, 30}) {
        const std::int64_t before = Raids().StoredEnergy();
        Machine()->OrderSpins(1);
        Step(frames);
        backend.Command("give RaidEnergy 100");
        GameEngine::GetService<IStorageManager>()->Store(Create<BaseStorageItem>("RaidEnergy", 100));
        Play("wait idle");
        EXPECT_EQ(Raids().StoredEnergy(), before + 99) << frames;
        Spin();
        EXPECT_EQ(Raids().StoredEnergy(), before + 98) << frames;
    }
}

TEST_F(RaidsTest, ARaidThatTheSocketMissedCountsEvenAfterOneThatItToldOf) {
    Enter({"give RaidCoin 500000", "raid next RaidNoMatch RaidNoMatch"});
    for (const char* command : {"kill socket", "raid attack"}) backend.Command(command);
    StepSeconds(6);
    EXPECT_EQ(Raids().StoredCoins(), 510'000);
    backend.Command("raid attack");
    StepSeconds(1);
    EXPECT_LT(Raids().StoredCoins(), 510'000);
    Spin(), Spin();
    EXPECT_EQ(Raids().LatestUserRaidData()->attackerList.Count(), 2);
    EXPECT_EQ(Raids().StoredCoins(), 510'300 - StolenCoins());
}

TEST_F(RaidsTest, WhatAnEarlierVisitHasLeftOverIsUsedBeforeTheMachineRests) {
    Enter({"give RaidAttack 1", "give RaidChest 1", "raid chests 1000,0,3000"});
    Steal();
    EXPECT_FALSE(Machine()->IsAtRest() || IsOn("homeButton"));
    Play("wait idle \n wait 1s");
    EXPECT_TRUE(IsOn("homeButton") && IsOn("spinButton") && IsOn("betUpButton"));
    EXPECT_EQ(ShownCoins(), 1'014'000);

    backend.Command("raid next RaidStash RaidNoMatch");
    Machine()->OrderSpins(1);
    ASSERT_TRUE(StepUntil([this] { return backend.CountRequests("/spin/") == 1; }));
    Step(3);
    Restart();
    Play("raid");
    EXPECT_FALSE(Machine()->IsAtRest() || IsOn("homeButton") || IsOn("spinButton") || IsOn("betUpButton"));
    Play("wait idle \n wait 1s");
    EXPECT_TRUE(IsOn("homeButton") && IsOn("spinButton") && IsOn("betUpButton"));
    EXPECT_EQ(ShownCoins(), 1'024'000);
    Spin();
    EXPECT_EQ(ShownCoins(), 1'024'000) << "the next spin has no part in it";
    Play("leave");
    EXPECT_TRUE(IsInSync());
}

TEST_F(RaidsTest, AMachineThatCannotLoadEndsInThePopupWhichRestarts) {
    const std::pair<const char*, std::string& (*)(SlotsConfigVO&)> cases[] = {
        {"Unable to load asset at path", [](SlotsConfigVO& row) -> std::string& { return row.AssetId; }},
        {"Unable to load asset at path Batch ID", [](SlotsConfigVO& row) -> std::string& { return row.ReelsVOs().Last()->ReelTemplateId; }},
        {"due to missing symbol", [](SlotsConfigVO& row) -> std::string& { return row.UniqueSymbolsVOs().Last()->ReelSymbolAssetId; }}};
    Start();
    for (const auto& [error, assetOf] : cases) {
        SCOPED_TRACE(error);
        const Ptr<SlotsConfigVO> row = GameEngine::GetVO<SlotsConfigVO>("raidsBase");
        std::string& asset = assetOf(*row);
        const std::string usual = std::exchange(asset, "none");
        Press("RaidTile/tileButton");
        Press("primaryButton");
        Play("wait lobby");
        ExpectError(error);
        ForgetErrors();
        asset = usual; // repairs the row, as the restarted game may use it again
    }
    Play("raid");
}

TEST_F(RaidsTest, AFriendCanBeRaidedAfterSigningIn) {
    backend.Command("social on");
    Enter({"raid next RaidSwords"});
    Play("tap spinButton");
    for (const char* button : {"friendsButton", "facebookSignInButton", "ownAccount", "WelcomeBackProfile/button", "raidButton"})
        Press(button);
    Play("wait gone RaidsPlayerList");
    EXPECT_EQ(Raids().SelectedEnemyInfo().playerId, GameEngine::GetService<IFriends>()->Friends().First()->PlayerId);
    Steal();
    Play("wait idle \n leave");
    EXPECT_FALSE(GameEngine::LocalPlayerDataManager()->HasEntry(RaidsManager::REVENGE_HISTORY_KEY));
    EXPECT_TRUE(IsInSync());
}

TEST_F(RaidsTest, EnergyComesBackByItselfOrIsBought) {
    SetSetting("RaidEnergyRefillTimeSec", 20);
    Start();
    for (const char* command : {"give RaidEnergy -30", "offers RaidEnergy", "raid next RaidNoMatch RaidNoMatch RaidNoMatch"})
        backend.Command(command);
    Restart();
    Play("raid \n expect energyText 0 / 30 \n tap spinButton \n expect lowEnergyTooltip/message Not enough energy for this bet!");
    EXPECT_FALSE(IsShown("lowCoinsTooltips0"));
    Play("wait for LowRaidsEnergyPopup/closeButton");
    EXPECT_EQ(ScriptPlayer::FindShown("LowRaidsEnergyPopup/economyItemParent")->ChildCount(), 2)
        << "VIP points and energy: his first pack's wheel doesn't come with it";
    Press("LowRaidsEnergyPopup/closeButton");
    EXPECT_TRUE(IsShown("lowEnergyTooltip"));
    EXPECT_EQ(backend.CountRequests("/spin/"), 0);
    ASSERT_TRUE(StepUntil([] { return Raids().StoredEnergy() > 0; }, 20));
    Play("wait 1s \n expect bottomBar/energyText 1 / 30");

    // The spin costs his only point of energy, but the next point is due while the reels turn.
    ASSERT_TRUE(
        StepUntil([] { return (Raids().LatestUserRaidData()->NextEnergyRefillDateTime() - ServerTime::UtcNow()).TotalSeconds() < 0.4; }));
    Spin();
    Play("wait 200ms \n expect bottomBar/energyText 1 / 30");

    WallClock::Advance(TimeSpan::FromSeconds(100));
    Play("wait 200ms \n expect bottomBar/energyText 6 / 30");
    Spin();

    Press("getMoreButton"), Press("LowRaidsEnergyPopup/buyButton"), Press("payButton");
    Play("wait gone LowRaidsEnergyPopup \n expect bottomBar/energyText 105 / 30 \n expect timerText FULL \n wait 3s");
    Spin();
    EXPECT_EQ(ShownCoins(), Stats()->RegularCurrency());
    EXPECT_TRUE(IsInSync());

    SCOPED_TRACE("what comes where no bar shows it");
    for (const char* command : {"give RaidEnergy -100", "offers off"}) backend.Command(command);
    Restart();
    Play("enter ScorchPepper \n wait idle \n backend give RaidEnergy 100");
    GameEngine::GetService<IStorageManager>()->Store(BaseStorageItem::FromStorageItemSTO({"RaidEnergy", 100}));
    Play("leave \n wait lobby \n expect RaidTile/energyText 104 / 30 \n expect RaidTile/timerText FULL");
}

TEST_F(RaidsTest, AFailedRequestEndsInARestartThatLosesNothing) {
    Enter({"give RaidCoin 40000", "raid next RaidSwords+RaidSwords+RaidStash"});
    const auto restart = [this](std::string_view complaint) {
        Press("primaryButton");
        for (const std::string_view error : {complaint, std::string_view("Failed to")}) ExpectError(error);
        ForgetErrors();
        Step(2);
        AwaitStart();
        EXPECT_TRUE(IsInSync());
        Play("raid");
    };
    backend.Command("fail damage /spin/");
    Play("tap spinButton");
    backend.Command("fail http pickEnemy");
    restart("Raids Spin API Failure");
    restart("Unable to Pick Enemy.");

    backend.Command("fail http /steal/");
    Press("chest0");
    restart("Unable to Steal from enemy bot");

    // After the restart, both attacks and the chest are still there.
    backend.Command("fail damage openStash");
    Steal(), Steal();
    ASSERT_TRUE(StepUntil([this] { return backend.CountRequests("openStash") > 0; }));
    const std::int64_t stash = Raids().StoredCoins();
    restart("Unable to Open Stash.");
    EXPECT_EQ(Stats()->RegularCurrency(), 1'000'000 + stash);
    EXPECT_EQ(Raids().StoredCoins(), 10'000);
}

TEST_F(RaidsTest, WhatAnotherDeviceHasRaidedIsKnownOrTheReason) {
    Start();
    const auto raidElsewhere = [this] {
        const Server::Raider raider(Server::Call(backend.Core(), backend.Core().Store().Find(Stats()->PlayerId())));
        raider.Ledger().SpentRequestId = ++raider.Ledger().LastRequestId;
        backend.Core().Store().Commit();
    };
    raidElsewhere();
    Play("raid");
    backend.Command("raid next RaidNoMatch");
    Spin();

    raidElsewhere();
    Play("tap spinButton \n wait for primaryButton");
    EXPECT_TRUE(IsShown("primaryButton"));
    EXPECT_EQ(PopupTitle(), Localized("MultipleDeviceDetectedTitle"));
    ForgetErrors();
}

TEST_F(RaidsTest, AnAttackThatAnotherDeviceHasLeftIsUsedFirstHoweverSlowTheLine) {
    Start();
    for (const char* command : {"give RaidAttack 1", "delay 8000"}) backend.Command(command);
    Play("raid");
    backend.Command("delay 0");
    Steal();
    Play("wait idle \n leave");

    // The request for the state of the raid fails, and a popup must restart the game. Either the machine itself sends this request, or the
    // lobby has just sent it, and it fails after 0.1 or 5 seconds.
    for (const char* askedEarlier : {"", "delay 100", "delay 5000"}) {
        SCOPED_TRACE(askedEarlier);
        backend.Command("fail damage raidInfo");
        if (*askedEarlier) backend.Command(askedEarlier), Raids().RequestRaidsInfo(), Step();
        backend.Command("delay 0");
        RaidsGameModule::LoadRaids();
        Press("primaryButton");
        ForgetErrors();
        Step(2);
        AwaitStart();
        ASSERT_TRUE(StepUntil(RaidsGameModule::CanEnter));
    }
    Play("raid");
}

TEST_F(RaidsTest, LostRepliesAndABusyServerCostOnlyTime) {
    Enter({"raid next RaidSwords+RaidStash", "raid chests 1000,2000,3000", "fail cut /spin/", "fail cut pickEnemy", "fail cut /steal/ 2"});
    auto busy =
        std::make_unique<Server::Route>("POST", "/raids/rest-api/openStash",
                                        [](Server::BackendCore&, const Server::RouteRequest&) -> HostReply { return {.status = 503}; });
    Play("tap spinButton \n wait for chest0 \n wait 500ms \n tap chest0 \n wait 5s \n tap chest2 \n wait 2500ms \n tap chest4");
    StashTheHaul();
    ASSERT_TRUE(StepUntil([this] { return backend.CountRequests("openStash") > 0; }));
    busy.reset();
    Play("wait idle \n wait 2s \n leave");
    EXPECT_EQ(backend.CountRequests("/steal/"), 3);
    EXPECT_EQ(Stats()->RegularCurrency(), 1'016'000);
    EXPECT_TRUE(IsInSync());
}

TEST_F(RaidsTest, AKillWhileTheStashIsShownCostsNoCoinAndTheNextStartCountsThemUp) {
    for (const char* line : {"heal", "fail lose openStash"}) {
        Enter({"raid next RaidStash", line});
        const std::int64_t before = Stats()->RegularCurrency();
        backend.ForgetRequests();
        Play("tap betUpButton \n tap spinButton \n wait 2500ms");
        ASSERT_EQ(backend.CountRequests("openStash"), 1);
        EXPECT_EQ(LobbyScreenTest::CountedUpAtNextStartOf(*this), 10'000);
        EXPECT_EQ(Stats()->RegularCurrency(), before + 10'000) << "the stash is paid once, whatever the bet";
        Kill();
    }
}

TEST_F(RaidsTest, WhoEndsHisAutoSpinsWhileTheStashIsOpenedStaysUntilItIsPaid) {
    Enter({"raid next RaidStash"});
    Machine()->OrderSpins(5);
    ASSERT_TRUE(StepUntil([] { return Machine()->IsSpinning() && Machine()->IsResultReceived(); }));
    backend.Command("delay 4000");
    ASSERT_TRUE(StepUntil([] { return Raids().IsStashDue(); }));
    for (const char* button : {"spinButton", "homeButton"}) Tap(button), StepSeconds(1);
    backend.Command("delay 0");
    Play("wait idle \n wait 1s");
    EXPECT_EQ(backend.CountRequests("/spin/"), 1);
    EXPECT_EQ(ShownCoins(), 1'010'000);
    Play("tap homeButton \n wait lobby");
    EXPECT_TRUE(IsInSync());
}

// He buys something while the backend opens his stash of raided coins. The reply to the purchase already includes these coins, which the
// client has not counted yet. They must count once in the end.
TEST_F(RaidsTest, APurchaseWhileTheStashIsOpenedEndsWell) {
    Enter({"raid next RaidStash"});
    Play("tap spinButton");
    ASSERT_TRUE(StepUntil([this] { return backend.CountRequests("openStash") == 1; }));
    Store().PurchaseProduct(GameEngine::GetVO<StoreProductVO>("offerRaidEnergy"));
    Press("payButton");
    ASSERT_TRUE(StepUntil([this] { return backend.CountRequests("buyProduct") == 1; }));
    EXPECT_LT(Stats()->RegularCurrency(), ServerStats().RegularCurrency);
    Play("wait idle");
    EXPECT_TRUE(IsInSync());
}

TEST_F(RaidsTest, TheEventsEndPaysTheOpenedStashAndTheNextOneBeginsByItself) {
    SetSetting("RaidEnergyRefillTimeSec", 60);
    WallClock::Set(DateTime(2026, 1, 18, 23, 54, 30));
    Enter({"raid next RaidStash"});
    ASSERT_TRUE(StepUntil([] { return Raids().LatestRaidEventInfo()->Window().TimeLeft().TotalSeconds() < 2; }));
    Play("tap spinButton");
    Press("primaryButton");
    EXPECT_EQ(Stats()->RegularCurrency(), 1'010'000);
    Play("wait lobby \n wait 1s \n expect RaidTile/messageText Starts in");
    EXPECT_TRUE(IsInSync());
    EXPECT_FALSE(IsOn("RaidTile/tileButton") || PlayerHomeView::CanOpen("Raids"));

    for (int minute = 0; minute < 5; ++minute) WallClock::Advance(TimeSpan::FromMinutes(1)), Step(10);
    EXPECT_TRUE(IsOn("RaidTile/tileButton") && PlayerHomeView::CanOpen("Raids"));
    EXPECT_TRUE(StepUntil([] { return TextOf("RaidTile/energyText") == "30 / 30"; }, 11)) << "each game asks within some seconds";
}

TEST_F(RaidsTest, WhoEntersInItsLastSecondIsToldThatTheEventIsOver) {
    WallClock::Set(DateTime(2026, 1, 18, 23, 54, 30));
    Start();
    ASSERT_TRUE(StepUntil([] { return Raids().LatestRaidEventInfo()->Window().TimeLeft().TotalSeconds() < 0.2; }, 40));
    backend.Command("delay 1000");
    RaidsGameModule::LoadRaids();
    StepSeconds(3);
    backend.Command("delay 0");
    Press("primaryButton");
    Play("wait lobby");
    EXPECT_TRUE(IsInSync());
}

TEST_F(RaidsTest, TheTileWaitsForATokenAndClosesForGoodWhenTheServerFails) {
    const auto asked = [this] {
        return backend.Requests().Count([](const HttpRequest& request) { return request.url.starts_with("/raids/"); });
    };
    backend.Command("raid off");
    Start();
    Play("wait 1s \n expect RaidTile/messageText Loading...");
    EXPECT_EQ(asked(), 0);

    backend.Command("raid on");
    Stats()->RequestFetchStateIfInLobby();
    ASSERT_TRUE(StepUntil([] { return PlayerHomeView::CanOpen("Raids"); }));
    backend.Command("fail http raidInfo");
    Raids().RequestRaidsInfo();
    Play("wait 1s \n expect RaidTile/messageText Closed for now");
    ExpectError("Failed to execute service", 1);
    EXPECT_FALSE(PlayerHomeView::CanOpen("Raids")) << "nor may a link lead to a machine that will never load";
    Raids().RequestRaidsInfo();
    StepSeconds(1);
    EXPECT_EQ(asked(), 2);
}

TEST_F(RaidsTest, TheCheatsSetUpASpinAndASenselessOneStillStops) {
    Enter();
    RaidServices::SetWinSymbol.Send("RaidSack");
    RaidServices::SetReelSet.Send("RaidBolt,No/Such,RaidGuard,RaidStash");
    RaidServices::SetNextOpponentsChestValues.Send("100,0,-250");
    RaidServices::SetEconomyItem.Send("RaidEnergy", 9);
    StepSeconds(1);
    EXPECT_EQ(backend.CountRequests("/100,0,-250"), 1);
    Spin();
    EXPECT_TRUE(Face().starts_with("RaidBolt ") && Face().ends_with(" RaidGuard")) << Face();
    Play("expect bottomBar/energyText 8 / 30 \n tap infoButton");
    Press("symbolsTabButton");
    Play("expect sack/rewardText 6,000 for your stash");

    RaidsConfigSerializer raidsConfig;
    raidsConfig.Sync();
    const std::string text = raidsConfig.Stringify(false);
    EXPECT_TRUE(Text::Contains(text, "RaidSeedCoins") && Text::Contains(text, "RaidSack") && !Text::Contains(text, "MenuTileOrder"));
    EXPECT_NE(raidsConfig.GetVersion(), "");
}

TEST_F(RaidsTest, HisClansChatStandsBesideThisMachineToo) {
    Start();
    SetLevel(3);
    Play("backend clan join \n fetch \n wait 500ms");
    Raids().RequestRaidsInfo();
    Play("wait 500ms \n raid \n wait for chatButton");
}

TEST_F(RaidsTest, AutoSpinsByChanceStayInSync) {
    const char* wanted = std::getenv("CORVANE_RAID_SPINS");
    const int spins = wanted ? std::atoi(wanted) : 20;
    SetSetting("RaidEnergyRefillTimeSec", 7);
    SetSetting("RaidsMaxFreeEnergy", 2000);
    Enter({"give RaidEnergy -500"});
    Play("tap betUpButton");
    Machine()->OrderSpins(spins);
    for (int taps = 0; !Machine()->IsAtRest(); ++taps) {
        ASSERT_LT(taps, spins * 40) << Machine()->WaitsFor();
        for (const std::string& button : {std::string("continueButton"), Format("chest{0}", taps % 5)})
            if (const auto shown = ScriptPlayer::FindShown(button); shown && IsOn(button)) shown->Get<Button>()->Click();
        StepSeconds(0.6);
    }
    EXPECT_EQ(backend.CountRequests("/spin/"), spins);
    RecordProperty("steals", backend.CountRequests("/steal/"));
    RecordProperty("stashes", backend.CountRequests("/openStash/"));
    Play("leave");
    EXPECT_TRUE(IsInSync());
}

}
}
