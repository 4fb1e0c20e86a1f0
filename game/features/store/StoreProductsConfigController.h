#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// The table of products. The following lists have only active products. They are made once, and then kept.
class StoreProductsConfigController : public BaseGameConfigController<StoreProductVO> {
public:
    using Products = List<Ptr<StoreProductVO>>;

    const Products& GetStoreSortedProducts() const { return Lists().store; }
    const Products& GetSortedDailyRewardsProducts() const { return Lists().dailyRewards; }

    // The product with that id at the app store, even if it is inactive. Null if there is none.
    Ptr<StoreProductVO> GetProductVOFromProductId(std::string_view productId) const;

private:
    struct CachedLists {
        Products store, dailyRewards;
    };

    const CachedLists& Lists() const;

    mutable std::optional<CachedLists> lists;
};

}
