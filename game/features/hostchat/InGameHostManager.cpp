/*
 * Fits the support chat into the game. At start-up the service is registered if the platform's
 * setting allows it, and it logs in at once or after a later state update brings the credentials.
 * `ShowSupport` turns the screen if needed and opens the chat, whose callbacks stop the game's
 * time and announce unread messages. `OnHidden` undoes all that opening did, and so has to run
 * however the chat ends.
 */
#include "game/features/hostchat/InGameHostManager.h"

#include "engine/core/Clock.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/screens/UIEvents.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/hostchat/HostChatState.h"
#include "game/features/hostchat/StandInSupportChat.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// How long the screen gets to turn before the chat opens. This is game time, which still runs
// then, as only `onShown` stops it.
constexpr double TurningSeconds = 1;

const StartUpStep startUp(StartUp::HostChat, [] {
    // Where the chat is disabled, the service isn't registered at all.
    if (InGameHostManager::IsEnabled())
        GameEngine::RegisterService<IInGameHostManager>(Create<InGameHostManager>(Create<StandInSupportChat>()));
});
const ApplicationHooks<IInGameHostManager> hooks({.shutDown = [](IInGameHostManager& host) { host.Destroy(); }});

// Reads the records anew at each call, because the credentials may arrive after start-up.
ISupportChat::Login PlayersLogin() {
    const HostChatSlice& slice = GameEngine::GetStateController<HostChatState>()->Records();
    return {slice.IntercomAccountId, GameEngine::IsAndroid() ? slice.IntercomAndroidKey : slice.IntercomIOSKey, CorvaneEngine::PlayerId(),
            slice.IntercomHash};
}

void AnnounceUnreadCount() { GameEngine::DispatchEvent(IInGameHostManager::UnreadMessageUpdated); }

}

bool InGameHostManager::IsEnabled() {
    // On iOS only the iOS setting counts. A platform that is neither iOS nor Android gets false.
    return GameEngine::IsIOS() ? GameSettings().EnableIntercomIOS() : GameEngine::IsAndroid() && GameSettings().EnableIntercomAndroid();
}

bool InGameHostManager::HasValidUserData() const {
    const ISupportChat::Login login = PlayersLogin();
    return !login.accountId.empty() && !login.key.empty() && !login.userId.empty() && !login.userHash.empty();
}

void InGameHostManager::OnCreated() {
    if (HasValidUserData()) Init();
    else GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &InGameHostManager::OnStateUpdate});
    // Time stops when the chat reports that it is visible, not when it is requested, so a chat
    // that fails to open doesn't freeze the game.
    chat->SetCallbacks({.onShown = {this, [] { Clock::SetTimeScale(0); }},
                        .onHidden = {this, &InGameHostManager::OnHidden},
                        .onUnreadCountChanged = {this, [] { AnnounceUnreadCount(); }}});
}

// Stays registered after the login, so it runs at later updates too. The check of `IsInitialized`
// in `Init` makes those calls do nothing.
void InGameHostManager::OnStateUpdate() {
    const ISupportChat::Login login = PlayersLogin();
    if (!login.userId.empty() && !login.accountId.empty() && !login.userHash.empty()) Init();
}

void InGameHostManager::Init() {
    if (chat->IsInitialized()) return;
    const ISupportChat::Login login = PlayersLogin();
    if (login.userId.empty() || login.userHash.empty())
        return GameEngine::LogEntry("Cannot initialize the host chat without a player id [{0}], a hash and an account id [{1}]",
                                    login.userId, login.accountId);
    chat->Initialize(login);
    // On Android, the chat doesn't always call `onUnreadCountChanged`, so ask for the number in every frame.
    if (GameEngine::IsAndroid()) GameEngine::AddOnLateUpdateListener({this, &InGameHostManager::PollUnreadCount});
}

void InGameHostManager::PollUnreadCount(float) {
    // Stores the new count and compares the old one with it. For the counts 0, 2, 2 in successive
    // frames, the event is sent once, at the first 2.
    if (const int count = UnreadMessageCount(); std::exchange(lastUnreadMessageCount, count) != count) AnnounceUnreadCount();
}

void InGameHostManager::ShowSupport(Delegate<void()> onClose) {
    closeAction = std::move(onClose);
    Start(Opening());
}

Routine InGameHostManager::Opening() {
    // Remembered so that `OnHidden` turns the screen back only if it was turned here.
    hasTurnedScreen = !GameEngine::IsPortrait();
    if (hasTurnedScreen) {
        GameEngine::ChangeOrientation(GameEngine::GameOrientation::Vertical);
        // Held beyond this routine: `OnHidden` releases it, also when the chat couldn't be shown.
        spinner = GameEngine::UIManager()->HoldBlockerSpinner("");
        co_await EndOfFrame{};
        co_await Seconds{TurningSeconds};
    }
    GameEngine::AddEventListener(GameEngineEvent::OnApplicationPauseChange, {this, &InGameHostManager::OnPauseChange});
    chat->OpenConversation();
}

// Lets the game's time, which stands still while the chat is open, run again when the player switches to another app. The chat closes at
// his return, perhaps without calling `onHidden`.
void InGameHostManager::OnPauseChange(const GameEngineEvent& event) {
    if (event.IsPaused) Clock::SetTimeScale(1);
    else OnHidden();
}

// Can run twice for one closing, from the chat's callback and from `OnPauseChange`. The exchanges
// keep the second run from turning the screen or calling the same action again.
void InGameHostManager::OnHidden() {
    GameEngine::RemoveEventListener(GameEngineEvent::OnApplicationPauseChange, {this, &InGameHostManager::OnPauseChange});
    Clock::SetTimeScale(1);
    spinner = nullptr;
    if (std::exchange(hasTurnedScreen, false)) GameEngine::ChangeOrientation(GameEngine::GameOrientation::Horizontal);
    GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
    // The member is cleared before the action runs, so an action that calls `ShowSupport` can
    // store a new one without losing it.
    std::exchange(closeAction, {})();
}

// The game's time stands still while the chat is open, so this lets it run again.
void InGameHostManager::Destroy() {
    // Comes first, so that the chat can't stop the time again through `onShown` after the next
    // line.
    chat->SetCallbacks({});
    Clock::SetTimeScale(1);
}

}
