/*
 * Declares the settings of the game pass. The lobby window in GamePassView.cpp refers to some of
 * them by name in strings that start with "$", so rename them in both places.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct GamePassSettings : SettingsReader {
    SETTING(Text, GamePassFUEKey, "GamePassIntro")
    SETTING(Text, GamePassFUEAssetId)
    SETTING(Text, GamePassViewAssetId)
    SETTING(Text, GamePassStoreViewAssetId)
    SETTING(Text, GamePassLevelUpStoreViewAssetId)
    SETTING(Text, GamePassProductVOId)
    SETTING(Text, GamePassLevelsProductVOId)
    SETTING(Text, GamePassComboProductVOId)
    SETTING(Long, GamePassLevelsToUnlockByPurchase, "10")
    SETTING(Flag, IsGamePassEnabled)
    SETTING(Flag, GamePassUseStorePopup)
};

}
