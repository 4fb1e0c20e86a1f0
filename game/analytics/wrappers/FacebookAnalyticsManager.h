#pragma once
#include "game/analytics/wrappers/BaseAnalyticsWrapper.h"

namespace Com::Velquor::Corvane {

// The analytics of the social network. It only gets the events that the settings allow, and never a name or an e-mail address.
class FacebookAnalyticsManager : public BaseAnalyticsWrapper {
public:
    explicit FacebookAnalyticsManager(Ptr<IAnalyticsSink> sink);

    bool IsReady() const override;

private:
    void OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) override;
    void OnPurchase(const AnalyticsPurchase& purchase) override;

    List<std::string> allowedEventsList = {AnalyticsNames::AE_PlayerLevelUp};
    bool allowPurchaseLogging = false;
};

}
