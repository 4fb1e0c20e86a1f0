#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Painter.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/features/holiday/HolidayOffers.h"
#include "game/features/holiday/windows/ExchangePopups.h"
#include "game/features/inbox/InboxState.h"
#include "game/features/quests/QuestsManager.h"
#include "game/features/quests/QuestsSettings.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/whatsnew/WhatsNewPopups.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/holiday/HolidayTest.h"
#include "tests/support/PictureTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct HolidayPopupsTest : HolidayTest {
    void FindPointsWithEachSpin() {
        AddRows(R"({"SlotSpinHolidayRewards": [{"Id": "FrostFairLevel1", "HolidayEventId": "FrostFair", "SlotBetLevel": 1,
                                                "RewardDropWeight": "HolidayEventPoints~1", "TotalWeight": 1}]})");
    }
    // From now on the bronze box always holds 7,000 coins and `extra`.
    void FillBronzeBox(std::string_view extra) {
        AddRows(
            R"({"CatalogItems": [{"Id": "LuckyCloverItem1", "GroupId": "LuckyClover", "Title": "ItemBronzeLootBox", "Cost1Item": "BronzeKey",
            "Cost1Amount": 1, "Cost2Item": "BronzeLootBox", "Cost2Amount": 1, "CoinDropWeight": "7000~1", "AdditionalDropProbability": 100,
            "AdditionalRewardDropWeight": ")" +
            std::string(extra) + R"("}]})");
    }
    static void OpenBox() {
        Press("openButton");
        EXPECT_FALSE(IsShown("claimButton"));
        Play("wait for claimButton within 3s \n expect awardContainer");
    }

    // Ends the holiday on the backend, and taps this button before the game has heard of the end. The tap must pay nothing.
    void TapTooLate(std::string_view button) {
        const std::int64_t before = Coins();
        backend.Command("clock +17d");
        Press(button);
        StepSeconds(2);
        EXPECT_EQ(Coins(), before);
        EXPECT_TRUE(IsAllInSync());
    }
};

TEST_F(HolidayPopupsTest, TheFirstFindIsWorthATrade) {
    FindPointsWithEachSpin();
    StartIn(1);
    for (const char* found : {"+40", "+1"})
        Play(Format(
            "enter ScorchPepper 10 \n wait idle \n backend next lose \n tap spinButton \n wait 1s \n wait idle \n leave \n wait lobby \n"
            "expect holidayStorageItemView/itemAmountText {0}",
            found));
}

TEST_F(HolidayPopupsTest, SpinsDropPointsThatFloatUpInTheLobbyAndBecomeCoins) {
    FindPointsWithEachSpin();
    StartIn(1, {"HolidayEventPoints 18"});
    Play("enter ScorchPepper 10 \n wait idle");
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Play("repeat 2 \n backend next lose \n tap spinButton \n wait 1s \n wait idle \n end");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("reward_type='HolidayEventPoints' reward_amount=1L holiday_event_id='FrostFair'"));
    Play("leave \n wait lobby \n expect holidayStorageItemView/itemAmountText +2");

    for (int trade = 0; trade < 2; ++trade) {
        const std::int64_t before = Coins();
        Play("expect holidayEventButton/badge/label 20");
        OpenPopup();
        Play("expect points/label 20");
        Press("sureThing/choose");
        Play("wait for continueButton \n wait 2s \n expect coinsEarnedText 14,000");
        EXPECT_EQ(ShownCoins(), before) << "the counter waits for the coins";
        Press("continueButton");
        StepSeconds(4);
        EXPECT_EQ(ServerStats().RegularCurrency, before + 14'000);
        Press("closeButton"); // the holiday's popup opens again after each trade
        backend.Command("give HolidayEventPoints 20");
        Holidays().RefreshAll();
        StepSeconds(1);
    }
    EXPECT_THAT(analytics->Take(),
                testing::HasSubstr("holiday_event_id='FrostFair' holiday_event_bundle_id='FrostFairBundle20' user_selection="
                                   "'Static' holiday_event_points=20L reward_amount=14000L reward_type='Coins'"));
    OpenPopup();
    Press("luckyDip/choose");
    Press("HolidayLuckyResultPopup/continueButton");
    Play("wait for openCalendarButton \n wait 500ms");
    EXPECT_TRUE(IsShown("redeemHolidayCurrencyText")) << "what the offers cost";
    EXPECT_FALSE(IsShown("visibleWhenHasCurrency0"));
    EXPECT_FALSE(IsOn("sureThing/choose"));
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsAllInSync());
}

