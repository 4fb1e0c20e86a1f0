#pragma once
#include "game/analytics/wrappers/BaseAnalyticsWrapper.h"

namespace Com::Velquor::Corvane {

class PushTokenEvent;

// The service that finds out which advertisement has led a player to the game. It only gets purchases and claimed daily rewards.
class AdjustAnalyticsManager : public BaseAnalyticsWrapper {
public:
    explicit AdjustAnalyticsManager(Ptr<IAnalyticsSink> sink);

    bool IsReady() const override { return isReady; }
    void Init(Ref<IAnalyticsManager> owner) override;
    void Destroy() override { sink->onDeferredDeeplink = {}; }

    // The token that stands for the event at the service Adjust. Empty for an event that isn't reported in this environment.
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
