/*
 * Runs the tournaments on the backend, from scoring a win to paying the prize. Spins and taken
 * offers arrive through hooks, are turned into points and go to the scoreboard of the player's
 * tier. Once a tournament has closed, `SettleClosedTournaments` fixes the player's rank and reward
 * in his `TournamentCareer`, and a claim later pays what is marked there as due. `TournamentRun`
 * is built anew whenever it's needed, from a series and an occurrence of its schedule, so
 * tournaments themselves aren't stored. The hooks, service methods and the developer command at
 * the end connect all this to the server.
 */
#include "game/features/tournaments/Tournaments.backend.h"

#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/players/ProfileHook.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Parse.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/services/SlotsServiceResponse.h"
#include "game/features/clanchat/ClanChat.backend.h"
#include "game/features/inbox/Inbox.backend.h"

// The scheduled tournaments. A player enters one with his first win in it. His coins at that moment decide his tier, in which he then
// stays. The backend computes ranks and prizes itself. What the client sends about them in a claim is ignored.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// `TournamentsAhead` limits both what `ScheduleOf` sends and what `Find` accepts, so the client
// can ask about each tournament that it has been sent.
constexpr int TournamentsAhead = 6, TrophyRanks = 3;

// Switching off stops scoring and hides the schedules. `Find` doesn't look at the switch, so
// prizes already won can still be settled and claimed.
const FeatureSwitch tournamentSwitch("tournament");

// The calling player's part in one tournament.
struct TournamentEntry {
    std::string Tier;
    bool IsSettled = false, IsDue = false; // `IsDue` if he has won a prize and hasn't claimed it yet
    // Both stay 0 until `Settle` fills them in. `Reward` already includes the factor of the
    // player's tier.
    std::int64_t Rank = 0, Reward = 0;

    FIELDS(TournamentEntry, void, Tier, IsSettled, IsDue, Rank, Reward)
};

struct TournamentCareer {
    // The tournaments that the player has taken part in, by id. An entry is removed once he has claimed his prize and the client no longer
    // gets the tournament.
    Dictionary<std::string, TournamentEntry> Entries;
    Dictionary<std::string, List<int>> Trophies; // by tier: how often he was first, second and third

    FIELDS(TournamentCareer, void, Entries, Trophies)
};

// What the feature that the player has bought last, such as a free game, has paid so far. In a tournament for the largest win, this sum
// counts as one win.
struct BoughtFeature {
    // Set to 0 by the spin that buys a feature, then raised by each win of that feature.
    std::int64_t Won = 0;

    FIELDS(BoughtFeature, void, Won)
};

// Finds one series per source. A second series with the same source could be reached by its id,
// but would get no schedule and no scores from here.
const TournamentSeries::Set* SeriesOf(TournamentDataSource source) {
    const TournamentSeries* series = TournamentSeries::All().Find([&](const TournamentSeries* each) { return each->set.source == source; });
    return series ? &series->set : nullptr;
}

// A tournament, and the calling player's part in it.
class TournamentRun {
public:
    // Keeps references to the call and the series, so the object mustn't outlive the call. The id
    // and times are set before `describe` runs, so that function can rely on them.
    TournamentRun(Call& call, const TournamentSeries::Set& series, const Occurrence& run) : call(call), series(series), run(run) {
        record->Id = Format("{0}-{1}", series.name, run.number);
        record->StartEpochSecond = run.start / 1000;
        // Schedules count in milliseconds: a run of 5,400,000 ms becomes 90 minutes. A part of a
        // minute would be cut off.
        record->TimeInMinutes = (run.end - run.start) / 60'000;
        topScore = series.describe(call, run, *record);
        // `Sources` says which wins count. If it were empty, the client would list wins of slot machines even for a blackjack tournament.
        if (record->TournamentTypeEnum() == TournamentTypeEnum::BlackJack)
            record->Sources.Add(std::string(NameOf(TournamentScoreSourceEnum::None)));
    }

    // The tournament with this id. Empty if there is no such series, or if the tournament is too far ahead.
    static std::optional<TournamentRun> Find(Call& call, std::string_view id) {
        // Splits at the last hyphen, as a series' name may contain hyphens itself: "spring-cup-12"
        // gives the name "spring-cup" and the number 12. Without a hyphen or a valid number, no
        // series matches.
        const std::size_t hyphen = id.rfind('-');
        const auto number = hyphen == id.npos ? std::nullopt : Parse::Long(id.substr(hyphen + 1));
        for (const TournamentSeries* series : TournamentSeries::All())
            if (const Schedule& schedule = series->set.schedule;
                number && id.substr(0, hyphen) == series->set.name && *number <= schedule.Latest(call.Now()).number + TournamentsAhead)
                return TournamentRun(call, series->set, schedule.Numbered(*number));
        return std::nullopt;
    }

