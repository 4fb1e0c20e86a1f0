#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct CollectionsEvents {
    static constexpr const char* CollectionEnded = "CollectionEnded";
};

// The seasons of cards.
class ICollections : public virtual IGameService {
public:
    // Empty while no season runs.
    virtual std::string FirstActiveSeasonId() const = 0;
    // Whether a running season has that chest.
    virtual bool IsRewardedByActiveSeason(std::string_view itemId) const = 0;
};

}
