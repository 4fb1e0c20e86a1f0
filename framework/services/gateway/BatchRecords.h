#pragma once
#include "engine/core/OtherMembers.h"
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Pelmont {

// Separates the entries of a batch in its form field.
inline constexpr const char* BatchDelimiter = "&&&";
// Names the request by an id, by which a client that has lost the answer sends it again.
inline constexpr const char* RequestIdHeader = "X-Request-ID";

// The reply to a batch: one reply per service, and the game-wide news.
struct BaseBatchResponse : BaseServiceResponse {
    List<std::string> BatchEntries;   // the request's entries, byte for byte
    List<std::string> BatchResponses; // each a JSON object as text
    std::string RequiredGameConfigVersion, RequiredLocalizationVersion;
    std::string MaintenanceEstimatedEndTime;
    std::int64_t RegularCurrency = 0, PremiumCurrency = 0, XP = 0, InvitationalBalance = 0;
    std::string BonusAnnouncement;
    std::int64_t ServerTimestamp = 0; // milliseconds since the Unix epoch
    OtherMembers Shares;              // the features'

    FIELDS(BaseBatchResponse, BaseServiceResponse, BatchEntries, BatchResponses, RequiredGameConfigVersion, RequiredLocalizationVersion,
           MaintenanceEstimatedEndTime, RegularCurrency, PremiumCurrency, XP, InvitationalBalance, BonusAnnouncement, ServerTimestamp,
           Shares)
};

}
