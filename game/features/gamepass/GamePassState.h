#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/gamepass/GamePassRecords.h"

namespace Com::Velquor::Corvane {

// The season's pass, and how far the player has come in it.
class GamePassState : public StandingShare<GamePassShare> {
public:
    GamePassState() : StandingShare(ShareOrder::GamePass) {}

    const JsonValue& PlayerGamePassTO() const { return playerGamePass; }
    void UpdateGamePassPlayerTO(const JsonValue& pass);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    JsonValue playerGamePass;
};

}
