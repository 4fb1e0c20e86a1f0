#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::KittyCrown {

struct KittyCrownSettings : MachineSettings {
    SETTING(Text, KittyCrownLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, KittyCrownConfigId, "KittyCrown")
    SETTING(Text, KittyCrownFreeGameConfigId, "KittyCrownFreeGame")
    SETTING(Text, KittyCrownIncrementStopSoundId)
    SETTING(Text, KittyCrownFreeGameIncrementLoopSoundId)
    SETTING(Text, KittyCrownFreeGameIntroLoopSoundId)
    SETTING(Text, KittyCrownHyperSpinInfoStr)
    SETTING_AT(BonusPairs, KittyCrownHyperSpinInfoDic, KittyCrownHyperSpinInfoStr)
    SETTING(Text, KittyCrownExtraSpinsAudioId)
    SETTING(Text, KittyCrownWildSymbolId)
    SETTING(Text, KittyCrownScatterSymbolId)
    SETTING(Text, KittyCrownFishSymbolId)
    SETTING(Text, KittyCrownCatLandingSoundId)
    SETTING(Text, KittyCrownFishLandingSoundId)
    SETTING(Text, KittyCrownMoonLandingSoundId)
    SETTING(Text, KittyCrownCatMeowSoundId)
    SETTING(Text, KittyCrownCatStickySoundId)
    SETTING(Text, KittyCrownStickyLocsAnalyticsParam)
    SETTING(Text, KittyCrownHyperBonusAnalyticsParam)
    SETTING(Int, KittyCrownMeowThresholdMultiplier)

    const TextMap& KittyCrownLandingSoundDict() const {
        return LandingSounds("KittyCrown", SettingKind::Keep::AtOnce, {{"Wild", "Cat"}, {"Scatter", "Moon"}, {"Fish", "Fish"}});
    }
};

inline KittyCrownSettings GameSettings() { return {Corvane::GameSettings()}; }

}
