#pragma once
#include "game/analytics/CorvaneAnalyticsDataConstants.h"
#include "game/analytics/CorvaneAnalyticsManager.h"

namespace Com::Velquor::Corvane {

// Builds an event and sends it, in a single statement: `Event("store_open").With("current_module_name", id).Send()`.
class [[nodiscard]] AnalyticsEvent {
public:
    AnalyticsEvent(IAnalyticsManager& manager, std::string_view name) : manager(manager), name(name) {}

    // Adds a parameter to the event. If the key is already there, only its value changes.
    AnalyticsEvent& With(std::string_view key, AnalyticsValue value);
    AnalyticsEvent& With(const AnalyticsData& parameters);
    AnalyticsEvent& WithGame(CasinoGamesEnum game);

    void Send();
    void SendAndLog();

private:
    IAnalyticsManager& manager;
    std::string_view name;
    Ptr<AnalyticsData> data = Create<AnalyticsData>();
};

}
