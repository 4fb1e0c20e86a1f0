#include "game/features/journey/JourneyState.h"

#include "framework/core/GameEngine.h"
#include "game/features/journey/JourneyManager.h"
#include "game/features/journey/JourneyNotices.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(JourneyState)

void JourneyState::TakeBatchReply(const BaseBatchResponse& reply) {
    const Ptr<JourneyLocationInfo> completed = reply.Slices.As<JourneyBatchSlice>()->CompletedJourneyLocationInfo;
    if (!completed || completed->Id.empty()) return;
    announced.Add(completed->Id);
    GameEngine::Dispatch<JourneyLocationNotificationView::Event>(completed);
    if (const auto* manager = GameEngine::FindService<JourneyManager>()) manager->SendJourneyCompletedAnalyticsEvent(*completed);
}

}
