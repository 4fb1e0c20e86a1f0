#pragma once
#include "backend/Schedule.h"
#include "game/features/tournaments/Scoreboard.backend.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Server {

class Spin;
struct Round;

// The tournaments of one schedule, as a static object in its feature's share. With it they are in the player's payload, have boards among
// bots, are settled when he next calls after their end, and pay once. Spins for coins score in the regular series, and spins for chips in
// the invitational one.
struct TournamentSeries : Registered<TournamentSeries> {
    // A tournament closes this long before its end: the client asks for its final rank up to ten seconds before.
    static constexpr std::int64_t ClosingMs = 11'000;

    struct Set {
        const char* name; // its ids are this, a hyphen and the run's number
        Corvane::TournamentDataSource source;
        Schedule schedule; // in whole minutes
        // Fills all but the id and the times, and answers about the score with which the keenest bot ends. With tiers, prizes and score are
        // those of the lowest.
        std::int64_t (*describe)(Call&, const Occurrence&, Corvane::TournamentTO&);
        // For each tier, how many times the lowest one's scores and prizes it has.
        List<std::int64_t> scoreFactors, prizeFactors;
        int rivals = 60;
        List<int> betLevels; // those that an invitational allows
        // Pays a prize other than coins.
        void (*pay)(Call&, const Corvane::TournamentTO&, std::int64_t rank) = nullptr;
    };
    explicit TournamentSeries(Set set) : set(std::move(set)) {}

    Set set;
};

// True after the command `tournament off`.
bool AreTournamentsOff(const Call& call);
// What the spin has won for a board on which every win counts. It is 0 for chips, or in a battle.
std::int64_t CoinsWonBy(const Spin& spin);
std::int64_t CoinsOfOffer(const Round& round, std::int64_t amount);

// The schedules as the calling player gets them, with what he has won.
Corvane::TournamentSchedules TournamentSchedulesOf(Call& call);
// Empty between two tournaments, and while they are off.
Ptr<Corvane::TournamentTO> RunningTournament(Call& call, Corvane::TournamentDataSource source);
// Scores for the calling player in the running one, if there is one.
void ScoreInTournament(Call& call, Corvane::TournamentDataSource source, std::int64_t points);

}
