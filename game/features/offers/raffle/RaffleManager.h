#pragma once
#include "engine/core/Routine.h"
#include "framework/core/services/IGameService.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

struct RaffleEvent {
    static constexpr const char* OnGetOwnedTicketsUpdated = "RaffleEvent.OnGetOwnedTicketsUpdated";
};

// Shows the raffles that belong to some offers. The backend gives out the tickets, draws the winner and pays the prize.
class RaffleManager : public Object, public virtual IGameService {
public:
    static bool IsRaffleEnabledForOffer(const StoreOfferVO& offer);
    // The prize to show now. It grows evenly from `RaffleSeedAmount` at the offer's start to `RafflePrizeAmount` at its end, which is what
    // the winner gets.
    static std::int64_t DisplayRaffleAmount(const StoreOfferVO& offer);
    static DateTime GetEndDateForRaffle(const StoreOfferVO& offer) { return DateTime::UnixEpoch().AddSeconds(offer.EndTime); }

    // Asks the backend how many tickets the player has, and shows the spinner. If the request succeeds, `OnGetOwnedTicketsUpdated` is sent.
    void GetOwnedRaffleTickets(const StoreOfferVO& offer) { Start(Asking(offer.Id)); }
    // The number of tickets as the backend last sent it, or 0 if it hasn't yet.
    std::int64_t TicketsForRaffle(const StoreOfferVO& offer) const { return tickets.Get(offer.Id); }

    void Destroy() override {}

private:
    Routine Asking(std::string offerId);

    Dictionary<std::string, std::int64_t> tickets;
};

}
