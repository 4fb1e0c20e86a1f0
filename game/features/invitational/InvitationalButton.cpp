#include "framework/core/GameEngine.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// The lobby's way to the invitational tournament, where the settings open one. A member sees the time to its start or end.
class InvitationalButton : public LobbyEventButton {
    static constexpr auto Source = TournamentDataSource::Invitational;

    std::optional<DateTime> End() const override {
        const auto& settings = GameSettings<InvitationalSettings>();
        if (!settings.EnableInvitationalLink() || !settings.InvitationalBottomBarButtonEnabled()) return {};
        const auto* tournaments = GameEngine::FindService<ITournaments>();
        if (!GameSettings().IsInvitationalEnabled() || !tournaments || !tournaments->IsInvitationalMember()) return DateTime();
        auto tournament = ITournaments::Active(Source);
        if (!tournament || tournament->HasEnded()) tournament = ITournaments::Next(Source);
        if (!tournament || tournament->HasEnded()) return DateTime();
        return tournament->HasStarted() ? tournament->End : tournament->Start;
    }
    List<std::string> News() const override { return {BasePlayerStateEvent::OnStateUpdate, TournamentEvents::OnLinkSuccess}; }
    void Update() override {
        Base::Update();
        timeAnimator->SetBoolIfActive("IsActive", bool(ITournaments::Running(Source)));
    }

    Ref<Animator> timeAnimator;

    FIELDS(InvitationalButton, LobbyEventButton, timeAnimator)
};

COMPONENT(InvitationalButton)

static const GuestOf<HomeBottomBarView> invitationalButton(40, [](HomeBottomBarView& bar) {
    bar.Guests().Add<InvitationalButton>("invitationalButton", bar.Events())->Populate(bar.Lobby());
});

}
