#pragma once
#include "game/features/clantournaments/ClanTournamentRecords.h"
#include "game/features/tournaments/Scoreboard.backend.h"

namespace Com::Velquor::Server {

struct Clan;

// Ranks the clans in a contest. A clan's score is what its players have scored for it, plus what its bots win as time passes. After the
// contest's end, the result stays as it is, even if members join or leave.
class ClanScoreboard {
public:
    ClanScoreboard(Call& call, Contest contest) : call(call), contest(std::move(contest)) {}

    // Adds points to the score of the calling player's clan. Returns false if he has no clan, or if the contest isn't running.
    bool Add(std::int64_t points);
    // Gives the calling player's clan a score with which it will end at that rank, if no player scores any more.
    void PlaceMyClanAt(std::int64_t rank);

    // All clans with a score, the best first.
    Corvane::LeaderboardClans Rows() const;
    // The rank of a clan that has a score, counted from 1. If the clan no longer exists, this is the rank that its score would have.
    std::int64_t RankOf(const std::string& clanId) const;
    void Fill(Corvane::BaseClanBoardResponse& reply) const;

private:
    Contest ContestOf(const Clan& clan) const;
    Corvane::LeaderboardClans RowsAt(std::int64_t time) const;

    Call& call;
    const Contest contest;
};

}
