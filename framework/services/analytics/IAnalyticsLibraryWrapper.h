#pragma once
#include "framework/services/analytics/IAnalyticsManager.h"

namespace Com::Velquor::Pelmont {

// One validated purchase with real money.
struct AnalyticsPurchase {
    std::string id; // the product's id in the app store
    double price = 0;
    double amountPurchased = 0;
    std::string currency = "USD";
    std::optional<std::string> store;
    std::string transactionId;
    bool isInClan = false;
};

// The link to one outside analytics service. It also gets events while it isn't ready: it must then send them later or drop them.
class IAnalyticsLibraryWrapper {
public:
    virtual ~IAnalyticsLibraryWrapper() = default;

    virtual bool IsReady() const = 0;
    virtual void Init(Ref<IAnalyticsManager> ownerManager) = 0;
    virtual void ResumeSession() = 0;
    virtual void PauseSession() = 0;
    virtual void Destroy() = 0;
    virtual void RecordPurchase(const AnalyticsPurchase& purchase) = 0;
    // Sends an event to the service. `eventData` may be empty. All services get the same dictionary one after the other, so each sees what
    // an earlier one has changed in it.
    virtual void RecordCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) = 0;
};

}
