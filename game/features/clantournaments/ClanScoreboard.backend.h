#pragma once
#include "game/features/clantournaments/ClanTournamentRecords.h"
#include "game/features/tournaments/Scoreboard.backend.h"

namespace Com::Velquor::Server {

struct Clan;

// Which clan stands where in a contest, whose `topScore` is about what one keen member ends with. A clan has what its players have scored
// for it and what its bots win as the clock goes on. Once the contest has closed, nobody who joins or leaves changes the result.
class ClanScoreboard {
public:
    ClanScoreboard(Call& call, Contest contest) : call(call), contest(std::move(contest)) {}

    // Adds points for the calling player's clan. False when they count for nothing: he has no clan, or it is not the contest's time.
    bool Add(std::int64_t points);
    // Gives his clan the score with which it ends on that rank, unless somebody plays on.
    void PlaceMyClanAt(std::int64_t rank);

    // Every clan that has a score, the best first.
    Corvane::LeaderboardClans Rows() const;
    // From 1, for a clan that has scored. A clan that has dissolved is in no row, but keeps the rank of its score.
    std::int64_t RankOf(const std::string& clanId) const;
    // Fills in the board as the calling player sees it.
    void Fill(Corvane::BaseClanBoardResponse& reply) const;

private:
    Contest ContestOf(const Clan& clan) const;
    Corvane::LeaderboardClans RowsAt(std::int64_t time) const;

    Call& call;
    const Contest contest;
};

}