    // The latest occurrence may have ended already, hence the test with `IsRunning`.
    static std::optional<TournamentRun> Running(Call& call, TournamentDataSource source) {
        const TournamentSeries::Set* series = SeriesOf(source);
        if (!series || AreTournamentsOff(call) || !series->schedule.Latest(call.Now()).IsRunning(call.Now())) return std::nullopt;
        return TournamentRun(call, *series, series->schedule.Latest(call.Now()));
    }

    // Both the end of scoring and the start of settlement use this moment, so no score can arrive
    // after the rank has been fixed.
    std::int64_t Close() const { return run.end - TournamentSeries::ClosingMs; }

    // The calling player's tier. Empty if the tournament has no tiers.
    std::string Tier() const {
        // After entry the stored tier counts, whatever happens to the balance. Before that, the
        // tier is a preview from the present coins and can still change. A balance too low for any
        // tier gives the first one.
        if (const TournamentEntry* entry = call.Player().Peek<TournamentCareer>().Entries.Find(record->Id)) return entry->Tier;
        const Ptr<TournamentTierTO> reached = record->TierForBalance(call.Player().Peek<PlayerStatsTO>().RegularCurrency);
        return reached ? reached->Name : record->Tiers.IsEmpty() ? "" : record->Tiers.First()->Name;
    }

    // Factors are matched to tiers by position: with factors 1, 5 and 20, a player in the second
    // tier gets 5. Where the list has no factor for the tier, 1 is used, so a series without tiers
    // can leave the list empty.
    std::int64_t FactorIn(const List<std::int64_t>& factors) const {
        return factors.At(record->Tiers.FindIndex([tier = Tier()](const auto& each) { return each->Name == tier; }), 1);
    }

    // The tier is part of the board's id, so players compete only within their tier. The bots' top
    // score grows with it: 1,000 in the lowest tier becomes 5,000 where the factor is 5.
    Scoreboard Board() const {
        return {call,
                {.id = record->Id + Tier(),
                 .start = run.start,
                 .close = Close(),
                 .rivals = series.rivals,
                 .topScore = topScore * FactorIn(series.scoreFactors),
                 .keepsLargest = record->TournamentScoreTypeEnum() == TournamentScoreTypeEnum::Largest}};
    }

    // Scales copies of the prizes and leaves the record as it is. With prizes of 500, 300 and 100,
    // three winners and a factor of 2, the player sees 1,000, 600 and 200, and a pool of 1,800.
    Ptr<UserTournamentDetailsTO> Details() const {
        const std::int64_t factor = FactorIn(series.prizeFactors);
        UserTournamentDetailsTO details{.TierName = Tier(),
                                        .Prizes = record->Prizes.Select([&](std::int64_t prize) { return prize * factor; }),
                                        .DefaultPrize = record->DefaultPrize * factor};
        for (int rank = 1; rank <= record->NumberOfWinners; ++rank) details.PoolSize += record->PrizeOfRank(rank) * factor;
        return Create<UserTournamentDetailsTO>(std::move(details));
    }

    // Does nothing if the player is already in, so it can be called for every score. The tier must
    // be read before the entry is stored, as `Tier` would then return the entry's own.
    void Enter() const {
        if (call.Player().Peek<TournamentCareer>().Entries.Contains(record->Id)) return;
        const std::string tier = Tier();
        call.Player().Get<TournamentCareer>()->Entries.Set(record->Id, {.Tier = tier});
        // Only regular tournaments move the tiers in the player's stats: the current one becomes
        // the previous one.
        if (PlayerStatsTO& stats = Account(call).Stats(); series.source == TournamentDataSource::Regular)
            stats.PreviousTournamentTier = std::exchange(stats.CurrentTournamentTier, tier);
    }

    // A win without points doesn't enter the player, and neither does a win after closing or in an
    // invitational in which he isn't enrolled. `Enter` comes before `Board`, so that the tier is
    // fixed before a board is chosen by it.
    void Score(std::int64_t points) const {
        if (points <= 0 || call.Now() >= Close() || (record->IsInvitational && !record->IsEnrolled)) return;
        Enter();
        Board().Add(points);
    }

