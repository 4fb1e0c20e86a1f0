#include "game/lobby/rooms/SubLobbies.h"

#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/rooms/CurtainsView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// A part of the lobby that has a game mode of its own, such as that of the high rollers. Curtains in its colour close and open as the
// player enters it.
struct Room {
    GameMode mode;
    std::string_view tag;
    Color color;
};

constexpr Room Rooms[] = {{GameMode::HighRoller, SubLobbies::HIGHROLLER_CURTAINS_TAG, CurtainsView::defaultColor},
                          {GameMode::Invitational, SubLobbies::INVITATIONAL_CURTAINS_TAG, {0.67f, 0, 1, 1}},
                          {GameMode::Battle, SubLobbies::BATTLE_CURTAINS_TAG, {0.25f, 0.25f, 0.25f, 1}},
                          {GameMode::TeamMiniTournaments, SubLobbies::TEAM_MINI_TOURNAMENT_CURTAINS_TAG, {1, 0.8333f, 0, 1}}};

template <class Key> const Room* FindRoom(Key Room::*member, const std::type_identity_t<Key>& key) {
    const Room* room = std::ranges::find(Rooms, key, member);
    return room != std::end(Rooms) ? room : nullptr;
}

// Whether the event of the present game mode is over. An invitational also counts as over if the next one runs already, as the player
// hasn't entered that.
bool HasRoomEnded() {
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    const Ptr<TournamentListing> battle = ITournaments::Active(TournamentDataSource::Battle);
    switch (CorvaneEngine::GameMode()) {
    case GameMode::Invitational: return !ITournaments::Running(TournamentDataSource::Invitational) || !tournaments->IsInvitationalMember();
    case GameMode::Battle: return !battle || battle->HasEnded();
    case GameMode::TeamMiniTournaments: return !GameEngine::HasService<IMiniTournaments>();
    default: return false;
    }
}

bool HasTeamGames() {
    const auto* teams = GameEngine::FindService<IMiniTournaments>();
    return teams && !teams->TeamMiniTournamentsCasinoGames().IsEmpty();
}

}

void SubLobbies::Open(GameMode room) {
    if (room != GameMode::HighRoller && !GameEngine::HasService<ITournaments>()) return;
    if (room == GameMode::Battle) {
        if (!CorvaneEngine::PlayerStats()->IsProfileSet()) return lobby.OpenPlayerProfile(true);
        const FirstUse firstUse{"BattleModeFUEPopup", GameSettings().BattleFUEKey(), FirstUse::AtAnyLevel};
        if (lobby.Windows().CheckForFeatureFUEPopup(firstUse, {&lobby, &PlayerHomeView::OpenBattleLobby})) return;
    }
    // if a link takes the player from one room to another, the old room's stage curtains are still there
    if (!CorvaneEngine::IsStandard()) DestroyCurtains();
    EntryCurtains(FindRoom(&Room::mode, room)->tag);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && room == GameMode::HighRoller)
        analytics->RecordOpenHighRoller(CorvaneEngine::IsHighRoller());
}

void SubLobbies::EntryCurtains(std::string_view tag, bool startsClosed) {
    if (!curtainsView) curtainsView = PlayerHomeView::GetViewFromAvailableResources<CurtainsView>("Curtains");
    const Room* room = FindRoom(&Room::tag, tag);
    if (curtainsView) curtainsView->Populate(room ? room->color : CurtainsView::defaultColor, true, startsClosed, tag);
}

void SubLobbies::ExitCurtains() {
    if (curtainsView) curtainsView->Dismiss();
}

void SubLobbies::DestroyCurtains() {
    if (const auto curtains = std::exchange(curtainsView, {})) curtains->Destroy();
    isRoomInSight = false;
}

void SubLobbies::ShowBattleLobby() { lobby.battleLobby->SetActive(true); }
void SubLobbies::HideBattleLobby() { lobby.battleLobby->SetActive(false); }

bool SubLobbies::AreCurtainsMoving() const { return curtainsView && curtainsView->IsMoving(); }

void SubLobbies::LeaveEndedRoom() {
    if (HasRoomEnded()) CorvaneEngine::SetGameMode(GameMode::Standard);
}

void SubLobbies::ExitEndedRoom() {
    if (HasRoomEnded() && lobby.isContentVisible && !lobby.IsSuspended() && !AreCurtainsMoving()) ExitCurtains();
}

void SubLobbies::Reenter(bool isInSight) {
    const bool landsInBattle = std::exchange(landInBattleLobby, false) && !CorvaneEngine::IsStandard();
    const Room* room = FindRoom(&Room::mode, landsInBattle ? GameMode::Battle : CorvaneEngine::GameMode());
    if (!room || curtainsView) return;

    const Ptr<TournamentListing> battle = ITournaments::Running(TournamentDataSource::Battle);
    const bool startsOver = (room->mode == GameMode::Battle && battle && battle->IsBlackjack) ||
                            (room->mode == GameMode::TeamMiniTournaments && !HasTeamGames());
    if (isInSight && startsOver) return;
    isRoomInSight = isInSight;
    if (!startsOver) return EntryCurtains(room->tag, true);
    CorvaneEngine::SetGameMode(GameMode::Standard);
    lobby.ShowGameMode(false, true);
    lobby.ShowRoomControls(true);
    Open(room->mode);
}

void SubLobbies::OnShowCurtainContent(const CurtainsEvent& event) {
    const Room* room = FindRoom(&Room::tag, event.Tag());
    if (!room || std::exchange(isRoomInSight, false)) return;
    lobby.Windows().Leave();
    CorvaneEngine::SetGameMode(room->mode);
    lobby.ShowGameMode(true, true);
    lobby.ContinueQueueOrShowContent();
}

void SubLobbies::OnHideCurtainContent(const CurtainsEvent& event) {
    const Room* room = FindRoom(&Room::tag, event.Tag());
    if (!room) return;
    CorvaneEngine::SetGameMode(GameMode::Standard);
    lobby.ShowGameMode(false, true);
    lobby.ShowRoomControls(true);
    if (room->mode != GameMode::Invitational || !lobby.OpenWindow("Invitational")) lobby.ContinueQueueOrShowContent();
}

}
