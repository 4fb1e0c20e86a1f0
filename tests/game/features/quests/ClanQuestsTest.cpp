#include "game/features/clans/ClansManager.h"
#include "game/features/clans/ClansSettings.h"
#include "tests/game/features/quests/QuestsTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A member of a clan, in the first minutes of the quest ClanExpedition.
struct ClanQuestsTest : QuestingTest {
    static const QuestTO& Quest() { return *Quests().ActiveClanQuest()->QuestTo(); }
    static std::string ClanMail() { return Text::Trim(Mail(InboxMessageCategoryEnum::Clan)); }

    void SetUp() override {
        constexpr std::int64_t TurnMs = 12 * 24 * 3'600'000;
        auto& clock = backend.Core().Clock();
        clock.Set((clock.Now() / TurnMs + 1) * TurnMs);
        Start();
        Tell({"clan join"});
        ASSERT_EQ(Quests().ActiveClanQuestId(), "ClanExpedition");
    }
};

TEST_F(ClanQuestsTest, AMembersSpinFinishesATaskThatPaysTheClanAndEachInbox) {
    const std::int64_t points = ClansManager::CurrentClanTO()->XP;
    backend.Command("clanquest ClanExpeditionSpins 499");
    Play("enter ScorchPepper \n wait idle \n backend next lose lose \n repeat 2 \n tap spinButton \n wait 1s \n wait idle \n end \n leave");
    EXPECT_EQ(ClansManager::QuestNotificationsCount(), 1);
    EXPECT_EQ(ClanMail(), "ClanExpeditionSpins");
    EXPECT_EQ(ClansManager::CurrentClanTO()->XP, points + 80);

    const int forAll = ClansManager::CurrentClanLevelVo()->XpForWholeQuest;
    Tell({"clanquest all", "clanquest all"});
    EXPECT_THAT(ClanMail(), testing::ContainsRegex("^ClanExpedition +ClanExpeditionBigWin +ClanExpeditionWins +ClanExpeditionSpins$"));
    EXPECT_EQ(ClansManager::CurrentClanTO()->XP, points + 300 + forAll);

    Tell({"clan kick"});
    EXPECT_FALSE(Quests().ActiveClanQuest());
}

TEST_F(ClanQuestsTest, ItsTabOpensOnNewsFollowsTheClanAndFetchesTheNextQuest) {
    Stats()->OnOneTimePopupDisplayed(GameSettings<ClansSettings>().ClansFUEKey());
    Tell({"clanquest ClanExpeditionSpins"});
    Press("clansButton");
    Play("wait for eventsTabButton \n wait 500ms \n expect ClanExpeditionSpins/claimedText DONE \n expect bannerEconomyItems/ClanXP");
    EXPECT_EQ(ClansManager::QuestNotificationsCount(), 0);
    EXPECT_FALSE(IsShown("nextQuestTimerText"));

    Tell({"clanquest ClanExpeditionWins"});
    EXPECT_EQ(Tiles(), "ClanExpeditionBigWin ClanExpeditionSpins ClanExpeditionWins");
    Tell({"clanquest all"});
    Play("expect nextQuestTimerText Next quest in 2 days \n expect prizeCaption QUEST COMPLETE!");

    const std::int64_t end = Quest().ExpiryDate().UnixMilliseconds();
    backend.Core().Clock().Set(end - 8000);
    // His own quest has ended, too. These two fetches bring him the next one, so that afterwards only the clan's tab has a reason to fetch
    // a quest.
    Tell({}), Tell({});
    StepSeconds(11);
    Play(Format("expect nextQuestTimerText {0}", Localized("ClansNextEventsStartsSoon")));
    Play("wait 7s \n expect questTitleText The Siege \n expect prizeCaption FINISH ALL TO WIN");
    EXPECT_EQ(Tiles(), "ClanSiegeBet ClanSiegeNiceWin ClanSiegeCoins");
    EXPECT_FALSE(IsShown("nextQuestTimerText"));
}

TEST_F(ClanQuestsTest, ATasksPointsAreThoseOfAllWhoHavePlayedForIt) {
    Play("enter ScorchPepper \n wait idle \n backend next bigWin \n tap spinButton \n wait 1s \n wait idle \n leave");
    Tell({"clanquest ClanExpeditionBigWin 4"});
    EXPECT_EQ(ClansManager::CurrentClanTO()->GetMemberById(Stats()->PlayerId())->Contribution, 120 / 5);
}

TEST_F(ClanQuestsTest, WhoOpensItsTabSeesWhatHisMatesHavePlayedWhileHeWasInTheLobby) {
    Stats()->OnOneTimePopupDisplayed(GameSettings<ClansSettings>().ClansFUEKey());
    Press("clansButton");
    Play("wait for eventsTabButton \n wait 500ms \n backend clanquest ClanExpeditionSpins 40 \n tap eventsTabButton \n wait 500ms");
    EXPECT_EQ(Quest().QuestItemsTOs[0]->Progress, 40);
}

TEST_F(ClanQuestsTest, AHighRollersClanGetsLargerQuests) {
    Tell({"usualbet 60000", "clock +48h"}), Tell({});
    EXPECT_EQ(Quest().QuestId, "ClanSiegeFrom40000");
}

TEST_F(ClanQuestsTest, AHighRollerWhoPlaysNoMoreLeavesTheOthersQuestsOfTheirSize) {
    backend.AddPlayer("mate", 1);
    for (const char* command : {"clan join", "usualbet 60000"}) backend.Core().Command(command, "mate");
    Tell({"clock +48h"}), Tell({});
    EXPECT_EQ(Quest().QuestId, "ClanSiegeFrom40000");
    Tell({"clock +10d"}), Tell({});
    EXPECT_EQ(Quest().QuestId, "ClanExpedition");
}

TEST_F(ClanQuestsTest, BotsPlayOnWhileHeIsAwayAndTheNextQuestFollows) {
    Tell({"clan live", "clock +1h"});
    const std::int64_t spins = Quest().QuestItemsTOs[0]->Progress;
    EXPECT_GT(spins, 0);
    EXPECT_LT(spins, 100);

    backend.Command("clanquest ClanExpeditionSpins 400");
    Tell({"clock +47h"}), Tell({});
    EXPECT_EQ(Quest().QuestId, "ClanSiege");
    EXPECT_THAT(ClanMail(), testing::HasSubstr("ClanExpeditionSpins"));
}

}
}
