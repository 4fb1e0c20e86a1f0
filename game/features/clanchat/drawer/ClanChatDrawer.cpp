/*
 * Puts a sliding clan chat on the top bar of a machine's screen and keeps its handle, unread mark
 * and open state up to date. For a bar that qualifies, the asset is loaded first; then `AddDrawer`
 * creates the drawer and calls `Populate`, which wires the buttons, the events and the routine
 * that moves the handle. Whether the chat is open is stored in the animator's "IsExtended" flag,
 * which `ToggleClanChat` flips for both buttons and for `ToggleChatPanelIfApplicable`.
 */
#include "game/features/clanchat/drawer/ClanChatDrawer.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Taps.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/clanchat/ClanChatManager.h"
#include "game/features/clanchat/ClanChatSettings.h"
#include "game/features/clanchat/screen/ClansChatView.h"
#include "game/features/clans/ClansManager.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/WidgetPlace.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClanChatDrawer)

namespace {

constexpr const char* DrawerAssetId = "ClanChatDrawer";

// The test for a manager matters beyond this point: `RefreshChatNotification` uses the result of
// `Find` without checking it, so a drawer must not be created when there is none.
bool HasDrawer(const PlayerTopBarView& bar) {
    return bar.Options().isAtMachine && ClanChatManager::Find() && ClansManager::IsInClan() &&
           GameSettings<ClanChatSettings>().IsClanInGameChatEnabled();
}

// Adds the chat as the lowest child of the top bar, so that the bar's notifications, hints and popups cover it.
void AddDrawer(PlayerTopBarView& bar) {
    // Asked again, because the answer may have changed while the asset was loading, for instance
    // if the player has left his clan.
    if (!HasDrawer(bar)) return;
    const Ref<ClanChatDrawer> drawer = bar.Guests().Add<ClanChatDrawer>(DrawerAssetId, &bar.OwnerSceneObject());
    drawer->OwnerSceneObject().SetAsFirstSibling();
    drawer->Populate(&bar);
}

// The test before loading spares a bar without a chat the asset.
const GuestOf<PlayerTopBarView> drawer([](PlayerTopBarView& bar) {
    if (HasDrawer(bar)) GameEngine::AssetsManager()->LoadAssetsBatch({DrawerAssetId}, {&bar, [&bar] { AddDrawer(bar); }}, {}, true);
});

}

void ClanChatDrawer::Populate(Ref<PlayerTopBarView> topBar) {
    // Remembered so that `OnClanToUpdate` can tell news of this clan from a change of clan.
    clanId = ClansManager::CurrentClanId();
    chatButton->OnMouseDown().Add({this, &ClanChatDrawer::ToggleClanChat});
    chatCloseButton->SetOnClick({this, &ClanChatDrawer::ToggleClanChat});
    // Together with the input field switched off below, this is the same closed state that
    // `ToggleClanChat` leaves behind.
    ToggleChatBlockerVisibility(true);
    clansChatView->Populate(false, std::move(topBar));
    clansChatView->ToggleInputField(false);
    Listen();
    RefreshChatNotification();
    Start(KeepOffReels());
}

// Moves the button that opens the chat whenever it covers the reels, which may grow during a feature. Begins one frame later, when the
// machine is in its place and the screen has been turned.
Routine ClanChatDrawer::KeepOffReels() {
    co_await NextFrame{};
    SceneObject& handle = chatButton->OwnerSceneObject();
    // In portrait the drawer and the handle's parent get their own place and size first, since the
    // distances below are measured from the final layout.
    if (GameEngine::IsPortrait()) {
        OwnerSceneObject().SetAnchoredPosition(uprightPlace);
        handle.Parent()->SetSize(uprightSize);
    }
    const auto screen = OwnerSceneObject().GetInParent<BaseSlotsHomeView>();
    // Without a machine's screen there is nothing to keep clear of, so the handle stays where it
    // is.
    if (!screen) co_return;
    // `WayOffButtons` gives an offset, not a position: with the handle at y = 40 and an offset of
    // 25, the target is 65. Both are read anew at each call.
    const auto freeHeight = [&] { return handle.AnchoredPosition().y + WayOffButtons(handle, screen->OwnerSceneObject()); };
    handle.SetAnchoredPosition({handle.AnchoredPosition().x, freeHeight()});
    for (;;) {
        co_await Seconds{0.5};
        // An open chat is left alone. The move takes 0.2 seconds and the wait 0.5, so one move is
        // over before the next test.
        if (!IsExtended() && LiesOnReels(handle, screen->OwnerSceneObject())) Tween::MoveAnchoredY(&handle, freeHeight(), 0.2f);
    }
}