    // Must run just once per entry, as it raises the counts of wins and trophies. The caller
    // checks `IsSettled` for this.
    void Settle(TournamentCareer& career, TournamentEntry& entry) const {
        entry.IsSettled = true;
        entry.Rank = Board().MyRank();
        // A rank of 0 or less wins nothing. The larger of the two counts is the limit: with 10
        // winners but only 3 listed prizes, rank 10 still has a claim.
        entry.IsDue = entry.Rank > 0 && entry.Rank <= std::max(record->NumberOfWinners, record->Prizes.Count());
        entry.Reward = record->PrizeOfRank(entry.Rank) * FactorIn(series.prizeFactors);
        if (entry.Rank == 1) ++Account(call).Stats().TotalTournamentsWon;
        if (entry.Rank < 1 || entry.Rank > TrophyRanks || entry.Tier.empty()) return;
        List<int>& trophies = career.Trophies.Ensure(entry.Tier);
        // A new tier starts with an empty list. Growing it to three zeros makes the index below
        // valid, where rank 2 raises the second number.
        trophies.Resize(TrophyRanks);
        ++trophies[entry.Rank - 1];
    }

    Call& call;
    // A reference to the registered series, not a copy: `ScheduleOf` compares its address to tell
    // whose tournament this is.
    const TournamentSeries::Set& series;
    const Occurrence run;
    const Ptr<TournamentTO> record = Create<TournamentTO>();

private:
    // For the lowest tier. `Board` multiplies it.
    std::int64_t topScore = 0;
};

Ptr<TournamentCareer> CareerOf(const Call& call) { return call.Player().Get<TournamentCareer>(); }

// Settles first and cleans up after that, since an old entry may be kept only because settling has
// just found a prize. Goes through the ids, as the loop removes entries.
void SettleClosedTournaments(Call& call) {
    if (call.Player().Peek<TournamentCareer>().Entries.IsEmpty()) return;
    const Ptr<TournamentCareer> career = CareerOf(call);
    for (const std::string& id : career->Entries.Keys()) {
        const std::optional<TournamentRun> tournament = TournamentRun::Find(call, id);
        TournamentEntry& entry = career->Entries.Ensure(id);
        if (tournament && !entry.IsSettled && call.Now() >= tournament->Close()) tournament->Settle(*career, entry);
        // If the latest number is 10, entry 9 stays and entry 8 goes, unless its prize is still
        // unclaimed. An entry that `Find` no longer knows goes in either case.
        if (!tournament || (!entry.IsDue && tournament->run.number < tournament->series.schedule.Latest(call.Now()).number - 1))
            career->Entries.Remove(id);
    }
}

// Joins the unclaimed prizes into one text, with a comma after each: rank 2 in tier "Gold" with
// 600 coins gives "cup-12@2@Gold@600,". Names of series and tiers therefore mustn't contain "@" or
// a comma. Without prizes the text is empty.
std::string WonTournamentsOf(Call& call) {
    std::string won;
    const Ptr<TournamentCareer> career = CareerOf(call);
    for (const auto& [id, entry] : career->Entries)
        if (entry.IsDue) won += Format("{0}@{1}@{2}@{3},", id, entry.Rank, entry.Tier, entry.Reward);
    return won;
}

// The tournaments that the client gets: the previous one, the present one, and several ahead. Older ones are added if the player hasn't
// claimed his prize, as the client needs them to show it.
Ptr<TournamentsConfigTO> ScheduleOf(Call& call, TournamentDataSource source) {
    const TournamentSeries::Set* series = SeriesOf(source);
    if (!series || AreTournamentsOff(call)) return nullptr;
    const std::int64_t previous = series->schedule.Latest(call.Now()).number - 1;
    TournamentsConfigTO config{.CIVTBetLevels = series->betLevels};
    // Adds only tournaments before `previous`, as the loop below covers the rest and would
    // otherwise add them twice.
    for (const std::string& id : CareerOf(call)->Entries.Keys())
        if (const auto won = TournamentRun::Find(call, id); won && &won->series == series && won->run.number < previous)
            config.Tournaments.Add(won->record);
    // With 10 as the latest number, this adds 9 to 16: the previous one, the latest and six ahead.
    for (std::int64_t number = previous; number <= previous + 1 + TournamentsAhead; ++number)
        config.Tournaments.Add(TournamentRun(call, *series, series->schedule.Numbered(number)).record);
    return Create<TournamentsConfigTO>(std::move(config));
}

