#pragma once
#include "framework/core/config/ConfigRecords.h"

namespace Com::Velquor::Pelmont {

// One kind of thing that a player owns in amounts: coins, gems, keys. An IStorageItem names it by its id.
struct EconomyItemVO : BaseValueObject {
    const std::string& LargestSpriteId() const { return LargeSpriteId.empty() ? SpriteId : LargeSpriteId; }

    std::string SpriteId;
    std::string LargeSpriteId;
    std::string Title; // the id of a localized text

    FIELDS(EconomyItemVO, BaseValueObject, SpriteId, LargeSpriteId, Title)
};

}
