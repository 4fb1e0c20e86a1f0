#include "game/features/clans/ClansManager.h"
#include "tests/game/features/quests/QuestsTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A member of a clan, in the first minutes of the quest ClanExpedition.
struct ClanQuestsTest : QuestingTest {
    static const QuestTO& Quest() { return *Quests().ActiveClanQuest()->QuestTo(); }
    static std::string ClanMail() { return Text::Trim(Mail(InboxMessageCategoryEnum::Clan)); }

    void SetUp() override {
        constexpr std::int64_t TurnMs = 6 * 24 * 3'600'000;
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
