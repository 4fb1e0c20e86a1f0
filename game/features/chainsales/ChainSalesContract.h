#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

// The chain sale: a sale whose offers can only be bought one after the other.
class IChainSales : public virtual IGameService {
public:
    // When the player's sale ends; nothing while none is active.
    virtual std::optional<DateTime> EndTime() const = 0;
};

}
