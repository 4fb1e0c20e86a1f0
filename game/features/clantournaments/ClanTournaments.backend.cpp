#include "backend/DueHook.h"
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

// A clan tournament takes place every other day. Each member who has scored for his clan finds the prize for the clan's rank in his inbox,
// or a part of it if he was in the clan for only a part of the time.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr Schedule ClanCups{.length = TimeSpan::FromHours(47), .pause = TimeSpan::FromHours(1)};
constexpr std::int64_t KeenMembersScore = 2'000'000'000;
constexpr double SpreadOfMembers = 6;

// A player's stay in a clan for which he has scored. Stored when he leaves, as the clan may not exist any more when the prize is paid.
struct ClanStay {
    std::int64_t Run = 0;
    std::string ClanId, ClanName, ClanLogo;
    double Part = 0; // how much of the tournament's time he was in the clan, from 0 to 1

    FIELDS(ClanStay, void, Run, ClanId, ClanName, ClanLogo, Part)
};

struct ClanCupEntries {
    // For each tournament that isn't paid yet, by its number: the clan for which the player has scored last.
    Dictionary<std::string, std::string> ClanByRun;
    // For the last two tournaments in which the player has scored, by their numbers: the largest usual bet (`UsualBetInSteps`) that he had
    // then. His prizes depend on it, so they don't become smaller if he bets less afterwards.
    Dictionary<std::string, std::int64_t> BetByRun;
    List<ClanStay> FormerStays; // the player's stays in clans that he left before a tournament's end

    FIELDS(ClanCupEntries, void, ClanByRun, BetByRun, FormerStays)
};

std::string IdOfClanCup(const Occurrence& run) { return Format("clanCup-{0}", run.number); }

