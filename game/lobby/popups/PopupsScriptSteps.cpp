// Lets a scripted session answer the popups that come by themselves in the lobby (scripts/first-week.play).
#include "engine/core/Clock.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Preferences.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/controls/Selectable.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/store/StoreContract.h"
#include "game/firstuse/FUEPopupView.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"

#include <cstdio>

namespace Com::Velquor::Corvane {

namespace {

// The names of buttons that end a popup. The script presses the first one that it finds, so those that lead elsewhere are last.
constexpr const char* WaysOn[] = {"claimButton", "fullScreenButton", "nextButton",    "revealButton",  "agreeButton",
                                  "closeButton", "continueButton",   "collectButton", "primaryButton", "letsGoButton"};

// The lobby counts as free if no popup has come for this number of seconds.
constexpr double Quiet = 3;

double Now() { return double(Clock::Frame()) * Clock::FrameSeconds; }

bool CanUse(const SceneObject& button) { return button.Get<Selectable>()->CanBeUsed() && ScriptPlayer::CanTap(button); }

Ref<SceneObject> WayOn() {
    for (const char* name : WaysOn)
        if (const Ref<SceneObject> button = ScriptPlayer::FindShown(name); button && CanUse(*button)) return button;
    return {};
}

// The window or popup that a button belongs to.
std::string OwnerOf(const SceneObject& button) {
    for (Ref<SceneObject> at = button.Parent(); at; at = at->Parent())
        // The result becomes part of a picture's file name. So only the last part is taken if the name is a path, as that of a message box.
        if (at->Get<BaseViewComponent>()) return at->Name().substr(at->Name().rfind('/') + 1);
    return button.Name();
}

bool IsFree() {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    return lobby && !lobby->IsSuspended() && lobby->GamesListView()->IsVisible() && ScriptPlayer::CanTap("gamesListView/scrollView") &&
           !GameEngine::UIManager()->HasBlockerSpinner();
}

// Lets all popups come as they do for a real player. Usually a script sees the lobby of an experienced player, with few of them.
void LetAllCome() {
    if (!Preferences::GetBool(LobbyPopupQueue::ShowAllKey).value_or(false)) return;
    for (const char* key :
         {LobbyPopupQueue::ShowAllKey, IHoliday::CalendarOnRequestOnlyKey, IStore::MoreRewardsPopupKey, FUEPopupView::IsSeasonedKey})
        Preferences::Remove(key);
}

// "greet day2": takes a picture of each popup that comes and answers it, until the lobby stays free. Prints what came, and how long the
// player could do nothing before each.
void Greet(ScriptPlayer& player, std::string_view name) {
    LetAllCome();
    player.WaitUntil([] { return ScriptCondition::Holds("lobby"); }, "the lobby");
    std::printf("%s\n", std::string(name).c_str());
    int count = 0;
    double waited = 0, lastTap = Now(), freeSince = -1;
    const auto endWait = [&] {
        const double wait = Now() - lastTap;
        waited += wait;
        return wait;
    };
    for (; freeSince < 0 || Now() - freeSince < Quiet; player.Frames()) {
        if (Now() - lastTap > ScriptPlayer::DefaultPatience) throw ScriptFailure("the lobby does not become free");
        const Ref<SceneObject> button = WayOn();
        if (!button) {
            if (!IsFree()) freeSince = -1;
            else if (freeSince < 0) freeSince = Now();
            continue;
        }
        const std::string owner = OwnerOf(*button);
        std::printf("  %4.1f s  %s\n", endWait(), owner.c_str());
        player.Wait(1); // until the popup has opened
        ScriptCommand::Find("picture")(player, Format("{0}-{1}-{2}", name, ++count, owner));
        if (button) player.Tap(*button);
        lastTap = Now();
        freeSince = -1;
        player.Wait(0.5);
    }
    std::printf("  %4.1f s  the games; %.1f s in all\n", freeSince - lastTap, waited + freeSince - lastTap);
    std::fflush(stdout);
    ScriptCommand::Find("picture")(player, Format("{0}-games", name));
}

// "sleep 1d" or "sleep 8h": ends the game, and starts it again that much later.
void Sleep(ScriptPlayer& player, std::string_view length) {
    const auto count = Parse::Int(length.substr(0, length.size() - std::min<std::size_t>(length.size(), 1)));
    if (!count || !(length.ends_with('d') || length.ends_with('h'))) throw ScriptFailure("a time such as 1d or 8h is expected");
    WallClock::Advance(length.ends_with('d') ? TimeSpan::FromDays(*count) : TimeSpan::FromHours(*count));
    GameEngine::Reload();
    player.Wait(1);
    player.WaitUntil([] { return ScriptCondition::Holds("lobby"); }, "the lobby");
}

const ScriptCommand greet("greet", Greet);
const ScriptCommand sleep("sleep", Sleep);

}

}
