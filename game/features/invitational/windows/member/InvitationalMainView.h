#pragma once
#include "engine/scene/Template.h"
#include "game/features/invitational/windows/member/InvitationalView.h"
#include "game/features/tournaments/Tournament.h"

namespace Com::Velquor {
class ScrollView;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

// The first tab for a player who has entered the invitational tournament. It shows how long that still runs and how many chips he has, has
// the button to play, and lists all tournaments with their prizes.
class InvitationalMainView : public BaseViewComponent {
public:
    void Populate(const Ref<InvitationalView>& owner);

protected:
    void OnUpdate() override;

private:
    void ShowSchedule();
    void RefreshTournaments();
    void RefreshStandings();
    void RefreshLabels();

    Ref<InvitationalView> window;
    Ptr<Tournament> activeTournament, nextTournament;
    bool hasActiveTournamentStarted = false;

    Ref<SceneObject> activeParent, inactiveParent, timeUntilParent, timeRemainingParent, balanceParent, scheduleParent;
    Ref<BaseCountdownTimer> timeText;
    Ref<Label> balanceText, playText;
    Ref<Button> playButton;
    Ref<ScrollView> schedule;
    Ptr<Template> scheduleTileTemplate;

    FIELDS(InvitationalMainView, BaseViewComponent, activeParent, inactiveParent, timeUntilParent, timeRemainingParent, balanceParent,
           scheduleParent, schedule, timeText, balanceText, playButton, playText, scheduleTileTemplate)
};

}
