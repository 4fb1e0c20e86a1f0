#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor {
class Animator;
class Button;
class Image;
class Label;
}

namespace Com::Velquor::Pelmont {
class BaseStorageItemView;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class LobbyChainSalesTimer;
class LobbyDailyRewards;
class LobbyInvitationalTournamentTimer;
class LobbyTournamentTimer;
class PlayerHomeView;

// The features' buttons along the lobby's lower edge, with their badges and countdowns. One that always shows wears a padlock while its
// feature has no window; the others are hidden then.
class HomeBottomBarView : public BaseViewComponent {
public:
    static constexpr const char* ClanAcceptTooltipSeen = "HomeBottomBarView.ClanAcceptTooltipSeen";

    void Populate(Ref<PlayerHomeView> owner);
    void Suspend();
    void Resume();

    // For features that add a view: see GuestOf. Buttons stand in the wings, those that come and go in the column of events.
    ScreenGuests& Guests() { return guests; }
    const Ref<PlayerHomeView>& Lobby() const { return ownerView; }
    const Ref<SceneObject>& LeftWing() const { return leftWing; }
    const Ref<SceneObject>& RightWing() const { return rightWing; }
    const Ref<SceneObject>& Events() const { return events; }

    // The countdown to the next daily reward starts again.
    void CloseDailyRewards();
    void PauseHolidayFloatingText() { isHolidayFloatingTextPaused = true; }
    void ResumeHolidayFloatingText();
    void UpdateChainSalesNotification();
    void UpdateInboxNotification();
    void UpdateClansNotification();
    void UpdateCollectionsEvent();

protected:
    void OnComponentReady() override { RegisterListeners(); }
    void OnComponentDestroyed() override;
    void OnEnable() override { RefreshBadges(); }

private:
    Dictionary<std::string, GameEventListener> Reactions();
    void RegisterListeners();
    void UnregisterListeners();
    void RefreshBadges();

    void PopulateClans();
    void OnClansClick();
    void UpdateClanTooltip();
    void PopulateInbox();
    void UpdatePiggyBankNotification();
    void UpdateDailyRewards();
    void RefreshInvitationalButton();

    void PopulateHolidayEvent();
    void UpdateHolidayEvent();
    void UpdateHolidayEventTimerText();
    void ShowHolidayFloatingText();

    Ref<PlayerHomeView> ownerView;
    Ref<LobbyDailyRewards> lobbyDailyRewards;
    Ref<LobbyTournamentTimer> tournamentTimer;
    bool isHolidayFloatingTextPaused = false;
    ScreenGuests guests;

    Ref<SceneObject> leftWing, rightWing, events;
    Ref<SceneObject> backgroundContainer, dailyRewardsContainer, tournamentTimerContainer;
    Ref<Button> profileButton, clansButton, inboxButton, leaderboardButton, piggyBankButton;
    Ref<Button> invitationalButton, holidayEventButton, collectionsButton, chainSalesButton;
    Ref<SceneObject> clansNotificationContainer, clansChatNotificationContainer, clansComingSoonText;
    Ref<SceneObject> inboxNotificationContainer, piggyBankNotification;
    Ref<Label> clansNotificationText, inboxNotificationText, holidayEventTimer, holidayEventName;
    Ref<Animator> clansChatNotificationAnimator, holidayEventAnimator;
    Ref<BaseTooltip> clansToolTip, inboxLimitTooltip;
    Ref<LobbyInvitationalTournamentTimer> invitationalTournamentTimer;
    Ref<LobbyChainSalesTimer> chainSalesTimer;
    Ref<BaseStorageItemView> holidayStorageItemView;
    Ref<Image> holidayEventIcon;

    OPTIONAL(clansChatNotificationContainer, clansChatNotificationAnimator, clansToolTip, clansComingSoonText)
    FIELDS(HomeBottomBarView, BaseViewComponent, leftWing, rightWing, events, backgroundContainer, dailyRewardsContainer,
           tournamentTimerContainer, profileButton, clansButton, inboxButton, leaderboardButton, piggyBankButton, invitationalButton,
           holidayEventButton, collectionsButton, chainSalesButton, clansNotificationContainer, clansChatNotificationContainer,
           clansComingSoonText, inboxNotificationContainer, piggyBankNotification, clansNotificationText, inboxNotificationText,
           holidayEventTimer, holidayEventName, clansChatNotificationAnimator, holidayEventAnimator, clansToolTip, inboxLimitTooltip,
           invitationalTournamentTimer, chainSalesTimer, holidayStorageItemView, holidayEventIcon)
};

}
