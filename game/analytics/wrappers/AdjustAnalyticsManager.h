#pragma once
#include "game/analytics/wrappers/BaseAnalyticsWrapper.h"

namespace Com::Velquor::Corvane {

class PushTokenEvent;

// Install attribution. It hears of purchases and of the claim of a daily reward, and ignores every other event.
class AdjustAnalyticsManager : public BaseAnalyticsWrapper {
public:
    explicit AdjustAnalyticsManager(Ptr<IAnalyticsSink> sink);

    bool IsReady() const override { return isReady; }
    void Init(Ref<IAnalyticsManager> owner) override;
    void Destroy() override { sink->onDeferredDeeplink = {}; }

    // Empty for an event that is not reported in this environment.
    std::string GetEventToken(std::string_view eventName) const { return eventsTokensDic.Get(eventName); }

private:
    void OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) override;
    void OnPurchase(const AnalyticsPurchase& purchase) override;
    void DeferredDeeplinkCallback(const std::string& url);
    void OnPushToken(const PushTokenEvent& event);

    bool isReady = false;
    Dictionary<std::string, std::string> eventsTokensDic;
};

}
