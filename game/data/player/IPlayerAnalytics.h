#pragma once
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"

#include <optional>

namespace Com::Velquor::Corvane {

// What the player's state reports to analytics. Without a registered service of this type it reports nothing.
class IPlayerAnalytics : public virtual IGameService {
public:
    virtual void RecordSyncStateError(CasinoGamesEnum gameEnum, std::int64_t serverCoins, std::int64_t clientCoins, std::int64_t serverXP,
                                      std::int64_t clientXP, std::optional<std::string_view> battleId, bool isHighRoller,
                                      std::string_view serverPlayerTO, std::string_view clientPlayerTO) = 0;
    virtual void RecordeLevelUpEvent(int level, std::optional<std::string_view> rewardType1, std::int64_t rewardAmount1,
                                     std::optional<std::string_view> rewardType2, std::int64_t rewardAmount2) = 0;
};

}
