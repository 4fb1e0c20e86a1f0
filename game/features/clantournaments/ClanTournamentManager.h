#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/clantournaments/ClanTournamentRecords.h"
#include "game/features/clantournaments/ClanTournamentsContract.h"

namespace Com::Velquor::Corvane {

// A clan tournament's board has come.
class ClanTournamentsManagerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnClanTournamentLeaderboardServiceSuccess =
        "ClanTournamentsManagerEvent.OnClanTournamentLeaderboardServiceSuccess";

    explicit ClanTournamentsManagerEvent(Ptr<ClanTournamentLeaderBoardServiceResponse> board)
        : BaseGameEvent(OnClanTournamentLeaderboardServiceSuccess), Board(std::move(board)) {}

    Ptr<ClanTournamentLeaderBoardServiceResponse> Board;
};

// The clan tournaments have no schedule on this side: the running one comes with each spin and each board, the next only with a board.
class ClanTournamentManager : public Object, public virtual IClanTournaments {
public:
    // Empty before the start-up has made it.
    static ClanTournamentManager* Find();

    bool IsTournamentRunning() const { return bool(CurrentTournament); }
    std::string CurrentTournamentUniqueId() const override;

    // The spinner turns meanwhile. The board comes as a ClanTournamentsManagerEvent.
    void InvokeClanTournamentCurrentLeaderboardService() { Start(LoadingBoard("getCurrentClanTournamentsLeaderBoard")); }
    void InvokeClanTournamentPreviousLeaderboardService() { Start(LoadingBoard("getPreviousClanTournamentsLeaderBoard")); }

    void SetCurrentTournament(Ptr<ClanTournamentInfoTO> tournament);

    void Destroy() override {}

    Ptr<ClanTournamentInfoTO> CurrentTournament, UpcomingTournament;

private:
    Routine LoadingBoard(const char* method);
};

}
