#pragma once
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/BaseNotificationView.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {

// The real game, not yet started, with functions for what a player sees and does in its lobby.
class LobbyScreenTest : public UnstartedGameTest {
public:
    static Ref<PlayerHomeView> Home() { return PlayerHomeController::CurrentHomeView(); }

    static std::int64_t Coins() { return Stats()->RegularCurrency(); }
    // The coins in the top bar, which counts won coins only when they have landed.
    static std::int64_t ShownCoins() { return PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(); }
    // Restarts a game that has ended before the player saw coins that he had won. Returns how many coins the counter in the top bar then
    // counts up.
    static std::int64_t CountedUpAtNextStartOf(UnstartedGameTest& game) {
        game.Restart();
        const std::int64_t first = ShownCoins();
        StepSeconds(3);
        EXPECT_EQ(ShownCoins(), Coins());
        return Coins() - first;
    }
    static bool AreCoinsFlying() { return GameEngine::GetService<DooberManager>()->HasDoobers(); }

    // The title of the open popup; empty if there is none.
    static std::string PopupTitle() {
        StepSeconds(0.6);
        const Ref<SceneObject> title = ScriptPlayer::FindShown("window/title");
        return title && !title->GetInParent<NotificationView>() ? title->Get<Label>()->Text() : "";
    }
    static std::string Localized(std::string_view key) { return AsWritten(GameEngine::GetLocalizedString(key)); }
    static void Press(std::string_view path, Here here = Here::current()) {
        Play(Format("wait for {0} \n wait 500ms \n tap {0}", path), here);
    }

    // The name of the control that hears a tap on the middle of this object.
    static std::string HearerOf(std::string_view path) {
        const Ref<SceneObject> control = Pointer::ControlAt(Camera::ScreenCenterOf(*ScriptPlayer::FindShown(path)));
        return control ? control->Name() : "";
    }

    // Whether the lobby shows its games, and nothing covers them.
    static testing::AssertionResult IsUsable() {
        if (const std::string title = PopupTitle(); !title.empty()) return testing::AssertionFailure() << "a popup shows: " << title;
        if (GameEngine::UIManager()->HasBlockerSpinner()) return testing::AssertionFailure() << "the spinner turns";
        if (!Home()->GamesListView()->IsVisible()) return testing::AssertionFailure() << "the games are hidden";
        if (!CanTap("settingsButton")) return testing::AssertionFailure() << "the screen is covered";
        return testing::AssertionSuccess();
    }

    void LeaveAGameUnfinished() {
        Play("enter SavannaHunt \n wait idle \n backend next freeGames \n tap spinButton \n wait 1s");
        Kill();
    }
};

}
