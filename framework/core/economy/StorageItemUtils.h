#pragma once
#include "framework/core/economy/StorageItemSTO.h"

namespace Com::Velquor::Pelmont::StorageItemUtils {

/* Gives 0 if no reward names the item. */
std::int64_t SumOfRewards(const List<Ptr<StorageItemSTO>>& rewards, std::string_view itemId);

}
