#include "game/features/clantournaments/ClanScoreboard.backend.h"

#include "engine/core/files/Digest.h"
#include "engine/core/values/Random.h"
#include "game/features/clans/Clans.backend.h"

#include <cmath>

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

struct ClanContestScores {
    Dictionary<std::string, std::int64_t> ByClan; // what the players, not the bots, have scored for their clan
    bool IsFinal = false;
    LeaderboardClans Result;

    FIELDS(ClanContestScores, void, ByClan, IsFinal, Result)
};

Ptr<ClanContestScores> ClanScoresOf(const Call& call, const Contest& contest) {
    return call.Core().Store().Shared().Get<ClanContestScores>(contest.id);
}

std::int64_t RankAmong(const LeaderboardClans& rows, const std::string& clanId) {
    return rows.FindIndex([&](const auto& row) { return row->ClanId == clanId; }) + 1;
}

}

bool ClanScoreboard::Add(std::int64_t points) {
    if (points <= 0 || call.Now() < contest.start || call.Now() >= contest.close) return false;
    const std::string clanId = ClanIdOf(call);
    if (clanId.empty()) return false;
    std::int64_t& score = ClanScoresOf(call, contest)->ByClan.Ensure(clanId);
    score = Saturate::Add(score, points);
    return true;
}

void ClanScoreboard::PlaceMyClanAt(std::int64_t rank) {
    const std::string clanId = ClanIdOf(call);
    if (clanId.empty()) Throw("The player has no clan");
    LeaderboardClans others = RowsAt(contest.close);
    const std::int64_t ownRank = RankAmong(others, clanId), own = ownRank > 0 ? others.TakeAt(int(ownRank) - 1)->TileScore() : 0;
    ClanScoresOf(call, contest)->ByClan.Ensure(clanId) += others[int(rank) - 1]->TileScore() + 1 - own;
}

// Returns the contest with a lower `topScore` for the bots of this clan. How much lower is random, for each clan and contest. Otherwise the
// clans with the busiest bots would win every contest.
Contest ClanScoreboard::ContestOf(const Clan& clan) const {
    Contest own = contest;
    own.topScore = std::int64_t(double(own.topScore) * std::pow(10, -own.spread / 2 * Random(Digest::Crc32(own.id + clan.ClanId)).Value()));
    return own;
}

LeaderboardClans ClanScoreboard::RowsAt(std::int64_t time) const {
    const Bots bots(call);
    const Ptr<ClanContestScores> scores = ClanScoresOf(call, contest);
    LeaderboardClans rows;
    for (const Ptr<Clan>& clan : AllClans(call)) {
        const Contest ofClan = ContestOf(*clan);
        std::int64_t score = scores->ByClan.Get(clan->ClanId);
        for (const Ptr<ClanMemberInfoTO>& member : clan->Members)
            if (const std::optional<Bot> bot = bots.Find(member->PlayerId); bot && clan->CreatedTimestampUTC * 1000 < contest.close)
                score = Saturate::Add(score, ScoreOfBot(*bot, ofClan, time));
        if (score <= 0) continue;
        ClanLeaderBoardEntityWithRank& row = *rows.Add(Create<ClanLeaderBoardEntityWithRank>());
        static_cast<ClanBasicInfoTO&>(row) = BasicInfoOf(*clan);
        row.Score = double(score);
    }
    rows.Sort([](const auto& a, const auto& b) { return a->Score > b->Score; });
    for (int i = 0; i < rows.Count(); ++i) rows[i]->Rank = i + 1;
    return rows;
}

LeaderboardClans ClanScoreboard::Rows() const {
    if (call.Now() < contest.close) return RowsAt(call.Now());
    const Ptr<ClanContestScores> scores = ClanScoresOf(call, contest);
    if (!std::exchange(scores->IsFinal, true)) scores->Result = RowsAt(contest.close);
    return scores->Result;
}

std::int64_t ClanScoreboard::RankOf(const std::string& clanId) const {
    const LeaderboardClans rows = Rows();
    if (const std::int64_t rank = RankAmong(rows, clanId); rank > 0) return rank;
    const auto score = double(ClanScoresOf(call, contest)->ByClan.Get(clanId));
    return rows.Count([&](const auto& row) { return row->Score >= score; }) + 1;
}

void ClanScoreboard::Fill(BaseClanBoardResponse& reply) const {
    const LeaderboardClans rows = Rows();
    if (const Ptr<Clan> clan = ClanOf(call)) reply.MyClan = Create<ClanBasicInfoTO>(BasicInfoOf(*clan));
    reply.MyClanRank = RankAmong(rows, ClanIdOf(call));
    reply.TopTen = TopTenOf(rows);
    reply.MyPage = PageAround(rows, reply.MyClanRank);
}

}
