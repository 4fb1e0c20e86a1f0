#pragma once
#include "game/analytics/CorvaneAnalyticsDataConstants.h"
#include "game/analytics/CorvaneAnalyticsManager.h"

namespace Com::Velquor::Corvane {

// An event while the catalogue builds it: `Event("store_open").With("current_module_name", id).Send()`. It lives for that one statement.
class [[nodiscard]] AnalyticsEvent {
public:
    AnalyticsEvent(IAnalyticsManager& manager, std::string_view name) : manager(manager), name(name) {}

    // A key that is given again keeps its place.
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
