#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/metadata/MetadataManager.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/quests/QuestsContract.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/features/social/SocialContract.h"
#include "game/features/store/StoreContract.h"
#include "game/hud/windows/FeatureWindowView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using Tab = InboxMessageCategoryEnum;

// Stands in for all features that a message can be about.
struct Neighbours : Object, IQuestRows, IClanLooks, IScratchers, IStoreOffers, ISocialSignIn {
    static Ptr<Neighbours> Register() {
        return Impersonate<Neighbours, IQuestRows, IClanLooks, IScratchers, IStoreOffers, ISocialSignIn>();
    }
    static List<Ptr<StorageItemSTO>> Items(const List<std::string>& ids) {
        return ids.Select([](const std::string& id) { return Create<StorageItemSTO>(StorageItemSTO{id, 2500}); });
    }

    std::string QuestTitleKey(std::string_view) const override { return "InboxTabQuests"; }
    std::string QuestItemTitleKey(std::string_view) const override { return "InboxTabGifts"; }
    List<Ptr<StorageItemSTO>> QuestItemRewards(std::string_view) const override { return Items({"Gems"}); }
    std::string RankSpriteId(std::int64_t) const override { return "iconShield"; }
    std::string LevelTitleKey(std::int64_t) const override { return "InboxTabClan"; }
    List<Ptr<StorageItemSTO>> LevelRewards(std::string_view) const override { return Items({"Coins", "Gems", "XP", "Rose", "Letter"}); }
    void ShowMiniLogo(Ref<SceneObject> place, const std::string& logo) override { SceneObject::Create(logo, place); }
    bool HasScratchers() const override { return hasCard; }
    Ptr<EconomyItemVO> GetScratcherEconomyItemVo(ScratcherTypeEnum type) const override {
        return type == ScratcherTypeEnum::Gold ? GameEngine::GetVO<EconomyItemVO>("GoldKey") : nullptr;
    }
    std::string GetScratcherTitleKeyFromEnum(ScratcherTypeEnum) const override { return "Yes"; }
    List<Offer> Offers() const override { return offers; }
    void DisplayOfferPopup(const std::string& offerId) override { shownOffer = offerId; }
    void SignIn(Delegate<void(bool)> onDone) override { onSignedIn = onDone; }
    void ShowSignIn(const std::string&, Delegate<void(bool)>, Delegate<void()>, Ref<SceneObject>) override {}
    void Destroy() override {}

    bool hasCard = false;
    List<Offer> offers;
    std::string shownOffer;
    Delegate<void(bool)> onSignedIn;
};

// A new player. His inbox holds the welcome message.
struct InboxTest : LobbyScreenTest {
    static Ref<InboxManager> Inbox() { return GameEngine::GetService<InboxManager>(); }
    static void Open() { Play("wait for inboxButton \n tap inboxButton \n wait for InboxView/closeButton \n wait 500ms"); }
    static void Close() { Play("tap InboxView/closeButton \n wait 500ms"); }

    void Post(const List<std::string>& messages) {
        for (const std::string& message : messages) backend.Command("inbox " + message);
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(1);
    }

    // The names of the objects inside `part` of the first message.
    static std::string Shows(std::string_view part) {
        const Ref<SceneObject> parent = ScriptPlayer::FindShown(Format("message0/{0}", part));
        List<std::string> names;
        for (int i = 0; parent && i < parent->ChildCount(); ++i) names.Add(parent->Child(i)->Name());
        return Text::Join(names, " ");
    }

    void SetUp() override { Start(); }
};

