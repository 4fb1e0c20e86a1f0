#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// Counts down to the start of the invitational tournament and then, pulsing, to its end. Only players who have entered it see this.
class LobbyInvitationalTournamentTimer : public SimpleCountdownTimer {
public:
    // The time to count down to. Empty if the player is no member, or if no tournament is running or scheduled.
    static DateTime Target() {
        const auto* tournaments = GameEngine::FindService<ITournaments>();
        if (!GameSettings().IsInvitationalEnabled() || !tournaments || !tournaments->IsInvitationalMember()) return {};
        auto tournament = ITournaments::Active(TournamentDataSource::Invitational);
        if (!tournament || tournament->HasEnded()) tournament = ITournaments::Next(TournamentDataSource::Invitational);
        if (!tournament || tournament->HasEnded()) return {};
        return tournament->HasStarted() ? tournament->End : tournament->Start;
    }

protected:
    void UpdateTime(float seconds) override {
        Base::UpdateTime(seconds);
        animator->SetBoolIfActive("IsVisible", Active());
        animator->SetBoolIfActive("IsActive", bool(ITournaments::Running(TournamentDataSource::Invitational)));
    }

private:
    Ref<Animator> animator;

    FIELDS(LobbyInvitationalTournamentTimer, SimpleCountdownTimer, animator)
};

// The lobby's button that opens the invitational. It is hidden if the settings turn the invitational off.
class InvitationalButton : public LobbyEventButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        KeepUpToDate({this, &InvitationalButton::Update}, {BasePlayerStateEvent::OnStateUpdate, TournamentEvents::OnLinkSuccess});
    }

private:
    void Update() {
        const auto& settings = GameSettings<InvitationalSettings>();
        const bool isOpen = settings.EnableInvitationalLink() && settings.InvitationalBottomBarButtonEnabled();
        const DateTime target = LobbyInvitationalTournamentTimer::Target();
        ShowUntil(isOpen ? std::optional(target) : std::nullopt);
        // Shows the column of event buttons, in which this button stands. A newcomer doesn't see that column before he has played, but a
        // friend may already have invited him.
        if (isOpen && !target.IsNone()) OwnerSceneObject().Parent()->SetActive(true);
    }

    FIELDS(InvitationalButton, LobbyEventButton)
};

COMPONENT(LobbyInvitationalTournamentTimer)
COMPONENT(InvitationalButton)

static const GuestOf<HomeBottomBarView> invitationalButton(40, [](HomeBottomBarView& bar) {
    bar.Guests().Add<InvitationalButton>("invitationalButton", bar.Events())->Populate(bar.Lobby());
});

}
