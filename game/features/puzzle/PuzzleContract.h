#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The jigsaw puzzle that is on.
class IPuzzle : public virtual IGameService {
public:
    // Nothing without a puzzle.
    virtual std::optional<std::int64_t> EarnedPoints() = 0;
};

}
