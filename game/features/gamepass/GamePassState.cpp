/*
 * Keeps the player's game pass record up to date from batch replies, and announces newly reached
 * levels before it replaces the old record.
 */
#include "game/features/gamepass/GamePassState.h"

#include "framework/core/GameEngine.h"
#include "game/features/gamepass/GamePassLobbyViews.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(GamePassState)

namespace {

// Returns the ids that only the new record has: {a, b} and then {a, b, c} gives {c}. The first
// record gives none, so levels reached earlier aren't announced.
List<std::string> NewTiers(const Ptr<PlayerGamePassTO>& before, const Ptr<PlayerGamePassTO>& now) {
    if (!before || !now || !before->UnlockedTiers || !now->UnlockedTiers) return {};
    if (before->UnlockedTiers->Count() == now->UnlockedTiers->Count()) return {};
    return now->UnlockedTiers->Where([&](const std::string& id) { return !before->UnlockedTiers->Contains(id); });
}

}

void GamePassState::UpdateGamePassPlayerTO(Ptr<Backend::PlayerGamePassTO> pass) {
    for (const std::string& id : NewTiers(playerGamePass, pass)) {
        const Ptr<GamePassLevelsVO> level = GameEngine::GetVO<GamePassLevelsVO>(id);
        if (!level) continue;
        GameEngine::Dispatch<GamePassLevelUpNotificationView::Event>(level);
        GameEngine::Dispatch<GamePassRewardUnlockedEvent>(level);
    }
    // Must come after the loop, which compares the old record with the new one.
    playerGamePass = std::move(pass);
    GameEngine::DispatchEvent(GamePassEvents::OnGamePassStateUpdated);
}

void GamePassState::TakeBatchReply(const BaseBatchResponse& reply) {
    UpdateGamePassPlayerTO(reply.Slices.As<GamePassBatchSlice>()->PlayerGamePass);
}

}
