/*
 * Turns a stored record into an item that can be shown: id and amount come from the record, the
 * icon from the economy item's row.
 */
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/economy/StorageItemSTO.h"

namespace Com::Velquor::Pelmont {

Ptr<BaseStorageItem> BaseStorageItem::FromStorageItemSTO(const StorageItemSTO& record, bool useLargestSprite) {
    const Ptr<BaseStorageItem> item = Create<BaseStorageItem>(record.StorageItemId, record.AmountToStore);
    if (const Ptr<EconomyItemVO> row = GameEngine::GetVO<EconomyItemVO>(record.StorageItemId)) {
        item->SetSpriteId(useLargestSprite ? row->LargestSpriteId() : row->SpriteId);
    } else {
        GameEngine::LogError("Storage item [{0}] has no economy item.", record.StorageItemId);
    }
    return item;
}

// Passes on the current icon, so the copy needs no row lookup and keeps what SetSpriteId put
// there.
Ptr<IStorageItem> BaseStorageItem::Clone() const { return Create<BaseStorageItem>(storageItemId, amountToStore, spriteId); }

}
