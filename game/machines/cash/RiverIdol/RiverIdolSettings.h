#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::RiverIdol {

struct RiverIdolSettings : MachineSettings {
    SETTING(Text, RiverIdolLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, RiverIdolConfigId, "RiverIdol")
    SETTING(Text, RiverIdolFreeGameConfigId, "RiverIdolFreeGame")
    SETTING(Text, RiverIdolIncrementStopSoundId)
    SETTING(Text, RiverIdolFreeGameIncrementLoopSoundId)
    SETTING(Text, RiverIdolFreeGameIntroLoopSoundId)
    SETTING(Text, RiverIdolRevealSymbolId)
    SETTING(Text, RiverIdolFreeGameIntroSoundId)
    SETTING(Text, RiverIdolFreeGameOutroSoundId)
    SETTING_AT(Text, RiverIdolJewelSymbolYValuesStr, RiverIdolJewelSymbolYValues)
    SETTING_AT(Text, RiverIdolJewelSymbolScaleValuesStr, RiverIdolJewelSymbolScaleValues)
    SETTING(Text, RiverIdolStartQueues)
    SETTING(Text, RiverIdolGemCollectSoundId)
    SETTING(Text, RiverIdolGemJpCollectSoundId)
    SETTING(Text, RiverIdolGemMoveSoundId)
    SETTING(Text, RiverIdolAnticipationSoundPrefix)
    SETTING_AT(FloatsByPlace, RiverIdolJewelSymbolValuesArray, RiverIdolJewelSymbolYValues)
    SETTING_AT(FloatsByPlace, RiverIdolJewelSymbolScaleValuesArray, RiverIdolJewelSymbolScaleValues)
};

inline RiverIdolSettings GameSettings() { return {Corvane::GameSettings()}; }

}
