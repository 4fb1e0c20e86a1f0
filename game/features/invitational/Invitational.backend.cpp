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

// One invitational a day, of a few kinds in turn. A code opens one of them for one player, or a free one for his friends as well, and comes
// by the inbox, as prizes do. A member gets his chips with the first reply while it runs; they replace what he had left.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

enum class Admission { Paid, Free, Invited };

struct InvitationalKind {
    const char* name; // its texts are Invitational<name>Title and so on
    Admission admission;
    TournamentTypeEnum type;
    std::int64_t chips, topScore;
    std::int64_t leastTopPrize, betsAsTopPrize; // whichever is more for the player
};

// Who plays his chips to the end at the lowest bet, for hours, beats the keenest bot one time in fifteen.
constexpr InvitationalKind InvitationalKinds[] = {
    {"Royal", Admission::Paid, TournamentTypeEnum::Single, 200'000, 8'000'000, 10'000'000, 50},
    {"Open", Admission::Free, TournamentTypeEnum::Single, 100'000, 4'000'000, 1'000'000, 10},
    {"Aces", Admission::Free, TournamentTypeEnum::BlackJack, 25'000, 1'200'000, 1'000'000, 10},
    {"Masters", Admission::Invited, TournamentTypeEnum::Single, 150'000, 6'000'000, 4'000'000, 20}};

constexpr const char *SeriesName = "invitational", *EntryProduct = "InvitationalEntry";
constexpr Schedule InvitationalDays{.length = TimeSpan::FromMinutes(23 * 60 + 50), .pause = TimeSpan::FromMinutes(10)};
const List<int> BetLevelsForChips{1, 2, 3};
constexpr int EntryGems = 20, NumbersOfTheSeries = 1000, EveryRank = 100'000;
constexpr int Remembered = 20; // else each of his records would bring all that he ever entered

// By its code, among the shared documents.
struct Invitation {
    std::int64_t Run = 0;
    std::string IssuedTo, UsedBy;

    FIELDS(Invitation, void, Run, IssuedTo, UsedBy)
};

// By the tournaments' ids.
struct InvitationalMembership {
    Dictionary<std::string, std::string> Codes;
    List<std::string> Enrolled;
    Dictionary<std::string, std::int64_t> TopPrizes; // that he was told when he entered
    std::string ChipsOf;

    FIELDS(InvitationalMembership, void, Codes, Enrolled, TopPrizes, ChipsOf)
};

struct EnrolmentsShare {
    List<std::string> InvitationalTournamentsEnrolled;
    Dictionary<std::string, std::string> InvitationalCodes;

    FIELDS(EnrolmentsShare, void, InvitationalTournamentsEnrolled, InvitationalCodes)
};

std::string IdOfInvitational(const Occurrence& run) { return Format("{0}-{1}", SeriesName, run.number); }

// The one that runs, or in the pause the next.
Occurrence InvitationalOnOffer(const Call& call) { return InvitationalDays.Numbered(InvitationalDays.LastEnded(call.Now()).number + 1); }

// It follows a player's bets until he enters.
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

// Codes

// Empty unless the calling player can enter with it.
Ptr<Invitation> FindInvitation(Call& call, const std::string& typed) {
    const std::string code = Text::ToUpper(typed);
    Player& shared = call.Core().Store().Shared();
    if (code.empty() || !shared.Has<Invitation>(code)) return nullptr;
    const Ptr<Invitation> invitation = shared.Get<Invitation>(code);
    const Occurrence run = InvitationalDays.Numbered(invitation->Run);
    const bool isOpen =
        invitation->UsedBy.empty() || invitation->UsedBy == call.Player().Id() || run.Pick(InvitationalKinds).admission == Admission::Free;
    return isOpen && call.Now() < run.end ? invitation : nullptr;
}

// Empty when he has none for it, or has given it to a friend who has used it.
std::string CodeFor(Call& call, const Occurrence& run) {
    const std::string code = call.Player().Peek<InvitationalMembership>().Codes.Get(IdOfInvitational(run));
    return FindInvitation(call, code) ? code : "";
}

bool IsEnrolled(Call& call, const Occurrence& run) {
    return call.Player().Peek<InvitationalMembership>().Enrolled.Contains(IdOfInvitational(run));
}

// Nor is he sold another.
bool HasSeat(Call& call, const Occurrence& run) { return IsEnrolled(call, run) || !CodeFor(call, run).empty(); }

void PostCode(Call& call, const Occurrence& run, const std::string& code) {
    PostToInbox(call, {.TemplateId = "InvitationalCode",
                       .InvitationalCode = code,
                       .InvitationalTournamentId = IdOfInvitational(run),
                       .ExpiryTimeStamp = run.end / 1000});
}

// A prize that still waits for him is among the latest.
void ForgetOldest(Call& call) {
    const Ptr<InvitationalMembership> membership = call.Player().Get<InvitationalMembership>();
    while (membership->Codes.Count() > Remembered) {
        const std::string oldest = membership->Codes.Keys().First();
        call.Core().Store().Shared().Remove<Invitation>(membership->Codes[oldest]);
        membership->Codes.Remove(oldest);
    }
    while (membership->Enrolled.Count() > Remembered) membership->TopPrizes.Remove(membership->Enrolled.TakeAt(0));
}

std::string IssueCode(Call& call, const Occurrence& run) {
    constexpr std::string_view Letters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789"; // none that looks like another
    Player& shared = call.Core().Store().Shared();
    std::string code;
    do {
        code.clear();
        for (int i = 0; i < 6; ++i) code += Letters[Random::Shared().Index(int(Letters.size()))];
    } while (shared.Has<Invitation>(code));
    *shared.Get<Invitation>(code) = {.Run = run.number, .IssuedTo = call.Player().Id()};
    call.Player().Get<InvitationalMembership>()->Codes.Set(IdOfInvitational(run), code);
    ForgetOldest(call);
    PostCode(call, run, code);
    return code;
}

struct CodeOrder {
    std::string email, costType, costValue;

    FIELDS(CodeOrder, void, email, costType, costValue)
};

// A player gets one code for a tournament: asked again, it is the same and costs nothing more.
PurchaseInvitationalCodeResponse PurchaseCode(Call& call, const CodeOrder& order) {
    const Occurrence run = InvitationalOnOffer(call);
    PurchaseInvitationalCodeResponse reply;
    if (!HasSeat(call, run)) {
        const InvitationalConfig config = ConfigOfRun(call, run);
        const Ptr<InvitationalCost> cost = config.FirstCost(false);
        const bool isOffered = cost ? cost->CostType == order.costType && cost->CostValue == order.costValue : config.Cost.IsEmpty();
        if (!config.IsOpenForAll || !isOffered) throw Refusal(BaseServiceErrorCodes::GENERAL_ERROR, "The entry is not sold for that");
        if (cost) Account(call).Charge(cost->CostType, cost->ToStorageItem()->AmountToStore);
        IssueCode(call, run);
    }
    reply.InvitationalCode = CodeFor(call, run);
    reply.PlayerTO = Account(call).RecordForClient();
    return reply;
}

// With the code for his form.
EnrolmentsShare EnrolmentsOf(Call& call) {
    const Occurrence run = InvitationalOnOffer(call);
    return {call.Player().Peek<InvitationalMembership>().Enrolled, {{IdOfInvitational(run), CodeFor(call, run)}}};
}

// The first in which he has no seat.
Occurrence NextForSale(Call& call) {
    Occurrence run = InvitationalOnOffer(call);
    while (run.Pick(InvitationalKinds).admission != Admission::Paid || HasSeat(call, run)) run = InvitationalDays.Numbered(run.number + 1);
    return run;
}

// The player may have paid days ago, or twice.
void DeliverCode(Call& call, Purchase& purchase) {
    IssueCode(call, NextForSale(call));
    purchase.reply.Shares.Add(EnrolmentsOf(call));
}

// He may not even have seen the one that he has paid for, if his game ended before the answer, or have been away on the day of his seat.
// Where nobody has played for it, he gets another.
void ReplaceUnusedCodes(Call& call) {
    const InvitationalMembership membership = call.Player().Peek<InvitationalMembership>();
    for (const auto& [id, code] : membership.Codes) {
        const Invitation invitation = call.Core().Store().Shared().Peek<Invitation>(code);
        const Occurrence run = InvitationalDays.Numbered(invitation.Run);
        const bool hasMissedIt = invitation.UsedBy == call.Player().Id() && call.Player().Peek<ChipsDeadline>().Time < run.end;
        const bool isUnused = invitation.UsedBy.empty() || hasMissedIt;
        if (run.Pick(InvitationalKinds).admission != Admission::Paid || !isUnused || call.Now() < run.end) continue;
        call.Core().Store().Shared().Remove<Invitation>(code);
        call.Player().Get<InvitationalMembership>()->Codes.Remove(id);
        IssueCode(call, NextForSale(call));
    }
}

// Members

void Admit(Call& call, const Occurrence& run) {
    const Ptr<InvitationalMembership> membership = call.Player().Get<InvitationalMembership>();
    if (!membership->Enrolled.Contains(IdOfInvitational(run))) {
        membership->TopPrizes.Set(IdOfInvitational(run), TopPrizeOf(call, run));
        membership->Enrolled.Add(IdOfInvitational(run));
        ForgetOldest(call);
    }
    if (std::string& number = Account(call).Stats().InvitationalNumber; number.empty())
        number = ToText(Random::Shared().Range(100'000, 999'999));
}

struct EnrolmentRequest {
    std::string code, email;

    FIELDS(EnrolmentRequest, void, code, email)
};

struct CodeRequest {
    std::string code;

    FIELDS(CodeRequest, void, code)
};

// His address is not the account's before he has confirmed it, which earns him coins.
SaveInvitationalServiceResponse EnrollPlayer(Call& call, const EnrolmentRequest& request) {
    SaveInvitationalServiceResponse reply;
    const Ptr<Invitation> invitation = FindInvitation(call, request.code);
    if (!invitation) return reply;
    const Occurrence run = InvitationalDays.Numbered(invitation->Run);
    if (!IsEnrolled(call, run)) invitation->UsedBy = call.Player().Id(); // else it still lets a friend in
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

SaveInvitationalServiceResponse LinkPlayer(Call& call, const CodeRequest& request) { return EnrollPlayer(call, {.code = request.code}); }

GetInvitationalPlayerInfoServiceResponse LookUpCode(Call& call, const CodeRequest& request) {
    GetInvitationalPlayerInfoServiceResponse reply;
    const Ptr<Invitation> invitation = FindInvitation(call, request.code);
    Player* invited = invitation ? call.Core().Store().Find(invitation->IssuedTo) : nullptr;
    if (!invited) return reply;
    const PlayerStatsTO& stats = invited->Peek<PlayerStatsTO>();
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
    const std::int64_t chips = Account(call).Stats().InvitationalBalance = run.Pick(InvitationalKinds).chips;
    news.Add(TournamentsBatchShare{chips});
    // As in a battle, everybody's meters start empty. Nor has anybody free spins left.
    if (const Ptr<SlotSession> session = call.Player().Get<SlotSession>(); IsForChips(*session)) session->round.reset();
    for (const std::string& machine : call.Player().Keys<BetStates>())
        if (machine.ends_with(OfChips)) call.Player().Remove<BetStates>(machine);
}

// The client offers no other bets for chips.
void RequireBetForChips(Call& call, Spin& spin) {
    if (!spin.record.IsFromCIVT || spin.cost <= 0 || AreTournamentsOff(call)) return;
    const int level = spin.machine.plan.multipliers.IndexOf(spin.round.multiplier) + Rules::LOBBY_BET_LEVEL_OFFSET;
    if (!BetLevelsForChips.Contains(level)) Throw(Format("The invitational has no bet of level {0}", level));
}

void NoteDeadline(Call& call, const Spin& spin, JsonValue&) {
    if (spin.record.IsFromCIVT) call.Player().Get<ChipsDeadline>()->Time = InvitationalDays.Latest(call.Now()).end;
}

// The message is the only place that shows the code, and goes with a tap. One who has asked or paid for his finds it there again.
bool HasLostCode(Call& call, const Occurrence& run, const std::string& code) {
    const auto hasIt = [&](const Ptr<InboxMessageTO>& message) { return message->InvitationalCode == code; };
    return !code.empty() && !IsEnrolled(call, run) && !InboxOf(call)->Messages.Any(hasIt);
}

// Here everybody is on the guest list.
void PostDueCode(Call& call) {
    if (!AreTournamentsOff(call)) ReplaceUnusedCodes(call);
    const Occurrence run = InvitationalOnOffer(call);
    const bool isInvited = run.Pick(InvitationalKinds).admission == Admission::Invited;
    const std::string code = CodeFor(call, run);
    if (isInvited && !HasSeat(call, run) && !AreTournamentsOff(call)) IssueCode(call, run);
    if (!isInvited && HasLostCode(call, run, code)) PostCode(call, run, code);
}

void AddEnrolments(Call& call, FetchPlayerServiceResponse& payload) {
    PostDueCode(call); // the inbox may have its turn later
    payload.Shares.Add(EnrolmentsOf(call));
}

std::string ChangeInvitational(Call& call, const DevCommand::Words& words) {
    Occurrence run = InvitationalOnOffer(call);
    if (words[0] == "invite") return IssueCode(call, run);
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
                                             {"playerService/saveInvitationalPlayerInfo", LinkPlayer},
                                             {"playerService/getInvitationalPlayerInfo", LookUpCode}};
const ProductKind invitationalCodes(StoreRewardSystemEnum::InvitationalCode, {.deliver = DeliverCode});
const DueMailHook invitationalCode(PostDueCode);
const PlayerPayloadHook invitationalEnrolments(AddEnrolments);
const SpinHook invitationalSpins({.settle = RequireBetForChips, .answer = NoteDeadline});
const NewsHook invitationalChips(HandOutChips);
const DevCommand invitationalCommand("invitational <invite | join | Royal | Open | Aces | Masters>", ChangeInvitational);

}

}
