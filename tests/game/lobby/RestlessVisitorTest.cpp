#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/controls/Button.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A player who presses whatever the lobby offers, at any moment, on a connection that is now quick and now slow. Nothing may log an
// error or stay in his way. CORVANE_FUZZ_SEED gives another player.
class RestlessVisitorTest : public LobbyScreenTest {
protected:
    void Fidget() {
        if (whim.Chance(0.1)) backend.Command(Format("delay {0}", whim.Pick(List<int>{0, 0, 300, 2500})));
        if (whim.Chance(0.15) && !Home()->IsSuspended() && CanTap("gamesListView/scrollView"))
            Do(Format("fling gamesListView/scrollView {0} 0", whim.Pick(List<int>{-900, -400, 900})));

        List<Ref<Selectable>> controls = Controls();
        whim.Shuffle(controls);
        // Among so much else he would seldom find the room, or a machine.
        if (whim.Chance(0.3) && CanTap("HighRollerTile")) Do("tap HighRollerTile");
        else if (whim.Chance(0.1) && CanTap("SharedTileFrame/selectButton")) Do("tap SharedTileFrame/selectButton");
        else if (whim.Chance(0.5) && CanTap("betButton0")) Do("tap betButton0");
        else if (whim.Chance(backend.CountRequests("spinV2") > 0 ? 0.4 : 1) && CanTap("spinButton") && CanTap("homeButton"))
            Do("backend next lose \n tap spinButton");
        else if (whim.Chance(0.5) && CanTap("homeButton")) Do("tap homeButton");
        else controls.Any([&](const Ref<Selectable>& control) { return TryPress(*control); });
        Step(whim.Index(whim.Chance(0.3) ? 90 : 8));
    }

    // Backs out of whatever is open, until he stands before the games of the main room.
    void CalmDown() {
        backend.Command("delay 0");
        const auto isWayOut = [](const std::string& name) {
            return List<std::string>{"closeButton",      "backButton",    "homeButton", "secondaryButton", "createButton",
                                     "payButton",        "confirmButton", "spinButton", "collectButton",   "continueButton",
                                     "fullScreenButton", "tapButton",     "nextButton"}
                .Contains(name);
        };
        const auto backOut = [&](const Ref<Selectable>& control) {
            return isWayOut(control->OwnerSceneObject().Name()) && TryPress(*control);
        };
        const auto isBack = [] {
            return !Home()->IsSuspended() && Home()->GamesListView()->IsVisible() && !ScriptPlayer::FindShown("MainStoreView") &&
                   !ScriptPlayer::FindShown("PiggyBankView");
        };
        for (int step = 0; step < 20; ++step)
            if (StepSeconds(3); !Controls().Any(backOut) && isBack()) break;
    }

    void TearDown() override {
        if (HasFailure() || !Errors().IsEmpty()) std::cout << "He did, by frame:\n" << story;
        LobbyScreenTest::TearDown();
    }

    Random whim{std::getenv("CORVANE_FUZZ_SEED") ? std::strtoull(std::getenv("CORVANE_FUZZ_SEED"), nullptr, 10) : 1};

private:
    static List<Ref<Selectable>> Controls() { return Scene::Root().GetAllInChildren<Selectable>(); }

    void Do(const std::string& step) {
        story += Format("{0}: {1}\n", Clock::Frame(), step);
        Play(step);
    }

    // What happens at a machine has its own restless player.
    bool TryPress(const Selectable& control) {
        const SceneObject& object = control.OwnerSceneObject();
        const std::string path = object.Path();
        const bool isOfMachine = !Text::Contains(path, "TopBar") && !Text::Contains(path, "Popup") && !Text::Contains(path, "Store") &&
                                 !Text::Contains(path, "Purchase") && !Text::Contains(path, "EmailSubscription") &&
                                 !Text::Contains(path, "StandInChat");
        if (path.starts_with("StandInPurchaseDialog") && object.Name() != "payButton") return false; // the others log an error
        if (Home()->IsSuspended() && isOfMachine) return false;
        if (!control.CanBeUsed() || !ScriptPlayer::CanTap(object)) return false;
        story += Format("{0}: {1}\n", Clock::Frame(), path);
        Tap(object);
        return true;
    }

    std::string story;
};

TEST_F(RestlessVisitorTest, FindsNothingLeftInHisWay) {
    backend.Command("news fresh");
    Start();
    Preferences::Remove(LobbyPopupQueue::ShowAllKey); // from here on news let him look around first
    SetLevel(30);
    GiveCoins(50'000'000);
    for (int visit = 0; visit < 4; ++visit) {
        GameEngine::SetIsSdPerformance(visit % 2 == 1); // where the bars make way for a launcher
        for (int press = 0; press < 70; ++press) Fidget();
        CalmDown();
        ASSERT_FALSE(Home()->IsSuspended());
        ASSERT_TRUE(IsUsable());
        ASSERT_TRUE(CorvaneEngine::IsStandard());
        ASSERT_FALSE(Home()->Rooms().AreCurtainsMoving());
        ASSERT_FALSE(ScriptPlayer::FindShown("launcherLoadingIndicator"));
        ASSERT_TRUE(CanTap("profileButton"));
        Press("FavoritesTab"); // also closes a tooltip, which may cover the next tab
        Press("AllTab");
        ASSERT_TRUE(IsInSync());
    }
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());
    EXPECT_GT(backend.CountRequests("spinV2"), 0);
}

}
}
