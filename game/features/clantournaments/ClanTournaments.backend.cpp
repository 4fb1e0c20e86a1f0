#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/text/Parse.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "game/features/clantournaments/ClanScoreboard.backend.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"

// A clan tournament every other day. Each member who has scored in it, and is still in that clan, gets the prize of its rank by the inbox.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr Schedule ClanCups{.length = TimeSpan::FromHours(47), .pause = TimeSpan::FromHours(1)};
constexpr std::int64_t KeenMembersScore = 2'000'000'000;
constexpr double SpreadOfMembers = 6;

struct ClanCupEntries {
    // For which clan the player has scored last, by the number of each run that is not paid yet.
    Dictionary<std::string, std::string> ClanByRun;
    // The largest usual bet with which he has scored, by the numbers of the last two runs.
    Dictionary<std::string, std::int64_t> BetByRun;

    FIELDS(ClanCupEntries, void, ClanByRun, BetByRun)
};

std::string IdOfClanCup(const Occurrence& run) { return Format("clanCup-{0}", run.number); }

// Each member sees, and gets, the prizes for what he usually bets himself. Once he has scored they don't shrink any more.
Ptr<ClanTournamentInfoTO> InfoOfClanCup(Call& call, const Occurrence& run) {
    constexpr std::int64_t LargestBetOfSmallPrizes = 100'000;
    const std::int64_t betInRun = call.Player().Peek<ClanCupEntries>().BetByRun.Get(ToText(run.number));
    const std::int64_t bet = std::max({UsualBetInSteps(call), betInRun, LargestBetOfSmallPrizes});
    const auto prize = [&](std::int64_t least) { return least * bet / LargestBetOfSmallPrizes; };
    ClanTournamentInfoTO info{.TournamentId = "clanCup",
                              .UniqueTournamentId = IdOfClanCup(run),
                              .Prizes = {prize(800'000), prize(500'000), prize(300'000)},
                              .DefaultPrize = prize(50'000),
                              .NumberOfWinners = 25,
                              .StartTimeStamp = run.start,
                              .EndTimeStamp = run.end};
    for (int i = 0; i < info.NumberOfWinners; ++i) info.PoolSize += info.Prizes.At(i, info.DefaultPrize);
    return Create<ClanTournamentInfoTO>(std::move(info));
}

ClanScoreboard BoardOfClanCup(Call& call, const Occurrence& run) {
    return {call, {.id = IdOfClanCup(run), .start = run.start, .close = run.end, .topScore = KeenMembersScore, .spread = SpreadOfMembers}};
}

void EnterClanCup(Call& call, const Occurrence& run) {
    const Ptr<ClanCupEntries> entries = call.Player().Get<ClanCupEntries>();
    entries->ClanByRun.Set(ToText(run.number), ClanIdOf(call));
    std::int64_t& bet = entries->BetByRun.Ensure(ToText(run.number));
    bet = std::max(bet, UsualBetInSteps(call));
    if (entries->BetByRun.Count() > 2) entries->BetByRun.Remove(entries->BetByRun.Entries().First().key);
}

// Answers the tournament that runs, if one does.
Ptr<ClanTournamentInfoTO> ScoreForClan(Call& call, std::int64_t coins) {
    const Occurrence run = ClanCups.Latest(call.Now());
    if (AreTournamentsOff(call) || !run.IsRunning(call.Now())) return nullptr;
    if (BoardOfClanCup(call, run).Add(coins)) EnterClanCup(call, run);
    return InfoOfClanCup(call, run);
}

void ScoreSpinForClan(Call& call, const Spin& spin, JsonValue& reply) {
    if (const auto running = ScoreForClan(call, CoinsWonBy(spin))) AddShare(reply, ClanTournamentSpinShare{running});
}

void ScoreOfferForClan(Call& call, const Round& round, std::int64_t amount) { ScoreForClan(call, CoinsOfOffer(round, amount)); }

// Who has joined on the way gets a part of the prize. Else he would join the leader in the last minute.
std::int64_t ShareOf(Call& call, const Occurrence& run, std::int64_t prize) {
    const std::int64_t joined = MembershipOf(call, call.Player().Id())->JoinTimestamp * 1000;
    const bool isAhead = joined > call.Now(); // by a clock that has been set back
    const std::int64_t since = isAhead ? run.start : std::clamp(joined, run.start, run.end);
    return std::int64_t(double(prize) * double(run.end - since) / double(run.end - run.start)) / 1000 * 1000;
}

void PayClanCup(Call& call, const Occurrence& run, const std::string& clanId) {
    const Ptr<ClanTournamentInfoTO> info = InfoOfClanCup(call, run);
    const std::int64_t rank = BoardOfClanCup(call, run).RankOf(clanId);
    if (rank < 1 || rank > info->NumberOfWinners || ClanIdOf(call) != clanId) return;
    const std::int64_t share = ShareOf(call, run, info->Prizes.At(rank - 1, info->DefaultPrize));
    const Ptr<Clan> clan = ClanOf(call);
    if (share > 0)
        PostToInbox(call, {.TemplateId = "ClanTournamentWinnerReward",
                           .RewardAmount = share,
                           .ClanName = clan->ClanName,
                           .ClanLogo = clan->Logo,
                           .ClanTournamentId = info->UniqueTournamentId,
                           .ClanTournamentRank = rank});
}

void SettleClanCups(Call& call) {
    const ClanCupEntries entries = call.Player().Peek<ClanCupEntries>();
    for (const auto& [number, clanId] : entries.ClanByRun) {
        const Occurrence run = ClanCups.Numbered(Parse::Long(number).value());
        if (call.Now() < run.end) continue;
        PayClanCup(call, run, clanId);
        call.Player().Get<ClanCupEntries>()->ClanByRun.Remove(number);
    }
}

ClanTournamentLeaderBoardServiceResponse BoardReply(Call& call, const std::optional<Occurrence>& run) {
    ClanTournamentLeaderBoardServiceResponse reply;
    if (AreTournamentsOff(call)) return reply;
    reply.UpcomingTournamentInfo = InfoOfClanCup(call, ClanCups.Next(call.Now()));
    if (!run) return reply;
    reply.CurrentTournamentInfo = InfoOfClanCup(call, *run);
    reply.tournamentId = reply.CurrentTournamentInfo->TournamentId;
    BoardOfClanCup(call, *run).Fill(reply);
    return reply;
}

ClanTournamentLeaderBoardServiceResponse CurrentClanBoard(Call& call) {
    const Occurrence run = ClanCups.Latest(call.Now());
    return BoardReply(call, run.IsRunning(call.Now()) ? std::optional(run) : std::nullopt);
}

ClanTournamentLeaderBoardServiceResponse PreviousClanBoard(Call& call) { return BoardReply(call, ClanCups.LastEnded(call.Now())); }

std::string ChangeClanCup(Call& call, const DevCommand::Words& words) {
    const std::int64_t number = Parse::Long(words[1]).value();
    if (words[0] == "starts" || words[0] == "ends") return IdOfClanCup(MoveClockTo(call, ClanCups, words[0] == "starts", number));
    if (words[0] != "rank") Throw("There is no such change");
    const Occurrence run = ClanCups.Latest(call.Now());
    BoardOfClanCup(call, run).PlaceMyClanAt(number);
    EnterClanCup(call, run);
    return "ok";
}

const SpinHook clanCupSpins({.answer = ScoreSpinForClan, .offerTaken = ScoreOfferForClan});
const DueMailHook clanCupPrizes(SettleClanCups);
const ServiceMethod clanCupMethods[] = {{"tournamentsService/getCurrentClanTournamentsLeaderBoard", CurrentClanBoard},
                                        {"tournamentsService/getPreviousClanTournamentsLeaderBoard", PreviousClanBoard}};
const DevCommand clanCupCommand("clancup <starts <in seconds> | ends <in seconds> | rank <n>>", ChangeClanCup);

}

}
