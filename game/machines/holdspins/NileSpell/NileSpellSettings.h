#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::NileSpell {

struct NileSpellSettings : MachineSettings {
    SETTING(Text, NileSpellLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, NileSpellConfigId, "NileSpell")
    SETTING(Text, NileSpellFreeGameConfigId, "NileSpellFreeGame")
    SETTING(Text, NileSpellFreeGameIncrementLoopSoundId)
    SETTING(Text, NileSpellIncrementStopSoundId)
    SETTING(Text, NileSpellFreeGameIntroLoopSoundId)
    SETTING(Text, NileSpellRespinSetId)
    SETTING(FormattedInt, NileSpellRespinCount)
    SETTING(Text, NileSpellInnerSymbolId)
    SETTING(Text, NileSpellProgSymbolId)
    SETTING(Text, NileSpellProg2SymbolId)
    SETTING(Text, NileSpellRespinCollectSoundId)
    SETTING(Text, NileSpellRespinLoopSoundId)
    SETTING(Text, NileSpellRespinTriggerSoundId)
    SETTING(Text, NileSpellRespinMeterCollectSoundId)
    SETTING(Text, NileSpellRespinIntroOutroLoopSoundId)
    SETTING(Text, NileSpellOrbCollectionSmallSoundId)
    SETTING(Text, NileSpellOrbCollectionBigSoundId)
    SETTING(Text, NileSpellMapDropSoundId)
    SETTING(Text, NileSpellMeterFilledSoundId)
    SETTING(Text, NileSpellLargeTargetLandSoundId)
    SETTING(Text, NileSpellSmallTargetLandSoundId)
    SETTING(Text, NileSpellMapBonusIndices)
    SETTING(Text, NileSpellMapSpotsPositions)
    SETTING(Text, NileSpellFreeGameWildMultiplierRanges)
    SETTING(Text, NileSpellRespinsMultiplierRanges)
    SETTING_AT(ShortCouples::CachedAtOnce, NileSpellMapBonusList, NileSpellMapBonusIndices)
};

inline NileSpellSettings GameSettings() { return {Corvane::GameSettings()}; }

}
