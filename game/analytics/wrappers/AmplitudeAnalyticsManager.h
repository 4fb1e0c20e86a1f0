#pragma once
#include "game/analytics/wrappers/BaseAnalyticsWrapper.h"

namespace Com::Velquor::Corvane {

// The service for product analytics. It gets every event, with the player's current properties before it, and every purchase as revenue.
class AmplitudeAnalyticsManager : public BaseAnalyticsWrapper {
public:
    explicit AmplitudeAnalyticsManager(Ptr<IAnalyticsSink> sink);

private:
    void OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) override;
    void OnPurchase(const AnalyticsPurchase& purchase) override;
    void CheckUserId();
    bool NeedsOnlyEssentialData(std::string_view eventType);

    bool isUserIdSet = false;
    std::optional<List<std::string>> essentialDataOnlyEventList; // read once, when the settings are loaded
};

}