TEST_F(HolidayPopupsTest, AnEventIsNewsUntilHeHasTakenPartInIt) {
    const auto isNews = [] {
        return WhatsNewPopups::GetActiveWhatsNewPopups().Any([](const auto& row) { return row->PrimaryAction == "HolidayEvent"; });
    };
    Preferences::SetBool(IHoliday::CalendarOnRequestOnlyKey, true);
    StartAt(DateTime(2026, 1, 3, 20));
    SetLevel(12);
    backend.Command("give HolidayEventPoints 10");
    Restart();
    EXPECT_TRUE(isNews()) << "who has only found something";
    Play("wait for cta");
    Press("cta");
    Play("wait for sureThing/choose");
    Press("sureThing/choose");
    Play("wait for continueButton");
    Restart();
    EXPECT_FALSE(isNews());

    backend.Command("clock +31d");
    Restart();
    EXPECT_TRUE(isNews()) << "the next event";
    Holidays().CollectCalendarReward();
    StepSeconds(2);
    Restart();
    EXPECT_FALSE(isNews());
}

TEST_F(HolidayPopupsTest, ALostAnswerASweptAwayResultAndAKillEachPayOnce) {
    StartIn(1, {"HolidayEventPoints 324"});
    Play("expect holidayEventButton/badge/label 99+");
    const std::int64_t before = Coins();
    OpenPopup();
    backend.Command("fail lose exchangeEventPoints");
    Press("sureThing/choose");
    Play("wait for continueButton");
    ExpectError("service batch"), ExpectError("Retrying execution");
    Home()->ContinueQueueOrShowContent();
    EXPECT_TRUE(IsAllInSync());
    EXPECT_EQ(Coins(), before + 270'000);

    OpenPopup();
    Press("sureThing/choose");
    Play("wait for continueButton");
    Restart();
    EXPECT_TRUE(IsAllInSync());
    EXPECT_EQ(Coins(), before + 284'000);
    EXPECT_EQ(Inventory().HolidayEventCurrency(), 4);
}

TEST_F(HolidayPopupsTest, TheFirstResultIsFilledAlsoWhereItsPicturesHaveToBeDrawn) {
    const DriverLeaks areNoFault;
    const Window screen({.width = 480, .height = 270, .isOffScreen = true});
    Painter::SetOnDemand(true);
    StartIn(1, {"HolidayEventPoints 10"});
    OpenPopup();
    Press("sureThing/choose");
    Play("wait for continueButton \n expect coinsEarnedText 7,000 \n tap continueButton \n wait gone HolidayResultPopup");
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(HolidayPopupsTest, AllKeepsakesAreRedeemedAtOnceForAtMostWhatIsShown) {
    StartIn(2, {"Rose 4", "Letter 1"});
    Play("expect holidayEventButton/badge/label 5");
    const std::int64_t before = Coins();
    OpenPopup();
    Play("expect keepsake0/redeemed 4 \n expect keepsake1/redeemed 0 \n expect totalRewardText 17,250");
    Press("claimButton");
    Press("continueButton"), Press("closeButton");
    Play("expect holidayEventButton/badge/label 1"); // the calendar's present, which he has not claimed
    EXPECT_TRUE(IsAllInSync());
    EXPECT_THAT(Coins() - before, testing::AllOf(testing::Ge(6'555), testing::Le(17'250)));

    OpenPopup();
    Play("expect keepsake0/itemAmountText 0 \n expect findHint");
    EXPECT_FALSE(IsOn("claimButton"));
}

TEST_F(HolidayPopupsTest, TheHelpSaysWhatABoxLacksAndTheTooltipWhatItHolds) {
    StartIn(3, {"BronzeKey 1", "SilverLootBox 1"});
    OpenPopup();
    Play("expect anythingCollectedText \n tap infoButton \n wait 500ms \n expect lootboxTooltip/message");
    for (const auto& [box, help] :
         {std::pair("bronzeBox", "noChestText"), {"silverBox", "noKeyText"}, {"goldBox", "nothingForSelectedText"}}) {
        Press(Format("{0}/selectButton", box));
        EXPECT_TRUE(IsShown(help)) << box;
        EXPECT_FALSE(IsOn("openButton"));
    }
    Press("infoButton");
    for (const auto& [line, percent] : {std::pair("coins", "100.00"), {"vipPoints", "35.00"}, {"scratchers", "15.00"}})
        EXPECT_THAT(ScriptPlayer::FindShown(Format("{0}/percent", line))->Get<Label>()->Text(), testing::StartsWith(percent));
}

TEST_F(HolidayPopupsTest, BoxesOpenOneAfterAnotherWhileThereAreKeys) {
    FillBronzeBox("VIPPoints~5~1");
    StartIn(3, {"BronzeKey 2", "BronzeLootBox 3"});
    const std::int64_t before = Coins();
    OpenPopup();
    Press("bronzeBox/selectButton");
    for (int opened = 1; opened <= 2; ++opened) {
        OpenBox();
        Play(Format("expect coinsAwardedText 7K \n expect vipPointsAwardedText 5 \n expect bronzeBox/storageItems0/label {0}", 2 - opened));
        Tap("closeButton");
        Press("claimButton");
        EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 5 * opened);
    }
    EXPECT_FALSE(IsShown("bronzeBox/visibleWhenSelected0"));
    EXPECT_TRUE(IsAllInSync());
    EXPECT_EQ(Coins(), before + 14'000);
}

TEST_F(HolidayPopupsTest, ABoxPaysAllItHoldsAlsoWhenItsPopupIsSweptAway) {
    FillBronzeBox("VIPPoints~5~1");
    StartIn(3, {"BronzeKey 2", "BronzeLootBox 2"});
    OpenPopup();
    Press("bronzeBox/selectButton");
    OpenBox();
    Press("storeButton");
    Press("MainStoreView/closeButton");
    EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 5);

    OpenPopup();
    Press("bronzeBox/selectButton");
    ScriptPlayer::FindShown("openButton")->Get<Button>()->Click();
    Home()->CloseWindow("HolidayEvent"); // before the backend's reply
    EXPECT_TRUE(IsAllInSync());
    EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 10);
}

TEST_F(HolidayPopupsTest, AScratchCardFromABoxOpensAndThePopupReturnsToThatBox) {
    FillBronzeBox("BronzeScratcher~1~1");
    StartIn(3, {"BronzeKey 2", "BronzeLootBox 2"});
    OpenPopup();
    Press("bronzeBox/selectButton");
    OpenBox();
    EXPECT_TRUE(IsShown("econItemIcon"));
    Press("claimButton");
    Play("wait for ScratcherView/nextButton");
    Home()->CloseWindow("Scratcher");
    Play("wait for openButton \n expect bronzeBox/visibleWhenSelected0");
    EXPECT_TRUE(IsAllInSync());
}

TEST_F(HolidayPopupsTest, ABoxThatTheBackendRefusesStaysShut) {
    FillBronzeBox("VIPPoints~5~1");
    StartIn(3, {"BronzeKey 2", "BronzeLootBox 2"});
    OpenPopup();
    Press("bronzeBox/selectButton");
    OpenBox();
    Press("claimButton");
    const std::int64_t before = Coins();

    backend.Command("give BronzeKey -1");
    Press("openButton");
    StepSeconds(2);
    ForgetErrors();
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    EXPECT_TRUE(IsShown("openButton"));
    EXPECT_TRUE(IsOn("closeButton"));
    EXPECT_EQ(Coins(), before);
    EXPECT_TRUE(IsInSync());
}

TEST_F(HolidayPopupsTest, ABoxThatHeOpensWhileTheLobbyIsStillCountingIsGone) {
    FillBronzeBox("VIPPoints~5~1");
    StartIn(3, {"BronzeKey 1", "BronzeLootBox 1"});
    backend.Command("menutiles Holiday");
    Play("enter ScorchPepper 10 \n wait idle");
    backend.Command("fail lose getOwnedLootBoxesAndKeys");
    Play("leave \n wait lobby");
    Press("HolidayLuckyCloverTile/tileButton");
    Press("bronzeBox/selectButton");
    Press("openButton");
    Play("wait for claimButton \n expect bronzeBox/storageItems0/label 0");
    Press("claimButton");
    Press("bronzeBox/selectButton");
    EXPECT_FALSE(IsOn("openButton"));
    EXPECT_TRUE(IsAllInSync());
    ExpectError("Request timeout"), ExpectError("Retrying execution");
}

TEST_F(HolidayPopupsTest, TheEndLocksThePopupButAnOpenedBoxCanBeClaimedAndTheOthersAreOpenedForHim) {
    FillBronzeBox("VIPPoints~5~1");
    StartIn(3, {"BronzeKey 2", "BronzeLootBox 3", "HolidayEventPoints 7"});
    OpenPopup();
    Press("bronzeBox/selectButton");
    OpenBox();
    WallClock::Set(DateTime(2026, 4, 1, 8, 0, 1));
    Press("claimButton");
    for (const char* button : {"openButton", "openCalendarButton", "purchaseHolidayOfferButton", "infoButton", "silverBox/selectButton"})
        EXPECT_FALSE(IsOn(button)) << button;
    Press("closeButton");
    OpenPopup();
    Play("expect HolidaySpringHuntPopup/points/label 7");
    EXPECT_TRUE(IsAllInSync());

    EXPECT_EQ(Inventory().CurrentStoredAmount("BronzeKey"), 0);
    EXPECT_EQ(Inventory().CurrentStoredAmount("BronzeLootBox"), 1) << "it waits for a key";
    Stats()->RequestFetchStateIfInLobby();
    StepSeconds(1);
    const auto mail = GameEngine::GetStateController<InboxState>()->Records().InboxTO->Messages.Find(
        [](const auto& message) { return message->TemplateId == "HolidayLeftovers"; });
    ASSERT_TRUE(mail);
    EXPECT_EQ(ToJson(mail->Rewards), R"([{"StorageItemId":"Coins","AmountToStore":7000},{"StorageItemId":"VIPPoints","AmountToStore":5}])");
}

TEST_F(HolidayPopupsTest, PointsTradedAsTheMonthEndsHaveBeenTradedForHim) {
    StartIn(1, {"HolidayEventPoints 20"});
    OpenPopup();
    TapTooLate("sureThing/choose");
    EXPECT_FALSE(IsShown("continueButton"));
    EXPECT_TRUE(IsUsable());
}

TEST_F(HolidayPopupsTest, ABoxOpenedAsTheMonthEndsHasBeenOpenedForHim) {
    StartIn(3, {"BronzeKey 1", "BronzeLootBox 1"});
    OpenPopup();
    Press("bronzeBox/selectButton");
    TapTooLate("openButton");
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(HolidayPopupsTest, TheOfferIsBoughtFromThePopupWhichThenShowsItsPoints) {
    StartIn(1);
    backend.Command("paid 100");
    OpenPopup();
    Press("purchaseHolidayOfferButton");
    Press("HolidayPointsOffer/buyButton");
    Press("StandInPurchaseDialog/payButton");
    Press("confirmButton");
    StepSeconds(5);
    if (CanTap("closeButton") && !IsShown("points/label")) Tap("closeButton");
    Play("wait for sureThing/choose \n expect points/label 1,000");
    EXPECT_TRUE(IsAllInSync());

    const Ref<HolidayOffers> offers = GameEngine::GetService<HolidayOffers>();
    offers->CacheStoreProduct("HolidayPoints", "kept");
    offers->CacheStoreProduct("JustForYou", "other");
    WallClock::Set(DateTime::UtcNow().AddMinutes(55));
    EXPECT_EQ(offers->CachedStoreProductId("HolidayPoints"), "kept");
    WallClock::Set(DateTime::UtcNow().AddMinutes(5));
    EXPECT_EQ(offers->CachedStoreProductId("HolidayPoints"), "");
}

TEST_F(HolidayPopupsTest, AnOfferThatIsStillOpenAtItsHolidaysEndMakesWayForTheNext) {
    StartIn(12);
    OpenPopup();
    Press("purchaseHolidayOfferButton");
    Play("wait for HolidayBoxesOffer/buyButton");
    WallClock::Set(DateTime(2027, 1, 1, 9));
    Play("wait gone HolidayBoxesOffer within 1s \n wait for HolidayFrostFairPopup/closeButton \n tap HolidayFrostFairPopup/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(HolidayPopupsTest, WhatWasGainedMeanwhileFloatsUpOneByOne) {
    StartIn(3);
    Home()->BottomBar()->PauseHolidayFloatingText();
    const auto store = [](const char* item) {
        GameEngine::GetService<IStorageManager>()->Store(BaseStorageItem::FromStorageItemSTO({item, 2}));
    };
    store("Rose");
    EXPECT_FALSE(Holidays().TakeFloatingText()) << "February's";
    for (const char* item : {"BronzeKey", "SilverKey", "GoldLootBox"}) store(item);
    Home()->BottomBar()->ResumeHolidayFloatingText();
    StepSeconds(8);
    EXPECT_FALSE(Inventory().GetNextFloatingText());
}

TEST_F(HolidayPopupsTest, AQuestsPointsAreForHolidaysThatTradeThem) {
    backend.Command("quest on");
    for (const auto& [month, points] : {std::pair(1, 100), {2, 0}}) {
        SCOPED_TRACE(month);
        StartIn(month);
        for (const char* command : {"quest deal LuckyStreak", "quest do all"}) {
            backend.Command(command);
            // Fetches twice, as the first reply only ends his old quest. The second one brings the new quest.
            for (int i = 0; i < 2; ++i) Stats()->RequestFetchStateIfInLobby(), StepSeconds(0.5);
        }
        Stats()->OnOneTimePopupDisplayed(GameSettings<QuestsSettings>().QuestsFUEKey());
        Home()->OpenWindow("Quests"), StepSeconds(1);
        EXPECT_EQ(IsShown("QuestView/HolidayEventPoints"), points > 0);
        for (const Ptr<QuestItemTO>& task : List(Quests().ActiveQuest()->QuestTo()->QuestItemsTOs))
            Quests().CollectQuestItem(task->AchievementId, {}), StepSeconds(1);
        EXPECT_EQ(Inventory().CurrentStoredAmount("HolidayEventPoints"), points);
        EXPECT_TRUE(IsAllInSync());
        Kill();
    }
}

TEST_F(HolidayPopupsTest, AFriendsGiftThatOutlivesItsHolidayInTheInboxBecomesCoins) {
    StartIn(1);
    backend.Command(R"(inbox GiftOfHolidayEventPoints {"RewardAmount": 120})"); // three gifts of a friend, joined into one
    for (const auto& [days, reward] : {std::pair(1, "HolidayEventPoints 120"), {20, "Coins 75000"}}) {
        Kill();
        backend.Command(Format("clock +{0}d", days));
        Start();
        const auto gift = GameEngine::GetStateController<InboxState>()->Records().InboxTO->Messages.Find(
            [](const auto& message) { return message->IsGiftMessage; });
        ASSERT_TRUE(gift);
        EXPECT_EQ(Format("{0} {1}", gift->Rewards.First()->StorageItemId, gift->Rewards.First()->AmountToStore), reward);
        EXPECT_FALSE(gift->SenderCallSign.empty());
    }
}

TEST_F(HolidayPopupsTest, WhoRunsOutOfCoinsIsToldWhatHisFindsBring) {
    const struct {
        int month;
        List<std::string> finds;
        const char* coins;
    } cases[] = {
        {1, {"HolidayEventPoints 2345"}, "2,000,000"}, {2, {"Letter 100"}, "450,000"}, {3, {"GoldKey 30", "GoldLootBox 20"}, "450,000"}};
    for (const auto& [month, finds, coins] : cases) {
        StartIn(month, finds);
        // The calendar may now open by itself in the lobby. It must not come before the window to which the popup leads him.
        Preferences::SetBool(IHoliday::CalendarOnRequestOnlyKey, false);
        SetCoins(1);
        Play("enter ScorchPepper \n wait idle \n tap spinButton \n wait 1s");
        EXPECT_EQ(TextOf("LowCoinsPopup/LobbyBarHoliday/prize/amountText"), coins);
        Play("tap LowCoinsPopup/LobbyBarHoliday \n wait for openCalendarButton \n wait 500ms \n tap closeButton \n wait 1s");
        EXPECT_TRUE(IsUsable());
        Kill();
    }
}

}
}
