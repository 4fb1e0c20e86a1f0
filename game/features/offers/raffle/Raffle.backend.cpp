#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/values/Random.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/offers/Offers.backend.h"
#include "game/features/offers/OffersRecords.h"
#include "game/features/store/Store.backend.h"

#include <cmath>

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr std::int64_t TicketsOfBots = 300, ConsolationPerTicket = 50'000;

// The tickets of one raffle, shared by all players. After its end, the winner is drawn when the first player with a ticket comes back.
struct RaffleDrum {
    Dictionary<std::string, std::int64_t> Tickets; // how many, by player's id
    bool IsDrawn = false;
    std::string WinnerId; // empty if a bot has won

    FIELDS(RaffleDrum, void, Tickets, IsDrawn, WinnerId)
};

struct RaffleEntry {
    std::string Key() const { return Format("{0} {1}", OfferId, EndTime); }

    std::string OfferId;
    std::int64_t EndTime = 0, Prize = 0;

    FIELDS(RaffleEntry, void, OfferId, EndTime, Prize)
};

// The raffles for which the player has tickets and of which he doesn't know the result yet.
struct RaffleEntries {
    List<Ptr<RaffleEntry>> Open;

    FIELDS(RaffleEntries, void, Open)
};

Ptr<RaffleDrum> DrumOf(Call& call, const RaffleEntry& entry) { return call.Core().Store().Shared().Get<RaffleDrum>(entry.Key()); }

// Gives the player a ticket for each dollar that he has paid.
void GiveTickets(Call& call, Purchase& purchase) {
    const Ptr<RaffleEntries> entries = call.Player().Get<RaffleEntries>();
    for (const Ptr<StoreOfferTO>& offer : RunningOffers(call)) {
        if (offer->RafflePrizeAmount == 0 || offer->EndTime == 0 || !OfferSells(call, *offer, purchase.product.Id)) continue;
        const RaffleEntry entry{offer->OfferId, offer->EndTime, offer->RafflePrizeAmount};
        if (!entries->Open.Any([&](const auto& open) { return open->Key() == entry.Key(); })) entries->Open.Add(Create<RaffleEntry>(entry));
        DrumOf(call, entry)->Tickets.Ensure(call.Player().Id()) += std::max(1L, std::lround(purchase.product.Price));
    }
}

void Draw(RaffleDrum& drum) {
    if (std::exchange(drum.IsDrawn, true)) return;
    std::int64_t total = TicketsOfBots;
    for (const auto& [playerId, tickets] : drum.Tickets) total += tickets;
    std::int64_t ticket = Random::Shared().RangeLong(0, total - 1);
    for (const auto& [playerId, tickets] : drum.Tickets)
        if ((ticket -= tickets) < 0) return void(drum.WinnerId = playerId);
}

void PostResult(Call& call, const RaffleEntry& entry, bool hasWon) {
    const std::int64_t tickets = DrumOf(call, entry)->Tickets.Get(call.Player().Id());
    PostToInbox(call, {.TemplateId = hasWon ? "RaffleWinnerReward" : "RaffleParticipationReward",
                       .RewardAmount = hasWon ? entry.Prize : tickets * ConsolationPerTicket});
    DrumOf(call, entry)->Tickets.Remove(call.Player().Id());
}

void SettleEndedRaffles(Call& call) {
    const auto hasEnded = [&](const Ptr<RaffleEntry>& entry) { return call.Now() / 1000 >= entry->EndTime; };
    if (!call.Player().Peek<RaffleEntries>().Open.Any(hasEnded)) return;
    call.Player().Get<RaffleEntries>()->Open.RemoveAll([&](const Ptr<RaffleEntry>& entry) {
        if (!hasEnded(entry)) return false;
        const Ptr<RaffleDrum> drum = DrumOf(call, *entry);
        Draw(*drum);
        PostResult(call, *entry, drum->WinnerId == call.Player().Id());
        return true;
    });
}

GetRaffleTicketsInfoResponse GetOwnedTickets(Call& call, const std::string& offerId) {
    GetRaffleTicketsInfoResponse reply;
    for (const Ptr<RaffleEntry>& entry : call.Player().Get<RaffleEntries>()->Open)
        if (entry->OfferId == offerId) reply.TicketCount = DrumOf(call, *entry)->Tickets.Get(call.Player().Id());
    return reply;
}

std::string EndRaffles(Call& call, const DevCommand::Words& words) {
    if (words[0] != "win" && words[0] != "lose") Throw("Win or lose?");
    const List<Ptr<RaffleEntry>> entries = std::exchange(call.Player().Get<RaffleEntries>()->Open, {});
    for (const Ptr<RaffleEntry>& entry : entries) PostResult(call, *entry, words[0] == "win");
    return entries.IsEmpty() ? "he has no tickets" : "ok";
}

const ProductKind raffleProducts(StoreRewardSystemEnum::OfferWithRaffle, {.deliver = GiveTickets});
const DueHook endedRaffles(SettleEndedRaffles);
const ServiceMethod ownedTickets("raffleService/getOwnedTicketsInfo", GetOwnedTickets);
const DevCommand raffleCommand("raffle <win|lose>", EndRaffles);

}

}
