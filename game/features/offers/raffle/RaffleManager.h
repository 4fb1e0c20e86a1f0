#pragma once
#include "engine/core/Routine.h"
#include "framework/core/services/IGameService.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

struct RaffleEvent {
    static constexpr const char* OnGetOwnedTicketsUpdated = "RaffleEvent.OnGetOwnedTicketsUpdated";
};

// The raffles that come with some offers. Tickets, draw and prize are the backend's; this knows what there is to show of them.
class RaffleManager : public Object, public virtual IGameService {
public:
    static bool IsRaffleEnabledForOffer(const StoreOfferVO& offer);
    // Grows evenly from the seed at the offer's start to the prize at its end, and goes on beyond both.
    static std::int64_t DisplayRaffleAmount(const StoreOfferVO& offer);
    static DateTime GetEndDateForRaffle(const StoreOfferVO& offer) { return DateTime::UnixEpoch().AddSeconds(offer.EndTime); }

    // The spinner turns meanwhile. An event tells of a success.
    void GetOwnedRaffleTickets(const StoreOfferVO& offer) { Start(Asking(offer.Id)); }
    // The number that the backend told last; 0 before its first answer.
    std::int64_t TicketsForRaffle(const StoreOfferVO& offer) const { return tickets.Get(offer.Id); }

    void Destroy() override {}

private:
    Routine Asking(std::string offerId);

    Dictionary<std::string, std::int64_t> tickets;
};

}
