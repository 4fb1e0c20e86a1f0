#pragma once
#include "framework/core/services/IAnalyticsSession.h"
#include "framework/services/analytics/AnalyticsData.h"

namespace Com::Velquor::Pelmont {

// The service to which features report their events. It passes them to an `IAnalyticsLibraryWrapper` for each outside analytics service.
class IAnalyticsManager : public virtual IAnalyticsSession {
public:
    virtual void Init() = 0;
    // The data may be empty, and may be changed by the call.
    virtual void RecordCustomEvent(std::string_view eventType, Ptr<AnalyticsData> eventData) = 0;
    // The facts about the player that are sent along with an event. Most events take all of them, and some only the essential ones, such as
    // his id.
    virtual AnalyticsData EventsCommonData() const = 0;
    virtual AnalyticsData EventsEssentialData() const = 0;
    // The device's advertising id; nothing until the platform has told it.
    virtual std::optional<std::string> GetAdvertisingId() const = 0;
};

}
