#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

// The chain sale: a sale whose offers can only be bought one after the other.
class IChainSales : public virtual IGameService {
public:
    // When the player's chain sale ends; nothing if he has none now.
    virtual std::optional<DateTime> EndTime() const = 0;
};

}
