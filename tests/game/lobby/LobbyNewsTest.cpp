#include "engine/platform/Preferences.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct LobbyNewsTest : LobbyScreenTest {
    int Fetches() const { return backend.CountRequests("fetchPlayer/"); }
    // Scrolls to the tile, and returns whether it can be tapped.
    static bool IsOpen(const std::string& tile) {
        const auto strip = Home()->GamesListView()->OwnerSceneObject().GetInChildren<ScrollView>();
        strip->SetContentPosition({0, 0}), StepSeconds(1);
        for (int i = 0; i < 60 && !IsShown(tile); ++i, Step(3)) strip->SetContentPosition(strip->ContentPosition() - Vec2{200, 0});
        return ScriptPlayer::FindShown(tile)->GetInChildren<Button>()->Interactable();
    }
    // Returns from a machine. A popup with news is due, but waits until he has seen the lobby for a moment.
    void ComeBackToNews() {
        Start();
        backend.Command("set PlayerStatsTO.IsProfileSet 1");
        Restart();
        Preferences::Remove(LobbyPopupQueue::ShowAllKey);
        Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait idle");
        WallClock::Advance(TimeSpan::FromHours(1));
        backend.Command("news a");
        Play("tap homeButton");
        const auto modules = GameEngine::GetService<CorvaneGameModulesManger>();
        ASSERT_TRUE(StepUntil([&] { return HasStarted() && modules->IsInLobby() && CanTap("profileButton"); }));
    }
};

TEST_F(LobbyNewsTest, WhoStaysSeesTheNextSeasonOnItsTileAndInItsWindow) {
    for (const char* feature : {"journey on", "puzzle on", "tournament on"}) backend.Command(feature);
    Start();
    SetLevel(30);
    Restart();
    Stats()->OnOneTimePopupDisplayed("PuzzleIntro");
    ASSERT_TRUE(IsOpen("JourneyTile") && IsOpen("PuzzleTile"));
    Home()->OpenPuzzleView();
    Play("wait for PuzzleView/closeButton \n wait 1s");
    backend.ForgetRequests();
    StepSeconds(90);
    EXPECT_EQ(Fetches(), 0) << "nothing has ended";

    WallClock::Advance(TimeSpan::FromDays(8));
    StepSeconds(15);
    EXPECT_EQ(Fetches(), 1);
    EXPECT_NE(ScriptPlayer::FindShown("PuzzleView/countdown")->GetInChildren<Label>()->Text(), Localized("Ended"));
    Press("PuzzleView/closeButton");
    EXPECT_TRUE(IsOpen("JourneyTile"));
    EXPECT_TRUE(IsOpen("PuzzleTile"));
    EXPECT_TRUE(ITournaments::Running(TournamentDataSource::Regular)) << "the bar tells of the hour's cup";
}

TEST_F(LobbyNewsTest, TheStripTakesNewsButNotWhileHeChoosesABet) {
    const std::int64_t end = DateTime::UtcNow().AddMinutes(10).UnixMilliseconds() / 1000;
    Start();
    backend.Command("tile ScorchPepper " + JsonValue::Object({{"ExpireAt", end}}).ToText());
    Restart();
    ASSERT_TRUE(IsShown("RetiringHeader"));
    Press("SavannaHuntTile");
    Play("wait for betButton0");
    WallClock::Advance(TimeSpan::FromMinutes(11));
    backend.Command("tile ScorchPepper {}");
    StepSeconds(15);
    EXPECT_TRUE(IsShown("betButton0"));
    Press("closeButton"), StepSeconds(1);
    EXPECT_TRUE(IsShown("ScorchPepperTile") && !IsShown("RetiringHeader"));
}

TEST_F(LobbyNewsTest, WhatHeOpensWhileHeLooksAroundKeepsTheNewsWaiting) {
    const std::pair<const char*, const char*> ways[] = {{"profileButton/icon", "ProfilePopup_v2/closeButton"},
                                                        {"avatarButton", "ProfilePopup_v2/closeButton"},
                                                        {"inboxButton", "InboxView/closeButton"}};
    for (const auto& [button, wayBack] : ways) {
        SCOPED_TRACE(button);
        ComeBackToNews();
        Tap(button);
        StepSeconds(5);
        EXPECT_FALSE(IsShown("NewGamesModal"));
        Press(wayBack);
        EXPECT_TRUE(StepUntil([] { return IsShown("NewGamesModal"); }, 5));
        Kill();
    }
}

}
}
