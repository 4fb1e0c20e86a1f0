/*
 * Lists the machine's settings, including the template and reel sets of its additional window and
 * the format of its analytics text. One setting holds several jackpot names in a single text,
 * which is turned into a list of types for the launcher's meters.
 */
#pragma once
#include "game/casino/config/SlotsEnum.h"
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::EmberTripleMax {

struct EmberTripleMaxSettings : MachineSettings {
    SETTING(Text, EmberTripleMaxLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, EmberTripleMaxConfigId, "EmberTripleMax")
    SETTING(Float, EmberTripleMaxBGMusicMinVol)
    SETTING(Float, EmberTripleMaxBGMusicFadeDuration)
    SETTING(Float, EmberTripleMaxSpinSoundFadeDuration)
    SETTING(Text, EmberTripleMaxAdditionalReelTemplateId)
    SETTING(Text, EmberTripleMaxReelSpinningLoopSoundId)
    SETTING(Text, EmberTripleMaxReelLandingSoundId)
    SETTING(Text, EmberTripleMaxAdditionalReelSetIdsStr)
    SETTING(Text, EmberTripleMaxAnalysisExtraParamStr)
    SETTING(Text, EmberTripleMaxExcludeProgressiveFromLauncherStr)

    // The jackpots that the machine's page in the lobby's launcher leaves out. A name that isn't exactly that of a jackpot is ignored.
    List<JackpotTypeEnum> EmberTripleMaxExcludeProgressiveFromLauncherList() const {
        List<JackpotTypeEnum> types;
        // The names are separated by '&', and their order is kept. A name that stands there twice
        // is also added twice.
        for (const std::string& name : StringExtensions::TrimSplit(EmberTripleMaxExcludeProgressiveFromLauncherStr(), '&')) {
            const EnumNames::Entry* entry = NamesOf(JackpotTypeEnum()).Find(name);
            // Compares the name once more, so that an entry which `Find` returns for a different
            // spelling doesn't count.
            if (entry && entry->name == name) types.Add(static_cast<JackpotTypeEnum>(entry->value));
        }
        return types;
    }
};

inline EmberTripleMaxSettings GameSettings() { return {Corvane::GameSettings()}; }

}
