// The battle tournaments. They follow each other without a pause. The players are ranked by their shields, which a won battle brings and a
// lost one costs.
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/players/ProfileHook.h"
#include "engine/core/files/Digest.h"
#include "engine/core/values/Random.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/features/battles/server/Battles.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr const char* ArenaTitles[] = {"Clash of Coins", "Reel Rumble", "Shield Showdown", "Grand Duel"};
// How many shields the best bot wins in a battle tournament, where they are the points. A player who wants the first prize must win more.
// If this number were much lower, the prize would be worth more than the battles cost him.
constexpr std::int64_t KeenestBotsShields = 600;

std::int64_t DescribeArena(Call& call, const Occurrence& run, TournamentTO& arena) {
    arena.Title = run.Pick(ArenaTitles);
    arena.TournamentType = NameOf(TournamentTypeEnum::Competitive);
    arena.NoOfSpins = int(call.Config().WholeSetting("CompetitiveSpins"));
    arena.CasinoGameList = BattleGames(call);
    arena.Prizes = {100'000, 60'000, 40'000};
    arena.DefaultPrize = 10'000;
    arena.NumberOfWinners = 15;
    return KeenestBotsShields;
}

const TournamentSeries arenas(
    {.name = "arena", .source = TournamentDataSource::Battle, .schedule = {.length = TimeSpan::FromHours(8)}, .describe = DescribeArena});

const ProfileHook botsBattles([](Call& call, LoadPlayerProfileServiceResponse& profile) {
    SeasonBattleBot(call);
    const auto seasoned = LoadPlayerProfileServiceResponse::Of(Account(call).Stats());
    using Profile = LoadPlayerProfileServiceResponse;
    for (const auto figure : {&Profile::Shields, &Profile::HighestShields, &Profile::BattlesPlayed, &Profile::BattlesWon,
                              &Profile::BattlesTies, &Profile::BiggestBattleWin})
        profile.*figure = seasoned.*figure;
    profile.WinRatio = seasoned.WinRatio;
});

}

List<std::string> BattleGames(const Call& call) {
    return call.Config()
        .Rows<CompetitiveGameInfoVO>("CompetitiveGamesInfo")
        .Values()
        .Where([](const auto& row) { return row->DisplayOrder != 0; })
        .Select([](const auto& row) { return row->CasinoGame; });
}

void SeasonBattleBot(Call& call) {
    const std::optional<Bot> bot = Bots(call).Find(call.Player().Id());
    PlayerStatsTO& stats = Account(call).Stats();
    if (!bot || stats.BattlesPlayed > 0) return;
    Random past(Digest::Crc32(bot->id));
    stats.BattlesPlayed = past.Range(3, 12) + std::int64_t(bot->zeal * 400);
    stats.BattlesWon = stats.BattlesPlayed * past.Range(40, 60) / 100;
    stats.BattlesLost = stats.BattlesPlayed - stats.BattlesWon;
    stats.Shields = stats.BattlesWon * 6;
    stats.HighestShields = stats.Shields + past.Range(0, 8) * 5;
    stats.BiggestBattleWin = (past.Range(30, 90) + stats.BattlesWon * past.Range(4, 9)) * 1000;
}

}
