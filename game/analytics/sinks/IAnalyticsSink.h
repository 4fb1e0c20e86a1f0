#pragma once
#include "engine/core/Delegate.h"
#include "framework/services/analytics/AnalyticsData.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

ENUM(AnalyticsService, Amplitude, Rudder, Adjust, Facebook)

// One call to a service's library. It only points at what it carries, and lives no longer than the Send it is made for.
struct AnalyticsCall {
    struct Argument {
        std::string_view name;
        AnalyticsValue value;
    };

    std::string_view function;
    std::initializer_list<Argument> arguments;
    const AnalyticsData* properties = nullptr;
    const AnalyticsData* userProperties = nullptr;
    std::string_view accountKey; // or the device's push token; never to be logged or stored
};

// Where the wrappers' calls leave the game. A phone passes them to the services' own libraries; the desktop writes them down.
class IAnalyticsSink {
public:
    virtual ~IAnalyticsSink() = default;

    // May throw.
    virtual void Send(AnalyticsService service, const AnalyticsCall& call) = 0;
    // The app may not run again: nothing should stay in memory.
    virtual void Flush() {}
    // Whether the device has that library.
    virtual bool Has(AnalyticsService) const { return true; }

    // Called with the link that led to the installation, when the attribution service knows one.
    Delegate<void(const std::string& url)> onDeferredDeeplink;
};

}
