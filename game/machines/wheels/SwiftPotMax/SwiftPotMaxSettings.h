#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SwiftPotMax {

struct SwiftPotMaxSettings : MachineSettings {
    SETTING(Text, SwiftPotMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SwiftPotMaxConfigId, "SwiftPotMax")
    SETTING(Text, SwiftPotMaxFreeGameConfigId, "SwiftPotMaxFreeGame")
    SETTING(Text, SwiftPotMaxFreeGameIncrementLoopSoundId)
    SETTING(Text, SwiftPotMaxIncrementStopSoundId)
    SETTING(Text, SwiftPotMaxSwiftPotSymbolId)
    SETTING(Text, SwiftPotMaxMaxWheelSymbolId)
    SETTING(Text, SwiftPotMaxCashFeatureAnalyticsParam)
    SETTING(Text, SwiftPotMaxSwiftPotFeatureAnalyticsParam)
    SETTING(Text, SwiftPotMaxWildXFeatureAnalyticsParam)
    SETTING(Text, SwiftPotMaxSuperWheelFeatureAnalyticsParam)
    SETTING(Int, SwiftPotMaxNumOfFeatureWheelSpins)
    SETTING(Int, SwiftPotMaxNumOfFeatureInnerWheelSpins)
    SETTING(Float, SwiftPotMaxFeatureWheelSpinTime)
    SETTING(Float, SwiftPotMaxFeatureInnerWheelSpinTime)
    SETTING(Float, SwiftPotMaxFeatureSpecificInnerWheelSpinTime)
};

inline SwiftPotMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
