#include "game/analytics/wrappers/BaseAnalyticsWrapper.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

void BaseAnalyticsWrapper::RecordCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) {
    try {
        OnCustomEvent(eventType, eventData ? eventData : Create<AnalyticsData>());
    } catch (const std::exception& error) {
        OnError(error);
    }
}

void BaseAnalyticsWrapper::RecordPurchase(const AnalyticsPurchase& purchase) {
    try {
        OnPurchase(purchase);
    } catch (const std::exception& error) {
        OnError(error);
    }
}

void BaseAnalyticsWrapper::OnError(const std::exception& error) const { GameEngine::LogError(error); }

}
