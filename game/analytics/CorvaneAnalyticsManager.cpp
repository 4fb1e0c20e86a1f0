/*
 * Sets up the analytics wrappers and passes each event or purchase to them in the order in which
 * they were added. CreateAndRegister makes the manager and calls Init, which adds the first two
 * wrappers; Adjust and Facebook join through calls of their own. Every wrapper is created with the
 * same sink, which PauseSession and Destroy flush once the wrappers have finished. The list of
 * wrappers is the shared state: Init and AppendFacebook read from it whether start-up has got far
 * enough, and an event recorded while it is empty reaches no service.
 */
#include "game/analytics/CorvaneAnalyticsManager.h"

#include "engine/platform/Device.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/AnalyticsEvent.h"
#include "game/analytics/ResultBatches.h"
#include "game/analytics/SkAdNetworkExtern.h"
#include "game/analytics/sinks/JsonLinesAnalyticsSink.h"
#include "game/analytics/wrappers/AdjustAnalyticsManager.h"
#include "game/analytics/wrappers/AmplitudeAnalyticsManager.h"
#include "game/analytics/wrappers/FacebookAnalyticsManager.h"
#include "game/analytics/wrappers/RudderAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansContract.h"

namespace Com::Velquor::Corvane {

Ptr<CorvaneAnalyticsManager> CorvaneAnalyticsManager::CreateAndRegister(Ptr<IAnalyticsSink> sink) {
    if (!sink) sink = Create<JsonLinesAnalyticsSink>();
    const auto manager = Create<CorvaneAnalyticsManager>(sink);
    // Registration comes before Init, so code that runs while the wrappers start can already find
    // the manager under any of these interfaces.
    GameEngine::RegisterService<IAnalyticsManager>(manager);
    GameEngine::RegisterService<IAnalyticsSession>(manager);
    GameEngine::RegisterService<IGatewayAnalytics>(manager);
    GameEngine::RegisterService<IBackendErrorAnalytics>(manager);
    GameEngine::RegisterService<IPlayerAnalytics>(manager);
    GameEngine::RegisterService<IBundleLoadErrorLog>(manager);
    manager->Init();
    return manager;
}

CorvaneAnalyticsManager::CorvaneAnalyticsManager(Ptr<IAnalyticsSink> sink)
    : sink(std::move(sink)), advertisingId(AnalyticsUtils::NotAvailable) {}

CorvaneAnalyticsManager::~CorvaneAnalyticsManager() = default;

template <class Wrapper> void CorvaneAnalyticsManager::Append(std::string_view name) {
    GameEngine::LogEntry("Initializing {0}", name);
    const auto wrapper = Create<Wrapper>(sink);
    // The wrapper joins the list only after its own Init. An event recorded during that call
    // therefore goes to the wrappers added earlier, but not to this one.
    wrapper->Init(this);
    wrappers.Add(wrapper);
}

template <class Wrapper> Ptr<Wrapper> CorvaneAnalyticsManager::Find() const {
    // Gives the first wrapper that can be cast to the wanted type. The callers take a null result
    // to mean that no such wrapper is in the list.
    return Cast<Wrapper>(wrappers.Find([](const auto& wrapper) { return bool(Cast<Wrapper>(wrapper)); }));
}

void CorvaneAnalyticsManager::Init() {
    // A filled list is the mark of an earlier Init. A second run would add the same wrappers again
    // and drop results still being collected.
    if (!wrappers.IsEmpty())
        return GameEngine::LogWarning("CorvaneAnalyticsManager is already initialized.  Aborting initialization request.");
    // Set before the first Append, so that a wrapper can ask for the ID in its Init. An empty ID
    // from the device leaves NotAvailable in place.
    OnAdvertisingIdResult(Device::Facts().advertisingId, true, {});
    Append<AmplitudeAnalyticsManager>("AmplitudeAnalyticsManager");
    Append<RudderAnalyticsManager>("RudderAnalyticsManager");
    spinResults = nullptr;
    blackjackResults.Clear();
}

void CorvaneAnalyticsManager::AppendAdjustManager() { Append<AdjustAnalyticsManager>("AdjustAnalyticsManager"); }

void CorvaneAnalyticsManager::ToggleRudderManager(bool isEnabled) {
    GameEngine::LogEntry("CorvaneAnalyticsManager - Appending Rudder SDK");
    const auto rudder = Find<RudderAnalyticsManager>();
    if (!rudder)
        return GameEngine::LogWarning("CorvaneAnalyticsManager:ToggleRudderManager - Unable to find Rudder Manager. "
                                      "ToggleRudderManager(false) may of been called twice in a single session");
    rudder->Enable(isEnabled);
    GameEngine::LogEntry("CorvaneAnalyticsManager - Rudder SDK is now {0}", isEnabled ? "enabled" : "disabled");
    // Removed only after Enable(false), which still needs the wrapper. From here on Find returns
    // null, so a later call with true only logs the warning.
    if (!isEnabled) wrappers.Remove(rudder);
}

void CorvaneAnalyticsManager::AppendFacebook() {
    if (wrappers.IsEmpty()) return GameEngine::LogError("AppendFacebook: Analytics Manager Wrappers is empty, invalid order of execution.");
    if (Find<FacebookAnalyticsManager>()) return;
    Append<FacebookAnalyticsManager>("FacebookAnalyticsManager");
    GameEngine::LogEntry("Appending Facebook analytics manager");
}

void CorvaneAnalyticsManager::ResumeSession() {
    for (const auto& wrapper : wrappers) wrapper->ResumeSession();
}

void CorvaneAnalyticsManager::PauseSession() {
    for (const auto& wrapper : wrappers) wrapper->PauseSession();
    // Flushed last, so that whatever the wrappers write to the sink while pausing is included.
    sink->Flush();
}

void CorvaneAnalyticsManager::Destroy() {
    // The exchange empties the member before the first wrapper is destroyed. An event recorded
    // during the loop then reaches no half-closed wrapper, and a later Init finds an empty list
    // and can start again.
    for (const auto& wrapper : std::exchange(wrappers, {})) wrapper->Destroy();
    sink->Flush();
}

void CorvaneAnalyticsManager::OnAdvertisingIdResult(std::string_view id, bool /*trackingEnabled*/, std::string_view /*errorMsg*/) {
    if (!id.empty()) advertisingId = id;
}

std::optional<std::string> CorvaneAnalyticsManager::GetAdvertisingId() const {
    if (advertisingId == AnalyticsUtils::NotAvailable) return std::nullopt;
    return advertisingId;
}

AnalyticsEvent CorvaneAnalyticsManager::Event(std::string_view name) { return {*this, name}; }

void CorvaneAnalyticsManager::RecordCustomEvent(std::string_view eventType, Ptr<AnalyticsData> eventData) {
    for (const auto& wrapper : wrappers) wrapper->RecordCustomEvent(eventType, eventData);
}

void CorvaneAnalyticsManager::RecordCustomEvent(std::string_view eventType, Ptr<AnalyticsData> eventData, bool debugLog) {
    RecordCustomEvent(eventType, eventData);
    // A null eventData is logged as an event without entries.
    if (debugLog) LogCustomEvent(eventType, eventData ? *eventData : AnalyticsData());
}

void CorvaneAnalyticsManager::RecordPurchase(std::string_view id, double price, double amountPurchased, std::string_view currency,
                                             OptionalText store, std::string_view transactionId) {
    // A price of 0 also skips the update of the conversion value below, not just the wrappers.
    if (price == 0 || wrappers.IsEmpty()) return;
    AnalyticsPurchase purchase{std::string(id),           price, amountPurchased, std::string(currency), std::optional<std::string>(store),
                               std::string(transactionId)};
    // Without player stats the purchase is still sent, with isInClan left at its default.
    if (const auto player = CorvaneEngine::PlayerStats()) {
        purchase.isInClan = IClans::HasClan();
        SkAdNetworkExtern::UpdateConversionValueWithCents(player->TotalPayments());
    }
    for (const auto& wrapper : wrappers) wrapper->RecordPurchase(purchase);
}

void CorvaneAnalyticsManager::LogCustomEvent(std::string_view eventType, const AnalyticsData& eventData) {
    std::string entries;
    // Only the first entry goes without a comma: level 5 and coins 100 give "[level -> 5],[coins
    // -> 100]".
    for (const auto& [key, value] : eventData) AppendFormat(entries, entries.empty() ? "[{0} -> {1}]" : ",[{0} -> {1}]", key, value);
    GameEngine::LogEntry("Custom Event {0} with data {1}", eventType, entries);
}

}
