#pragma once
#include "engine/core/List.h"
#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Shows the prizes that the player has won in tournaments, one window each. The window gets "TID", "RANK", "REWARD" and either "TIER"
// or "IsMini", and takes a collected prize out of the player's record.
class TournamentResults : public Object {
public:
    static constexpr int RememberedMiniTournaments = 50;

    explicit TournamentResults(PlayerHomeView& lobby) : lobby(lobby) {}

    static bool IsAnyWon();
    // True when a result is showing.
    bool CheckForPendingTournaments();

private:
    bool ShowResult(const std::string& window, const JsonValue& result);
    bool ShowWonTournament(const std::string& won, const List<std::string>& fields);
    bool ShowWonMiniTournament();

    PlayerHomeView& lobby;
    List<std::string> DisplayedWonMiniTournaments;
};

}
