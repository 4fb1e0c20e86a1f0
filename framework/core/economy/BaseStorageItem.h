#pragma once
#include "framework/core/economy/IStorageItem.h"

namespace Com::Velquor::Pelmont {

struct StorageItemSTO;

// A reward or a cost with its icon.
class BaseStorageItem : public virtual IStorageItem {
public:
    BaseStorageItem(std::string_view itemId, std::int64_t amount, std::string_view spriteId = {})
        : amountToStore(amount), storageItemId(itemId), spriteId(spriteId) {}

    // Makes an item from a record, with the icon from the item's row. If there is no such row, logs that, and the item has no icon.
    static Ptr<BaseStorageItem> FromStorageItemSTO(const StorageItemSTO& record, bool useLargestSprite = false);

    std::int64_t AmountToStore() const override { return amountToStore; }
    const std::string& StorageItemId() const override { return storageItemId; }
    const std::string& SpriteId() const override { return spriteId; }
    void SetSpriteId(std::string_view value) { spriteId = value; }

    Ptr<IStorageItem> Clone() const override;

private:
    std::int64_t amountToStore;
    std::string storageItemId;
    std::string spriteId;
};

}
