#pragma once
#include "engine/core/Delegate.h"
#include "framework/services/analytics/AnalyticsData.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(AnalyticsService, Amplitude, Rudder, Adjust, Facebook)

// One call to the library of an analytics service. It only has views of its data, so it must not outlive the call of Send.
struct AnalyticsCall {
    struct Argument {
        std::string_view name;
        AnalyticsValue value;
    };

    std::string_view function;
    std::initializer_list<Argument> arguments;
    const AnalyticsData* properties = nullptr;
    const AnalyticsData* userProperties = nullptr;
    std::string_view accountKey; // the app's key at the service, or the device's push token; must never be logged or stored
};

// Gets what the game reports to the analytics services, and passes it on: on a phone to the services' libraries, on the desktop to a file.
class IAnalyticsSink {
public:
    virtual ~IAnalyticsSink() = default;

    // Sends a call to the service. May throw.
    virtual void Send(AnalyticsService service, const AnalyticsCall& call) = 0;
    // Called when the app may not run again: writes or sends whatever is still in memory.
    virtual void Flush() {}
    // Whether the library of the service exists on this device.
    virtual bool Has(AnalyticsService) const { return true; }

    // Called with the link that has led the player to install the game, if the service knows one.
    Delegate<void(const std::string& url)> onDeferredDeeplink;
};

}
