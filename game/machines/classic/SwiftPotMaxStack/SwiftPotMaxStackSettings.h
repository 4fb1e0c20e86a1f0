#pragma once
#include "game/settings/MachineSettings.h"

namespace Com::Velquor::Corvane::SwiftPotMaxStack {

struct SwiftPotMaxStackSettings : MachineSettings {
    SETTING(Text, SwiftPotMaxStackLoadingScreenAssetId, "GenericSlotsLoadingScreen")
    SETTING(Text, SwiftPotMaxStackConfigId, "SwiftPotMaxStack")
    SETTING(Text, SwiftPotMaxStackFreeGameConfigId, "SwiftPotMaxStackFreeGame")
    SETTING(Text, SwiftPotMaxStackFreeGameIncrementLoopSoundId)
    SETTING(Text, SwiftPotMaxStackIncrementStopSoundId)
    SETTING(Text, SwiftPotMaxStackAdditionalBetArrStr)
    SETTING_AT(Longs::CachedUnlessEmpty, SwiftPotMaxStackAdditionalBetList, SwiftPotMaxStackAdditionalBetArrStr)
    SETTING(Text, SwiftPotMaxStackAdditionalReelTemplateId)
    SETTING(Text, SwiftPotMaxStackSwiftPotSymbolId)
    SETTING(Text, SwiftPotMaxStackRespinSymbolId)
    SETTING(Text, SwiftPotMaxStackAdditionalReelVOIdPrefix)
    SETTING(Text, SwiftPotMaxStackRespinAnalyticsParam)
};

inline SwiftPotMaxStackSettings GameSettings() { return {Corvane::GameSettings()}; }

}
