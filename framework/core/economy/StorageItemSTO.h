#pragma once
#include "engine/core/Fields.h"
#include <cstdint>
#include <string>

namespace Com::Velquor::Pelmont {

// An amount of one item, as replies carry it.
struct StorageItemSTO {
    std::string StorageItemId;
    std::int64_t AmountToStore = 0;

    FIELDS(StorageItemSTO, void, StorageItemId, AmountToStore)
};

}
