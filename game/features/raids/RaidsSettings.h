/*
 * Declares the settings that raid code reads through `GameSettings<RaidsSettings>()`, as the
 * attack toast does to find its asset.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct RaidsSettings : SettingsReader {
    /* An entry is read by calling its name as a method. Where a value follows the name, it is
       written as text, even for a `Long`. */
    SETTING(Text, RaidsBundleId)
    SETTING(Text, RaidChestCurrencyId, "RaidChest")
    SETTING(Text, RaidCoinCurrencyId, "RaidCoin")
    SETTING(Text, RaidAttackCurrencyId, "RaidAttack")
    SETTING(Text, RaidShieldCurrencyId, "RaidShield")
    SETTING(Text, RaidsAttackedNotificationAssetId)
    SETTING(Long, RaidSeedCoins, "10000")
    SETTING(Long, RaidsMaxFreeEnergy, "50")
    SETTING(Long, RaidMaxShields, "3")
    SETTING(Long, RaidEnergyRefillTimeSec, "600")
    SETTING(Long, RaidStealChestCountMax, "3")
    SETTING(Flag, AllowRaids)
    SETTING(Flag, AllowRaidsFromFriends)
    SETTING(Flag, RaidsEnableStashMultiplierAnimation)
    SETTING(Text, RaidTileId)
};

}
