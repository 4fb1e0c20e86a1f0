#pragma once
#include "game/machines/respins/TaikoStack/TaikoStackRecords.h"
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::TaikoStack {

struct TaikoStackSettings : MachineSettings {
    SETTING(Text, TaikoStackLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, TaikoStackConfigId, "TaikoStack")
    SETTING(Text, TaikoStackFreeGameConfigId, "TaikoStackFreeGame")
    SETTING(Text, TaikoStackRespinSymbolId)
    SETTING(Text, TaikoStackRespinSetId)
    SETTING(Text, TaikoStackHyperSpinInfoStr)
    SETTING_AT(BonusPairs, TaikoStackHyperSpinInfoDic, TaikoStackHyperSpinInfoStr)
    SETTING(Text, TaikoStackFreeGameIntroLoopSoundId)
    SETTING(Text, TaikoStackRespinModes)
    SETTING(Text, TaikoStackAnalyticsExtraParam)
    SETTING(Text, TaikoStackHBSpinMultipliersStr)
    SETTING(Text, TaikoStackCoinCollectEffectSoundId)
    SETTING(Text, TaikoStackCoinCollectionSoundId)
    SETTING(Text, TaikoStackDoorsCloseSoundId)
    SETTING(Text, TaikoStackDoorsOpenSoundId)
    SETTING(Text, TaikoStackFreeGameIntroSoundId)
    SETTING(Text, TaikoStackFreeGameOutroSoundId)
    SETTING(Text, TaikoStackRespinModeButtonSoundId)
    SETTING(Text, TaikoStackRespinSelectedSoundId)
    SETTING_AT(Texts, TaikoStackRespinModesArr, TaikoStackRespinModes)

    const List<TaikoStackRespinModeInfo>& TaikoStackRespinModeInfoArray() const {
        return Remember<List<TaikoStackRespinModeInfo>>("TaikoStackRespinModeInfoArray", SettingKind::Keep::WhenComplete,
                                                        [this](List<TaikoStackRespinModeInfo>& modes) {
                                                            for (const std::string& mode : TaikoStackRespinModesArr())
                                                                modes.Add(TaikoStackRespinModeInfo(modes.Count(), mode));
                                                        });
    }
};

inline TaikoStackSettings GameSettings() { return {Corvane::GameSettings()}; }

}
