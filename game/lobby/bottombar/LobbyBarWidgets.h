#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

class HomeBottomBarView;
class PlayerHomeView;

// The padlock of a button whose feature has no window. A tap then shakes it and says so.
class FeatureLock : public Component {
public:
    // The button on its object does `action` only when `isOpen`.
    void Guard(bool isOpen, Delegate<void()> action);

private:
    void OnClick();

    Delegate<void()> onOpen;

    Ref<Animator> padlock;
    Ref<BaseTooltip> lockTooltip;

    FIELDS(FeatureLock, Component, padlock, lockTooltip)
};

// The gift in the bar's middle, which the bar drives.
class LobbyDailyRewards : public BaseViewComponent {
public:
    Ref<Button> button;
    Ref<Label> timerText;
    Ref<SceneObject> timerTransform, readyTransform;

    FIELDS(LobbyDailyRewards, BaseViewComponent, button, timerText, timerTransform, readyTransform)
};

// The running tournament's title, over a line that takes turns between its countdown and what that counts to.
class LobbyTournamentTimer : public BaseViewComponent {
public:
    void Populate(Ref<PlayerHomeView> owner, TournamentDataSource source);
    void StartTimer();
    void StopTimer();

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    void RefreshTournaments();
    void ShowActiveTournament();
    void ToggleButtonEnabled(bool isEnabled);
    void UpdateTimer(float seconds);
    void OnLinkSuccess();
    void OnLeaderboardClick();

    Ref<PlayerHomeView> ownerHomeView;
    TournamentDataSource tournamentDataSource = TournamentDataSource::None;
    Ptr<TournamentListing> activeTournament, nextTournament;
    float statusMessageTimer = 0;
    bool statusMessageToggle = false;

    Ref<Button> leaderboardButton;
    Ref<Label> titleText, statusText;
    Ref<SceneObject> statusTransform, endedTransform;
    List<Ref<SceneObject>> sourceTransforms, scoreTypeTransforms, activeTransforms;

    FIELDS(LobbyTournamentTimer, BaseViewComponent, leaderboardButton, titleText, statusText, statusTransform, endedTransform,
           sourceTransforms, scoreTypeTransforms, activeTransforms)
};

// For a member, the time to the invitational tournament's start or end.
class LobbyInvitationalTournamentTimer : public BaseViewComponent {
public:
    static constexpr const char *Visible = "IsVisible", *Active = "IsActive";

    void Populate();

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;
    // An animator forgets its values while it is hidden.
    void OnEnable() override { ApplyStates(); }
    void OnUpdate() override;

private:
    void ApplyStates();
    void OnLinkSuccess();

    bool isVisibleSet = false, isActiveSet = false;

    Ref<Animator> animator;
    Ref<Label> invitationalNotificationText;
    List<Ref<SceneObject>> visibleWhenActive;

    OPTIONAL(visibleWhenActive)
    FIELDS(LobbyInvitationalTournamentTimer, BaseViewComponent, animator, invitationalNotificationText, visibleWhenActive)
};

// The time that the player's chain sale has left; at its end the bar hides the button.
class LobbyChainSalesTimer : public BaseViewComponent {
public:
    void Populate(Ref<HomeBottomBarView> bar);
    void StartTimer();
    void StopTimer();

protected:
    void OnComponentDestroyed() override { StopTimer(); }

private:
    void RefreshLabel();

    Ref<HomeBottomBarView> bottomBarView;

    Ref<Label> chainSalesNotificationText;

    FIELDS(LobbyChainSalesTimer, BaseViewComponent, chainSalesNotificationText)
};

}
