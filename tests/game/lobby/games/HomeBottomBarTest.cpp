#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/features/chainsales/ChainSalesContract.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/dailyrewards/DailyRewardsContract.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/inbox/InboxContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "tests/game/lobby/games/GamesTest.h"

namespace Com::Velquor::Corvane {

namespace {

// Stands in for all features with a button in the bottom bar.
struct BarFeatures : Object, IDailyRewards, IInbox, IChainSales, IHoliday {
    bool IsAnyReadyToCollect() const override { return ServerTime::UtcNow() >= holiday.End; }
    TimeSpan TimeUntilNextReward() const override { return holiday.End - ServerTime::UtcNow(); }
    bool IsAtCapacity(Shelf shelf) const override { return shelf == Shelf::BingoRewards; }
    bool IsNearCapacity(Shelf shelf) const override { return shelf != Shelf::ClanRewards; }
    int MessageCount() const override { return 0; }
    void SetInboxTO(Ptr<InboxTO>) override {}
    void SetCurrentInboxType(InboxMessageCategoryEnum) override {}
    std::optional<DateTime> EndTime() const override { return IsAnyReadyToCollect() ? std::nullopt : std::optional(holiday.End); }
    const Event* ActiveEvent() const override { return &holiday; }
    void RefreshAll() override {}
    void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) override { onComplete(); }
    Ptr<IStorageItem> TakeFloatingText() override { return nullptr; }
    void Destroy() override {}

    Event holiday{"Lobby", "", ServerTime::UtcNow() + TimeSpan::FromSeconds(3)};
};

class HomeBottomBarTest : public GamesTest {
public:
    // Makes the lobby's bottom bar anew. A bar finds out only once, when it is filled, which features are on.
    static void RebuildBar() {
        const Ref<SceneObject> container = Home()->BottomBar()->OwnerSceneObject().Parent();
        Home()->BottomBar()->Suspend();
        for (SceneObject* bar : container->Children()) bar->SetActive(false);
        Template::Load("LobbyBottomBar")->Instantiate<HomeBottomBarView>(container)->Populate(Home());
        Step(2);
    }
};

TEST_F(HomeBottomBarTest, AButtonOpensItsFeaturesWindowAndWhatDoesNotRunHasNone) {
    SetSetting("AllowTournament", false);
    static int entered;
    entered = 0;
    const LobbyWindow inbox("Inbox", {.enter = [] { ++entered; }});
    RebuildBar();
    EXPECT_FALSE(IsShown("chainSalesButton"));
    EXPECT_EQ(TextOf("LobbyBottomBarTournamentTimer/titleText"), Localized("TournamentUnavailable"));
    Tap("inboxButton");
    EXPECT_EQ(entered, 1);
}

TEST_F(HomeBottomBarTest, CountdownsEndWithWhatTheyCountTo) {
    SetSetting("HolidayEventBottomBarButtonEnabled", true);
    Impersonate<BarFeatures, IDailyRewards, IChainSales, IHoliday, IInbox>();
    RebuildBar();
    EXPECT_EQ(TextOf("inboxLimitTooltip/message"), Localized("InboxGiftLimitWarning"));

    const auto shown = [] {
        return List<const char*>{"timerTransform", "readyTransform", "chainSalesButton", "holidayEventButton"}.Select(IsShown);
    };
    EXPECT_EQ(shown(), (List{true, false, true, true}));
    StepSeconds(3);
    EXPECT_EQ(shown(), (List{false, true, false, false}));
}

TEST_F(HomeBottomBarTest, AClanWelcomesItsMemberOnceAndItsCountHidesTheChatBadge) {
    SetSetting("AllowClans", true);
    const auto clans = ScriptedClans::Register();
    const auto join = [&](const char* clanId) {
        clans->id = clanId;
        RebuildBar();
        const bool isWelcomed = IsShown("clansToolTip");
        ScriptPlayer::FindShown("LobbyBottomBar")->Get<HomeBottomBarView>()->Destroy();
        Step();
        return isWelcomed;
    };
    Home()->BottomBar()->Suspend();
    EXPECT_TRUE(join("7"));
    EXPECT_FALSE(join("7"));
    EXPECT_FALSE(join(""));
    EXPECT_TRUE(join("7"));

    RebuildBar();
    EXPECT_TRUE(IsShown("clansChatNotificationContainer"));
    StepSeconds(0.5);
    EXPECT_FALSE(ScriptPlayer::FindShown("clansChatNotificationContainer")->Get<Animator>()->GetBool("Pop")) << "the next message pops too";
    clans->news = 1200;
    GameEngine::DispatchEvent(ClansChatEvents::OnNewChatMessage);
    EXPECT_EQ(TextOf("clansNotificationContainer/label"), "1,200");
    EXPECT_FALSE(IsShown("clansChatNotificationContainer"));

    for (const char* clanId : {"8", ""}) {
        clans->id = clanId;
        GameEngine::DispatchEvent(BasePlayerStateEvent::OnClanToUpdate);
        EXPECT_EQ(IsShown("clansToolTip"), clans->id == "8") << "nobody is welcome where he was kicked";
    }
}

TEST_F(HomeBottomBarTest, AMembersCountdownWaitsForTheNextInvitational) {
    for (const char* setting : {"IsInvitationalEnabled", "EnableInvitationalLink", "InvitationalBottomBarButtonEnabled"})
        SetSetting(setting, true);
    const auto tournaments = ScriptedTournaments::Register();
    tournaments->active = ScriptedTournaments::Between("First", -10, 1);
    RebuildBar();
    const auto isCounting = [] { return Step(2), IsShown("invitationalTournamentTimer"); };
    EXPECT_TRUE(isCounting());
    StepSeconds(1.2);
    EXPECT_FALSE(isCounting());
    tournaments->active = ScriptedTournaments::Between("Second", 10, 20);
    GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnStateUpdate);
    EXPECT_TRUE(isCounting());
}

