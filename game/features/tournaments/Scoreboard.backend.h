#pragma once
#include "backend/Schedule.h"
#include "backend/players/Bots.h"
#include "game/features/tournaments/LeaderboardRecords.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Server {

// A contest in which players are ranked by a score, such as one run of a tournament.
struct Contest {
    std::string id;                    // different from the ids of all other contests
    std::int64_t start = 0, close = 0; // scores count only between these times
    int rivals = 0;
    std::int64_t topScore = 0; // about what the best bot has at the end
    bool keepsLargest = false; // whether only the largest win counts, instead of the sum of all
    // For a contest between players of all sizes: the weakest bot's score is so many powers of ten below the best, and the others are
    // spread between them. If it is 0, the bots' scores are in proportion to their `zeal`.
    double spread = 0;
};

// The bot's score in the contest at that time. It grows by many small wins and a few large ones.
std::int64_t ScoreOfBot(const Bot& bot, const Contest& contest, std::int64_t time);

// The standings of a contest. Real players' scores are stored, so that they meet on one leaderboard. Bots' scores are computed from the
// contest's id and the time: they need no storage, and grow even while the backend is not running.
class Scoreboard {
public:
    Scoreboard(const Call& call, Contest contest) : call(call), contest(std::move(contest)) {}

    bool IsOpen() const { return contest.start <= call.Now() && call.Now() < contest.close; }
    // Adds points to the calling player's score, if the contest is open.
    void Add(std::int64_t points);
    std::int64_t MyScore() const;
    // The calling player's rank, which counts from 1. 0 if he has no score.
    std::int64_t MyRank() const;
    // Sets his score so that he ends on that rank, if he doesn't play on.
    void PlaceMeAt(std::int64_t rank);

    // All who have a score, the best first. If scores are equal, bots come before players, and players in the order of their first scores.
    Corvane::LeaderboardPlayers Rows() const;
    // The sum of all scores, with those of bots as of `time`.
    std::int64_t Total(std::int64_t time) const;
    // The calling player's share of a prize for the whole leaderboard, from 0 to 1. It grows only with the square root of his score, so
    // that even a few spins are worthwhile.
    double MyShare(std::int64_t time) const;
    int Count() const { return Standings(call.Now()).Count(); }

private:
    struct Standing {
        std::string id;
        std::int64_t score = 0;
    };

    List<Bot> Rivals() const;
    List<Standing> Standings(std::int64_t time) const;

    const Call call;
    const Contest contest;
};

// The answer when the client asks whether it has won. `wonBy` lists the tournaments whose prizes the player can claim.
template <std::string (*wonBy)(Call&)> Corvane::TournamentCheckForWinServiceResponse CheckForWin(Call& call) {
    Corvane::TournamentCheckForWinServiceResponse reply;
    reply.PlayerId = call.Player().Id();
    reply.WonTournamentsIds = wonBy(call);
    return reply;
}

// For commands: moves the backend's clock to `secondsAway` before the next start or end, and returns that run.
Occurrence MoveClockTo(const Call& call, const Schedule& schedule, bool isStart, std::int64_t secondsAway);

// How many rows a leaderboard's window shows: the top rows, and the calling player with his neighbours if he is not among those.
inline constexpr int TopRows = 10, NeighboursShown = 3;
template <class Row> List<Ptr<Row>> TopTenOf(const List<Ptr<Row>>& rows) {
    return rows.Where([](const Ptr<Row>& row) { return row->Rank <= TopRows; });
}
template <class Row> List<Ptr<Row>> PageAround(const List<Ptr<Row>>& rows, std::int64_t rank) {
    return rows.Where(
        [&](const Ptr<Row>& row) { return rank > 0 && row->Rank > TopRows && std::abs(row->Rank - rank) <= NeighboursShown; });
}

}
