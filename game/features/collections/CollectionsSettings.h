/*
 * Declares the settings of the card albums as typed entries on `SettingsReader`: currency and
 * popup ids, sounds, delays, switches and the keys of the intros.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct CollectionsSettings : SettingsReader {
    /* The third argument is a string whatever the entry's type, so numbers are quoted too, as in
       "600" for an Int. */
    SETTING(Text, StarCurrencyId, "Star")
    SETTING(Text, MiniStarCurrencyId, "MiniStar")
    SETTING(Text, CollectionChestButtonIconId)
    SETTING(Text, MiniCollectionChestButtonIconId)
    SETTING(Text, CollectionsLootboxSFXId)
    SETTING(Int, PrestigeModeAllowedCount, "1")
    SETTING(Int, CollectionsAutoClaimInMS, "3000")
    SETTING(Int, CollectionsAutoOpenInMS, "600")
    SETTING(Flag, AllowCollections)
    SETTING(Flag, AllowCollectionsOnLowEnd)
    SETTING(Flag, CollectionsBottomBarButtonEnabled)
    SETTING(Text, CardCollectionFUEKey, "CardCollectionIntro")
    SETTING(Text, CollectionsFUEPopupId)
    SETTING(Text, CardCollectionStarsFUEKey, "CollectionStarsIntro")
    SETTING(Text, CollectionsStarsFUEPopupId)
    SETTING(Text, MiniCardCollectionFUEKey, "MiniCollectionIntro")
    SETTING(Text, MiniCollectionsFUEPopupId)
};

}
