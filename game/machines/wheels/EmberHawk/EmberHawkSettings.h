#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::EmberHawk {

struct EmberHawkSettings : MachineSettings {
    SETTING(Text, EmberHawkLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, EmberHawkConfigId, "EmberHawk")
    SETTING(Text, EmberHawkHyperSpinInfoStr)
    SETTING(Text, EmberHawkHyperSpinConfigStr)
    SETTING(Text, EmberHawkHyperBonusPopupEnterSoundId)
    SETTING(Text, EmberHawkHyperBonusPopupConfirmSoundId)
    SETTING(Text, EmberHawkHyperBonusPopupSelectSoundId)
    SETTING(Text, EmberHawkWheelSpinStopSoundId)
    SETTING(Text, EmberHawkWheelSpinSoundId)
    SETTING(FormattedInt, EmberHawkWheelNumberOfSpins)
    SETTING(Float, EmberHawkWinAnimationTime)
    SETTING(Float, EmberHawkWheelSpinTimeSeconds)
    SETTING_AT(BonusPairs, EmberHawkHyperSpinInfoDic, EmberHawkHyperSpinInfoStr)
    SETTING_AT(Texts::CachedUnlessEmpty, EmberHawkHyperSpinConfig, EmberHawkHyperSpinConfigStr)
};

inline EmberHawkSettings GameSettings() { return {Corvane::GameSettings()}; }

}
