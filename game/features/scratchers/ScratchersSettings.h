/*
 * Names the item of each scratch card type and the sounds that go with scratching.
 */
#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct ScratchersSettings : SettingsReader {
    /* The backend builds these five names from the type, as in `Gold` and `ScratcherId`, so they
       must keep this pattern. */
    SETTING(Text, BronzeScratcherId, "BronzeScratcher")
    SETTING(Text, SilverScratcherId, "SilverScratcher")
    SETTING(Text, GoldScratcherId, "GoldScratcher")
    SETTING(Text, PlatinumScratcherId, "PlatinumScratcher")
    SETTING(Text, DiamondScratcherId, "DiamondScratcher")
    SETTING(Text, ScratchingSound)
    SETTING(Text, ScratcherRevealSound)
    SETTING(Text, ScratcherMatchSoundId)
    SETTING(Text, ScratcherResultSoundId)
    SETTING(Text, ScratcherRewarded)
};

}
