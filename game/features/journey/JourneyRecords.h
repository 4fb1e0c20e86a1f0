#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// A place on the journey's map; without an Id it stands for none.
struct JourneyLocationInfo {
    std::string Id, SeasonId, MapId, GameId, MedalId;
    int Index = 0;
    bool IsFinal = false;

    FIELDS(JourneyLocationInfo, void, Id, SeasonId, MapId, GameId, MedalId, Index, IsFinal)
};

// Of the player's payload.
struct JourneyShare {
    JsonValue PlayerJourneyData;
    bool IsSeasonMapEnabledAndActive = false;

    FIELDS(JourneyShare, void, PlayerJourneyData, IsSeasonMapEnabledAndActive)
};

// Of the batch reply after a place was completed.
struct JourneyBatchShare {
    Ptr<JourneyLocationInfo> CompletedJourneyLocationInfo;

    FIELDS(JourneyBatchShare, void, CompletedJourneyLocationInfo)
};

}