TEST_F(HomeBottomBarTest, TheTournamentLineTakesTurnsAndMovesOnToTheNextTournament) {
    SetSetting("AllowTournament", true);
    const LobbyWindow window("Tournaments", {.enter = [] {}});
    const auto tournaments = ScriptedTournaments::Register();
    tournaments->active = ScriptedTournaments::Between("First", -10, 5);
    tournaments->next = ScriptedTournaments::Between("Second", 12, 99);
    RebuildBar();

    const auto lineAfter = [](double seconds) {
        StepSeconds(seconds);
        const std::string status = TextOf("LobbyBottomBarTournamentTimer/statusText");
        return TextOf("LobbyBottomBarTournamentTimer/titleText") + ": " + (std::isdigit(status[0]) ? "time" : status);
    };
    EXPECT_EQ(lineAfter(1), "First: time");
    EXPECT_EQ(lineAfter(2), "First: Ends in");
    EXPECT_EQ(lineAfter(4), "Second: time");
    EXPECT_EQ(lineAfter(2), "Second: Starts in");
    EXPECT_TRUE(IsShown("endedTransform"));
    EXPECT_EQ(lineAfter(4), "Second: time");
    EXPECT_FALSE(IsShown("endedTransform"));
}

TEST_F(HomeBottomBarTest, TheTrophyTakesTurnsWithWhatCountsInTheTournament) {
    SetSetting("AllowTournament", true);
    const auto tournaments = ScriptedTournaments::Register();
    tournaments->active = ScriptedTournaments::Between("First", -10, 99);
    tournaments->active->ScoreTypeIcon = 1;
    tournaments->active->SourceIcons = {0, 2};
    RebuildBar();
    Home()->ToggleMainContent(false), StepSeconds(1), Home()->ContinueQueueOrShowContent();

    const auto next = [] {
        const List<const char*> marks{
            "trophy", "scoreTypeTransforms0", "scoreTypeTransforms1", "sourceTransforms0", "sourceTransforms1", "sourceTransforms2"};
        const std::string shown = Text::Join(marks.Where(IsShown).Select([](const char* mark) { return std::string(mark); }), " ");
        return StepSeconds(2), shown;
    };
    for (const char* mark : {"trophy", "scoreTypeTransforms1", "sourceTransforms0", "sourceTransforms2", "trophy"}) EXPECT_EQ(next(), mark);
}

}

}
