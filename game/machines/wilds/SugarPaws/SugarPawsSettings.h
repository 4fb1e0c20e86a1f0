/*
 * Gives the machine's code typed access to its own settings, among them the symbol that the cats
 * throw and the sounds of their throws.
 */
#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SugarPaws {

struct SugarPawsSettings : MachineSettings {
    SETTING(Text, SugarPawsLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SugarPawsConfigId, "SugarPaws")
    SETTING(Text, SugarPawsFreeGameConfigId, "SugarPawsFreeGame")
    SETTING(Text, SugarPawsIncrementStopSoundId)
    SETTING(Text, SugarPawsFreeGameIncrementLoopSoundId)
    SETTING(Text, SugarPawsFreeGameIntroLoopSoundId)
    SETTING(Text, SugarPawsFreeGameOutroLoopSoundId)
    SETTING(Text, SugarPawsWildSymbolId)
    SETTING(Text, SugarPawsAvalancheAudioId)
    SETTING(Text, SugarPawsAvalancheMusicId)
    SETTING(Text, SugarPawsAvalancheVO1Id)
    SETTING(Text, SugarPawsAvalancheVO2Id)
    SETTING(Text, SugarPawsAvalancheVO3Id)
};

/* Wraps the shared settings anew on each call. Without `Corvane::` the function would call itself. */
inline SugarPawsSettings GameSettings() { return {Corvane::GameSettings()}; }

}
