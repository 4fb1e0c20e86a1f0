#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/clantournaments/ClanTournamentRecords.h"
#include "game/features/clantournaments/ClanTournamentsContract.h"

namespace Com::Velquor::Corvane {

// Sent when the leaderboard of a clan tournament has been fetched.
class ClanTournamentsManagerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnClanTournamentLeaderboardServiceSuccess =
        "ClanTournamentsManagerEvent.OnClanTournamentLeaderboardServiceSuccess";

    explicit ClanTournamentsManagerEvent(Ptr<ClanTournamentLeaderBoardServiceResponse> board)
        : BaseGameEvent(OnClanTournamentLeaderboardServiceSuccess), Board(std::move(board)) {}

    Ptr<ClanTournamentLeaderBoardServiceResponse> Board;
};

// The running clan tournament and the next one, as the backend has sent them last. The reply to a spin contains only the running one, and
// the reply with a leaderboard both.
class ClanTournamentManager : public Object, public virtual IClanTournaments {
public:
    // Returns the service; null if the game's start hasn't registered it yet.
    static ClanTournamentManager* Find();

    bool IsTournamentRunning() const { return bool(CurrentTournament); }
    std::string CurrentTournamentUniqueId() const override;

    // Fetches the leaderboard of the running tournament, or of the one before. Shows the spinner, and then sends a
    // `ClanTournamentsManagerEvent`.
    void InvokeClanTournamentCurrentLeaderboardService() { Start(LoadingBoard("getCurrentClanTournamentsLeaderBoard")); }
    void InvokeClanTournamentPreviousLeaderboardService() { Start(LoadingBoard("getPreviousClanTournamentsLeaderBoard")); }

    void SetCurrentTournament(Ptr<ClanTournamentInfoTO> tournament);

    void Destroy() override {}

    Ptr<ClanTournamentInfoTO> CurrentTournament, UpcomingTournament;

private:
    Routine LoadingBoard(const char* method);
};

}
