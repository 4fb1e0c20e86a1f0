#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

// The sale whose offers open one after the other.
class IChainSales : public virtual IGameService {
public:
    // The end of the player's sale, while it is active.
    virtual std::optional<DateTime> EndTime() const = 0;
};

}
