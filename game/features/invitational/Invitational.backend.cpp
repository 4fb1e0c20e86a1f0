#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/slots/ChipsDeadline.h"
#include "backend/slots/SlotSession.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/values/Random.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/invitational/InvitationalReplyRecords.h"
#include "game/features/store/Store.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"
#include "rules/slots/BetLevels.h"

// The invitational is a daily tournament that is played with chips. Each player has one permanent code, which he or his friends type to
// enter. If the entry has a price, the code's owner pays for seats, and each player who enters with his code takes one of them.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

enum class Admission { Paid, Free, Invited };

struct InvitationalKind {
    const char* name; // the ids of its texts start with "Invitational" and this name
    Admission admission;
    TournamentTypeEnum type;
    std::int64_t chips, topScore;
    // The first prize: `leastTopPrize` coins, or `betsAsTopPrize` times the player's usual bet if that is more.
    std::int64_t leastTopPrize, betsAsTopPrize;
};

// `topScore` is about what the best bot reaches. It is so high that a player seldom wins the tournament if he just leaves the auto-spin on
// at the lowest bet.
constexpr InvitationalKind InvitationalKinds[] = {
    {"Royal", Admission::Paid, TournamentTypeEnum::Single, 200'000, 8'000'000, 10'000'000, 50},
    {"Open", Admission::Free, TournamentTypeEnum::Single, 100'000, 4'000'000, 1'000'000, 10},
    {"Aces", Admission::Free, TournamentTypeEnum::BlackJack, 25'000, 1'200'000, 1'000'000, 10},
    {"Masters", Admission::Invited, TournamentTypeEnum::Single, 150'000, 6'000'000, 4'000'000, 20}};

constexpr const char *SeriesName = "invitational", *EntryProduct = "InvitationalEntry";
constexpr Schedule InvitationalDays{.length = TimeSpan::FromMinutes(23 * 60 + 50), .pause = TimeSpan::FromMinutes(10)};
const List<int> BetLevelsForChips{1, 2, 3};
constexpr int LevelOfGuests = 10, EntryGems = 20, NumbersOfTheSeries = 1000, EveryRank = 100'000;
constexpr int Remembered = 20; // how many of a player's tournaments are kept in his records; older ones are forgotten

// The owner of a code with which players can enter an invitational tournament. Stored in the shared documents, with the code as its key.
struct Invitation {
    std::string IssuedTo;

    FIELDS(Invitation, void, IssuedTo)
};

struct InvitationalMembership {
    std::string Code;
    std::int64_t PaidSeats = 0; // how many entries he has paid for that neither he nor a friend has used yet
    // The number of the tournament that he has entered with a paid entry, until he gets its chips. If it ends before that, he gets the
    // entry back.
    std::int64_t TakenSeat = 0;
    // The id of the latest tournament for which he was sent his code, and of the latest one whose chips he has got.
    std::string CodeSentFor, ChipsOf;
    List<std::string> Enrolled;                      // the ids of the tournaments that he has entered, oldest first
    Dictionary<std::string, std::int64_t> TopPrizes; // by tournament: the first prize that he was promised when he entered

    FIELDS(InvitationalMembership, void, Code, PaidSeats, TakenSeat, CodeSentFor, ChipsOf, Enrolled, TopPrizes)
};

struct EnrolmentsSlice {
    List<std::string> InvitationalTournamentsEnrolled;
    std::string InvitationalCode;
    std::int64_t InvitationalSeats = 0;

    FIELDS(EnrolmentsSlice, void, InvitationalTournamentsEnrolled, InvitationalCode, InvitationalSeats)
};

std::string IdOfInvitational(const Occurrence& run) { return Format("{0}-{1}", SeriesName, run.number); }

// The invitational that is running or, between two of them, the next one.
Occurrence InvitationalOnOffer(const Call& call) { return InvitationalDays.Numbered(InvitationalDays.LastEnded(call.Now()).number + 1); }

// The first prize for this player. It depends on his bets until he enters, and then stays.
std::int64_t TopPrizeOf(Call& call, const Occurrence& run) {
    const InvitationalKind kind = run.Pick(InvitationalKinds);
    const std::int64_t* told = call.Player().Peek<InvitationalMembership>().TopPrizes.Find(IdOfInvitational(run));
    return told ? *told : std::max(kind.leastTopPrize, kind.betsAsTopPrize * UsualBetInSteps(call));
}

InvitationalConfig ConfigOfRun(Call& call, const Occurrence& run) {
    const InvitationalKind kind = run.Pick(InvitationalKinds);
    const auto key = [&](const char* what) { return Format("Invitational{0}{1}", kind.name, what); };
    const std::int64_t topPrize = TopPrizeOf(call, run);
    const auto prize = [&](int start, int end, std::int64_t percent) {
        const auto coins = Create<StorageItemSTO>(StorageItemSTO{call.Config().Setting("RegularCurrencyId"), topPrize * percent / 100});
        return Create<InvitationalRewardConfig>(InvitationalRewardConfig{start, end, "InvitationalItemPrize", coins, true});
    };
    InvitationalConfig config{.RewardSummaryLocalizationKey = key("Prizes"),
                              .CostSummaryLocalizationKey = key("Cost"),
                              .TitleLocalizationKey = key("Title"),
                              .ShortTitleLocalizationKey = key("Short"),
                              .LongTitleLocalizationKey = key("Long"),
                              .AbbreviationLocalizationKey = key("Short"),
                              .InvitationalNo = int(run.TurnOf(NumbersOfTheSeries)) + 1,
                              .InvitationalBalance = kind.chips,
                              .IsOpenForAll = kind.admission != Admission::Invited,
                              .RewardConfig = {prize(0, 0, 100), prize(1, 1, 50), prize(2, 2, 25), prize(3, 9, 10)},
                              .DefaultRewardConfig = prize(10, EveryRank - 1, 1)};
    if (kind.admission == Admission::Paid)
        config.Cost = {Create<InvitationalCost>(InvitationalCost{InvitationalCost::COST_TYPE_PRODUCT, EntryProduct}),
                       Create<InvitationalCost>(InvitationalCost{call.Config().Setting("PremiumCurrencyId"), ToText(EntryGems)})};
    return config;
}

std::int64_t DescribeInvitational(Call& call, const Occurrence& run, TournamentTO& tournament) {
    const InvitationalKind kind = run.Pick(InvitationalKinds);
    tournament.Title = kind.name;
    tournament.TournamentType = NameOf(kind.type);
    tournament.NumberOfWinners = EveryRank;
    tournament.IsInvitational = true;
    tournament.InvitationalTournamentConfig = Create<InvitationalConfig>(ConfigOfRun(call, run));
    tournament.IsEnrolled = call.Player().Peek<InvitationalMembership>().Enrolled.Contains(tournament.Id);
    return kind.topScore;
}

void PayInvitational(Call& call, const TournamentTO& tournament, std::int64_t rank) {
    const StorageItemSTO prize = *tournament.InvitationalTournamentConfig->RewardOfPlace(rank - 1)->Reward;
    PostToInbox(call, {.TemplateId = "InvitationalReward",
                       .RewardType = prize.StorageItemId,
                       .RewardAmount = prize.AmountToStore,
                       .InvitationalTournamentId = tournament.Id});
    std::string& wins = Account(call).Stats().InvitationalTournamentWins;
    wins += Format("{0}@{1},", tournament.Id, rank);
    if (std::ranges::count(wins, ',') > Remembered) wins.erase(0, wins.find(',') + 1);
}

bool IsEnrolled(Call& call, const Occurrence& run) {
    return call.Player().Peek<InvitationalMembership>().Enrolled.Contains(IdOfInvitational(run));
}

bool NeedsSeat(Call& call, const Occurrence& run) {
    return run.Pick(InvitationalKinds).admission == Admission::Paid && !IsEnrolled(call, run);
}

std::string IssueCode(Call& call, const Player& owner) {
    constexpr std::string_view Letters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789"; // without letters and digits that look alike
    Player& shared = call.Core().Store().Shared();
    std::string code;
    do {
        code.clear();
        for (int i = 0; i < 6; ++i) code += Letters[Random::Shared().Index(int(Letters.size()))];
    } while (shared.Has<Invitation>(code));
    shared.Get<Invitation>(code)->IssuedTo = owner.Id();
    return code;
}

Ptr<InvitationalMembership> MembershipOf(Call& call, Player& player) {
    const Ptr<InvitationalMembership> membership = player.Get<InvitationalMembership>();
    // If the player had a paid seat in a tournament that has ended before he got its chips, he gets the seat back for a later one.
    if (membership->TakenSeat != 0 && call.Now() >= InvitationalDays.Numbered(membership->TakenSeat).end) {
        ++membership->PaidSeats;
        membership->TakenSeat = 0;
    }
    if (membership->Code.empty()) membership->Code = IssueCode(call, player);
    return membership;
}

// Finds the player who owns the code `typed`, with which the calling player wants to enter the invitational tournament. Null if there is no
// such code, or if an entry costs a seat and the code's owner has no paid seat left.
Player* HostOf(Call& call, const std::string& typed) {
    const std::string code = Text::ToUpper(typed);
    Player& shared = call.Core().Store().Shared();
    if (code.empty() || !shared.Has<Invitation>(code)) return nullptr;
    Player* host = call.Core().Store().Find(shared.Peek<Invitation>(code).IssuedTo);
    const bool isOpen = host && (!NeedsSeat(call, InvitationalOnOffer(call)) || MembershipOf(call, *host)->PaidSeats > 0);
    return isOpen ? host : nullptr;
}

// Sends the player his code for the invitational tournament as an inbox message, once for each tournament. He or a friend enters the
// tournament with it.
void PostCode(Call& call, const Occurrence& run) {
    const Ptr<InvitationalMembership> membership = MembershipOf(call, call.Player());
    if (std::exchange(membership->CodeSentFor, IdOfInvitational(run)) == IdOfInvitational(run)) return;
    PostToInbox(call, {.TemplateId = "InvitationalCode", .InvitationalCode = membership->Code, .ExpiryTimeStamp = run.end / 1000});
}

// Sells the player an entry to the invitational tournament, and sends him the code with which he or a friend can use it. He pays nothing if
// the tournament is free, or if he still has an unused entry.
PurchaseInvitationalCodeResponse PurchaseCode(Call& call, const std::string&, const std::string& costType, const std::string& costValue) {
    const Occurrence run = InvitationalOnOffer(call);
    const Ptr<InvitationalMembership> membership = MembershipOf(call, call.Player());
    if (NeedsSeat(call, run) && membership->PaidSeats == 0) {
        const Ptr<InvitationalCost> cost = ConfigOfRun(call, run).FirstCost(false);
        if (cost->CostType != costType || cost->CostValue != costValue) throw Refusal("The entry is not sold for that");
        Account(call).Charge(cost->CostType, cost->ToStorageItem()->AmountToStore);
        ++membership->PaidSeats;
    }
    PostCode(call, run);
    PurchaseInvitationalCodeResponse reply;
    reply.InvitationalCode = membership->Code;
    reply.PlayerTO = Account(call).RecordForClient();
    return reply;
}

EnrolmentsSlice EnrolmentsOf(Call& call) {
    const Ptr<InvitationalMembership> membership = MembershipOf(call, call.Player());
    return {membership->Enrolled, membership->Code, membership->PaidSeats};
}

// Gives the player an entry to the invitational tournament, which he has bought in the store. Each payment counts, even if it comes days
// late, or if he has paid twice.
void DeliverSeat(Call& call, Purchase& purchase) {
    ++MembershipOf(call, call.Player())->PaidSeats;
    purchase.reply.Slices.Add(EnrolmentsOf(call));
}

void Admit(Call& call, const Occurrence& run) {
    const Ptr<InvitationalMembership> membership = MembershipOf(call, call.Player());
    if (!IsEnrolled(call, run)) {
        membership->TopPrizes.Set(IdOfInvitational(run), TopPrizeOf(call, run));
        membership->Enrolled.Add(IdOfInvitational(run));
        while (membership->Enrolled.Count() > Remembered) membership->TopPrizes.Remove(membership->Enrolled.TakeAt(0));
    }
    if (std::string& number = Account(call).Stats().InvitationalNumber; number.empty())
        number = ToText(Random::Shared().Range(100'000, 999'999));
}

// Lets the player enter the invitational tournament with a code, his own or a friend's.
SaveInvitationalServiceResponse EnrollPlayer(Call& call, const std::string& code) {
    SaveInvitationalServiceResponse reply;
    const Occurrence run = InvitationalOnOffer(call);
    Player* host = HostOf(call, code);
    if (!host) return reply;
    if (NeedsSeat(call, run)) {
        --MembershipOf(call, *host)->PaidSeats;
        MembershipOf(call, call.Player())->TakenSeat = run.number;
    }
    Admit(call, run);

    const TournamentSchedules schedules = TournamentSchedulesOf(call);
    reply.IsValidLink = true;
    reply.PlayerTO = Account(call).RecordForClient();
    reply.TournamentsConfigTO = schedules.TournamentsConfigTO;
    reply.InvitationalTournamentsConfigTO = schedules.InvitationalTournamentsConfigTO;
    reply.CompetitiveConfig = schedules.CompetitiveTournamentsConfig;
    reply.InvitationalTournamentsEnrolled = call.Player().Peek<InvitationalMembership>().Enrolled;
    return reply;
}

GetInvitationalPlayerInfoServiceResponse LookUpCode(Call& call, const std::string& code) {
    GetInvitationalPlayerInfoServiceResponse reply;
    Player* host = HostOf(call, code);
    if (!host) return reply;
    const PlayerStatsTO& stats = host->Peek<PlayerStatsTO>();
    reply.IsValidLink = true;
    reply.InvitationalPlayerInfo = Create<InvitationalPlayerInfo>(InvitationalPlayerInfo{stats.InvitationalNumber, stats.CallSign});
    return reply;
}

void HandOutChips(Call& call, OtherMembers& news) {
    const Occurrence run = InvitationalDays.Latest(call.Now());
    const std::string id = IdOfInvitational(run);
    const auto& membership = call.Player().Peek<InvitationalMembership>();
    if (!run.IsRunning(call.Now()) || !membership.Enrolled.Contains(id) || membership.ChipsOf == id) return;
    call.Player().Get<InvitationalMembership>()->ChipsOf = id;
    call.Player().Get<InvitationalMembership>()->TakenSeat = 0;
    const std::int64_t chips = Account(call).Stats().InvitationalBalance = run.Pick(InvitationalKinds).chips;
    news.Add(TournamentsBatchSlice{chips});
    // Ends free spins and empties meters that are left from an earlier tournament, so that all members start alike.
    if (const Ptr<SlotSession> session = call.Player().Get<SlotSession>(); IsForChips(*session)) session->round.reset();
    for (const std::string& machine : call.Player().Keys<BetStates>())
        if (machine.ends_with(OfChips)) call.Player().Remove<BetStates>(machine);
}

// Throws if a spin for chips has a bet that the client doesn't offer in the invitational.
void RequireBetForChips(Call& call, Spin& spin) {
    if (!spin.IsForChips() || spin.cost <= 0 || AreTournamentsOff(call)) return;
    const int level = spin.machine.plan.multipliers.IndexOf(spin.round.multiplier) + Rules::LOBBY_BET_LEVEL_OFFSET;
    if (!BetLevelsForChips.Contains(level)) Throw(Format("The invitational has no bet of level {0}", level));
}

void NoteDeadline(Call& call, const Spin& spin, JsonValue&) {
    if (spin.IsForChips()) call.Player().Get<ChipsDeadline>()->Time = InvitationalDays.Latest(call.Now()).end;
}

// Sends the player the code with which he can enter the invitational tournament, if he has already paid for an entry or if the tournament
// is only for invited players. All players from the level `LevelOfGuests` on are invited.
void PostDueCode(Call& call) {
    const Occurrence run = InvitationalOnOffer(call);
    if (call.Player().Peek<InvitationalMembership>().CodeSentFor == IdOfInvitational(run)) return;
    const Admission admission = run.Pick(InvitationalKinds).admission;
    const bool hasPaid = admission == Admission::Paid && MembershipOf(call, call.Player())->PaidSeats > 0;
    const bool isInvited = admission == Admission::Invited && Account(call).Stats().Level >= LevelOfGuests;
    if ((hasPaid || isInvited) && !IsEnrolled(call, run) && !AreTournamentsOff(call)) PostCode(call, run);
}

void AddEnrolments(Call& call, FetchPlayerServiceResponse& payload) { payload.Slices.Add(EnrolmentsOf(call)); }

std::string ChangeInvitational(Call& call, const DevCommand::Words& words) {
    Occurrence run = InvitationalOnOffer(call);
    if (words[0] == "invite") {
        ++MembershipOf(call, call.Player())->PaidSeats;
        PostCode(call, run);
        return MembershipOf(call, call.Player())->Code;
    }
    if (words[0] == "join") {
        Admit(call, run);
        return "ok";
    }
    if (std::ranges::find(InvitationalKinds, words[0], &InvitationalKind::name) == std::end(InvitationalKinds))
        Throw("There is no such kind");
    do run = InvitationalDays.Numbered(run.number + 1);
    while (run.Pick(InvitationalKinds).name != words[0]);
    call.Core().Clock().Set((run.start + run.end) / 2);
    return IdOfInvitational(run);
}

const TournamentSeries invitationals({.name = SeriesName,
                                      .source = TournamentDataSource::Invitational,
                                      .schedule = InvitationalDays,
                                      .describe = DescribeInvitational,
                                      .betLevels = BetLevelsForChips,
                                      .pay = PayInvitational});
const ServiceMethod invitationalMethods[] = {{"playerService/purchaseInvitationalCode", PurchaseCode},
                                             {"playerService/enrollInvitationalPlayer", EnrollPlayer},
                                             {"playerService/saveInvitationalPlayerInfo", EnrollPlayer},
                                             {"playerService/getInvitationalPlayerInfo", LookUpCode}};
const ProductKind invitationalSeats(StoreRewardSystemEnum::InvitationalCode, {.deliver = DeliverSeat});
const DueHook invitationalCode(PostDueCode);
const PlayerPayloadHook invitationalEnrolments(AddEnrolments);
const SpinHook invitationalSpins({.settle = RequireBetForChips, .answer = NoteDeadline});
const NewsHook invitationalChips(HandOutChips);
const DevCommand invitationalCommand("invitational <invite | join | Royal | Open | Aces | Masters>", ChangeInvitational);

}

}
