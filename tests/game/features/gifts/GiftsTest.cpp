#include "backend/players/Bots.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "game/features/gifts/GiftServices.h"
#include "game/features/gifts/Gifts.backend.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/inbox/Inbox.backend.h"
#include "tests/game/features/RewardsTest.h"
#include "tests/game/profile/FakeSocialLogin.h"

namespace Com::Velquor::Corvane {
namespace {

// Stands in for the social network and a holiday, as far as gifts need them. It asks the backend who the player's friends are.
struct Circle : FakeSocialLogin, IFriends, IHolidayGifts {
    Circle() { isLoggedIn = true; }

    std::int64_t FacebookIdOf(std::string_view) const override { return 0; }
    bool HasFriendsPermission() const override { return hasPermission; }
    void ReaskForPermissions(Delegate<void(bool)> onDone) override { onDone(hasPermission = grantsPermission); }
    void GetFriendsInfo(Delegate<void(bool)> onDone) override { Start(Load(onDone)); }
    List<Ptr<FriendInfo>> Friends() const override { return friends; }
    Routine Load(Delegate<void(bool)> onDone) {
        const List<std::string> ids = isLoggedIn ? socialIds : List<std::string>();
        auto load = GetFriendInfoService(ids, {.hasSpinner = false});
        co_await load;
        friends = load->facebookFriendInfoList;
        friends.AddRange(load->clanFriendInfoList);
        lastHolidayGift = load->lastHolidayGiftSentTime;
        onDone(true);
    }

    Ptr<IStorageItem> GetGiftStorageItem() const override { return isHoliday ? BaseStorageItem::FromStorageItemSTO({"Rose", 2}) : nullptr; }
    DateTime CanSendGiftAt() const override { return DateTime::FromUnixMilliseconds(lastHolidayGift).AddHours(20); }
    void SetLastHolidayGiftSentTime(std::int64_t unixMs) override { lastHolidayGift = unixMs; }
    void Destroy() override {}

    bool hasPermission = true, grantsPermission = false, isHoliday = false;
    List<std::string> socialIds{"ada", "bob", "cy"};
    List<Ptr<FriendInfo>> friends;
    std::int64_t lastHolidayGift = 0;
};

// He has three friends, who are players on the backend. Their social ids are also their player ids.
struct GiftsTest : RewardsTest {
    void SetUp() override {
        Start();
        circle = Impersonate<Circle, ISocialLogin, IFriends, IHolidayGifts>();
        for (const std::string& id : circle->socialIds) backend.AddPlayer(id, 1).Get<PlayerStatsTO>()->CallSign = id;
    }

    static void Open() { Press("inboxButton"), Press("giftsTab"), StepSeconds(1); }
    static void Send(const char* button) { Tap(button), StepSeconds(1); }
    std::string GiftsOf(const std::string& playerId) {
        Server::Call call = Server::CallOf(backend.Core(), playerId).value();
        const auto gifts = Server::InboxOf(call)->Messages.Where([](const auto& message) { return message->IsGiftMessage; });
        return Text::Join(gifts.Select([](const auto& gift) { return gift->TemplateId; }), " ");
    }

    const Server::GiftHook neighbours{{.socialFriends = [](Server::Call&, const List<std::string>& ids) { return ids; },
                                       .holidayGift =
                                           [](Server::Call&) {
                                               return std::optional(StorageItemSTO{"Rose", 2});
                                           }}};
    Ptr<Circle> circle;
};

TEST_F(GiftsTest, EachFriendGetsOneGiftADayOfTheKindThatWasPressed) {
    circle->isHoliday = true;
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Open();
    Send("friend0/sendEconomyItem");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("recipient_user_id='ada'"));
    EXPECT_FALSE(IsShown("friend0") || IsOn("friend1/sendEconomyItem") || IsShown("infoText"));
    EXPECT_EQ(TextOf("friend1/economyItemTimerParent/label"), "20 hours");
    Send("friend1/sendScratcher");
    Send("friend2/sendCoin");
    Play("expect infoText/label Everybody has a gift. You can send the next one in 20 hours.");

    SendRandomGiftService.Send(circle->socialIds, GiftType::COINS);
    Tell({"clock +19h"});
    Press("giftsTab"), StepSeconds(1);
    EXPECT_FALSE(IsShown("sendCoin"));
    EXPECT_EQ(GiftsOf("ada") + " " + GiftsOf("bob") + " " + GiftsOf("cy"), "HolidayEventGiftCollection ScratcherCollection FriendGift");

