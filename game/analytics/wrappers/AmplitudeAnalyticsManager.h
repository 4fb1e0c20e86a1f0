#pragma once
#include "game/analytics/wrappers/BaseAnalyticsWrapper.h"

namespace Com::Velquor::Corvane {

// Product analytics: it gets every event, each after the player's current properties, and every purchase as revenue.
class AmplitudeAnalyticsManager : public BaseAnalyticsWrapper {
public:
    explicit AmplitudeAnalyticsManager(Ptr<IAnalyticsSink> sink);

private:
    void OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) override;
    void OnPurchase(const AnalyticsPurchase& purchase) override;
    void CheckUserId();
    bool NeedsOnlyEssentialData(std::string_view eventType);

    bool isUserIdSet = false;
    std::optional<List<std::string>> essentialDataOnlyEventList; // read once, as soon as there are settings
};

}
