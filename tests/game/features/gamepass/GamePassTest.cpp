/*
 * Takes the game pass through earning, claiming, buying and the change of seasons, while client
 * and backend each hold their own record of it. Tests bring the backend into a state by commands,
 * often restart so that the client reads it, act through the windows and then compare rewards and
 * balances. Several open a gap between the two sides on purpose, by a lost reply, a second device
 * or a season that runs out, and check that the client catches up. The last test needs no fixture:
 * it feeds records to GamePassSheet and reads what a claim would bring.
 */
#include "framework/services/gateway/BaseRemoteService.h"
#include "framework/services/gateway/IGateway.h"
#include "game/features/gamepass/GamePassLobbyViews.h"
#include "game/features/gamepass/GamePassManager.h"
#include "game/features/gamepass/GamePassState.h"
#include "game/features/inbox/InboxManager.h"
#include "game/hud/doobers/DooberManager.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct GamePassTest : StoreTest {
    static std::int64_t CoinsOf(std::string_view levelId) { return GameEngine::GetVO<GamePassLevelsVO>(levelId)->RewardAmount; }
    // Asks for the record at every call, since a new season or an update may have put another in
    // its place.
    static Ptr<PlayerGamePassTO> Pass() { return GamePass().ActivePlayerTO(); }
    // The marks, such as a lock, on the reward of this level. `track` is "free" or "premium".
    static std::string Marks(int level, std::string_view track) {
        const List<std::string> marks{"halo", "dimmer", "lock", "checkmark", "converted"};
        const auto isShown = [&](const std::string& mark) {
            return IsShown(Format("GamePassRewardView-Level{0}/{1}/{2}", level, track, mark));
        };
        // The marks come out in the order of the list above, so an expectation has to say "dimmer
        // lock", not "lock dimmer".
        return Text::Join(marks.Where(isShown), " ");
    }
    static void Open() {
        // Counts the intro as seen, so that the tile leads straight to the pass. Tests that press
        // the tile without this helper have to get past continueButton first.
        Stats()->OnOneTimePopupDisplayed("GamePassIntro");
        Press("GamePassTile_Half/tileButton");
        Play("wait for GamePassView/closeButton \n wait 500ms");
    }
    static void ClaimAll() { Press("claimAllButton"), Press("GamePassClaimView/claimButton"), StepSeconds(5); }

    // Runs the commands and restarts, so that no toast reports the new levels.
    void StartWith(const List<std::string>& commands) {
        for (const std::string& command : commands) backend.Command(command);
        Restart();
    }

    // Starts at level 3 of the pass, `seconds` before its season ends.
    void StartInItsLastSeconds(int seconds) {
        // The season's end is in seconds and the clock in milliseconds: with an end of 1,000 and
        // 20 seconds to go, the clock is set to 980,000.
        backend.Core().Clock().Set((GamePass().ActiveConfigTO()->EndTimeStamp - seconds) * 1000);
        StartWith({"pass level 3"});
    }

    void SetUp() override {
        // The pass has to be on before the client starts, because Start reads the backend's state.
        backend.Command("pass on");
        Start();
    }
};

