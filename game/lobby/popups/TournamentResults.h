#pragma once
#include "engine/core/List.h"
#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Shows the prizes that the player has won in tournaments, each in a window. The window gets the parameters "TID", "RANK", "REWARD" and
// either "TIER" or "IsMini", and removes the prize from the player's record when he collects it.
class TournamentResults : public Object {
public:
    static constexpr int RememberedMiniTournaments = 50;

    explicit TournamentResults(PlayerHomeView& lobby) : lobby(lobby) {}

    static bool IsAnyWon();
    // Shows a result if there is one, and returns whether one is open now.
    bool CheckForPendingTournaments();

private:
    bool ShowResult(const std::string& window, const JsonValue& result);
    bool ShowWonTournament(const std::string& won, const List<std::string>& fields);
    bool ShowWonMiniTournament();

    PlayerHomeView& lobby;
    List<std::string> DisplayedWonMiniTournaments;
};

}
