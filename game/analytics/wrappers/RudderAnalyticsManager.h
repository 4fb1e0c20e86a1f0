#pragma once
#include "game/analytics/wrappers/BaseAnalyticsWrapper.h"

namespace Com::Velquor::Corvane {

// A service that collects all events. It exists before the settings say whether it is used, and keeps the events until then.
class RudderAnalyticsManager : public BaseAnalyticsWrapper {
public:
    explicit RudderAnalyticsManager(Ptr<IAnalyticsSink> sink) : BaseAnalyticsWrapper(AnalyticsService::Rudder, std::move(sink)) {}

    void Init(Ref<IAnalyticsManager> owner) override;
    // Call this once the settings are known. Sends all events that were kept until then, or drops them if the service isn't used.
    void Enable(bool isEnabled);

private:
    void OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) override;
    void OnPurchase(const AnalyticsPurchase& purchase) override;
    void OnError(const std::exception& error) const override;

    struct HeldEvent {
        std::string type;
        Ptr<AnalyticsData> data;
    };

    bool enabled = false;
    List<HeldEvent> pendingCustomEvent;
};

}
