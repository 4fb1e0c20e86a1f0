#pragma once
#include "engine/core/JsonValue.h"
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Pelmont {

// Separates the entries of a batch in its form field.
inline constexpr const char* BatchDelimiter = "&&&";

// A place on the journey's map; without an Id it stands for none.
struct JourneyLocationInfo {
    std::string Id, SeasonId, MapId, GameId, MedalId;
    int Index = 0;
    bool IsFinal = false;

    FIELDS(JourneyLocationInfo, void, Id, SeasonId, MapId, GameId, MedalId, Index, IsFinal)
};

// The reply to a batch: one reply per service, and the game-wide news. The features' own records are only carried, as JSON.
struct BaseBatchResponse : BaseServiceResponse {
    List<std::string> BatchEntries;   // the request's entries, byte for byte
    List<std::string> BatchResponses; // each a JSON object as text
    std::string RequiredGameConfigVersion, RequiredLocalizationVersion;
    JsonValue ActiveQuestTO, ActiveClanQuestTO;
    std::string NextQuestStartTime, NextQuestEndTime;
    std::int64_t NextQuestStartTimeStamp = 0, NextQuestEndTimeStamp = 0;
    std::string NextQuestId;
    std::string NextClanQuestStartTime, NextClanQuestEndTime;
    std::int64_t NextClanQuestStartTimeStamp = 0, NextClanQuestEndTimeStamp = 0;
    std::string NextClanQuestId;
    JsonValue Scratchers;
    std::string MaintenanceEstimatedEndTime;
    std::int64_t RegularCurrency = 0, PremiumCurrency = 0, XP = 0, BonusCIVTCurrency = 0;
    JsonValue ChatNotifications;
    std::string BonusAnnouncement;
    std::int64_t InvitationalBalance = 0;
    std::int64_t ServerTimestamp = 0; // milliseconds since the Unix epoch
    std::string RaidServerToken;
    JsonValue PlayerGamePass;
    Ptr<JourneyLocationInfo> CompletedJourneyLocationInfo;
    List<std::string> CompletedPuzzleMilestones;

    FIELDS(BaseBatchResponse, BaseServiceResponse, BatchEntries, BatchResponses, RequiredGameConfigVersion, RequiredLocalizationVersion,
           ActiveQuestTO, ActiveClanQuestTO, NextQuestStartTime, NextQuestEndTime, NextQuestStartTimeStamp, NextQuestEndTimeStamp,
           NextQuestId, NextClanQuestStartTime, NextClanQuestEndTime, NextClanQuestStartTimeStamp, NextClanQuestEndTimeStamp,
           NextClanQuestId, Scratchers, MaintenanceEstimatedEndTime, RegularCurrency, PremiumCurrency, XP, BonusCIVTCurrency,
           ChatNotifications, BonusAnnouncement, InvitationalBalance, ServerTimestamp, RaidServerToken, PlayerGamePass,
           CompletedJourneyLocationInfo, CompletedPuzzleMilestones)
};

}
