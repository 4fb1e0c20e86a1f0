#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct OffersSettings : SettingsReader {
    SETTING(Text, RaidsGetMoreEnergyOfferId)
    SETTING(Int, StoreOfferPopupMinLevel, "5")
    SETTING_AT(Int, StoreOfferGlobalCooldownMinutes, StoreOfferPopupGlobalCooldownMinutes, "30")
    SETTING(Int, DynamicOfferPriceHistoryLength, "5")
    SETTING(Text, PiggyBankPromoProductId)
};

}
