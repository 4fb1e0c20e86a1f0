#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/GameModeEnum.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor {
class Animator;
class Button;
class Image;
class Label;
class Template;
}
namespace Com::Velquor::Pelmont {
class BasePlayerStateEvent;
}

namespace Com::Velquor::Corvane {

class AvatarButtonView;
class BaseSlotsLogicController;
class BaseTooltip;
class LevelUpPopupView;
class MiniLevelUpPopupView;
class PlayerStatsView;
class SettingsPopupView;
class SlotsControllerEvent;
class SlotsViewEvent;
class TopBarHostComponent;
struct NotificationKind;
struct PlayerLevelVO;

// What a screen's top bar shows and allows.
struct TopBarOptions {
    bool useSlimBar = false, isAtMachine = false;
    GameMode gameMode = GameMode::Standard;
    bool allowHomeButton = false, allowVipButton = false, allowStoreButton = false, allowSettingsButton = false;
    bool allowAnyNotifications = false, allowQuestsNotification = false, allowJackpotNotification = false;
};

// The bar at the top of the lobby and of every game, with the player's balances, buttons such as HOME and STORE, and one toast or level-up
// at a time. Features get it from the screen's TopBarHostComponent.
class PlayerTopBarView : public BaseViewComponent {
public:
    void Populate(Ref<TopBarHostComponent> host, const TopBarOptions& options);
    // The lobby calls `Suspend` when the player goes to a game. When he comes back, it makes a new bar, so only tests call `Resume`.
    void Suspend();
    void Resume();

    Ref<Corvane::PlayerStatsView> PlayerStatsView() const;
    // The meter for jackpots, which only a machine's bar has. SlotsTopBarHostcomponent fills and shows it.
    const Ref<BaseViewComponent>& ProgressivesTickersView() const { return progressivesTickersView; }
    bool IsCompetitive() const;
    bool IsStoreOpen() const;
    // Whether a window or a popup covers the bar, and so would cover a toast.
    bool IsCovered() const;

    // The views that features have added to the bar: see GuestOf.
    ScreenGuests& Guests() { return guests; }
    const TopBarOptions& Options() const { return options; }
    const Ref<SceneObject>& StandardBar() const { return standardBarTransform; }
    // Hides the standard bar in a battle, which has a bar of its own. From then on, `PlayerStatsView` returns that bar's `counters`.
    void ReplaceStandardBar(Ref<Corvane::PlayerStatsView> counters);

    // These enable or disable a button, which stays visible.
    void ToggleSettingsButton(bool isOn);
    void ToggleStoreButton(bool isOn);
    void ToggleVipButton(bool isOn);
    // Enables or disables the HOME button. Does the same with the sign-in, as the player would leave the machine by that, too.
    void ToggleHomeButton(bool isOn);
    void ToggleAllButtons(bool isOn);
    // The gift button replaces the store button.
    void ToggleGiftButtonVisibility(bool isVisible);

    void OnHomeButtonClick();
    void OpenStore();
    void CloseStore();
    void OpenSettings();
    void CloseSettings();

    // Toasts and level-ups. A hidden bar ignores them: they don't wait until it is shown.

    void OnNotification(const Ptr<IGameEvent>& event);
    void OnDelayedNotification(const Ptr<IGameEvent>& event);
    // Shows the next toast or level-up that had to wait. Call this when HoldsToasts or HoldsLevelUps of the host becomes false.
    void DisplayNextPendingNotification();
    void SetIsNotificationsPaused(bool value);
    void SetIsMuteLevelUpPopups(bool value) { isMuteLevelUpPopups = value; }
    bool IsMiniLevelUpPopups() const { return isMiniLevelUpPopups; }
    void SetIsMiniLevelUpPopups(bool value) { isMiniLevelUpPopups = value; }

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    void RegisterListeners() { Listen(true); }
    void UnregisterListeners();
    void Listen(bool isOn);
    void ShowLayout();
    void OnStoreButtonClick();
    void OnVipBttonClick();
    void OnGiftBoxChanged();
    void UpdateSettingsNotifications();
    void OnVipStatsToUpdateEvent(const Ptr<BasePlayerStateEvent>& event);
    void ShowVipTier();
    void ShowVipPoints();