// The tournament with the player's own prizes: the larger his usual bet, the larger the prizes. Once he has scored in a tournament, its
// prizes don't become smaller any more. `part` is how much of each prize he gets, from 0 to 1.
Ptr<ClanTournamentInfoTO> InfoOfClanCup(Call& call, const Occurrence& run, double part = 1) {
    constexpr std::int64_t LargestBetOfSmallPrizes = 100'000;
    const std::int64_t betInRun = call.Player().Peek<ClanCupEntries>().BetByRun.Get(ToText(run.number));
    const std::int64_t bet = std::max({UsualBetInSteps(call), betInRun, LargestBetOfSmallPrizes});
    const auto prize = [&](std::int64_t least) { return std::int64_t(double(least * bet / LargestBetOfSmallPrizes) * part) / 100 * 100; };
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

// Adds the coins to the score of the player's clan. Returns the running tournament, or null.
Ptr<ClanTournamentInfoTO> ScoreForClan(Call& call, std::int64_t coins) {
    const Occurrence run = ClanCups.Latest(call.Now());
    if (AreTournamentsOff(call) || !run.IsRunning(call.Now())) return nullptr;
    if (BoardOfClanCup(call, run).Add(coins)) EnterClanCup(call, run);
    return InfoOfClanCup(call, run);
}

// For which part of the tournament, from 0 to 1, the player has been in his clan at the time `until`. He gets only this part of the prize,
// so it doesn't pay to join the leading clan in the last minute.
double PartOf(Call& call, const Occurrence& run, std::int64_t until) {
    const std::int64_t joined = MembershipOf(call, call.Player().Id())->JoinTimestamp * 1000;
    const std::int64_t last = std::clamp(until, run.start, run.end), first = std::clamp(joined, run.start, last);
    return double(last - first) / double(run.end - run.start);
}

ClanStay StayIn(Call& call, const Clan& clan, const Occurrence& run) {
    return {run.number, clan.ClanId, clan.ClanName, clan.Logo, PartOf(call, run, call.Now())};
}

void PayClanCup(Call& call, const ClanStay& stay) {
    const Occurrence run = ClanCups.Numbered(stay.Run);
    const Ptr<ClanTournamentInfoTO> info = InfoOfClanCup(call, run, stay.Part);
    const std::int64_t rank = BoardOfClanCup(call, run).RankOf(stay.ClanId);
    if (rank > info->NumberOfWinners) return;
    if (const std::int64_t share = info->Prizes.At(rank - 1, info->DefaultPrize))
        PostToInbox(call, {.TemplateId = "ClanTournamentWinnerReward",
                           .RewardAmount = share,
                           .ClanName = stay.ClanName,
                           .ClanLogo = stay.ClanLogo,
                           .ClanTournamentId = info->UniqueTournamentId,
                           .ClanTournamentRank = rank});
}

void SettleClanCups(Call& call) {
    const ClanCupEntries entries = call.Player().Peek<ClanCupEntries>();
    for (const auto& [number, clanId] : entries.ClanByRun) {
        const Occurrence run = ClanCups.Numbered(Parse::Long(number).value());
        if (call.Now() < run.end) continue;
        if (const Ptr<Clan> clan = FindClan(call, clanId)) PayClanCup(call, StayIn(call, *clan, run));
        call.Player().Get<ClanCupEntries>()->ClanByRun.Remove(number);
    }
    const auto isDue = [&](const ClanStay& stay) { return call.Now() >= ClanCups.Numbered(stay.Run).end; };
    for (const ClanStay& stay : entries.FormerStays)
        if (isDue(stay)) PayClanCup(call, stay);
    if (!entries.FormerStays.IsEmpty()) call.Player().Get<ClanCupEntries>()->FormerStays.RemoveAll(isDue);
}

void ScoreSpinForClan(Call& call, const Spin& spin, JsonValue& reply) {
    if (const auto running = ScoreForClan(call, CoinsWonBy(spin))) AddSlice(reply, ClanTournamentSpinSlice{running});
}

void ScoreOfferForClan(Call& call, const Round& round, std::int64_t amount) { ScoreForClan(call, CoinsOfOffer(round, amount)); }

void NoteFormerStay(Call& call, const Clan& clan, const ClanChange& change) {
    using enum ClanUpdateMessageTypeEnum;
    if ((change.type != MemberLeft && change.type != MemberKicked) || IsBot(change.toPlayerId)) return;
    std::optional<Call> asMember = CallOf(call.Core(), change.toPlayerId);
    const Occurrence run = ClanCups.Latest(call.Now());
    const std::string number = ToText(run.number);
    if (!asMember || asMember->Player().Peek<ClanCupEntries>().ClanByRun.Get(number) != clan.ClanId) return;
    const Ptr<ClanCupEntries> entries = asMember->Player().Get<ClanCupEntries>();
    entries->ClanByRun.Remove(number);
    entries->FormerStays.Add(StayIn(*asMember, clan, run));
}

ClanTournamentLeaderBoardServiceResponse BoardReply(Call& call, const std::optional<Occurrence>& run) {
    ClanTournamentLeaderBoardServiceResponse reply;
    if (AreTournamentsOff(call)) return reply;
    reply.UpcomingTournamentInfo = InfoOfClanCup(call, ClanCups.Next(call.Now()));
    if (!run) return reply;
    const double part = PartOf(call, *run, run->end);
    // Shows the prizes as this player gets them: a part of each if he has joined his clan during the tournament. If he has joined only
    // after it, he gets none, and is shown the full prizes.
    reply.CurrentTournamentInfo = InfoOfClanCup(call, *run, part > 0 ? part : 1);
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
const DueHook clanCupPrizes(SettleClanCups);
const ClanHook formerStays({.changed = NoteFormerStay});
const ServiceMethod clanCupMethods[] = {{"tournamentsService/getCurrentClanTournamentsLeaderBoard", CurrentClanBoard},
                                        {"tournamentsService/getPreviousClanTournamentsLeaderBoard", PreviousClanBoard}};
const DevCommand clanCupCommand("clancup <starts <in seconds> | ends <in seconds> | rank <n>>", ChangeClanCup);

}

}