void ClanChatDrawer::Listen() {
    for (const char* news : ClansChatEvents::News) GameEngine::AddEventListener(news, {this, &ClanChatDrawer::RefreshChatNotification});
    for (const char* window : {PlayerHUDEvent::OnSettingsDisplayed, PlayerHUDEvent::OnSettingsClosed,
                               PlayerHUDEvent::OnOpponentProfileDisplayed, PlayerHUDEvent::OnOpponentProfileClosed})
        GameEngine::AddEventListener(window, {this, &ClanChatDrawer::OnHudWindow});
    GameEngine::AddEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &ClanChatDrawer::OnClanToUpdate});
}

bool ClanChatDrawer::IsExtended() const { return chatPanelAnimator->GetBool("IsExtended"); }

void ClanChatDrawer::ToggleClanChat() {
    const bool opens = !IsExtended();
    chatPanelAnimator->SetBool("IsExtended", opens);
    clansChatView->ToggleInputField(opens);
    // Relies on "IsExtended" being set above: `RefreshChatNotification` then takes the chat as
    // open and clears the unread count.
    if (opens) RefreshChatNotification();
    else clansChatView->HideEmotesPanel();
    ToggleChatBlockerVisibility(!opens);
    Taps::Renew(chatButton->OwnerSceneObject());
    AudioUtils::PlaySwipeSound();
}

// Closes the chat, or with `enable` opens it again if this function has closed it.
void ClanChatDrawer::ToggleChatPanelIfApplicable(bool enable) {
    if (!chatPanelAnimator->GetBool("IsVisible")) return;
    // If an open chat gets `enable` = false, the mark becomes true and the chat closes. A second
    // false keeps the mark through `|=`, though the chat is closed by now. The next true takes the
    // mark, clears it and opens the chat; one more true changes nothing. A chat that was closed
    // from the start stays closed throughout.
    const bool wasOpen = enable ? std::exchange(wasChatPanelOpen, false) : (wasChatPanelOpen |= IsExtended());
    if (wasOpen && IsExtended() != enable) ToggleClanChat();
}

void ClanChatDrawer::ToggleChatBlockerVisibility(bool isVisible) {
    chatBlocker->SetActive(isVisible);
    clansChatView->ToggleEntriesVisibility(!isVisible);
}

void ClanChatDrawer::RefreshChatNotification() {
    ClanChatManager& chat = *ClanChatManager::Find();
    // The count is cleared before the marks below read it, so an open chat shows none as unread.
    if (IsExtended()) chat.ClearUnreadMessages();
    else chatPopAnimator->SetBoolIfActive("Pop", true);
    chatNotificationActiveTransform->SetActive(chat.UnreadMessages() > 0);
    chatNotificationInactiveTransform->SetActive(chat.UnreadMessages() < 1);
}

// The two flags are separate so that closing one window doesn't bring the chat back under the
// other: settings shown, profile shown, settings closed still leaves the panel hidden. An event
// that isn't about the settings is taken as one about the profile, so a further event in `Listen`
// needs its own branch here.
void ClanChatDrawer::OnHudWindow(const IGameEvent& event) {
    const std::string& what = event.EventType();
    if (what == PlayerHUDEvent::OnSettingsDisplayed || what == PlayerHUDEvent::OnSettingsClosed)
        isSettingsVisible = what == PlayerHUDEvent::OnSettingsDisplayed;
    else isOpponentProfileVisible = what == PlayerHUDEvent::OnOpponentProfileDisplayed;
    // The flags above are kept current even while the drawer isn't visible; just the animator is
    // left alone then.
    if (IsVisible()) chatPanelAnimator->SetBool("IsVisible", !isSettingsVisible && !isOpponentProfileVisible);
}

// The drawer is built for one clan. News of that clan refreshes the members, and any other id ends
// the drawer.
void ClanChatDrawer::OnClanToUpdate() {
    if (ClansManager::CurrentClanId() == clanId) clansChatView->PopulateMembersTiles();
    else Destroy();
}

}
