#include "framework/core/economy/StorageItemExtensions.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont::StorageItemExtensions {

Ptr<EconomyItemVO> FindEconomyItem(const IStorageItem& item) { return GameEngine::GetVO<EconomyItemVO>(item.StorageItemId()); }

List<Ptr<StorageItemSTO>> Merge(const List<Ptr<StorageItemSTO>>& records) {
    List<Ptr<StorageItemSTO>> merged;
    for (const Ptr<StorageItemSTO>& record : records) {
        if (const Ptr<StorageItemSTO> sum = Find(merged, record->StorageItemId)) {
            sum->AmountToStore = Saturate::Add(sum->AmountToStore, record->AmountToStore);
        } else {
            merged.Add(Create<StorageItemSTO>(*record));
        }
    }
    return merged;
}

Ptr<StorageItemSTO> Find(const List<Ptr<StorageItemSTO>>& records, std::string_view itemId) {
    for (const Ptr<StorageItemSTO>& record : records) {
        if (record->StorageItemId == itemId) return record;
    }
    return nullptr;
}

std::int64_t FindAmountOrDefault(const List<Ptr<StorageItemSTO>>& records, std::string_view itemId) {
    const Ptr<StorageItemSTO> record = Find(records, itemId);
    return record ? record->AmountToStore : 0;
}

}
