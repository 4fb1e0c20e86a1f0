#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SavannaHunt {

struct SavannaHuntSettings : MachineSettings {
    SETTING(Text, SavannaHuntLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SavannaHuntConfigId, "SavannaHunt")
    SETTING(Text, SavannaHuntFreeGameConfigId, "SavannaHuntFreeGame")
    SETTING(Text, SavannaHuntIncrementStopSoundId)
    SETTING(Text, SavannaHuntFreeGameIncrementLoopSoundId)
    SETTING(Text, SavannaHuntHyperBonusPopupConfirmSoundId)
    SETTING(Text, SavannaHuntHyperBonusPopupEnterSoundId)
    SETTING(Text, SavannaHuntHyperBonusPopupSelectSoundId)
    SETTING(Text, SavannaHuntHyperSpinInfoStr)
    SETTING_AT(BonusPairs, SavannaHuntHyperSpinInfoDic, SavannaHuntHyperSpinInfoStr)
    SETTING(Text, SavannaHuntProgressivesStackTriggers)
    SETTING(Text, SavannaHuntJackpotSymbol)
};

inline SavannaHuntSettings GameSettings() { return {Corvane::GameSettings()}; }

}
