#include "game/analytics/wrappers/RudderAnalyticsManager.h"

#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/environment/EnvironmentConfig.h"

namespace Com::Velquor::Corvane {

namespace {

void AddAll(AnalyticsData& properties, const AnalyticsData& more) {
    for (const auto& [key, value] : more) {
        if (properties.Contains(key)) Throw(Format("The property [{0}] is given twice.", key));
        properties.Set(key, value);
    }
}

}

void RudderAnalyticsManager::Init(Ref<IAnalyticsManager> owner) {
    GameEngine::DebugMsg("RudderAnalyticsManager: Init with ownerManager");
    BaseAnalyticsWrapper::Init(owner);
}

void RudderAnalyticsManager::Enable(bool isEnabled) {
    enabled = isEnabled;
    const List<HeldEvent> held = std::move(pendingCustomEvent);
    if (!enabled) return;

    Send({.function = "init",
          .arguments = {{"dataPlaneUrl", EnvironmentConfig::RudderSDKEndPoint()}},
          .accountKey = EnvironmentConfig::RudderSDKKey()});
    GameEngine::DebugMsg("RudderAnalyticsManager: Initialized");
    Send({"identify", {{"userId", CorvaneEngine::PlayerId()}}});
    for (const HeldEvent& event : held) RecordCustomEvent(event.type, event.data);
}

void RudderAnalyticsManager::OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) {
    if (!enabled) {
        pendingCustomEvent.Add({std::string(eventType), eventData});
        return;
    }
    AnalyticsData properties{{"category", eventType}};
    AddAll(properties, AnalyticsUtils::FoolProofParams(*eventData));
    const AnalyticsData user = GetCommonEventData();
    Send({"track", {{"event", eventType}}, &properties, &user});
}

void RudderAnalyticsManager::OnPurchase(const AnalyticsPurchase& purchase) {
    if (!enabled) return GameEngine::LogWarning("Attempting to Record Purchase before Rudder SDK knows if it is enabled or not.");

    AnalyticsData properties{{"category", "revenue"}, {"productId", purchase.id}, {"price", purchase.price}, {"quantity", 1}};
    if (purchase.store) properties.Set("revenueType", purchase.store);
    AnalyticsData user = GetCommonEventData();
    AddAll(properties, AnalyticsUtils::FoolProofParams(user));
    properties.Set(AnalyticsNames::AT_ClanRevenueShareEligible, purchase.isInClan);
    properties.Set(AnalyticsNames::ME_CoinPurchased, purchase.amountPurchased);
    Send({"track", {{"event", "revenue"}}, &properties});
}

void RudderAnalyticsManager::OnError(const std::exception& error) const {
    GameEngine::LogError("RudderAnalyticsManager: Track: Error: {0}", error.what());
}

}
