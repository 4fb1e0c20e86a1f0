#include "game/features/puzzle/PuzzleState.h"

#include "framework/core/GameEngine.h"
#include "framework/core/time/CallAt.h"
#include "game/features/puzzle/PuzzleManager.h"
#include "game/features/puzzle/PuzzleNotices.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(PuzzleState)

void PuzzleState::TakePayload(const FetchPlayerServiceResponse& reply) {
    FeatureStateOf::TakePayload(reply);
    eventEnd.Stop();
    const Ptr<PuzzleInfo>& info = Records().PuzzleInfo;
    if (info && info->PuzzleEvent && info->PuzzleEvent->Time().IsActive())
        eventEnd = CallAt(info->PuzzleEvent->Time().end, {this, [] { GameEngine::DispatchEvent(PuzzleGameEvent::PuzzleEventEnded); }});
}

void PuzzleState::TakeBatchReply(const BaseBatchResponse& reply) {
    const auto slice = reply.Slices.As<PuzzleBatchSlice>();
    for (const std::string& id : slice->CompletedPuzzleMilestones) {
        const Ptr<PuzzleMilestoneVO> milestone = GameEngine::GetVO<PuzzleMilestoneVO>(id);
        if (!milestone) continue;
        announced.Add(id);
        GameEngine::Dispatch<PuzzleNotificationView::Event>(milestone);
        if (auto* manager = GameEngine::FindService<PuzzleManager>()) manager->SendMilestoneCompleteAnalytics(*milestone);
    }
}

}
