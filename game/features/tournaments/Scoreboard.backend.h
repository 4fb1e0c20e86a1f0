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
    // The weakest bot's score is the best one's divided by ten to the power of `spread`. So scores differ as widely as those of players
    // with small and large bets. If it is 0, a bot's score is proportional to its `zeal`.
    double spread = 0;
};

// The bot's score in the contest at `time`. It grows by many small wins and a few large ones.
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
    // Changes the calling player's score so that he will end on that rank if he doesn't play any more.
    void PlaceMeAt(std::int64_t rank);

    // Everybody with a score, the best first. Among equal scores, bots come before players.
    Corvane::LeaderboardPlayers Rows() const;
    // The sum of all scores, with those that the bots have at `time`.
    std::int64_t Total(std::int64_t time) const;
    // Which part of the leaderboard's common prize the calling player gets, from 0 to 1. It grows with the square root of his score, so
    // even a few spins are worthwhile.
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

// Answers a client that asks whether the player has won. `wonBy` returns the prizes that he can claim.
template <std::string (*wonBy)(Call&)> Corvane::TournamentCheckForWinServiceResponse CheckForWin(Call& call) {
    Corvane::TournamentCheckForWinServiceResponse reply;
    reply.PlayerId = call.Player().Id();
    reply.WonTournamentsIds = wonBy(call);
    return reply;
}

// For developers' commands: sets the backend's clock to `secondsAway` before the next start or end. Returns the tournament that starts or
// ends then.
Occurrence MoveClockTo(const Call& call, const Schedule& schedule, bool isStart, std::int64_t secondsAway);

// What a leaderboard shows: the top ten, and the rows around the calling player if he isn't among those.
inline constexpr int TopRows = 10, NeighboursShown = 3;
template <class Row> List<Ptr<Row>> TopTenOf(const List<Ptr<Row>>& rows) {
    return rows.Where([](const Ptr<Row>& row) { return row->Rank <= TopRows; });
}
template <class Row> List<Ptr<Row>> PageAround(const List<Ptr<Row>>& rows, std::int64_t rank) {
    return rows.Where(
        [&](const Ptr<Row>& row) { return rank > 0 && row->Rank > TopRows && std::abs(row->Rank - rank) <= NeighboursShown; });
}

}
