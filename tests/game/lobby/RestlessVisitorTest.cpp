#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Taps.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/Weather.h"

namespace Com::Velquor::Corvane {
namespace {

// A random player, who presses whatever the lobby offers, also on a bad connection. No error may be logged, and nothing may block his way.
class RestlessVisitorTest : public LobbyScreenTest {
protected:
    void Fidget() {
        if (whim.Chance(0.02)) weather.Pause(TimeSpan::FromSeconds(whim.Pick(List<int>{1, 20, 900})));
        if (whim.Chance(0.03)) weather.LetHappen("clan share");
        if (whim.Chance(0.15) && !Home()->IsSuspended() && CanTap("gamesListView/scrollView"))
            Do(Format("fling gamesListView/scrollView {0} 0", whim.Pick(List<int>{-900, -400, 900})));

        List<Ref<Selectable>> controls = Controls();
        whim.Shuffle(controls);
        // By chance alone he would seldom find the high rollers' room or a machine.
        if (whim.Chance(0.3) && CanTap("HighRollerTile")) Do("tap HighRollerTile");
        else if (whim.Chance(0.1) && CanTap("SharedTileFrame/selectButton")) Do("tap SharedTileFrame/selectButton");
        else if (whim.Chance(0.5) && CanTap("betButton0")) Do("tap betButton0");
        else if (whim.Chance(backend.CountRequests("spinV2") > 0 ? 0.4 : 1) && CanTap("spinButton") && CanTap("homeButton"))
            Do("backend next lose \n tap spinButton");
        else if (whim.Chance(0.5) && CanTap("homeButton")) Do("tap homeButton");
        else controls.Any([&](const Ref<Selectable>& control) { return TryPress(*control); });
        weather.Rest(whim.Index(whim.Chance(0.3) ? 90 : 8));
    }

    // Closes whatever is open, until the games of the main lobby are shown.
    void CalmDown() {
        weather.SetFair(true);
        const auto isWayOut = [](const std::string& name) {
            return List<std::string>{"closeButton",      "backButton",    "homeButton",  "secondaryButton",  "createButton",
                                     "payButton",        "confirmButton", "spinButton",  "collectButton",    "continueButton",
                                     "fullScreenButton", "tapButton",     "nextButton",  "clanRejectButton", "primaryButton",
                                     "proceedButton",    "swatch0",       "revealButton"}
                .Contains(name);
        };
        const auto backOut = [&](const Ref<Selectable>& control) {
            return isWayOut(control->OwnerSceneObject().Name()) && TryPress(*control);
        };
        const auto isBack = [] {
            return !Home()->IsSuspended() && CorvaneEngine::IsStandard() && !ScriptPlayer::FindShown("MainStoreView") &&
                   // A chest may still be opening, and cover the profile button.
                   !ScriptPlayer::FindShown("PiggyBankView") && IsUsable() && CanTap("profileButton");
        };
        for (int step = 0; step < 40; ++step) {
            StepSeconds(3);
            // This popup asks whether he gives up a game that he hasn't finished. Its other button would lead back to that game.
            if (PopupTitle() == Localized("ResumeGiveUpTitle")) Press("primaryButton");
            else if (!Controls().Any(backOut) && isBack()) break;
        }
    }

    void TearDown() override {
        weather.JudgeErrors(*this);
        if (HasFailure()) weather.TellStory();
        LobbyScreenTest::TearDown();
    }

    Weather weather{backend, Weather::Seed()};
    Random whim{Weather::Seed()};

private:
    static List<Ref<Selectable>> Controls() { return Scene::Root().GetAllInChildren<Selectable>(); }

    void Do(const std::string& step) {
        weather.Note(step);
        Play(step);
    }

    // Taps this control, unless it belongs to a machine: RestlessPlayerTest covers those.
    bool TryPress(const Selectable& control) {
        const SceneObject& object = control.OwnerSceneObject();
        const std::string path = object.Path();
        const bool isOfMachine = Text::Contains(path, "Scene/") && !Text::Contains(path, "TopBar");
        // He never refuses anything in a stand-in dialog, such as a payment, as this would be logged as an error.
        const bool isRefusal =
            path.starts_with("StandIn") && List<std::string>{"cancelButton", "failButton", "pendingButton"}.Contains(object.Name());
        if (isOfMachine || isRefusal) return false;
        if (!control.CanBeUsed() || !ScriptPlayer::CanTap(object)) return false;
        weather.Note(path);
        const bool isWeighty = bool(object.Get<WeightyTap>()), wasAsked = IsShown("StandInPurchaseDialog");
        weather.Tap(object);
        EXPECT_TRUE(isWeighty || wasAsked || !IsShown("StandInPurchaseDialog")) << path << " asks for money, and lacks a WeightyTap";
        return true;
    }
};

TEST_F(RestlessVisitorTest, FindsNothingLeftInHisWay) {
    for (const char* news : {"news fresh", "chests on", "pass on", "journey on", "puzzle on", "quest on"}) backend.Command(news);
    Start();
    Preferences::Remove(LobbyPopupQueue::ShowAllKey); // from here on, popups wait until he has seen the lobby
    SetLevel(30);
    GiveCoins(50'000'000);
    for (const char* mates : {"clan join", "clan live"}) weather.LetHappen(mates);
    for (int visit = 0; visit < 4; ++visit) {
        GameEngine::SetIsSdPerformance(visit % 2 == 1); // every other visit on a weak phone, whose lobby hides its bars at times
        // By chance he may not have found a machine yet.
        if (visit == 3 && backend.CountRequests("spinV2") == 0) Play("enter ScorchPepper");
        weather.SetFair(false);
        for (int press = 0; press < 70; ++press) Fidget();
        CalmDown();
        ASSERT_FALSE(Home()->IsSuspended());
        ASSERT_TRUE(IsUsable());
        ASSERT_TRUE(CorvaneEngine::IsStandard());
        ASSERT_FALSE(Home()->Rooms().AreCurtainsMoving());
        ASSERT_FALSE(ScriptPlayer::FindShown("launcherLoadingIndicator"));
        ASSERT_TRUE(CanTap("profileButton"));
        for (const char* button : {"settingsButton", "vipButton", IsShown("giftButton") ? "giftButton" : "storeButton"})
            ASSERT_TRUE(IsOn(button)) << button << " was not given back";
        Press("FavoritesTab"); // also closes a tooltip, which may cover the next tab
        Press("AllTab");
        ASSERT_TRUE(IsInSync());
    }
    StepSeconds(1); // until the coins that he has collected last are on the counter
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());
    EXPECT_GT(backend.CountRequests("spinV2"), 0);
}

}
}
