#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "framework/services/sockets/MessageRecords.h"
#include "game/data/player/PlayerStatsTO.h"

namespace Com::Velquor::Corvane::Backend {

// A link whose reward has been paid.
struct DeepLinkVO : BaseValueObject {
    std::string RewardType1;
    std::int64_t RewardAmount1 = 0;
    std::string Source;
    std::int64_t ExpiryDate = 0;
    std::string Title, Description; // keys of texts; if the game doesn't have them, it shows its usual texts
    std::string LinkId;
    bool UseLocalization = false;

    FIELDS(DeepLinkVO, BaseValueObject, RewardType1, RewardAmount1, Source, ExpiryDate, Title, Description, LinkId, UseLocalization)
};

struct VerifyDeepLinksServiceResponse : BaseServiceResponse {
    List<std::string> ValidIds, InvalidIds;
    List<int> ErrorCodes;

    FIELDS(VerifyDeepLinksServiceResponse, BaseServiceResponse, ValidIds, InvalidIds, ErrorCodes)
};

struct AwardDeepLinksServiceResponse : BaseServiceResponse {
    List<Ptr<DeepLinkVO>> AwardedLinksVOs;
    Ptr<Backend::PlayerStatsTO> PlayerStatsTO;

    FIELDS(AwardDeepLinksServiceResponse, BaseServiceResponse, AwardedLinksVOs, PlayerStatsTO)
};

// For tests: the development backend sends this over the game socket, and the game acts as if the player had tapped the link in another
// app.
struct StandInLinkSTO : BaseNodeJSIncomingMessageSTO {
    static constexpr int Number = 9901;

    std::string Link;

    FIELDS(StandInLinkSTO, BaseNodeJSIncomingMessageSTO, Link)
};

}
