#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct BingoEvents {
    static constexpr const char* OnNewNumberDropped = "BingoEvent.OnNewNumberDropped";
    static constexpr const char* OnRoundStarted = "BingoEvent.OnRoundStarted";
    static constexpr const char* OnRoundEnded = "BingoEvent.OnRoundEnded";
};

// The card that spins drop numbers on.
class IBingo : public virtual IGameService {
public:
    // Those of the last spin, as "5,17".
    virtual std::string DroppedNumbers() const = 0;
};

}
