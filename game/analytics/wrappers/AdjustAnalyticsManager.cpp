#include "game/analytics/wrappers/AdjustAnalyticsManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/extensions/DictionaryExtension.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/features/deeplinks/DeepLinksContract.h"
#include "game/features/pushnotifications/PushNotificationsContract.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr const char* PurchaseEvent = "purchase_success";

// Placeholders. The real tokens will come from the game's account with the service.
Dictionary<std::string, std::string> EventTokens() {
    const auto pair = [](const std::string& prefix) -> Dictionary<std::string, std::string> {
        return {{PurchaseEvent, prefix + "01"}, {AnalyticsNames::AE_DailyRewardsClaim, prefix + "02"}};
    };
    const std::string& environment = EnvironmentConfig::ActiveEnvironment();
    if (environment == EnvironmentConfig::ENV_LOCAL || environment == EnvironmentConfig::ENV_DEV1) return pair("dev1");
    if (environment == EnvironmentConfig::ENV_DEV2) return pair("dev2");
    if (environment == EnvironmentConfig::ENV_QA1) return pair("qa10");
    if (environment == EnvironmentConfig::ENV_PROD) return pair("prod");
    return {};
}

// Turns all values into texts, as the service accepts nothing else.
AnalyticsData ToStringDic(AnalyticsData data) {
    for (auto& [key, value] : data) value = value.ToString();
    return data;
}

}

AdjustAnalyticsManager::AdjustAnalyticsManager(Ptr<IAnalyticsSink> sink)
    : BaseAnalyticsWrapper(AnalyticsService::Adjust, std::move(sink)), eventsTokensDic(EventTokens()) {}

void AdjustAnalyticsManager::Init(Ref<IAnalyticsManager> owner) {
    BaseAnalyticsWrapper::Init(owner);
    const std::string appToken = EnvironmentConfig::AdjustSdkToken();
    isReady = false;
    if (appToken.empty()) return GameEngine::LogError("Failed to obtain Adjust SDK token.");

    const char* logLevel = EnvironmentConfig::IsProd() ? "suppress" : "verbose";
    sink->onDeferredDeeplink = {this, &AdjustAnalyticsManager::DeferredDeeplinkCallback};
    Send({.function = "start",
          .arguments = {{"environment", "production"}, {"logLevel", logLevel}, {"launchDeferredDeeplink", true}, {"sceneName", "Adjust"}},
          .accountKey = appToken});
    GameEngine::LogEntry("Adjust SDK initialized with environment [production] and log level [{0}]", logLevel);
    isReady = true;
    GameEngine::AddEventListener(PushTokenEvent::OnPushToken, {this, &AdjustAnalyticsManager::OnPushToken});
}

void AdjustAnalyticsManager::OnPushToken(const PushTokenEvent& event) { Send({.function = "setDeviceToken", .accountKey = event.Token}); }

void AdjustAnalyticsManager::DeferredDeeplinkCallback(const std::string& url) {
    GameEngine::LogEntry("AdjustAnalyticsManager::DeferredDeeplinkCallback{0}", url);
    if (auto* listener = GameEngine::FindService<IDeepLinks>()) listener->onDeeplink(url);
}

void AdjustAnalyticsManager::OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) {
    const std::string token = GetEventToken(eventType);
    if (!isReady || token.empty()) return;
    DictionaryExtension::AddRange(*eventData, GetCommonEventData());
    const AnalyticsData parameters = ToStringDic(AnalyticsUtils::FoolProofParams(*eventData));
    Send({"trackEvent", {{"eventToken", token}}, &parameters});
}

void AdjustAnalyticsManager::OnPurchase(const AnalyticsPurchase& purchase) {
    const std::string token = GetEventToken(PurchaseEvent);
    if (!isReady || token.empty()) return;
    AnalyticsData data = GetCommonEventData();
    data.Set("product_id", purchase.id);
    data.Set("store", purchase.store);
    data.Set(AnalyticsNames::ME_CoinPurchased, purchase.amountPurchased);
    data.Set("price", float(purchase.price));
    data.Set("quantity", 1);
    data.Set("currency", purchase.currency);
    data.Set(AnalyticsNames::AT_ClanRevenueShareEligible, purchase.isInClan);
    const AnalyticsData parameters = ToStringDic(AnalyticsUtils::FoolProofParams(data));
    Send({"trackEvent",
          {{"eventToken", token}, {"revenue", purchase.price}, {"currency", purchase.currency}, {"transactionId", purchase.transactionId}},
          &parameters});
}

}
