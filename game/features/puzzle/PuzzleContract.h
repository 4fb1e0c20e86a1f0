#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// This week's jigsaw puzzle.
class IPuzzle : public virtual IGameService {
public:
    // The player's points in this week's puzzle. Empty if there is none.
    virtual std::optional<std::int64_t> EarnedPoints() = 0;
};

}