    Tell({"clock +1h"});
    Press("messagesTab"), Press("giftsTab"), StepSeconds(1);
    EXPECT_TRUE(IsOn("friend0/sendEconomyItem") && IsOn("friend2/sendCoin"));
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
}

TEST_F(GiftsTest, WhatAFriendReturnsMeanwhileIsAmongHisMessages) {
    Open();
    Send("friend0/sendCoin");
    Play("backend inbox FriendGift \n tap messagesTab \n wait 1s \n expect message1");
}

TEST_F(GiftsTest, WhatAFriendSendsDayAfterDayWaitsInFewMessages) {
    for (int day = 0; day < 30; ++day) {
        circle->GetFriendsInfo({}), Step();
        SendRandomGiftService.Send(List<std::string>{"ada"}, GiftType::COINS);
        SendRandomGiftService.Send(List<std::string>{"bob"}, GiftType::SCRATCHER);
        Tell({"clock +21h"});
    }
    struct Messages {
        const char* id;
        int count;
        std::int64_t amount;
    };
    for (const auto& [id, count, amount] : {Messages{"ada", 1, 750'000}, {"bob", 6, 5}}) {
        Server::Call call = Server::CallOf(backend.Core(), id).value();
        const auto gifts = Server::InboxOf(call)->Messages.Where([](const auto& message) { return message->IsGiftMessage; });
        ASSERT_EQ(gifts.Count(), count) << id;
        EXPECT_EQ(gifts.First()->RewardAmount, amount);
        EXPECT_EQ(gifts.First()->Rewards.First()->AmountToStore, amount);
    }
}

TEST_F(GiftsTest, TheTabSaysWhatIsMissing) {
    const struct {
        bool isLoggedIn, hasPermission, grantsPermission, hasFriends;
        const char *shown, *text;
    } cases[] = {{false, false, false, true, "message0/titleText", "SendGiftsLoginToFacebookTitle"},
                 {true, false, false, true, "infoText/label", "SendGiftsNeedsFriendsPermissions"},
                 {true, false, true, true, "friend2/hint", "SendGiftsHint"},
                 {true, true, false, false, "infoText/label", "SendGiftsInviteFriends"}};
    for (const auto& [isLoggedIn, hasPermission, grantsPermission, hasFriends, shown, text] : cases) {
        circle->isLoggedIn = isLoggedIn, circle->hasPermission = hasPermission, circle->grantsPermission = grantsPermission;
        if (!hasFriends) circle->socialIds.Clear();
        Open();
        EXPECT_EQ(TextOf(shown), Localized(text));
        EXPECT_FALSE(IsShown("sendEconomyItem") || GameEngine::UIManager()->HasBlockerSpinner());
        Press("messagesTab"), Press("InboxView/closeButton");
    }

    Stats()->PlayerStatsTO()->AppleId = "a";
    Press("inboxButton"), StepSeconds(1);
    EXPECT_FALSE(IsShown("giftsTab"));
}

TEST_F(GiftsTest, ClanMatesGetGiftsWithoutALoginAndBotsReturnThem) {
    const Server::GiftHook clan({.clanMates = [](Server::Call& call) {
        return Server::Bots(call).Draw(40, "clan").Select([](const Server::Bot& bot) { return bot.id; });
    }});
    ScriptedClans::Register();
    circle->isLoggedIn = false;
    Open();
    EXPECT_TRUE(IsShown("message0") && IsShown("friend12"));
    SendGiftService.Send(circle->friends.Select([](const auto& mate) { return mate->PlayerId; }), GiftType::COINS, 5000);
    StepSeconds(1);
    EXPECT_THAT(GiftsOf(Stats()->PlayerId()), testing::StartsWith("FriendGift"));
}

TEST_F(GiftsTest, AFailedGiftGivesTheRowBackAndAStrangerGetsNone) {
    circle->isHoliday = true;
    Open();
    backend.Command("fail 400 sendRandomGifts");
    Send("friend0/sendCoin");
    ExpectError("Failed to award gift", 1);
    ForgetErrors();
    EXPECT_TRUE(IsOn("friend0/sendCoin") && IsOn("friend0/sendScratcher") && !IsOn("friend0/sendEconomyItem"));
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());

    backend.AddPlayer("stranger", 1);
    SendRandomGiftService.Send(List<std::string>{"ada", "stranger"}, GiftType::COINS);
    ExpectRefusal("Gifts are for friends");
    EXPECT_EQ(GiftsOf("ada") + GiftsOf("stranger"), "");
}

}
}
