#include "game/features/tournaments/Scoreboard.backend.h"

#include "engine/core/files/Digest.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/Saturate.h"
#include "game/data/player/PlayerStatsTO.h"

#include <cmath>

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr int WinsOfABot = 40;
// Bots stop scoring this many milliseconds before the end. So the last leaderboard that players load already has the bots' final scores.
constexpr std::int64_t RestOfABot = 10'000;

// What the real players have scored in a contest, in the order of their first scores.
struct ContestScores {
    Dictionary<std::string, std::int64_t> ByPlayer;

    FIELDS(ContestScores, void, ByPlayer)
};

// A copy of the stored scores. Doesn't create the document if nobody has scored yet.
ContestScores ReadScores(const Call& call, const Contest& contest) {
    Player& shared = call.Core().Store().Shared();
    return shared.Has<ContestScores>(contest.id) ? shared.Peek<ContestScores>(contest.id) : ContestScores();
}

std::int64_t& ScoreToChange(const Call& call, const Contest& contest) {
    return call.Core().Store().Shared().Get<ContestScores>(contest.id)->ByPlayer.Ensure(call.Player().Id());
}

}

List<Bot> Scoreboard::Rivals() const { return Bots(call).Draw(contest.rivals, contest.id); }

void Scoreboard::Add(std::int64_t points) {
    if (points <= 0 || !IsOpen()) return;
    std::int64_t& score = ScoreToChange(call, contest);
    score = contest.keepsLargest ? std::max(score, points) : Saturate::Add(score, points);
}

std::int64_t Scoreboard::MyScore() const { return ReadScores(call, contest).ByPlayer.Get(call.Player().Id()); }

std::int64_t Scoreboard::MyRank() const {
    return Standings(call.Now()).FindIndex([&](const Standing& standing) { return standing.id == call.Player().Id(); }) + 1;
}

void Scoreboard::PlaceMeAt(std::int64_t rank) {
    List<Standing> others = Standings(contest.close);
    others.RemoveAll([&](const Standing& standing) { return standing.id == call.Player().Id(); });
    if (rank < 1 || rank > others.Count() + 1) Throw(Format("The ranks go from 1 to {0}", others.Count() + 1));
    ScoreToChange(call, contest) = others.At(rank - 1).score + 1;
}

std::int64_t ScoreOfBot(const Bot& bot, const Contest& contest, std::int64_t time) {
    Random luck(Digest::Crc32(contest.id + bot.id));
    const double played = double(time - contest.start) / double(std::max<std::int64_t>(contest.close - RestOfABot - contest.start, 1));
    double soFar = 0, atClose = 0;
    for (int i = 0; i < WinsOfABot; ++i) {
        const double win = std::pow(luck.Value(), contest.keepsLargest ? 12 : 4);
        const auto count = [&](double& score) { score = contest.keepsLargest ? std::max(score, win) : score + win; };
        count(atClose);
        if (luck.Value() < played) count(soFar);
    }
    constexpr std::int64_t coins = 10; // bots' scores are rounded down to multiples of this
    const double share = contest.spread > 0 ? std::pow(10, contest.spread * (std::sqrt(bot.zeal) - 1)) : bot.zeal;
    return std::int64_t(double(contest.topScore) * share * luck.Range(0.6f, 1.1f) * soFar / atClose) / coins * coins;
}

List<Scoreboard::Standing> Scoreboard::Standings(std::int64_t time) const {
    List<Standing> standings;
    for (const Bot& bot : Rivals()) standings.Add({bot.id, ScoreOfBot(bot, contest, time)});
    const ContestScores scores = ReadScores(call, contest);
    for (const auto& [id, score] : scores.ByPlayer) standings.Add({id, score});
    standings.RemoveAll([](const Standing& standing) { return standing.score <= 0; });
    standings.Sort([](const Standing& a, const Standing& b) { return a.score > b.score; });
    return standings;
}

std::int64_t Scoreboard::Total(std::int64_t time) const {
    std::int64_t total = 0;
    for (const Standing& standing : Standings(time)) total = Saturate::Add(total, standing.score);
    return total;
}

double Scoreboard::MyShare(std::int64_t time) const {
    double all = 0;
    for (const Standing& standing : Standings(time)) all += std::sqrt(double(standing.score));
    return all > 0 ? std::sqrt(double(MyScore())) / all : 0;
}

LeaderboardPlayers Scoreboard::Rows() const {
    const List<Bot> rivals = Rivals();
    LeaderboardPlayers rows;
    for (const Standing& standing : Standings(call.Now())) {
        LeaderboardPlayerTO& row = *rows.Add(Create<LeaderboardPlayerTO>());
        row.PlayerId = standing.id;
        row.Score = standing.score;
        row.Rank = rows.Count();
        if (const int bot = rivals.FindIndex([&](const Bot& rival) { return rival.id == standing.id; }); bot >= 0) {
            row.CallSign = rivals[bot].callSign;
            row.ImgUrl = rivals[bot].avatar;
        } else if (Player* player = call.Core().Store().Find(standing.id)) {
            const PlayerStatsTO& stats = player->Peek<PlayerStatsTO>();
            row.CallSign = stats.CallSign;
            row.ImgUrl = stats.ProfileImage;
            row.FacebookId = stats.FacebookId;
        }
    }
    return rows;
}

Occurrence MoveClockTo(const Call& call, const Schedule& schedule, bool isStart, std::int64_t secondsAway) {
    const auto timeIn = [&](const Occurrence& run) { return (isStart ? run.start : run.end) - secondsAway * 1000; };
    Occurrence run = schedule.Latest(call.Now());
    while (timeIn(run) < call.Now()) run = schedule.Numbered(run.number + 1);
    call.Core().Clock().Set(timeIn(run));
    return run;
}

}
