#pragma once
#include "backend/Schedule.h"
#include "game/features/tournaments/Scoreboard.backend.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Server {

class Spin;
struct Round;

// A series of tournaments. Make it a static object in the file of its feature. The client then gets the schedule, and each tournament has a
// leaderboard with bots. Spins for coins count in the regular series, spins for chips in the invitational one.
struct TournamentSeries : Registered<TournamentSeries> {
    // Scores stop counting this many milliseconds before the end, as the client asks for the final rank up to ten seconds before it.
    static constexpr std::int64_t ClosingMs = 11'000;

    struct Set {
        const char* name; // the tournaments' ids consist of this, a hyphen and a number
        Corvane::TournamentDataSource source;
        Schedule schedule; // all times must be whole minutes, as the client gets the length in minutes
        // Fills the tournament's record, except for its id and times. Returns about what the best bot scores. If there are tiers, this
        // score and the record's prizes are for the lowest one.
        std::int64_t (*describe)(Call&, const Occurrence&, Corvane::TournamentTO&);
        // For each tier, by how much the lowest tier's scores and prizes are multiplied.
        List<std::int64_t> scoreFactors, prizeFactors;
        int rivals = 60;
        List<int> betLevels; // the bets that machines offer in an invitational tournament: 1 is the lowest; empty for all
        // Pays the prize. If this is null, the prize is paid in coins.
        void (*pay)(Call&, const Corvane::TournamentTO&, std::int64_t rank) = nullptr;
    };
    explicit TournamentSeries(Set set) : set(std::move(set)) {}

    Set set;
};

// True after a developer has typed the command `tournament off`.
bool AreTournamentsOff(const Call& call);
// How many coins a spin counts in contests that add up the players' wins: all that it has won. 0 if the player spins for a tournament's
// chips or in a battle, as those wins aren't coins of his own.
std::int64_t CoinsWonBy(const Spin& spin);
std::int64_t CoinsOfOffer(const Round& round, std::int64_t amount);

// The schedules for the calling player, and the prizes that he can claim.
Corvane::TournamentSchedules TournamentSchedulesOf(Call& call);
// The tournament that is running now; null between two of them, and if tournaments are switched off.
Ptr<Corvane::TournamentTO> RunningTournament(Call& call, Corvane::TournamentDataSource source);
void ScoreInTournament(Call& call, Corvane::TournamentDataSource source, std::int64_t points);

}