TEST_F(InboxTest, MessagesShowAsABadgeAndAreCollectedInEachTab) {
    ScriptedClans::Register();
    Post({"ClanSharePurchase", R"(QuestItemRewardCollection {"RewardAmount": 1500})"});
    Play("expect inboxNotificationContainer/label 3");
    Open();
    EXPECT_FALSE(IsShown("giftsTab"));

    for (const auto& [tab, coins] : {std::pair("messagesTab", 250'000), {"clansTab", 75'000}, {"questsTab", 1500}}) {
        SCOPED_TRACE(tab);
        const std::int64_t before = ShownCoins();
        Play(Format("tap {0} \n expect {0}/countBadge/label (1) \n wait 500ms \n tap message0/actionButton", tab));
        ASSERT_TRUE(StepUntil(AreCoinsFlying, 3));
        EXPECT_EQ(ShownCoins(), before) << "the counter waits for the coins";
        StepSeconds(5);
        EXPECT_EQ(ShownCoins(), before + coins);
        EXPECT_EQ(TextOf("infoText/label"), Localized("InboxNoMessages"));
    }
    Close();
    EXPECT_FALSE(IsShown("inboxNotificationContainer"));
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(InboxTest, CoinsThatStillFlyAsTheWindowClosesAreCountedWhenTheyLand) {
    const std::int64_t before = ShownCoins();
    Open();
    Tap("message0/actionButton");
    ASSERT_TRUE(StepUntil(AreCoinsFlying, 3));
    Close();
    EXPECT_EQ(ShownCoins(), before);
    StepSeconds(3);
    EXPECT_EQ(ShownCoins(), before + 250'000);
}

TEST_F(InboxTest, AKillAtAnyMomentPaysAMessageOnceOrLeavesIt) {
    const std::int64_t before = Stats()->RegularCurrency();
    int posted = 0;
    for (const int frames : {0, 1, 2, 3, 5, 8, 30}) {
        SCOPED_TRACE(frames);
        Post({R"(CoinCollection {"RewardAmount": 250000})"}), ++posted;
        Open();
        Tap("message0/actionButton");
        Step(frames);
        Restart();
        const int collected = posted + 1 - Inbox()->MessageCount();
        EXPECT_EQ(Stats()->RegularCurrency(), before + collected * 250'000);
        EXPECT_TRUE(IsInSync());
    }
    EXPECT_LT(Inbox()->MessageCount(), posted) << "most kills came after the backend had paid";
}

TEST_F(InboxTest, ALostReplyADoubleCollectAndAClosedWindowEachPayOnce) {
    const std::int64_t before = Stats()->RegularCurrency();
    Open();
    backend.Command("fail lose collectMessage");
    Tap("message0/actionButton");
    Inbox()->InvokeInboxService(1);
    Home()->ContinueQueueOrShowContent();
    ASSERT_TRUE(StepUntil([] { return Inbox()->MessageCount() == 0; }, 60));
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    StepSeconds(3);
    EXPECT_EQ(ShownCoins(), before + 250'000);
    EXPECT_FALSE(IsShown("inboxNotificationContainer"));
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(IsUsable());
}

TEST_F(InboxTest, WhatHisOtherDeviceHasCollectedIsInHisBalance) {
    const std::int64_t before = ShownCoins();
    Open();
    OtherDevice(backend).Play("inboxService/collectMessage", "1");
    Play("tap message0/actionButton \n wait 6s");
    EXPECT_EQ(ShownCoins(), before + 250'000);
    EXPECT_TRUE(IsInSync());
}

TEST_F(InboxTest, WhatAFriendHasJustSentIsThereWhenHeLooks) {
    backend.Command("inbox FriendGift");
    Open();
    Play("expect message1 \n expect messagesTab/countBadge/label (2)");
}

TEST_F(InboxTest, AFailedCollectKeepsTheMessageAndEndsTheSpinner) {
    Open();
    backend.Command("fail 1 collectMessage");
    Play("tap message0/actionButton \n wait 2s \n expect primaryButton");
    ExpectError("InboxManager.OnInboxServiceFail");
    ExpectError("Forced failure");
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    EXPECT_EQ(Inbox()->MessageCount(), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(InboxTest, AnExpiredMessageCountsDownAndThenPaysNothing) {
    const std::int64_t before = Stats()->RegularCurrency();
    Post({Format(R"(CoinCollection {{"ExpiryTimeStamp": {0}}})", backend.Core().Clock().Now() / 1000 + 5)});
    Open();
    EXPECT_TRUE(IsShown("message0/expireCountdownTimer") && !IsShown("message1/expireCountdownTimer"));
    Play("wait 6s \n expect message0/expireCountdownTimer/label EXPIRED \n tap message0/actionButton \n wait 1s");
    EXPECT_EQ(Inbox()->MessageCount(), 1);
    EXPECT_EQ(ServerStats().RegularCurrency, before);
}

TEST_F(InboxTest, EachKindOfMessageFillsItsTextAndShowsItsRewards) {
    const struct {
        const char *kind, *fields, *text, *icons = "";
    } cases[] = {{"CoinCollection", R"("RewardAmount": 750)", "750 {1} {2}", "Coins"},
                 {"CoinCollection", R"("RewardAmount": 1500, "QuestId": "q")", "1.5K {1} {2}", "Coins"},
                 {"CoinCollection", R"("RewardAmount": 2000000, "HolidayEventGiftEconomyItem": "Rose")", "2M {1} {2}", "Rose Coins"},
                 {"General", R"("QuestId": "q", "QuestItemId": "i", "HolidayEventGiftEconomyItem": "Unknown")", "QUESTS {1} {2}"},
                 {"General", R"("QuestItemId": "i", "InvitationalCode": "A7")", "GIFTS {1} {2}"},
                 {"General", R"("InvitationalCode": "A7")", "A7 {1} {2}"},
                 {"General", R"("SenderId": "")", "{0} {1} {2}"},
                 {"Offer", R"("SenderId": "Rush", "RewardAmount": 0)", "1.235M $4.99 {2}"},
                 {"ClanNotification", R"("ClanName": "{1}")", "{1} {1} {2}"},
                 {"ClanSharePurchase", R"("ClanMemberName": "Ada", "RewardAmount": 1600)", "Ada 2K {2}", "Coins"},
                 {"ClanQuestItemScratcherCollection", R"("RewardAmount": 0)", "Night Owls GIFTS {2}"},
                 {"ClanQuestItemCoinCollection", R"("QuestItemId": "i")", "Night Owls GIFTS {2}", "Gems"},
                 {"ClanLevelUp", R"("ClanLevel": 4)", "CLAN {1} {2}", "Coins Gems XP"},
                 {"ClanQuestCollection", R"("ScratcherType": "gold")", "Night Owls QUESTS YES"},
                 {"ClanPiggyBankBreakBonus", R"("RewardAmount": 999)", "999 {1} {2}", "Coins"}};
    Neighbours::Register()->offers = {{.OfferId = "Rush", .Price = "$4.99", .Amount = 1'234'567}};
    ScriptedClans::Register();
    Open();
    for (const auto& [kind, fields, text, icons] : cases) {
        SCOPED_TRACE(fields);
        Post({Format(R"({0} {{"HasRawText": true, "Description": "{{0}} {{1}} {{2}}", {1}}})", kind, fields)});
        Tap(std::string_view(kind).starts_with("Clan") ? "clansTab" : "messagesTab");
        EXPECT_EQ(TextOf("message0/descriptionText"), text);
        EXPECT_EQ(Shows("tilesContainer"), icons);
    }
}

TEST_F(InboxTest, ARawTextWithStrayBracesIsShownAsItIs) {
    Post({R"(General {"HasRawText": true, "SenderCallSign": "Ada", "Title": "{0} says :-{", "Description": "}{ {{name}} {7} {"})"});
    Open();
    EXPECT_EQ(TextOf("message0/titleText"), "Ada says :-{");
    EXPECT_EQ(TextOf("message0/descriptionText"), "}{ {{name}} {7} {");
}

// A missing or invalid view logs an error, and so fails the test.
TEST_F(InboxTest, EveryTemplateHasItsViewAndItsTexts) {
    Neighbours::Register();
    ScriptedClans::Register();
    for (const auto& [id, row] : GameEngine::GetAllVOs<InboxTemplateVO>()) {
        if (id == "Offer") continue; // an offer has texts of its own
        backend.Command("inbox " + id);
        EXPECT_FALSE(Text::Contains(Localized("Inbox" + id + "Title") + Localized("Inbox" + id + "Description"), "_NOT_FOUND")) << id;
    }
    Post({R"(ClanQuestCollection {"ScratcherType": "Gold", "ClanLogo": "owl"})", "FriendGift"});
    Open();
    EXPECT_TRUE(IsShown("message0/profileImage") && !IsShown("message1/profileImage"));
    Play("tap questsTab \n tap clansTab \n expect message0/scratcherImage \n expect message0/clanLogo/owl");
    EXPECT_FALSE(IsShown("message1/clanLogo"));
}

TEST_F(InboxTest, AShelfWarnsAndFillsUp) {
    const struct {
        const char *kind, *settings, *tab, *note, *texts;
    } shelves[] = {{"FriendGift", "GiftMessage", "messagesTab", "giftText", "InboxGiftLimit"},
                   {"BingoCardRewardCollection", "InboxBingoMessage", "messagesTab", "bingoLimitText", "InboxBingoRewardLimit"},
                   {"ClanLevelUp", "ClanInboxRewards", "clansTab", "clanLimitText", "InboxClanRewardLimit"},
                   {"QuestRewardCollection", "InboxRewardMessage", "questsTab", "questLimitText", "InboxQuestRewardLimit"}};
    ScriptedClans::Register();
    Open();
    for (const auto& [kind, settings, tab, note, texts] : shelves) {
        SCOPED_TRACE(kind);
        SetSetting(Format("{0}Warning", settings), 2);
        SetSetting(Format("{0}Limit", settings), 3);
        for (const std::string expected : {"", "Warning", "Reached"}) {
            Post({kind});
            Tap(tab);
            EXPECT_EQ(IsShown(note) ? TextOf(Format("{0}/label", note)) : "", expected.empty() ? "" : Localized(texts + expected));
        }
    }
    EXPECT_FALSE(IsShown("giftText") || IsShown("clanLimitText")) << "each warns on its own tab";
}

TEST_F(InboxTest, WhatFindsItsShelfFullWaitsForRoom) {
    SetSetting("ClanInboxRewardsLimit", 2);
    for (int coins = 1; coins <= 4; ++coins) Post({Format(R"(ClanSharePurchase {{"RewardAmount": {0}}})", coins)});
    const std::int64_t before = Stats()->RegularCurrency();
    List<std::string> shown;
    while (Inbox()->CountForMessageCategory(Tab::Clan) > 0 && shown.Count() < 9) {
        const auto messages = Inbox()->MessagesOf(Tab::Clan);
        shown.Add(Text::Join(messages.Select([](const auto& one) { return one->RewardAmount; }), " "));
        Inbox()->InvokeInboxService(messages.Last()->Id);
        StepSeconds(1);
    }
    EXPECT_EQ(shown, (List<std::string>{"2 1", "3 2", "4 3", "4"}));
    EXPECT_EQ(Stats()->RegularCurrency(), before + 10);
    EXPECT_TRUE(IsInSync());
}

TEST_F(InboxTest, TheListStopsOneMessageBeyondItsLimit) {
    SetSetting("InboxRenderingMessageLimit", 2);
    Open();
    for (const char* expected : {"message1", "message2 messageLimitText", "message2 messageLimitText"}) {
        Post({"General"});
        Tap("messagesTab");
        const auto shown = List<const char*>{"message1", "message2", "message3", "messageLimitText"}.Where(IsShown);
        EXPECT_THAT(Text::Join(shown, " "), testing::EndsWith(expected));
    }
}

TEST_F(InboxTest, TheWindowOpensOnTheLastTabUnlessOnlyAnotherHasSomethingToCollect) {
    const struct {
        Tab last;
        List<std::string> messages;
        Tab opens;
    } cases[] = {{Tab::None, {}, Tab::User},
                 {Tab::None, {"ClanNotification"}, Tab::Clan},
                 {Tab::None, {"ClanNotification", "General"}, Tab::User},
                 {Tab::User, {"ClanNotification"}, Tab::Clan},
                 {Tab::Clan, {"ClanNotification", "General"}, Tab::Clan},
                 {Tab::Clan, {"NoSuchTemplate"}, Tab::User},
                 {Tab::Clan, {"ClanNotification", "FbLogin"}, Tab::Clan},
                 {Tab::User, {"ClanNotification", "FbLogin"}, Tab::Clan}, // an invitation to sign in is always there, so it doesn't count
                 {Tab::User, {"FbLogin"}, Tab::User},
                 {Tab::Reward, {"General"}, Tab::User},
                 {Tab::Reward, {"FbLogin"}, Tab::Reward},
                 {Tab::Gift, {"ClanNotification"}, Tab::Clan}};
    for (const auto& [last, messages, opens] : cases) {
        const auto of = [](const std::string& id) {
            const auto row = GameEngine::GetVO<InboxTemplateVO>(id);
            return Create<InboxMessageTO>(InboxMessageTO{.TemplateId = id, .MsgType = row ? row->MesssgeType : ""});
        };
        Inbox()->SetInboxTO(Create<InboxTO>(InboxTO{.Messages = messages.Select(of)}));
        Inbox()->SetCurrentInboxType(last);
        Open();
        EXPECT_EQ(Inbox()->CurrentInboxType(), opens) << NameOf(last) << " with " << Text::Join(messages, ", ");
        Close();
    }
}

TEST_F(InboxTest, AnotherFeatureFillsTheGiftsTab) {
    const InboxTab gifts(Tab::Gift, {.fill = [](Ref<IInboxList> list) {
                             list->ShowInfo("No friends yet");
                             list->ToggleLoader(true, "gift");
                         }});
    Open();
    Play("tap giftsTab \n expect infoText/label No friends yet");
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());

    Inbox()->SetCurrentInboxType(Tab::Reward);
    Home()->OpenInboxView();
    StepSeconds(1);
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner()) << "its loader goes with its list";
}

TEST_F(InboxTest, AScratchCardOpensOnceTheCoinsHaveLandedAndLeadsBack) {
    const LobbyWindow card("Scratcher", {.fill = [](auto, auto, const JsonValue&) {},
                                         .assetIds = [](const JsonValue&) { return List<std::string>{"featureWindow"}; }});
    Neighbours::Register()->hasCard = true;
    Open();
    Tap("message0/actionButton");
    ASSERT_TRUE(StepUntil(AreCoinsFlying, 3));
    EXPECT_FALSE(IsShown("featureWindow"));
    Play("wait for featureWindow/closeButton");
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
    Play("wait 500ms \n tap featureWindow/closeButton \n wait for InboxView/closeButton");
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
}

TEST_F(InboxTest, AnOfferIsListedAndLeadsToItsPopupWhileItLasts) {
    const auto store = Neighbours::Register();
    store->offers = {{.OfferId = "Hidden"}, {.OfferId = "Rush", .InboxTemplateId = "Offer"}};
    EXPECT_EQ(Inbox()->MessageCount(), 2);
    Open();
    EXPECT_EQ(TextOf("message1/titleText"), Localized("SpecialOfferRush"));
    static bool hasQueueGoneOn;
    hasQueueGoneOn = false;
    const LobbyPopupCheck due(LobbyCheck::ServiceMessage, [](PlayerHomeView&) { return !(hasQueueGoneOn = true); });
    Tap("message1/actionButton");
    EXPECT_EQ(std::exchange(store->shownOffer, ""), "Rush");
    EXPECT_FALSE(hasQueueGoneOn) << "what is due would cover the offer";
    Home()->ContinueQueueOrShowContent(); // as if the offer's popup had closed
    Play("wait for InboxView/closeButton \n wait 500ms");

    Close();
    Play("expect inboxNotificationContainer/label 2");
    Open();
    Play("expect messagesTab/countBadge/label (2) \n tap message0/actionButton \n wait 5s");
    Close();
    EXPECT_FALSE(IsShown("inboxNotificationContainer")) << "an offer alone would keep it lit";
    GameEngine::GameServicesManager()->UnregisterService<MetadataManager>(false);
    Post({"FbLogin"});
    EXPECT_EQ(Inbox()->MessageCount(), 2);
    EXPECT_FALSE(IsShown("inboxNotificationContainer")) << "so would the invitation to sign in";
    Open();

    store->offers.Clear();
    Tap("message1/actionButton");
    EXPECT_EQ(store->shownOffer, "");
    EXPECT_TRUE(IsUsable());
}

TEST_F(InboxTest, TheInvitationToSignInIsCollectedOnlyBySigningIn) {
    const auto social = Neighbours::Register();
    Post({"FbLogin"});
    EXPECT_EQ(Inbox()->MessageCount(), 1) << "the backend forbids signing in";
    GameEngine::GameServicesManager()->UnregisterService<MetadataManager>(false);
    Open();
    for (const bool isSuccess : {false, true}) {
        Play("wait for message0/actionButton \n tap message0/actionButton");
        EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
        social->onSignedIn(isSuccess);
        StepSeconds(1);
        EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
        EXPECT_EQ(Inbox()->MessageCount(), isSuccess ? 1 : 2);
    }
}

TEST_F(InboxTest, TheReportNamesFourRewardsAndSumsTheCoinsOfAll) {
    AddRows(R"({"EconomyItems": [{"Id": "GoldScratcher"}, {"Id": "Pebble"}]})");
    const auto reward = [](const char* id, int amount) {
        return Format(R"({{"StorageItemId": "{0}", "AmountToStore": {1}}})", id, amount);
    };
    const List<std::string> rewards{reward("Coins", 10), reward("Pebble", 9), reward("GoldScratcher", 1),
                                    reward("Gems", 2),   reward("Coins", 20), reward("Coins", 40)};
    const std::pair<std::string, const char*> cases[] = {
        {"General", "message_id=2L message_type='General' reward_amount=0 reward_type='N/A' sender_id='system' total_coin_amount=0L"},
        {Format(R"(FriendGift {{"SenderId": "ada", "ScratcherType": "Gold", "Rewards": [{0}]}})", Text::Join(rewards, ",")),
         "message_id=3L message_type='FriendGift' reward_amount=10L reward_type='Coins' sender_id='ada' reward_type_1='Gold' "
         "reward_amount_1=1L reward_type_2='Gems' reward_amount_2=2L reward_type_3='Coins' reward_amount_3=20L total_coin_amount=71L"},
        {R"(ClanPiggyBankBreakBonus {"ClanParticipationCount": 6, "ClanTournamentRank": 2, "QuestId": "q"})",
         "total_coin_amount=75000L clan_piggy_bank_breaker_count=6L questId='q' clan_name='Night Owls' clan_tournament_rank=2L"}};
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    for (const auto& [message, report] : cases) {
        Post({message});
        Inbox()->InvokeInboxService(Inbox()->AllMessages().First()->Id);
        StepSeconds(1);
        EXPECT_THAT(analytics->Take(), testing::AllOf(testing::StartsWith("inbox_message_click"), testing::EndsWith(report)));
    }
    EXPECT_TRUE(IsInSync());
}

}
}