    void OnGemsButtonClick();
    void ShowGemCap(std::int64_t cap);
    void ToggleGemLimitImage();
    void OnBetChangedEvent(const SlotsViewEvent& event);
    void OnSlotLoadingScreenHidden(const SlotsControllerEvent& event);
    void ShowBetLevelChanges(const BaseSlotsLogicController& logic);

    void ListenToNotifications(bool isOn);
    bool Allows(const NotificationKind& kind) const;
    bool IsBusy() const;
    Routine WatchForSight();
    bool MustWait(const Ptr<IGameEvent>& event) const;
    Ptr<IGameEvent> GatherFinds(const Ptr<IGameEvent>& event);
    void LeaveLevelsToNextBar();
    void BringCoins(const PlayerLevelVO& level);
    Ref<BaseViewComponent> DisplayNotification(const Ptr<IGameEvent>& event);

    Ref<BaseViewComponent> DisplayLevelUp(const Ptr<PlayerLevelVO>& level);
    void ShowNextLevelUpPopup();
    void ShowMiniLevelUpPopup();
    void OnLevelUpPopupClosed();

    Ref<TopBarHostComponent> host;
    TopBarOptions options;
    ScreenGuests guests;
    List<Ptr<PlayerLevelVO>> pendingLevelUpVosList;
    List<Ptr<IGameEvent>> pendingNotificationEvents;
    List<Running> delayedNotifications;
    Ref<BaseViewComponent> lastNotificationDisplayed;
    std::int64_t newVipPoints = 0; // points that haven't been shown yet
    bool isNotificationsPaused = false, isMuteLevelUpPopups = false, isMiniLevelUpPopups = false;

    bool isVertical = false;
    Ref<SceneObject> standardBarTransform, levelStar, notificationParent, settingsNotificationContainer;
    Ref<SceneObject> fullBarParent, fullBarCenterContent, slimBarParent, slimBarCenterContent;
    Ref<SceneObject> highRollerContainer, invitationalContainer, teamTournamentContainer, battleContainer;
    Ref<Corvane::PlayerStatsView> statsView;
    Ref<SettingsPopupView> settingsView;
    Ref<AvatarButtonView> avatarButton;
    Ref<LevelUpPopupView> levelUpPopupView;
    Ref<MiniLevelUpPopupView> miniLevelUpPopupView;
    Ref<Button> settingsButton, homeButton, vipButton, storeButton, giftButton, gemsButton;
    Ref<Label> settingsNotificationTextField, vipButtonText, vipPointsText, gemsTooltipText;
    Ref<Animator> vipPointsAnimator, gemsAnimator;
    Ref<SceneObject> vipMeterParent;
    Ptr<Template> vipMeterTemplate;
    Ref<BaseTooltip> gemsTooltip, gemsLimitTooltip, gemsDisabledTooltip, mysteryDisabledTooltip, mysteryGemsDisabledTooltip;
    Ref<BaseViewComponent> progressivesTickersView;
    Ref<Image> gemLimitImage;

    OPTIONAL(fullBarParent, fullBarCenterContent, slimBarParent, slimBarCenterContent, highRollerContainer, invitationalContainer,
             teamTournamentContainer, battleContainer, progressivesTickersView)
    FIELDS(PlayerTopBarView, BaseViewComponent, isVertical, standardBarTransform, levelStar, statsView, settingsButton,
           settingsNotificationTextField, settingsNotificationContainer, homeButton, levelUpPopupView, miniLevelUpPopupView, fullBarParent,
           fullBarCenterContent, slimBarParent, slimBarCenterContent, highRollerContainer, invitationalContainer, teamTournamentContainer,
           battleContainer, vipButton, vipButtonText, vipPointsText, vipPointsAnimator, vipMeterParent, vipMeterTemplate, storeButton,
           giftButton, notificationParent, gemsButton, gemsAnimator, gemsTooltip, gemsLimitTooltip, gemsDisabledTooltip, gemsTooltipText,
           gemLimitImage, mysteryDisabledTooltip, mysteryGemsDisabledTooltip, progressivesTickersView, settingsView, avatarButton)
};

}
