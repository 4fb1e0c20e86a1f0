#pragma once
#include "game/features/invitational/windows/member/InvitationalView.h"
#include "game/features/tournaments/Tournament.h"
#include "game/features/tournaments/board/LeaderboardListView.h"

namespace Com::Velquor::Corvane {

class BoardQuickInfoView;
class TournamentsManagerEvent;

// The standings of the current invitational tournament, or of the previous one. They are loaded anew whenever a tournament starts or ends.
// The first time on a device, the popup with the prizes opens, too.
class InvitationalTournamentView : public LeaderboardListView, public ILeaderboardView {
public:
    static constexpr const char* LOCAL_PREF_INVITATIONAL_TOURNAMENT_INFO_KEY = "INV_TOUR_INFO_";

    void Populate(Ref<InvitationalView> owner);
    void LoadTournamentView(bool current = true);
    bool IsCurrentTournamentView() const;

    LeaderboadScoreTypeEnum LeaderboardScoreType() const override { return LeaderboadScoreTypeEnum::Chip; }
    void LoadPlayerProfile(const std::string& profileId) override;

protected:
    void OnComponentDestroyed() override { profiles->Close(); }
    std::string GetTitleViewLocalization() const override;

private:
    void LoadCurrent() { LoadTournamentView(); }
    void ShowQuickInfo(const Ptr<Tournament>& tournament);
    void RefreshBalance();
    void DisplayTournamentInfo();

    void OnTournamentServiceSuccess(const TournamentsManagerEvent& board);

    Ref<InvitationalView> ownerView;
    Ptr<Tournament> displayedTournament;
    Ptr<BoardWatcher> watcher = Create<BoardWatcher>();
    Ptr<BoardProfiles> profiles = Create<BoardProfiles>();

    Ref<BoardQuickInfoView> quickInfoView;
    Ref<SceneObject> balanceParent;
    Ref<Label> balanceText;
    Ptr<Template> rulesTemplate;

    FIELDS(InvitationalTournamentView, LeaderboardListView, quickInfoView, balanceParent, balanceText, rulesTemplate)
};

}
