#include "game/features/store/StoreProductsConfigController.h"

#include "framework/core/config/ConfigTable.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(StoreProducts, StoreProductVO, StoreProductsConfigController)

Ptr<StoreProductVO> StoreProductsConfigController::GetProductVOFromProductId(std::string_view productId) const {
    return GetVOList().Find([&](const Ptr<StoreProductVO>& row) { return row->ProductId == productId; });
}

const StoreProductsConfigController::CachedLists& StoreProductsConfigController::Lists() const {
    if (lists) return *lists;
    lists.emplace();
    for (const Ptr<StoreProductVO>& row : GetVOList()) {
        if (!row->IsActive) continue;
        using enum StoreRewardSystemEnum;
        const StoreRewardSystemEnum system = row->RewardSystemEnum();
        if (system == Store) lists->store.Add(row);
        if (system == DailyRewards) lists->dailyRewards.Add(row);
    }
    for (Products* sorted : {&lists->store, &lists->dailyRewards})
        sorted->Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });
    return *lists;
}

}
