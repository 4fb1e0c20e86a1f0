/*
 * Adds the clans' button to the lobby's bottom bar and keeps its badges and its welcome tooltip up
 * to date. The registration at the end creates the button for a bar and populates it, which
 * subscribes `UpdateClansNotification` to the events that can change what it shows. Each update
 * reads the current values from `IClans`. The entry `ClansView::KnownClan` on the device remembers
 * the clan to which the player has been welcomed, so that the tooltip doesn't greet him twice.
 */
#include "engine/animation/Animator.h"
#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/hub/ClansView.h"
#include "game/features/quests/QuestsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// Returns null both if there is no clans service and if the player may not see clans, so callers
// need just one check.
static const IClans* EnabledClans() {
    const auto* clans = GameEngine::FindService<IClans>();
    return clans && clans->IsClanEnabled() ? clans : nullptr;
}

// The lobby's button for the clans' window. Shows whether something is new there, and welcomes a player whom a clan has accepted.
class ClansButton : public LobbyBarButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        const bool isEnabled = EnabledClans();
        SetOnTap({this, &ClansButton::OnClansClick});
        OwnerSceneObject().Get<Button>()->SetInteractable(isEnabled);
        // Two switches act here. Without `AllowClans` the button is hidden. If clans are allowed
        // but not enabled for this player, it stays visible, can't be tapped and shows the "coming
        // soon" text.
        OwnerSceneObject().SetActive(GameSettings<ClansSettings>().AllowClans());
        if (clansComingSoonText) clansComingSoonText->SetActive(!isEnabled);
        List<std::string> events{BasePlayerStateEvent::OnStateUpdate, BasePlayerStateEvent::OnClanToUpdate, QuestEvents::OnClanQuestUpdate};
        for (const char* news : ClansChatEvents::News) events.Add(news);
        KeepUpToDate({this, &ClansButton::UpdateClansNotification}, std::move(events));
    }

private:
    void OnClansClick() {
        // Asks again, because `Populate` has read this only once.
        if (!EnabledClans()) return;
        if (!GameSettings<ClansSettings>().IsClansBetaOver()) return Lobby()->OpenClansView();
        ShowMessageBox({.title = "ClansBetaOverPopupTitle", .content = "ClansBetaOverPopupContent", .confirmText = "Okay"});
    }

    void UpdateClansNotification() {
        const IClans* clans = EnabledClans();
        if (!clans) return;
        const int count = clans->ClansNotificationCount();
        clansNotificationContainer->SetActive(count > 0);
        clansNotificationText->SetText(FormatCount(count));
        // The number goes before the chat badge: with 2 notifications and 5 unread messages only
        // the 2 appears, with 0 and 5 only the chat badge.
        const bool hasChat = count <= 0 && clans->UnreadChatMessages() > 0;
        if (clansChatNotificationContainer) clansChatNotificationContainer->SetActive(hasChat);
        if (hasChat && SceneObjectExtensions::IsVisible(clansChatNotificationAnimator)) clansChatNotificationAnimator->SetBool("Pop", true);
        UpdateClanTooltip();
    }

    void UpdateClanTooltip() {
        if (!clansToolTip) return;
        // `UpdateClansNotification` has already returned if the service is missing.
        const auto clans = GameEngine::GetService<IClans>();
        const auto storage = GameEngine::LocalPlayerDataManager();
        if (clans->ClanId().empty()) {
            clansToolTip->Hide(); // its text may still welcome the player to a clan that he has left
            // Without this, a player who leaves a clan and is accepted there again would get no
            // second welcome.
            if (storage->HasEntry(ClansView::KnownClan)) storage->DeleteEntry(ClansView::KnownClan);
            return;
        }
        // If the button isn't visible, nothing is stored, so the welcome waits for a later update.
        if (clansToolTip->IsVisible() || !IsVisible() || storage->GetString(ClansView::KnownClan) == clans->ClanId() ||
            clans->IsPlayerAdmin())
            return;
        clansToolTip->ToggleTooltip(true, Format(GetLocalizedString("ClanJoinAcceptedInboxBody"), clans->ClanName()));
        // From now on the check above ends the function early for this clan.
        storage->SetString(ClansView::KnownClan, clans->ClanId());
    }

    Ref<SceneObject> clansNotificationContainer, clansChatNotificationContainer, clansComingSoonText;
    Ref<Label> clansNotificationText;
    Ref<Animator> clansChatNotificationAnimator;
    Ref<BaseTooltip> clansToolTip;

    // These four may be missing from a layout, so the code tests them before use. The other two
    // fields are used without a test.
    OPTIONAL(clansChatNotificationContainer, clansChatNotificationAnimator, clansToolTip, clansComingSoonText)
    FIELDS(ClansButton, LobbyBarButton, clansNotificationContainer, clansChatNotificationContainer, clansComingSoonText,
           clansNotificationText, clansChatNotificationAnimator, clansToolTip)
};

COMPONENT(ClansButton)

static const GuestOf<HomeBottomBarView> clansButton(20, [](HomeBottomBarView& bar) {
    bar.Guests().Add<ClansButton>("clansButton", bar.LeftWing())->Populate(bar.Lobby());
});

}