// Stops at the largest number instead of overflowing, as a wrapped sum would turn negative and no
// longer score.
void AddToBought(Call& call, std::int64_t win) {
    std::int64_t& won = call.Player().Get<BoughtFeature>()->Won;
    won = Saturate::Add(won, win);
}

// The points for a win of a bought feature. In a contest for the largest win, all wins of the feature count as one, so this returns their
// sum. `Won` must already include `win`.
std::int64_t PointsOfBought(const Call& call, const TournamentTO& tournament, std::int64_t win) {
    // If a feature pays 200, 300 and 500, a contest for the largest win gets 200, 500 and 1,000,
    // of which the board keeps the last. Other contests get the single wins and add them up.
    const bool isLargest = tournament.TournamentScoreTypeEnum() == TournamentScoreTypeEnum::Largest;
    return isLargest ? call.Player().Peek<BoughtFeature>().Won : win;
}

// Splits a spin's win by source and adds up the parts that the tournament counts. A bought feature
// isn't split: apart from mystery jackpots, its whole win belongs to one source.
std::int64_t PointsOf(const Call& call, const Spin& spin, const TournamentTO& tournament) {
    using enum TournamentScoreSourceEnum;
    const List<TournamentScoreSourceEnum> sources = tournament.TournamentScoreSourceEnums();
    const auto counted = [&](TournamentScoreSourceEnum source, std::int64_t win) { return sources.Contains(source) ? win : 0; };
    // Mystery jackpots pay coins, so they don't count in a spin for chips.
    const std::int64_t mystery = spin.IsForChips() ? 0 : counted(MJPWin, spin.record.MysteryProgressivesWins);
    if (spin.round.isBought)
        return Saturate::Add(mystery, counted(HBSessionWin, PointsOfBought(call, tournament, spin.record.AllWinnings())));
    // Compares addresses, so `spin.mode` must refer to the machine's own list of modes. A copy
    // would make each spin look like a free game.
    const bool isBaseGame = &spin.mode == &spin.machine.plan.modes.First();
    // Jackpots are taken out here and counted separately below. Of a win of 900 with a jackpot of
    // 400, a contest for base game wins alone gets 500, and one that also counts jackpots gets
    // 900.
    const std::int64_t reels = counted(isBaseGame ? BaseGameWin : FreeGameWin, spin.record.AllWinnings() - spin.record.ProgressivesWins);
    return Saturate::Add(mystery, Saturate::Add(reels, counted(JPWin, spin.record.ProgressivesWins)));
}

// An empty list of games admits every machine, and is tested first so that the config is read only
// when needed. Blackjack tournaments take no wins from machines.
bool IsPlayedOnRow(const Call& call, const TournamentTO& tournament, const std::string& slotConfigId) {
    return tournament.TournamentTypeEnum() != TournamentTypeEnum::BlackJack &&
           (tournament.CasinoGameList.IsEmpty() ||
            tournament.CasinoGameList.Contains(call.Config().Row<SlotsConfigVO>("SlotsConfig", slotConfigId).GameEnum));
}

std::optional<TournamentRun> RunningFor(Call& call, bool isForChips) {
    return TournamentRun::Running(call, isForChips ? TournamentDataSource::Invitational : TournamentDataSource::Regular);
}

// The bought feature's sum is kept up to date before looking for a tournament, so it's complete
// even if one starts in the middle of the feature. It must also include this win before `PointsOf`
// reads it.
void ScoreSpin(Call& call, const Spin& spin, JsonValue& reply) {
    if (spin.IsInBattle()) return;
    if (spin.kind == Spin::Kind::Purchase) call.Player().Get<BoughtFeature>()->Won = 0;
    if (spin.round.isBought) AddToBought(call, spin.record.AllWinnings());
    const auto tournament = RunningFor(call, spin.IsForChips());
    if (!tournament) return;
    if (IsPlayedOnRow(call, *tournament->record, spin.mode.id)) tournament->Score(PointsOf(call, spin, *tournament->record));
    // The reply gets rank and tier even if the machine doesn't count in this tournament. Reading
    // them after scoring includes this spin.
    SetIn(reply, &BaseSpinSlotsServiceResponse::TournamentRank, tournament->Board().MyRank());
    SetIn(reply, &BaseSpinSlotsServiceResponse::TournamentTier, tournament->Tier());
}

