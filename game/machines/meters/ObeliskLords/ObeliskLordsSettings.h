#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::ObeliskLords {

struct ObeliskLordsSettings : MachineSettings {
    SETTING(Text, ObeliskLordsConfigId, "ObeliskLords")
    SETTING(Text, ObeliskLordsFreeGameConfigId, "ObeliskLordsFreeGame")
    SETTING(Text, ObeliskLordsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, ObeliskLordsIncrementStopSoundId)
    SETTING(Text, ObeliskLordsFreeGameIncrementLoopSoundId)
    SETTING(Text, ObeliskLordsFreeGameIntroLoopSoundId)
    SETTING(Text, ObeliskLordsFreeGameIntroSoundId)
    SETTING(Text, ObeliskLordsFreeGameOutroSoundId)
    SETTING(Text, ObeliskLordsBonusGameOutroSoundId)
    SETTING(Text, ObeliskLordsStoneSlideSoundId)
    SETTING(Text, ObeliskLordsStoneLandingSoundId)
    SETTING(Text, ObeliskLordsStoneUnfoldSoundId)
    SETTING(Text, ObeliskLordsGodsSoundId)
    SETTING(Text, ObeliskLordsGlyphSymbolId)
    SETTING(Text, ObeliskLordsPyramidDesertSymbolId)
    SETTING(Text, ObeliskLordsPyramidFieldSymbolId)
    SETTING(Text, ObeliskLordsPyramidNileSymbolId)
    SETTING(Text, ObeliskLordsPyramidMarketSymbolId)
    SETTING(Text, ObeliskLordsGodSymbolIdPrefix)
    SETTING(Text, ObeliskLordsWildSymbolId)
    SETTING(Text, ObeliskLordsSymbolWinMultiplierStr)
};

inline ObeliskLordsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
