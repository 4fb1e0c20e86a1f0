/*
 * Totals one item's amounts in a list that may name it several times.
 */
#include "framework/core/economy/StorageItemUtils.h"
#include "engine/core/values/Saturate.h"

namespace Com::Velquor::Pelmont::StorageItemUtils {

std::int64_t SumOfRewards(const List<Ptr<StorageItemSTO>>& rewards, std::string_view itemId) {
    std::int64_t sum = 0;
    for (const Ptr<StorageItemSTO>& reward : rewards) {
        // Saturates, so a huge total stops at the limit instead of wrapping round.
        if (reward->StorageItemId == itemId) sum = Saturate::Add(sum, reward->AmountToStore);
    }
    return sum;
}

}