// Counterpart of `ScoreSpin` for an amount that the player takes as an offer. There is no `Spin`
// here, so the machine comes from the round's last record. The amount counts as a bought feature's
// win or else as a base game win.
void ScoreOffer(Call& call, const Round& round, std::int64_t amount) {
    using enum TournamentScoreSourceEnum;
    if (round.isBought) AddToBought(call, amount);
    const Ptr<BaseSlotDataSTO> spin = FromJsonValue<BaseSlotDataSTO>(round.lastRecord);
    const auto tournament = RunningFor(call, round.IsForChips());
    if (tournament && IsPlayedOnRow(call, *tournament->record, spin->SlotConfigId) &&
        tournament->record->TournamentScoreSourceEnums().Contains(round.isBought ? HBSessionWin : BaseGameWin))
        tournament->Score(round.isBought ? PointsOfBought(call, *tournament->record, amount) : amount);
}

// The tier decides which board the player sees. One who hasn't entered yet gets the board for his
// present balance.
TournamentLeaderboardServiceResponse GetLeaderBoard(Call& call, const std::string& tournamentId) {
    const std::optional<TournamentRun> tournament = TournamentRun::Find(call, tournamentId);
    if (!tournament) throw Refusal("There is no such tournament");
    const Scoreboard board = tournament->Board();
    const LeaderboardPlayers rows = board.Rows();
    TournamentLeaderboardServiceResponse reply;
    reply.TournamentId = tournamentId;
    reply.PlayerId = call.Player().Id();
    reply.MyRank = board.MyRank();
    reply.TopTen = TopTenOf(rows);
    reply.MyPage = PageAround(rows, reply.MyRank);
    reply.TournamentDetails = tournament->Details();
    return reply;
}

// Pays the prize, if the player hasn't claimed it yet. A repeated claim is no error: the client may send it twice, and has already added
// the coins.
TournamentClaimServiceResponse ClaimTournament(Call& call, const std::string& tournamentId) {
    TournamentEntry* entry = CareerOf(call)->Entries.Find(tournamentId);
    const std::optional<TournamentRun> tournament = TournamentRun::Find(call, tournamentId);
    // Clears the mark before paying, so a repeated claim finds nothing due and pays nothing. The
    // entry itself stays until `SettleClosedTournaments` removes it.
    if (entry && tournament && std::exchange(entry->IsDue, false)) {
        if (tournament->series.pay) tournament->series.pay(call, *tournament->record, entry->Rank);
        else Account(call).Win(entry->Reward);
        if (entry->Rank == 1) LetClanNotice(call, "CupWon");
    }
    // Filled in after the payment, so that the wins and the inbox include what `pay` may have
    // changed. A repeated claim gets the same kind of reply.
    TournamentClaimServiceResponse reply;
    reply.InvitationalTournamentWins = Account(call).Stats().InvitationalTournamentWins;
    reply.InboxTO = InboxOf(call);
    return reply;
}

// Makes up a bot's trophies from earlier tournaments. The higher its `zeal`, the higher are the tiers in which it has won.
void MakeUpTrophies(Call& call, const Bot& bot, TournamentCareer& career) {
    const TournamentSeries::Set* series = SeriesOf(TournamentDataSource::Regular);
    if (!series) return;
    const List<Ptr<TournamentTierTO>> tiers = TournamentRun(call, *series, series->schedule.Latest(call.Now())).record->Tiers;
    // Seeding with the bot's id gives the same trophies each time its profile is opened.
    Random past(Digest::Crc32(bot.id));
    // With 4 tiers, a zeal of 0.5 gives int(2.5), so trophies in the first 2 tiers, and 0.1 gives
    // none. A zeal of 1 would give 5, which the second condition limits to 4. The counts are
    // appended in the order of ranks, so the lists must be empty before.
    for (int tier = 0; tier < int(bot.zeal * (tiers.Count() + 1)) && tier < tiers.Count(); ++tier)
        for (int rank = 1; rank <= TrophyRanks; ++rank) career.Trophies.Ensure(tiers[tier]->Name).Add(past.Range(0, 2 + rank));
}

