#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

using SceneObjectExtensions::ToggleVisibilityForEach;

// For a member, the time to the invitational tournament's start or end.
class LobbyInvitationalTournamentTimer : public BaseViewComponent {
public:
    static constexpr const char *Visible = "IsVisible", *Active = "IsActive";

    void Populate() {
        const auto* tournaments = GameEngine::FindService<ITournaments>();
        isVisibleSet = tournaments && tournaments->IsInvitationalMember();
        ToggleVisibilityForEach(visibleWhenActive, isVisibleSet);
        ApplyStates();
    }

protected:
    void OnComponentReady() override {
        GameEngine::AddEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyInvitationalTournamentTimer::OnLinkSuccess});
    }
    void OnComponentDestroyed() override {
        GameEngine::RemoveEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyInvitationalTournamentTimer::OnLinkSuccess});
    }
    // An animator forgets its values while it is hidden.
    void OnEnable() override { ApplyStates(); }

    void OnUpdate() override {
        if (!isVisibleSet) return;
        auto tournament = ITournaments::Active(TournamentDataSource::Invitational);
        if (!tournament || tournament->HasEnded()) tournament = ITournaments::Next(TournamentDataSource::Invitational);
        const bool isAnnounced = tournament && !tournament->HasEnded();
        ToggleVisibilityForEach(visibleWhenActive, isAnnounced);
        if (!isAnnounced) return;
        isActiveSet = tournament->IsRunning();
        ApplyStates();
        invitationalNotificationText->SetText(TimeSpanExtensions::ToFriendlyString(tournament->Countdown(), true));
    }

private:
    void ApplyStates() {
        if (!animator || !IsVisible()) return;
        animator->SetBool(Visible, isVisibleSet);
        animator->SetBool(Active, isActiveSet);
    }
    void OnLinkSuccess() {
        if (GameSettings().IsInvitationalEnabled()) Populate();
    }

    bool isVisibleSet = false, isActiveSet = false;

    Ref<Animator> animator;
    Ref<Label> invitationalNotificationText;
    List<Ref<SceneObject>> visibleWhenActive;

    OPTIONAL(visibleWhenActive)
    FIELDS(LobbyInvitationalTournamentTimer, BaseViewComponent, animator, invitationalNotificationText, visibleWhenActive)
};

// The lobby's way to the invitational tournament, where the settings open one.
class InvitationalButton : public LobbyBarButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        invitationalTournamentTimer->ToggleVisibility(GameSettings().IsInvitationalEnabled());
        if (GameSettings().IsInvitationalEnabled()) invitationalTournamentTimer->Populate();
        KeepUpToDate({this, &InvitationalButton::RefreshInvitationalButton}, {BasePlayerStateEvent::OnStateUpdate});
    }

private:
    void RefreshInvitationalButton() {
        OwnerSceneObject().SetActive(GameSettings<InvitationalSettings>().EnableInvitationalLink() &&
                                     GameSettings<InvitationalSettings>().InvitationalBottomBarButtonEnabled());
    }

    Ref<LobbyInvitationalTournamentTimer> invitationalTournamentTimer;

    FIELDS(InvitationalButton, LobbyBarButton, invitationalTournamentTimer)
};

COMPONENT(LobbyInvitationalTournamentTimer)
COMPONENT(InvitationalButton)

static const GuestOf<HomeBottomBarView> invitationalButton(40, [](HomeBottomBarView& bar) {
    bar.Guests().Add<InvitationalButton>("invitationalButton", bar.Events())->Populate(bar.Lobby());
});

}
