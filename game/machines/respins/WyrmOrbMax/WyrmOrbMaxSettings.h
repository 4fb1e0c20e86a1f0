#pragma once
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxFreeGameModesVO.h"
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::WyrmOrbMax {

struct WyrmOrbMaxSettings : MachineSettings {
    SETTING(Text, WyrmOrbMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, WyrmOrbMaxConfigId, "WyrmOrbMax")
    SETTING(Text, WyrmOrbMaxFreeGameConfigId, "WyrmOrbMaxFreeGame")
    SETTING(Text, WyrmOrbMaxRespinSymbolId)
    SETTING(Text, WyrmOrbMaxRespinSetId)
    SETTING(Text, WyrmOrbMaxHyperSpinInfoStr)
    SETTING_AT(BonusPairs, WyrmOrbMaxHyperSpinInfoDic, WyrmOrbMaxHyperSpinInfoStr)
    SETTING(Text, WyrmOrbMaxHyperSpinMultipliersStr)
    SETTING_AT(Shorts::CachedAtOnce, WyrmOrbMaxHyperSpinMultipliersList, WyrmOrbMaxHyperSpinMultipliersStr)
    SETTING(Text, WyrmOrbMaxFreeGameIntroLoopSoundId)
    SETTING(Text, WyrmOrbMaxRespinCollectSoundId)
    SETTING(Text, WyrmOrbMaxRespinLandSoundId)
    SETTING(Text, WyrmOrbMaxRespinSelectedLandSoundId)

    const List<Ptr<WyrmOrbMaxFreeGameModesVO>>& WyrmOrbMaxFreeGameModesVoList() const {
        using Modes = List<Ptr<WyrmOrbMaxFreeGameModesVO>>;
        return Remember<Modes>("WyrmOrbMaxFreeGameModesVoList", SettingKind::Keep::AtOnce,
                               [](Modes& modes) { modes = GameEngine::GetVOList<WyrmOrbMaxFreeGameModesVO>(); });
    }
};

inline WyrmOrbMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
