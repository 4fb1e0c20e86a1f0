#pragma once
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentServices.h"
#include "tests/game/lobby/LobbyScreenTest.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Corvane {

class TournamentsTest : public LobbyScreenTest {
public:
    static Ptr<Tournament> Cup() { return Tournaments().ActiveTournament(TournamentDataSource::Regular); }

    // Starts the game when a tournament with this title is on. `when` is what the backend's command `tournament` gets: "ends 1800" is half
    // an hour before the end.
    void StartIn(std::string_view title, std::string_view when = "ends 1800") {
        backend.Command("tournament on");
        while (JsonValue::Parse(backend.Command(Format("tournament {0}", when)))["Title"].AsText() != title) backend.Command("clock +1m");
        Start();
    }
    // Changes the time on the backend. The client's clock follows with the next reply.
    void Skip(std::string_view command) {
        backend.Command(command);
        TournamentCheckForWinService.Send("none");
        StepSeconds(1);
    }
};

}