TEST_F(GamePassTest, ASpinBringsALevelWhoseGemsAboveTheCapAreClaimedAsCoins) {
    // A spin brings 10 experience, as the 20 for two spins in a later test show, so 90 beforehand
    // is just enough for one spin to reach level 2.
    Play("backend pass exp 90 \n enter ScorchPepper \n wait idle \n tap spinButton \n wait for GamePassLevelUpNotification/dismissButton");
    EXPECT_EQ(TextOf("GamePassLevelUpNotification/title"), "Pass level\u00A0"
                                                           "2!");
    EXPECT_EQ(TextOf("GamePassLevelUpNotification/free/amountText"), "2 Gems");
    // The badge counts rewards, not levels gained: level 1 was already waiting, and level 2 makes
    // two.
    Play("wait idle \n leave \n wait lobby \n wait 1s \n expect GamePassTile_Half/notification/label 2");
    EXPECT_EQ(HearerOf("GamePassTile_Half/notification"), "tileButton");
    EXPECT_GT(Pass()->CoinSink, 0);

    // Tops the gems up to 499, one below the cap of 500. Of level 2's 2 gems one still fits, and
    // the other becomes 20,000 coins.
    Give("Gems", 499 - Stats()->PlayerStatsTO()->PremiumCurrency);
    Press("GamePassTile_Half/tileButton");
    Play("wait for continueButton");
    EXPECT_THAT(TextOf("season/text"), testing::HasSubstr("28 days"));
    Press("continueButton"), Press("GamePassRewardView-Level2/free/halo");
    Play("wait for GamePassClaimView/claimButton");
    EXPECT_THAT(TextOf("gemConversionText"), testing::ContainsRegex(": 1\\. .*>20,000 coins"));
    EXPECT_FALSE(IsShown("rewardConversionText"));
    Press("goBackButton");
    // Level 2 can be claimed, level 3 is not reached yet, and the premium reward of level 2 is
    // reached but locked.
    EXPECT_EQ(Marks(2, "free") + "|" + Marks(3, "free") + "|" + Marks(2, "premium"), "halo|dimmer|dimmer lock");

    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    const std::int64_t before = Coins();
    ClaimAll();
    // Level 1 pays coins of its own, and the gem that did not fit adds 20,000. The analytics event
    // must report the same split, with one gem.
    const std::int64_t claimed = CoinsOf("Level1") + 20'000;
    EXPECT_EQ(ShownCoins(), before + claimed);
    EXPECT_EQ(ServerStats().PremiumCurrency, 500);
    EXPECT_THAT(analytics->Take(),
                testing::HasSubstr(Format("reward_amount_coins={0}L reward_amount_vip_pts=0L reward_amount_gems=1L", claimed)));
    EXPECT_EQ(Marks(2, "free"), "dimmer checkmark");
    EXPECT_FALSE(IsOn("claimAllButton"));

    Press("GamePassView/closeButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_FALSE(IsShown("GamePassTile_Half/notification"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(GamePassTest, ANewPlayersTileOpensBeforeHeHasDoneAnything) {
    // Level 1 is unlocked from the start, so a new player has one reward to fetch.
    Play("wait 1s \n expect GamePassTile_Half/notification/label 1");
    Press("GamePassTile_Half/tileButton"), Press("continueButton");
    Play("wait for claimAllButton");
}

TEST_F(GamePassTest, SpinsWithChipsBringNoExperience) {
    backend.Command("give InvitationalChips 50000");
    // Speaks to the slots service directly, past the machine's own screens; the empty callbacks
    // mean that the outcome is read from the server's stats instead.
    const auto send = [&](const char* method, const List<ServiceField>& fields) {
        GameEngine::Gateway()->InvokeService(Create<BaseRemoteService<BaseServiceResponse>>(
            "slotsService", method, ServiceFields::WithPlayer(fields), RemoteServiceCallback(), RemoteServiceCallback()));
        StepSeconds(1);
    };
    send("requestNewGameV2", {"SavannaHunt", "null", "10", "CIVT"});
    send("spinV2", {"SavannaHunt", "10", "null", "0", "null", "1", "CIVT"});
    // Makes sure that the spin took place; otherwise the zeros below would prove nothing.
    ASSERT_EQ(ServerStats().TotalSpinCount, 1);
    EXPECT_EQ(Pass()->Exp, 0);
    EXPECT_EQ(Pass()->CoinSink, 0);
}

TEST_F(GamePassTest, PremiumUnlocksTheLevelsBehindAndThenLevelsAreSold) {
    StartWith({"pass level 4"});
    Open();
    ClaimAll();
    const std::int64_t before = Coins();
    // The lock on a premium reward leads to the same store as buyButton. This first purchase is
    // cancelled, which accounts for the one UserCancelled error expected after the second.
    Press("GamePassRewardView-Level5/premium/lock"), Press("GamePassStoreView/premium/buyButton"), Press("cancelButton");
    Press("GamePassView/buyButton"), Press("GamePassStoreView/premium/buyButton"), Pay();
    ExpectError("UserCancelled", 1);
    Press("GamePassModalPurchaseSuccess/continueButton");
    // With premium bought, level 4 waits to be claimed, while level 5 has lost its lock but stays
    // dimmed until it is reached.
    EXPECT_EQ(Marks(4, "premium") + "|" + Marks(5, "premium"), "halo|dimmer");
    ClaimAll();
    // The free rewards were claimed before the purchase, so the whole difference comes from the
    // premium track of the levels already reached.
    EXPECT_EQ(Coins(), before + 500'000 + 750'000);
    EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 1000 + 100);

    // Once premium is owned, the same button sells levels instead: ten of them lead from 4 to 14.
    Press("GamePassView/buyButton"), Press("GamePassLevelUpStoreView/buyButton"), Pay();
    Play("wait 1s \n expect currentLevelText 14");
    EXPECT_FALSE(IsShown("GamePassModalPurchaseSuccess"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(GamePassTest, NobodyPaysForAPassThatHisOtherDeviceHasBought) {
    Open();
    Press("GamePassView/buyButton");
    // The backend records the purchase while the client still offers it, as if it had been made on
    // another device.
    backend.Command("pass premium");
    Press("GamePassStoreView/premium/buyButton");
    StepSeconds(3);
    // The client has to find out before a payment starts: no transaction is open, and the premium
    // reward is unlocked all the same.
    EXPECT_FALSE(Store().HasTransaction());
    EXPECT_EQ(Marks(1, "premium"), "halo");
    Press("GamePassView/buyButton"), Press("GamePassLevelUpStoreView/buyButton"), Pay();
}

TEST_F(GamePassTest, TheComboPaysCoinsForLevelsThatAreNotThereAndCompletesThePass) {
    StartWith({"pass level 22"});
    Open();
    // The list opens scrolled to the current level, whose reward must stand in the middle of the
    // scroll area.
    EXPECT_NEAR(ScriptPlayer::FindShown("GamePassRewardView-Level22")->WorldPosition().x,
                ScriptPlayer::FindShown("scrollRect")->WorldPosition().x, 0.05);
    const std::int64_t before = Coins();
    Press("GamePassView/buyButton"), Press("combo/buyButton"), Pay();
    Press("GamePassModalPurchaseSuccess/continueButton");
    Play("wait for primaryButton");
    EXPECT_THAT(TextOf("popupDescText"), testing::HasSubstr("1,000,000 coins"));
    Press("primaryButton");
    Play("expect currentLevelText 30 \n expect completeText");
    EXPECT_FALSE(IsShown("nextLevelContainer") || IsShown("GamePassView/buyButton"));
    // Ten levels on top of 22 would reach 32, but the pass ends at 30. The two that do not exist
    // are paid out at 500,000 coins each.
    EXPECT_EQ(Coins(), before + 2 * 500'000);
    EXPECT_TRUE(IsInSync());
}

TEST_F(GamePassTest, InTheLastWeekGoldCardsBecomeCoinsAndOthersFollowTheClaim) {
    // 600,000 seconds are about 6.9 days, just inside the last week, in which gold cards are
    // converted.
    StartWith({"pass level 20", "pass end 600000"});
    Open();
    Play("expect conversionText \n expect GamePassRewardView-Level5/free/amountText 50K Coins");
    EXPECT_EQ(Marks(5, "free"), "halo converted");
    Press("claimAllButton");
    Play("wait for GamePassClaimView/claimButton");
    // Three gold cards at 50,000 coins each make the 150,000.
    EXPECT_THAT(TextOf("rewardConversionText"), testing::ContainsRegex(": Gold .*×3\\. .*>150,000 coins"));
    Press("GamePassClaimView/claimButton");

    Play("wait for ScratcherView/nextButton \n wait 300ms");
    EXPECT_FALSE(IsShown("RewardItemFlight/item")) << "the gems wait for the end of the cards";
    Press("ScratcherView/nextButton"), Press("revealButton"), Press("ScratcherView/nextButton");
    Play("wait for GamePassView/closeButton");
    // The gems held back during the cards may fly now that the pass is visible again. The coins
    // won from the cards must not have kept the window closed.
    EXPECT_TRUE(StepUntil([] { return IsShown("RewardItemFlight/item"); }));
    EXPECT_TRUE(GameEngine::GetService<DooberManager>()->AreRewardsFlying()) << "the pass does not wait for the cards' coins";
    // After the claim the reward goes by its own name again, no longer by the coins it was turned
    // into.
    Play("expect GamePassRewardView-Level5/free/amountText Gold Scratch Card");
    EXPECT_TRUE(IsInSync());
}

TEST_F(GamePassTest, AClaimPaysOnceWhateverBecomesOfItsReply) {
    const std::int64_t before = Coins();
    // The backend carries out the claim but its reply is lost, so the client times out and
    // retries. The balance may still rise by one reward only.
    backend.Command("fail lose claimGamePassReward");
    GamePass().ClaimAllRewards();
    ASSERT_TRUE(StepUntil([&] { return Coins() != before; }));
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    EXPECT_EQ(Coins(), before + CoinsOf("Level1"));

    backend.Command("pass level 3");
    // The level was raised on the backend alone; this request lets the client learn of the new
    // rewards before it claims them.
    GamePass().RequestAvailableRewards({});
    StepSeconds(1);
    backend.Command("delay 1000");
    GamePass().ClaimAllRewards();
    // Waits for the moment when the server has paid but the delayed reply has not arrived, and
    // restarts exactly then. Claiming again afterwards must add nothing. Level 2 is left out of
    // the sum because it pays gems.
    ASSERT_TRUE(StepUntil([&] { return ServerStats().RegularCurrency != Coins(); }, 2));
    StartWith({"heal"});
    GamePass().ClaimAllRewards();
    StepSeconds(1);
    EXPECT_EQ(Coins(), before + CoinsOf("Level1") + CoinsOf("Level3"));
    EXPECT_TRUE(IsInSync());

    // These coins reach the server's balance without the client's knowledge. A claim that finds
    // nothing left to collect must still bring the client up to date.
    backend.Command("give Coins 5000");
    GamePass().ClaimAllRewards();
    StepSeconds(1);
    EXPECT_TRUE(IsInSync()) << "his other device has claimed it";
}

TEST_F(GamePassTest, AFailedRequestStopsTheSpinner) {
    Open();
    backend.Command("fail 1 getAvailableRewards");
    Press("claimAllButton");
    Play("wait for primaryButton");
    // The failure has to remove the blocking spinner as well, or the player could not go on, and
    // no claim window may open for rewards that were not fetched.
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner() || IsShown("GamePassClaimView"));
    ForgetErrors();
}

TEST_F(GamePassTest, AnInterruptedPurchaseIsFinishedInThePassWindow) {
    Open();
    Press("GamePassView/buyButton"), Press("GamePassStoreView/premium/buyButton"), Press("pendingButton");
    Restart();
    // The pending payment is completed by the restart, so the success window and the unlocked
    // reward appear without another press on a buy button.
    ExpectError("PaymentPending", 1);
    Press("GamePassModalPurchaseSuccess/continueButton");
    EXPECT_EQ(Marks(1, "premium"), "halo");
    EXPECT_FALSE(IsAnyPurchaseUnfinished());
}

TEST_F(GamePassTest, WhoHasOrderedItTwiceReadsWhatTheSecondBrings) {
    Open();
    // Neither order is completed when the next is placed, so the store still offers the combo
    // although premium has been ordered.
    for (const char* pass : {"premium", "combo"}) {
        Press("GamePassView/buyButton"), Press(Format("GamePassStoreView/{0}/buyButton", pass)), Press("pendingButton");
        StepSeconds(1);
    }
    Restart();
    ExpectError("PaymentPending", 2);
    Press("GamePassModalPurchaseSuccess/continueButton"), Press("GamePassView/closeButton");
    Play("wait for primaryButton");
    // The first order unlocks premium and the second cannot do so again, so a message names the
    // coins it brings instead.
    EXPECT_THAT(TextOf("popupDescText"), testing::HasSubstr("10,000,000 coins"));
    Press("primaryButton");
    EXPECT_FALSE(IsShown("GamePassModalPurchaseSuccess") || IsAnyPurchaseUnfinished());
}

TEST_F(GamePassTest, WhatHeBoughtOnTheLastEveningAndPaidForLaterWaitsInHisInbox) {
    StartWith({"pass level 3", "pass end 60"});
    Open();
    ClaimAll();
    Press("GamePassView/buyButton"), Press("GamePassStoreView/premium/buyButton"), Press("pendingButton");
    Kill();
    // Two days later the season of 60 seconds is long over, and the pending purchase is completed
    // for a pass that has ended.
    backend.Command("clock +2d");
    Start();
    ExpectError("PaymentPending", 1);
    Play("wait for primaryButton");
    EXPECT_EQ(TextOf("popupDescText"), Localized("GamePassBoughtLateContent"));
    Press("primaryButton");

    std::int64_t coins = 0;
    for (const char* level : {"Level1", "Level2", "Level3"}) {
        const auto reward = GameEngine::GetVO<GamePassLevelsVO>(level)->RewardData(PassTrack::Premium);
        // Only coins are added up, because the message's RewardAmount is compared with coins
        // alone; premium rewards of other kinds are passed over.
        if (reward.StorageItemId == "Coins") coins += reward.AmountToStore;
    }
    const auto messages = GameEngine::GetService<InboxManager>()->AllMessages();
    const auto leftovers = messages.Find([](const auto& message) { return message->TemplateId == "GamePassLeftovers"; });
    ASSERT_TRUE(leftovers);
    // Guards the next comparison, which would also hold if both sums were zero.
    EXPECT_GT(coins, 0);
    EXPECT_EQ(leftovers->RewardAmount, coins);
    EXPECT_FALSE(Pass()->IsPremiumPassUnlocked) << "he can buy the new one, too";
    EXPECT_FALSE(IsAnyPurchaseUnfinished());
    EXPECT_TRUE(IsInSync());
}

TEST_F(GamePassTest, WhoPaysWhileTheSeasonEndsIsToldWhereItsRewardsAre) {
    StartWith({"pass level 3", "pass end 40"});
    Open();
    ClaimAll();
    Press("GamePassView/buyButton"), Press("GamePassStoreView/premium/buyButton");
    // The store's payment prompt stays open while the remaining 40 seconds run out, so the payment
    // arrives after the season's end.
    StepSeconds(60);
    Pay();
    Play("wait for primaryButton");
    EXPECT_EQ(TextOf("popupDescText"), Localized("GamePassBoughtLateContent"));
    Press("primaryButton");
    Play("wait 2s \n expect currentLevelText 1");
    EXPECT_TRUE(IsOn("GamePassView/buyButton")) << "the new one is for sale";
}

TEST_F(GamePassTest, ASeasonThatEndsBeforeHisEyesMakesWayForTheNextAndItsRewardsComeByTheInbox) {
    StartInItsLastSeconds(20);
    Open();
    const std::string ended = GamePass().ActiveConfigTO()->Id;
    const std::int64_t before = Coins();
    ASSERT_TRUE(StepUntil([] { return !GamePass().IsSeasonActive(); }, 20));
    // One more step lets the open window react to the end of the season before it is examined.
    Step();
    EXPECT_FALSE(IsOn("GamePassView/buyButton") || IsShown("earningHint"));
    EXPECT_THAT(TextOf("GamePassView/progressBar/label"), testing::StartsWith("0 / ")) << "an empty bar is still a bar";
    Press("GamePassView/closeButton"), Press("primaryButton"), Press("claimAllButton");
    Play("wait 2s \n expect currentLevelText 1 \n expect earningHint");
    EXPECT_NE(GamePass().ActiveConfigTO()->Id, ended);
    EXPECT_EQ(Coins(), before);
    EXPECT_TRUE(GameEngine::GetService<InboxManager>()->AllMessages().Any([](const auto& message) {
        // Levels 1 and 3 pay coins, whereas level 2 pays gems and so does not count in this
        // amount. The balance has not changed: the coins lie in the message.
        return message->TemplateId == "GamePassLeftovers" && message->RewardAmount == CoinsOf("Level1") + CoinsOf("Level3");
    }));
    Press("GamePassView/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(GamePassTest, WhatHePlaysAfterASeasonsEndCountsForTheNext) {
    StartInItsLastSeconds(20);
    const std::int64_t before = Coins();
    // The season runs out at the machine during the 20 seconds of waiting, before the first spin.
    // Both spins are made to lose, so the coins lost equal the coins staked.
    Play("enter ScorchPepper \n wait idle \n wait 20s \n repeat 2 \n backend next lose \n tap spinButton \n wait 1s \n wait idle \n end");
    EXPECT_EQ(Pass()->CoinSink, before - Coins());
    EXPECT_EQ(Pass()->Exp, 20);
    Play("leave \n wait lobby");
    EXPECT_TRUE(GamePass().IsSeasonActive());
    // Checked again in the lobby, since the return there must not reset what was earned at the
    // machine.
    EXPECT_EQ(Pass()->Exp, 20);
    EXPECT_TRUE(IsInSync());
}

TEST_F(GamePassTest, WhatHisOtherDeviceHasCollectedIsInHisBalance) {
    StartWith({"pass level 3"});
    Open();
    const std::int64_t before = Coins();
    // Claims for the same season from a second device, so the client still believes that the
    // rewards are waiting when he presses the button.
    OtherDevice(backend).Send("gamePassService/claimGamePassReward/" + GamePass().ActiveConfigTO()->Id);
    Press("claimAllButton"), StepSeconds(3);
    EXPECT_FALSE(IsShown("GamePassClaimView"));
    EXPECT_FALSE(IsOn("claimAllButton"));
    EXPECT_EQ(ShownCoins(), before + CoinsOf("Level1") + CoinsOf("Level3"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(GamePassTest, AFullPassTellsWhenTheNextOneStarts) {
    StartWith({"pass level 30", "pass end 200000"});
    Open();
    // 200,000 seconds are about 2.3 days, which the hint gives as 2.
    EXPECT_EQ(TextOf("nextSeasonHint"), "A new pass starts in 2 days!");
    EXPECT_FALSE(IsShown("earningHint"));
}

TEST_F(GamePassTest, OnlyAListOfAnotherLengthAnnouncesItsNewLevels) {
    const auto state = GameEngine::GetStateController<GamePassState>();
    std::string heard;
    const auto hear = [&](const Ptr<IGameEvent>& event) { heard += Cast<GamePassRewardUnlockedEvent>(event)->NewLevelVO->Id; };
    GameEngine::AddEventListener(GamePassEvents::OnRewardUnlocked, {state.Get(), hear});
    Open();
    // The cases build on each other, as every record is compared with the one before. One level
    // replaced by another leaves the length at 1 and is silent. Going from one to four announces
    // Level4 and Level3 in the list's order, passing over the known Level2 and the unknown "Gone".
    // After a null record there is nothing to compare with, so Level9 is silent, too.
    const std::pair<std::string, const char*> cases[] = {{R"({"UnlockedTiers": ["Level2"]})", ""},
                                                         {R"({"UnlockedTiers": ["Level4", "Level2", "Gone", "Level3"]})", "Level4Level3"},
                                                         {"", ""},
                                                         {R"({"UnlockedTiers": ["Level9"]})", ""},
                                                         {"{}", ""}};
    for (const auto& [record, levels] : cases) {
        state->UpdateGamePassPlayerTO(record.empty() ? nullptr : FromJson<PlayerGamePassTO>(record));
        // Empties the string while reading it, so that one case's events cannot leak into the
        // next.
        EXPECT_EQ(std::exchange(heard, {}), levels) << record;
    }
}

TEST(GamePassSheetTest, WhatAClaimBrings) {
    const auto levels = *FromJson<GamePassSheet::Levels>(R"([
        {"Id": "a", "Level": 1, "RewardType": "Gems", "RewardAmount": 50, "PremiumRewardType": "Gems", "PremiumRewardAmount": 7},
        {"Id": "b", "Level": 2, "PremiumRewardType": "Key", "PremiumRewardAmount": 2},
        {"Id": "c", "Level": 3, "RewardType": "Coins", "RewardAmount": 9}])");
    const auto conversions = *FromJson<List<Ptr<GamePassRCVO>>>(R"([
        {"Id": "gems", "RewardType": "Gems", "ConversionType": "Coins", "ConversionAmount": 1000},
        {"Id": "keys", "RewardType": "Key", "ConversionType": "Coins", "ConversionAmount": 3}])");
    const struct {
        const char* record;
        std::int64_t gemRoom;
        bool hasConversions;
        std::int64_t count;
        const char* claim;
    } cases[] = {{"{}", 100, true, 1, "50 Gems"},
                 {"{}", 20, true, 1, "20 Gems, 30000 Coins"},
                 {"{}", -5, true, 1, "50000 Coins"},
                 {"{}", 20, false, 1, "20 Gems"},
                 {"{}", 0, false, 1, ""},
                 {R"({"ActiveConversionIds": ["gems"]})", 20, true, 1, "50000 Coins"},
                 {R"({"IsPremiumPassUnlocked": true})", 55, true, 3, "55 Gems, 2 Key, 2000 Coins"},
                 {R"({"IsPremiumPassUnlocked": true, "ClaimedTiers": ["a"], "ActiveConversionIds": ["", "gone", "keys"]})", 9, true, 2,
                  "7 Gems, 6 Coins"},
                 {R"({"IsPremiumPassUnlocked": true, "ClaimedTiers": null, "PremiumClaimedTiers": ["a"]})", 9, true, 1, "2 Key"},
                 {R"({"UnlockedTiers": null})", 9, true, 0, ""}};
    for (const auto& one : cases) {
        // The base record names "a" twice and a level that the sheet does not know: neither may
        // change the result. Level c is not unlocked, so its 9 coins appear in no case.
        JsonValue record = JsonValue::Parse(R"({"UnlockedTiers": ["a", "b", "a", "gone"], "ClaimedTiers": [], "PremiumClaimedTiers": []})");
        const JsonValue changes = JsonValue::Parse(one.record);
        // A case replaces whole fields of the base record, and those it does not name keep their
        // values.
        for (const auto& [name, value] : changes.Members()) record.Set(name, value);
        GamePassSheet sheet{*FromJsonValue<PlayerGamePassTO>(record), levels, {}, "Coins", "Gems", one.gemRoom};
        if (one.hasConversions) sheet.conversions = conversions;
        const auto text = [](const Ptr<StorageItemSTO>& item) { return Format("{0} {1}", item->AmountToStore, item->StorageItemId); };
        EXPECT_EQ(Text::Join(sheet.UnclaimedStorageItems().Select(text), ", "), one.claim) << one.record;
        EXPECT_EQ(sheet.UnclaimedRewards(), one.count) << one.record;
    }
}

}
}
