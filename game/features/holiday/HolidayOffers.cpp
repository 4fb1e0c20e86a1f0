/*
 * Picks one of the player's store offers with holiday rewards at random, and keeps it, together
 * with one product id, until the offer ends or its cooldown has passed. Reads and writes of this
 * cache first go through `CheckIfNeedToClearCachedOffers`, so an outdated choice is dropped at the
 * next access rather than by a timer. The choice itself is held in memory, while the time of the
 * choice is stored under `ResetHolidayOfferAtStorageKey`.
 */
#include "game/features/holiday/HolidayOffers.h"

#include "engine/core/values/Random.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/holiday/HolidaySettings.h"
#include "game/features/offers/OffersRecords.h"
#include "game/features/store/StoreState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep offersStartUp(StartUp::Holiday, RegisterNew<HolidayOffers, IHolidayOffers>);

bool HasHolidayRewards(const std::string& productId) {
    const Ptr<StoreProductVO> product = RowNamed<StoreProductVO>(productId);
    return product && product->HasHolidayRewards();
}

// Joins the product lists of all selectors in the offer's group: rows with "a&b" and "c" give a, b
// and c. An unknown offer gives an empty list.
List<std::string> ProductsOfDynamicOffer(const std::string& offerId) {
    const Ptr<StoreOfferVO> offer = GameEngine::GetVO<StoreOfferVO>(offerId);
    List<std::string> ids;
    for (const auto& selector : GameEngine::GetVOList<DynamicStoreProductSelectorVO>())
        if (offer && selector->GroupId == offer->DynamicPriceSelectorGroup)
            ids.AddRange(Text::Split(selector->ProductIds, '&', Text::Empties::Drop));
    return ids;
}

}

bool HolidayOffers::ValidOfferForCurrentEvent(const Ptr<StoreOfferTO>& offer) {
    // A dynamic offer needs holiday rewards in all of its listed products, while one of the two
    // products is enough for a default offer. Other types are refused.
    if (offer->StoreOfferType() == StoreOfferType::Dynamic) return ProductsOfDynamicOffer(offer->OfferId).All(HasHolidayRewards);
    return offer->StoreOfferType() == StoreOfferType::Default &&
           (HasHolidayRewards(offer->Product1Id) || HasHolidayRewards(offer->Product2Id));
}

Ptr<StoreOfferTO> HolidayOffers::GetOfferForCurrentEvent() {
    CheckIfNeedToClearCachedOffers();
    if (cachedStoreOffer) return cachedStoreOffer;
    const auto offers = GameEngine::GetStateController<StoreState>()->Records().StoreOffers.Where(ValidOfferForCurrentEvent);
    if (offers.IsEmpty()) return nullptr;
    // The cooldown starts only when a new offer is picked. Returning the cached one above leaves
    // the time alone, so frequent calls can't prolong the choice.
    DateTimeExtensions::StoreNow(ResetHolidayOfferAtStorageKey);
    return cachedStoreOffer = Random::Shared().Pick(offers);
}

std::string HolidayOffers::CachedStoreProductId(std::string_view offerId) { return IsCached(offerId) ? cachedStoreProductId : ""; }

void HolidayOffers::CacheStoreProduct(std::string_view offerId, std::string_view productId) {
    // A product id for an offer other than the cached one is ignored, so the two cached values
    // always belong together.
    if (IsCached(offerId)) cachedStoreProductId = productId;
}

bool HolidayOffers::IsCached(std::string_view offerId) {
    CheckIfNeedToClearCachedOffers();
    return cachedStoreOffer && cachedStoreOffer->OfferId == offerId;
}

void HolidayOffers::CheckIfNeedToClearCachedOffers() {
    if (!cachedStoreOffer) return;
    // With a cooldown of 60, the offer is still kept at exactly 60 minutes and dropped after that.
    const bool isCoolingDown = DateTimeExtensions::TimeSince(ResetHolidayOfferAtStorageKey).TotalMinutes() <=
                               GameSettings<HolidaySettings>().HolidayEventOfferCooldownInMinutes();
    if (!cachedStoreOffer->HasEnded() && isCoolingDown) return;
    cachedStoreOffer = nullptr;
    cachedStoreProductId.clear();
}

}
