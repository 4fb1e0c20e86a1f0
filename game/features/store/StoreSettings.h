#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct StoreSettings : SettingsReader {
    SETTING_AT(Texts::CachedUnlessEmpty, HolidayEventCurrencyList, HolidayEventCurrencyIds)
    SETTING(Text, FirstPurchaseBonusIconAssetId)
    SETTING(Text, FPBWheelSpinSoundId)
    SETTING(Text, FPBWheelAppearSoundId)
    SETTING(Text, StorePurchaseSoundId, "purchaseSound")
    SETTING(Text, StoreSpinnerAssetId, "CommonBlockerSpinner1")
    SETTING(Text, UpsellWheelSpinSoundId)
    SETTING(Text, UpsellWheelAppearSoundId)
    SETTING(Int, FirstPurchaseBonusWheelSpinDuration, "5")
    SETTING(Int, IntervalBetweenStorePopupAfterDailyRewards, "10")
    SETTING(Flag, AllowFirstPurchaseBonus)
    SETTING(Int, ClansXPPriceMultiplier, "10")
};

}
