#include "game/features/inbox/InboxContract.h"
#include "tests/game/features/social/SignedInGame.h"

namespace Com::Velquor::Corvane {
namespace {

struct GiftsBetweenFriendsTest : SignedInGame {
    static void OpenTab(const char* tab) { Press("inboxButton"), Press(tab), StepSeconds(1); }
};

TEST_F(GiftsBetweenFriendsTest, OnePlayerSendsAGiftAndTheOtherCollectsItWithAllElseThatWaits) {
    Link("sharedAccount");
    const std::string samsId = Stats()->PlayerId();

    StartOn("robins");
    OpenTab("giftsTab");
    Press("message0/actionButton"), Press("option"), Press("ownAccount"), CloseWelcome();
    OpenTab("giftsTab");
    EXPECT_FALSE(IsOn("sharedAccount"));
    Press("cancelButton"), StepSeconds(1);
    EXPECT_EQ(TextOf("infoText/label"), Localized("SendGiftsNeedsFriendsPermissions"));
    Press("messagesTab"), Press("giftsTab"), Press("ownAccount");
    Play("wait for friend0/sendCoin \n wait 1s \n expect friend0/userName Sam \n expect friend1/userName Alex \n expect friend7");
    EXPECT_EQ(PictureIn("friend0") + " " + PictureIn("friend2"), "standInSam standInFriend0");
    EXPECT_EQ(TextOf("friend0/sendCoin/label"), "25,000\nCOINS");
    Press("friend0/sendCoin"), Press("messagesTab"), Press("giftsTab");
    Play("wait for friend0/sendCoin \n expect friend0/userName Alex");

    for (const char* command : {"inbox QuestItemRewardCollection", "giftbox 50000"}) backend.Core().Command(command, samsId);
    Restart();
    ASSERT_EQ(Stats()->PlayerId(), samsId);
    const std::int64_t before = Coins();
    OpenTab("messagesTab");
    EXPECT_THAT(TextOf("message0/titleText") + TextOf("message0/descriptionText"), testing::HasSubstr("Robin"));
    EXPECT_EQ(PictureIn("message0"), "standInRobin");
    Press("message0/actionButton"), StepSeconds(1);
    EXPECT_EQ(Coins() - before, 25'000) << "as the button said";
    Press("message0/actionButton"), Press("questsTab"), Press("message0/actionButton"), Press("InboxView/closeButton");
    Press("giftButton"), Press("giftBoxButton"), StepSeconds(5);
    EXPECT_EQ(GameEngine::GetService<IInbox>()->MessageCount(), 0);
    EXPECT_EQ(ShownCoins(), Coins());
    EXPECT_TRUE(IsInSync());
}

TEST_F(GiftsBetweenFriendsTest, ClanMatesNeedNoLoginAndWhatTheirClanEarnsWaitsInItsOwnTab) {
    const std::string firstId = Stats()->PlayerId(), firstName = Stats()->PlayerStatsTO()->CallSign;
    Tell({"level 3", "clan join"});

    StartOn("mates");
    const std::string mateName = Stats()->PlayerStatsTO()->CallSign;
    Tell({"level 3", "clan join"});
    OpenTab("giftsTab");
    std::string row;
    for (int i = 1; IsShown(Format("friend{0}", i)); ++i) // the first row is the invitation to sign in
        if (TextOf(Format("friend{0}/userName", i)) == firstName) row = Format("friend{0}", i);
    ASSERT_NE(row, "");
    // Presses the button without a tap, as the row may be outside the visible part of the list.
    ScriptPlayer::FindShown(row + "/sendCoin")->Get<Button>()->OnClick()();
    StepSeconds(1);
    for (const char* command : {"clan share", "clan xp 1000000"}) backend.Command(command);

    Restart();
    ASSERT_EQ(Stats()->PlayerId(), firstId);
    OpenTab("messagesTab");
    EXPECT_THAT(TextOf("message0/titleText") + TextOf("message0/descriptionText"), testing::HasSubstr(mateName));
    std::int64_t before = Coins();
    Press("message0/actionButton"), StepSeconds(1);
    EXPECT_GT(Coins(), before);

    before = Coins();
    Press("clansTab"), StepSeconds(1);
    int collected = 0;
    for (; collected < 30 && IsShown("message0/actionButton"); ++collected) Press("message0/actionButton"), StepSeconds(1);
    EXPECT_GE(collected, 2);
    EXPECT_GT(Coins(), before);
    Press("InboxView/closeButton"), StepSeconds(5);
    EXPECT_EQ(ShownCoins(), Coins());
    EXPECT_TRUE(IsInSync());
}

}
}
