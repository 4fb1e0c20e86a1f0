#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::MirrorGarden {

struct MirrorGardenSettings : MachineSettings {
    SETTING(Text, MirrorGardenConfigId, "MirrorGarden")
    SETTING(Text, MirrorGardenFreeGameConfigId, "MirrorGardenFreeGame")
    SETTING(Text, MirrorGardenLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, MirrorGardenIncrementStopSoundId)
    SETTING(Text, MirrorGardenFreeGameIncrementLoopSoundId)
    SETTING_AT(Text, MirrorGardenHyperSpinInfoStr, MirrorGardenHBInfoStr)
    SETTING_AT(BonusPairs, MirrorGardenHyperSpinInfoDic, MirrorGardenHBInfoStr)
    SETTING(Text, MirrorGardenCollectSymbolSoundId)
    SETTING(Text, MirrorGardenCollectionSymbolId)
    SETTING(Text, MirrorGardenAnalyticsExtraParam)
    SETTING(Text, MirrorGardenDoubleSymbols)

    // In the free game, some symbols are replaced by double ones, which count as two. Returns the id of the double symbol for `symbolId`,
    // or `symbolId` itself if there is none.
    std::string GetMirrorGardenDoubleSymbolsId(std::string_view symbolId) const {
        using Doubles = SettingKind::MapOf<SettingKind::Text, SettingKind::Text>;
        return Get<Doubles::CachedAtOnce>("MirrorGardenDoubleSymbols").Get(symbolId, std::string(symbolId));
    }
};

inline MirrorGardenSettings GameSettings() { return {Corvane::GameSettings()}; }

}
