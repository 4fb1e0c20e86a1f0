#pragma once
#include "game/features/holiday/HolidayContract.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Chooses one of the player's offers that bring holiday items. The choice stays the same until the offer ends, or until some time has
// passed.
class HolidayOffers : public Object, public virtual IHolidayOffers {
public:
    static constexpr const char* ResetHolidayOfferAtStorageKey = "HolidayEventsManager.ResetHolidayOfferTime";

    static bool ValidOfferForCurrentEvent(const Ptr<StoreOfferTO>& offer);

    // The player's offer for the running holiday event. Null if he has none.
    Ptr<StoreOfferTO> GetOfferForCurrentEvent();
    std::string CachedStoreProductId(std::string_view offerId) override;
    void CacheStoreProduct(std::string_view offerId, std::string_view productId) override;
    void Destroy() override {}

private:
    void CheckIfNeedToClearCachedOffers();
    bool IsCached(std::string_view offerId);

    Ptr<StoreOfferTO> cachedStoreOffer;
    std::string cachedStoreProductId;
};

}
