#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/data/player/FeatureState.h"
#include "game/features/gamepass/GamePassContract.h"
#include "game/features/gamepass/GamePassRecords.h"

namespace Com::Velquor::Corvane {

struct GamePassRewardUnlockedEvent : BaseGameEvent {
    explicit GamePassRewardUnlockedEvent(Ptr<GamePassLevelsVO> level)
        : BaseGameEvent(GamePassEvents::OnRewardUnlocked), NewLevelVO(std::move(level)) {}

    Ptr<GamePassLevelsVO> NewLevelVO;
};

// Stores the current season of the game pass, and the player's progress in it.
class GamePassState : public FeatureStateOf<GamePassSlice> {
public:
    GamePassState() : FeatureStateOf(Place{60}) {}

    const Ptr<Backend::PlayerGamePassTO>& PlayerGamePassTO() const { return playerGamePass; }
    // Stores the player's new record. Before that, sends events for the levels that he has newly reached; after it,
    // `OnGamePassStateUpdated`.
    void UpdateGamePassPlayerTO(Ptr<Backend::PlayerGamePassTO> pass);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    Ptr<Backend::PlayerGamePassTO> playerGamePass;
};

}
