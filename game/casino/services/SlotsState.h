#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"
#include "game/data/player/FeatureState.h"

namespace Com::Velquor::Corvane {

// The game that the player has left unfinished, and the token for his next spin.
class SlotsState : public FeatureState {
public:
    static SlotsState& Get();

    Ptr<BaseSlotDataSTO> LastSpinSTO() const { return lastSpin; }
    void SetLastSpinSTO(Ptr<BaseSlotDataSTO> spin) { lastSpin = std::move(spin); }
    bool HasUnfinishedGame() const;
    // Drops the unfinished game and tells the server, which would otherwise offer the game again.
    void GiveUpUnfinishedGame();
    // The token from the latest reply, which the next spin's request must send. Never log it: it is a credential.
    std::int64_t SpinToken() const { return spinToken; }
    void SetSpinToken(std::int64_t token) { spinToken = token; }

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
    void TakeEssentials(const FetchPlayerServiceResponse& reply) override;
    Routine GivingUp();

    Ptr<BaseSlotDataSTO> lastSpin;
    Running givingUp;
    std::int64_t spinToken = 0;
};

}
