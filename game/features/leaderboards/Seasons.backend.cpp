/*
 * Keeps the scores of the weekly leaderboards and answers the client's requests for them. A board
 * and a season together make a `Contest`, and the scoreboards are opened from it both for adding
 * points and for reading ranks. Spins and accepted offers add to the winnings through a hook,
 * while other features call `ScoreInSeason()`. No step closes a season: once the clock passes its
 * end, a new contest is in use and the old one is read as last season's.
 */
#include "game/features/leaderboards/Seasons.backend.h"

#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/slots/SlotsService.h"
#include "engine/core/text/Parse.h"
#include "game/features/clantournaments/ClanScoreboard.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"

// The weekly seasons of the leaderboards, from Monday to Monday. They have no prizes.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// The Unix epoch was a Thursday, so an offset of four days puts the start of each season on a
// Monday.
constexpr Schedule BoardSeasons{.length = TimeSpan::FromDays(7), .offset = TimeSpan::FromDays(4)};
constexpr int SeasonRivals = 200, WinnersShown = 3;
// What the best bots score in a week, which is as much as a high roller wins. The other bots' scores range down to those of a newcomer, so
// that there is always somebody just ahead of the player.
constexpr std::int64_t KeenestWinnings = 10'000'000'000, KeenestShields = 4000;
constexpr double SpreadOfWinnings = 6;

Contest ContestOfSeason(LeaderboardType type, const Occurrence& season) {
    const bool isForShields = type == LeaderboardType::Battle;
    // The id holds both the board and the season's number, which keeps their scores apart. Scoring
    // and reading must build it in the same way, or points would go to a board that nobody sees.
    return {.id = Format("season{0}-{1}", type, season.number),
            .start = season.start,
            .close = season.end,
            .rivals = SeasonRivals,
            .topScore = isForShields ? KeenestShields : KeenestWinnings,
            .spread = isForShields ? 0 : SpreadOfWinnings};
}

Contest ThisSeason(const Call& call, LeaderboardType type) { return ContestOfSeason(type, BoardSeasons.Latest(call.Now())); }
Contest LastSeason(const Call& call, LeaderboardType type) { return ContestOfSeason(type, BoardSeasons.LastEnded(call.Now())); }

Ptr<LeaderBoardSeasonInfoTO> SeasonInfo(const Call& call) {
    const Occurrence season = BoardSeasons.Latest(call.Now());
    return Create<LeaderBoardSeasonInfoTO>(LeaderBoardSeasonInfoTO{season.number, season.start, season.end});
}

template <class Row> List<Ptr<Row>> WinnersOf(const List<Ptr<Row>>& rows) {
    // Filters by rank and not by position, so if rows share a rank up to the third, they are all
    // kept.
    return rows.Where([](const Ptr<Row>& row) { return row->Rank <= WinnersShown; });
}

// Turns the client's text into a board. Clans is left out on purpose of the list, so a request for
// it here is refused like an unknown name.
LeaderboardType BoardNamed(std::string_view name) {
    for (const LeaderboardType type : {LeaderboardType::Winnings, LeaderboardType::Battle})
        if (name == LeaderboardTypeString(type)) return type;
    throw Refusal("There is no such board");
}

LeaderboardServiceResponse GetGlobalLeaderBoard(Call& call, const std::string& boardName) {
    const LeaderboardType type = BoardNamed(boardName);
    const Scoreboard board(call, ThisSeason(call, type));
    // Taken once, so that the top ten and the player's page are cut from the same rows.
    const LeaderboardPlayers rows = board.Rows();
    LeaderboardServiceResponse reply;
    reply.PlayerId = call.Player().Id();
    reply.MyRank = board.MyRank();
    reply.TopTen = TopTenOf(rows);
    reply.MyPage = PageAround(rows, reply.MyRank);
    reply.LastSeasonsWinners = WinnersOf(Scoreboard(call, LastSeason(call, type)).Rows());
    reply.LeaderBoardSeason = SeasonInfo(call);
    return reply;
}

ClanLeaderboardServiceResponse GetClanLeaderBoard(Call& call) {
    ClanLeaderboardServiceResponse reply;
    // Fills the part of the reply that it inherits; the two fields set below belong to the season.
    ClanScoreboard(call, ThisSeason(call, LeaderboardType::Clans)).Fill(reply);
    reply.LastSeasonsWinners = WinnersOf(ClanScoreboard(call, LastSeason(call, LeaderboardType::Clans)).Rows());
    reply.LeaderBoardSeason = SeasonInfo(call);
    return reply;
}

std::string ChangeSeason(Call& call, const DevCommand::Words& words) {
    const std::int64_t number = Parse::Long(words[1]).value();
    // `ends` moves the clock towards the end of the season, while the other words set a rank in
    // the current one. An unknown word ends up in `BoardNamed()`, which refuses it.
    if (words[0] == "ends") MoveClockTo(call, BoardSeasons, false, number);
    else if (words[0] == "clans") ClanScoreboard(call, ThisSeason(call, LeaderboardType::Clans)).PlaceMyClanAt(number);
    else Scoreboard(call, ThisSeason(call, BoardNamed(words[0]))).PlaceMeAt(number);
    return ToJson(*SeasonInfo(call));
}

void ScoreSpinInSeason(Call& call, const Spin& spin, JsonValue&) { ScoreInSeason(call, LeaderboardType::Winnings, CoinsWonBy(spin)); }

void ScoreOfferInSeason(Call& call, const Round& round, std::int64_t amount) {
    ScoreInSeason(call, LeaderboardType::Winnings, CoinsOfOffer(round, amount));
}

const SpinHook seasonWinnings({.answer = ScoreSpinInSeason, .offerTaken = ScoreOfferInSeason});
const ServiceMethod seasonMethods[] = {{"leaderBoardService/getGlobalLeaderBoard", GetGlobalLeaderBoard},
                                       {"clanLeaderBoardService/getClanLeaderBoard", GetClanLeaderBoard}};
const DevCommand seasonCommand("ranks <ends <in seconds> | winnings <rank> | battle <rank> | clans <rank>>", ChangeSeason);

}

void ScoreInSeason(Call& call, LeaderboardType type, std::int64_t points) {
    // A spin that wins nothing stops here, before any scoreboard is opened.
    if (points <= 0) return;
    Contest contest = ThisSeason(call, type);
    contest.rivals = 0; // skips making up the bots' scores, which aren't needed here and would take time after every spin
    Scoreboard(call, contest).Add(points);
    if (type == LeaderboardType::Winnings) ClanScoreboard(call, ThisSeason(call, LeaderboardType::Clans)).Add(points);
}

}
