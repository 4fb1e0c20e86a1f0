#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SpellHall {

struct SpellHallSettings : MachineSettings {
    SETTING(Text, SpellHallLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SpellHallConfigId, "SpellHall")
    SETTING(Text, SpellHallFreeGameConfigId, "SpellHallFreeGame")
    SETTING(Text, SpellHallIncrementStopSoundId)
    SETTING(Text, SpellHallFreeGameIncrementLoopSoundId)
    SETTING(Text, SpellHallFreeGameIntroLoopSoundId)
    SETTING(Text, SpellHallJackpotSetId)
    SETTING(Text, SpellHallBaseGameReplicatingSetId)
    SETTING(Text, SpellHallFreeGameReplicatingSetId)
    SETTING(Text, SpellHallJackpotSymbolId)
    SETTING(Text, SpellHallShutterBigWinSoundId)
    SETTING(Text, SpellHallShutterGargoyleSoundId)
    SETTING(Text, SpellHallShutterIntroSoundId)
    SETTING(Text, SpellHallShutterOutroSoundId)
    SETTING(Text, SpellHallShutterCoverSoundId)
    SETTING(Text, SpellHallShutterOpenCloseSoundId)
    SETTING(Text, SpellHallJackpotPayEntriesIds)
    SETTING(Text, SpellHallGargoyleOpenSoundId)
    SETTING(Text, SpellHallFreeGameOutroLoopSoundId)
};

inline SpellHallSettings GameSettings() { return {Corvane::GameSettings()}; }

}
