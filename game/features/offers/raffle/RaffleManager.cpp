#include "game/features/offers/raffle/RaffleManager.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/time/ServerTime.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/features/offers/DynamicProductSelector.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep raffleStartUp(StartUp::Raffle, RegisterNew<RaffleManager>);

constexpr BackendService<GetRaffleTicketsInfoResponse, std::string> GetOwnedRaffleTicketsService{"raffleService", "getOwnedTicketsInfo"};

}

bool RaffleManager::IsRaffleEnabledForOffer(const StoreOfferVO& offer) {
    if (offer.RafflePrizeAmount == 0 || offer.RaffleSeedAmount == 0 || offer.StartTime < 1 || offer.EndTime < 1) return false;
    const auto selector = offer.DynamicPriceSelectorGroup.empty() ? nullptr : DynamicProductSelector::GroupOf(offer).At(0);
    const std::string ids = Format("{0}&{1}&{2}&{3}", offer.Product1, offer.Product2, offer.Product3, selector ? selector->ProductIds : "");
    return DynamicProductSelector::ProductsOf(ids).Any(
        [](const auto& product) { return product->RewardSystemEnum() == StoreRewardSystemEnum::OfferWithRaffle; });
}

std::int64_t RaffleManager::DisplayRaffleAmount(const StoreOfferVO& offer) {
    if (offer.EndTime <= offer.StartTime) return offer.RafflePrizeAmount;
    const DateTime start = DateTime::UnixEpoch().AddSeconds(offer.StartTime);
    const double share = (ServerTime::UtcNow() - start).TotalMilliseconds() / (GetEndDateForRaffle(offer) - start).TotalMilliseconds();
    return Saturate::Add(offer.RaffleSeedAmount, Saturate::ToLong(share * double(offer.RafflePrizeAmount - offer.RaffleSeedAmount)));
}

Routine RaffleManager::Asking(std::string offerId) {
    auto owned = GetOwnedRaffleTicketsService(offerId);
    co_await owned;
    if (!owned) co_return GameEngine::LogError("RaffleManager::OnGetOwnedRaffleTickets had an error.");
    tickets.Set(offerId, owned->TicketCount);
    GameEngine::DispatchEvent(RaffleEvent::OnGetOwnedTicketsUpdated);
}

}
