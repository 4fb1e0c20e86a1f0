#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SphinxRule {

struct SphinxRuleSettings : MachineSettings {
    SETTING(Text, SphinxRuleLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SphinxRuleConfigId, "SphinxRule")
    SETTING(Text, SphinxRuleFreeGameConfigId, "SphinxRuleFreeGame")
    SETTING(Text, SphinxRuleIncrementStopSoundId)
    SETTING_AT(BonusPairs, SphinxRuleHyperSpinInfoDic, SphinxRuleHyperBonusInfoStr)
    SETTING(Text, SphinxRuleIncrementLoopSoundId)
    SETTING(Text, SphinxRuleCashpotItemId)
    SETTING(Text, SphinxRuleCashId)
    SETTING(Text, SphinxRuleMeterUnlockPoints)
    SETTING(Text, SphinxRuleHyperBonusConfirmSoundId)
    SETTING(Text, SphinxRuleHyperBonusPopupSoundId)
    SETTING(Text, SphinxRuleHyperBonusInfoStr)
    SETTING(Int, SphinxRuleMeterCap)
    SETTING_AT(Shorts::CachedAtOnce, SphinxRuleMeterPointsList, SphinxRuleMeterUnlockPoints)
};

inline SphinxRuleSettings GameSettings() { return {Corvane::GameSettings()}; }

}
