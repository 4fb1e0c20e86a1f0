#pragma once
#include "engine/core/Object.h"
#include <cstdint>
#include <string>

namespace Com::Velquor::Pelmont {

// An amount of one economy item; a negative one is a cost.
class IStorageItem {
public:
    virtual ~IStorageItem() = default;
    virtual const std::string& StorageItemId() const = 0;
    virtual std::int64_t AmountToStore() const = 0;
    virtual const std::string& SpriteId() const = 0;
    virtual Ptr<IStorageItem> Clone() const = 0;
};

}
