#pragma once
#include "engine/core/Geometry.h"
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::EruptionIsle {

struct EruptionIsleSettings : MachineSettings {
    SETTING(Text, EruptionIsleLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, EruptionIsleConfigId, "EruptionIsle")
    SETTING(Text, EruptionIsleFreeGameConfigId, "EruptionIsleFreeGame")
    SETTING(Text, EruptionIsleFreeGameIncrementLoopSoundId)
    SETTING_AT(Text, EruptionIsleIncrementStopSoundId, EruptionIsleFreeGameIncrementStopSoundId)
    SETTING(Text, EruptionIsleOneBlockSize)
    SETTING(Text, EruptionIsleTwoTwoBlockSize)
    SETTING(Text, EruptionIsleTwoThreeBlockSize)
    SETTING(Text, EruptionIsleThreeTwoBlockSize)
    SETTING(Text, EruptionIsleThreeThreeBlockSize)
    SETTING(Text, EruptionIsleFourThreeBlockSize)
    SETTING(Text, EruptionIsleFiveThreeBlockSize)
    SETTING(Text, EruptionIsleWildSapphireSymbolId)
    SETTING(Text, EruptionIsleWildOpalSymbolId)
    SETTING(Text, EruptionIsleWildJadeiteSymbolId)
    SETTING(Text, EruptionIsleLavaBallSymbolId)
    SETTING(Text, EruptionIsleVolcanoImpactSoundId)
    SETTING(Text, EruptionIsleMeterSoundId)
    SETTING(Text, EruptionIsleLavaBallImpactSoundId)
    SETTING(Text, EruptionIsleCollectionSoundId)
    SETTING(Text, EruptionIsleJackpotSoundId)
    SETTING(Text, EruptionIsleLockNWinAnalyticsSuffix)
    SETTING(Int, EruptionIsleFreeSpinsBase)
    SETTING(Int, EruptionIsleMetersCap)

    Vec2 GetEruptionIsleBlockSize(std::string_view blockType) const;
    // Reads a vector such as "120&80". If `sizeVector` isn't zero, returns that instead.
    static Vec2 GetVectorFromString(std::string_view vectorStr, Vec2 sizeVector = {});
};

inline EruptionIsleSettings GameSettings() { return {Corvane::GameSettings()}; }

}
