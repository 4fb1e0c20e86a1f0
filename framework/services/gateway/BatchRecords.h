#pragma once
#include "engine/core/OtherMembers.h"
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Pelmont {

// Several calls to the backend are sent together, in one request called a batch. This stands between them in its text.
inline constexpr const char* BatchDelimiter = "&&&";
// Holds the request's id. A client that got no answer sends the request again with the same id, and the backend doesn't run it twice.
inline constexpr const char* RequestIdHeader = "X-Request-ID";

// The reply to a batch: the replies of its services, and values that every batch brings, such as required versions and balances.
struct BaseBatchResponse : BaseServiceResponse {
    List<std::string> BatchEntries;   // the request's entries, unchanged, so that the client can check which response is whose
    List<std::string> BatchResponses; // each a JSON object as text
    std::string RequiredGameConfigVersion, RequiredLocalizationVersion;
    std::string MaintenanceEstimatedEndTime;
    std::int64_t RegularCurrency = 0, PremiumCurrency = 0, XP = 0, InvitationalBalance = 0;
    std::string BonusAnnouncement;
    std::int64_t ServerTimestamp = 0; // milliseconds since the Unix epoch
    OtherMembers Slices;              // what the features add to the reply

    FIELDS(BaseBatchResponse, BaseServiceResponse, BatchEntries, BatchResponses, RequiredGameConfigVersion, RequiredLocalizationVersion,
           MaintenanceEstimatedEndTime, RegularCurrency, PremiumCurrency, XP, InvitationalBalance, BonusAnnouncement, ServerTimestamp,
           Slices)
};

}