void ShowTrophies(Call& call, LoadPlayerProfileServiceResponse& profile) {
    // Works on a copy, so that a bot's made-up trophies don't get into its stored career.
    TournamentCareer career = *CareerOf(call);
    const std::optional<Bot> bot = Bots(call).Find(call.Player().Id());
    if (bot) MakeUpTrophies(call, *bot, career);
    profile.TotalTournamentsWon = Account(call).Stats().TotalTournamentsWon;
    for (const auto& [tier, counts] : career.Trophies) {
        TierTrophy& trophy = *profile.TournamentTrophy.Add(Create<TierTrophy>(TierTrophy{.Tier = tier}));
        for (int i = 0; i < counts.Count(); ++i)
            if (counts[i] > 0) trophy.RankDetails.Add(Create<TotalEarnRankTO>(TotalEarnRankTO{ToText(i + 1), counts[i]}));
        // A bot's first places exist only in the made-up lists, so they are added here. A player's
        // are already in his stats.
        if (bot) profile.TotalTournamentsWon += counts[0];
    }
}

std::string ChangeTournament(Call& call, const DevCommand::Words& words) {
    const std::string& verb = words[0];
    if (tournamentSwitch.TryTurn(call, verb)) return "ok";
    const std::string name = words.At(2);
    // Without a name, the command changes the regular series.
    const TournamentSeries* named = TournamentSeries::All().Find([&](const TournamentSeries* each) {
        return name.empty() ? each->set.source == TournamentDataSource::Regular : each->set.name == name;
    });
    if (!named) Throw("There is no such series");
    const Schedule& schedule = named->set.schedule;
    const std::int64_t number = Parse::Long(words[1]).value(), now = call.Now();

    if (verb == "starts" || verb == "ends")
        return ToJson(*TournamentRun(call, named->set, MoveClockTo(call, schedule, verb == "starts", number)).record);
    if (verb != "rank" && verb != "win") Throw("There is no such change");
    // `win` takes a tournament that has already ended, so that it's settled at once below and its
    // prize can be claimed. `rank` takes the latest one, which may still be running.
    const TournamentRun tournament(call, named->set, verb == "win" ? schedule.LastEnded(now) : schedule.Latest(now));
    // Removing the old entry lets `Enter` choose the tier anew from the present balance, and lets
    // a tournament that was already settled be settled again. `Enter` must come before
    // `PlaceMeAt`, which works on the board of that tier.
    call.Player().Get<TournamentCareer>()->Entries.Remove(tournament.record->Id);
    tournament.Enter();
    tournament.Board().PlaceMeAt(number);
    SettleClosedTournaments(call);
    return ToJson(*CareerOf(call));
}

const DueHook closedTournaments(SettleClosedTournaments);
const PlayerPayloadHook tournamentSchedules([](Call& call, FetchPlayerServiceResponse& payload) {
    payload.Slices.Add(TournamentSchedulesOf(call));
});
const SpinHook tournamentSpins({.answer = ScoreSpin, .offerTaken = ScoreOffer});
const ProfileHook tournamentTrophies(ShowTrophies);
// Each path must match the service and method names that the client uses in
// `TournamentServices.h`.
const ServiceMethod tournamentMethods[] = {{"tournamentsService/getTournamentLeaderBoard", GetLeaderBoard},
                                           {"tournamentsService/checkForPlayerWin", CheckForWin<WonTournamentsOf>},
                                           {"tournamentsService/claimTournamentReward", ClaimTournament}};
const DevCommand tournamentCommand("tournament <on | off | starts <in seconds> | ends <in seconds> | rank <n> | win <rank>> [series]",
                                   ChangeTournament);

}

bool AreTournamentsOff(const Call& call) { return tournamentSwitch.IsOff(call); }

std::int64_t CoinsWonBy(const Spin& spin) { return spin.IsForCoins() ? spin.record.WinningsWithMystery() : 0; }

std::int64_t CoinsOfOffer(const Round& round, std::int64_t amount) { return round.IsForChips() ? 0 : amount; }

TournamentSchedules TournamentSchedulesOf(Call& call) {
    using enum TournamentDataSource;
    // The values are assigned by position, so their order must follow the fields of
    // `TournamentSchedules`.
    return {ScheduleOf(call, Regular), ScheduleOf(call, Invitational), ScheduleOf(call, Battle), WonTournamentsOf(call)};
}

Ptr<TournamentTO> RunningTournament(Call& call, TournamentDataSource source) {
    const std::optional<TournamentRun> running = TournamentRun::Running(call, source);
    return running ? running->record : nullptr;
}

// Lets other features score directly, with the same checks as for spins. Points are dropped if no
// tournament of this source is running.
void ScoreInTournament(Call& call, TournamentDataSource source, std::int64_t points) {
    if (const std::optional<TournamentRun> running = TournamentRun::Running(call, source)) running->Score(points);
}

}
