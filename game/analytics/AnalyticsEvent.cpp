/*
 * Collects the parameters of one event through chained calls, then hands them to the manager under
 * the event's name.
 */
#include "game/analytics/AnalyticsEvent.h"

namespace Com::Velquor::Corvane {

AnalyticsEvent& AnalyticsEvent::With(std::string_view key, AnalyticsValue value) {
    data->Set(key, std::move(value));
    return *this;
}

AnalyticsEvent& AnalyticsEvent::With(const AnalyticsData& parameters) {
    for (const auto& [key, value] : parameters) data->Set(key, value);
    return *this;
}

AnalyticsEvent& AnalyticsEvent::WithGame(CasinoGamesEnum game) { return With("game_name", NameOf(game)); }

// Passes `data` on without moving it, as `SendAndLog` still reads it afterwards.
void AnalyticsEvent::Send() { manager.RecordCustomEvent(name, data); }

void AnalyticsEvent::SendAndLog() {
    Send();
    CorvaneAnalyticsManager::LogCustomEvent(name, *data);
}

}
