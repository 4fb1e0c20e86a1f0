#pragma once
#include "backend/Schedule.h"
#include "backend/players/Bots.h"
#include "game/features/tournaments/LeaderboardRecords.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Server {

// One run of anything in which players are ranked by a score.
struct Contest {
    std::string id;                    // its own among all runs of all features
    std::int64_t start = 0, close = 0; // scores move between these
    int rivals = 0;
    std::int64_t topScore = 0; // about what the keenest of them ends with
    bool keepsLargest = false; // in place of the sum
    // For a contest with players of all sizes: the bots' scores go down from the top by up to so many powers of ten, evenly. At 0 they
    // follow the bots' zeal.
    double spread = 0;
};

// What a bot has won in the contest by that time: many small wins and a few large ones.
std::int64_t ScoreOfBot(const Bot& bot, const Contest& contest, std::int64_t time);

// Who stands where in a contest. What real players score is kept, so they meet on one board. What bots win, and when, follows from the
// contest's id: it needs no storing, and goes on while the backend is down.
class Scoreboard {
public:
    Scoreboard(const Call& call, Contest contest) : call(call), contest(std::move(contest)) {}

    bool IsOpen() const { return contest.start <= call.Now() && call.Now() < contest.close; }
    // Adds points for the calling player. Outside the contest's time they count for nothing.
    void Add(std::int64_t points);
    std::int64_t MyScore() const;
    // The calling player's rank, from 1; 0 without a score.
    std::int64_t MyRank() const;
    // Gives him the score with which he ends on that rank, unless he plays on.
    void PlaceMeAt(std::int64_t rank);

    // Everybody who has a score, the best first. Of two with one score, the bot and then the earlier entrant leads.
    Corvane::LeaderboardPlayers Rows() const;
    // The sum of all scores, with the bots as far as they were at that time.
    std::int64_t Total(std::int64_t time) const;
    // The player's part, up to 1, of a prize for all on the board. Four times the score gives twice the part, so that a few spins are worth
    // it too.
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

// The method by which the client asks for its prizes. `wonBy` lists the runs in which one is waiting.
template <std::string (*wonBy)(Call&)> Corvane::TournamentCheckForWinServiceResponse CheckForWin(Call& call) {
    Corvane::TournamentCheckForWinServiceResponse reply;
    reply.PlayerId = call.Player().Id();
    reply.WonTournamentsIds = wonBy(call);
    return reply;
}

// For commands: moves the clock on until the next start or end of a run is so many seconds away, and answers that run.
Occurrence MoveClockTo(const Call& call, const Schedule& schedule, bool isStart, std::int64_t secondsAway);

// The two lists of a board's screen. The page is the calling player with his neighbours, but for those of the top ten.
inline constexpr int TopRows = 10, NeighboursShown = 3;
template <class Row> List<Ptr<Row>> TopTenOf(const List<Ptr<Row>>& rows) {
    return rows.Where([](const Ptr<Row>& row) { return row->Rank <= TopRows; });
}
template <class Row> List<Ptr<Row>> PageAround(const List<Ptr<Row>>& rows, std::int64_t rank) {
    return rows.Where(
        [&](const Ptr<Row>& row) { return rank > 0 && row->Rank > TopRows && std::abs(row->Rank - rank) <= NeighboursShown; });
}

}
