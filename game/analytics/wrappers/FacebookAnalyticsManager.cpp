#include "game/analytics/wrappers/FacebookAnalyticsManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/extensions/DictionaryExtension.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

namespace {

AnalyticsData& SanitizeData(AnalyticsData& data) {
    for (const char* key : {AnalyticsNames::AT_Email, AnalyticsNames::AT_FirstName, AnalyticsNames::AT_LastName,
                            AnalyticsNames::AT_AppleEmail, AnalyticsNames::AT_AppleFirstName, AnalyticsNames::AT_AppleLastName,
                            AnalyticsNames::AT_ExistingEmail, AnalyticsNames::AT_NewEmail})
        data.Remove(key);
    return data;
}

}

FacebookAnalyticsManager::FacebookAnalyticsManager(Ptr<IAnalyticsSink> sink)
    : BaseAnalyticsWrapper(AnalyticsService::Facebook, std::move(sink)) {
    if (!Settings::IsAvailable()) return;
    allowedEventsList = AnalyticsUtils::NamesInSetting("AllowedFacebookEvents");
    allowPurchaseLogging = Settings::FlagOr("AllowFacebookPurchaseLogging", false);
}

bool FacebookAnalyticsManager::IsReady() const {
    const auto* network = GameEngine::FindService<ISocialLogin>();
    return network && network->IsInitialized() && sink->Has(AnalyticsService::Facebook);
}

void FacebookAnalyticsManager::OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) {
    if (!IsReady() || !allowedEventsList.Any([&](const std::string& name) { return name == eventType; })) return;
    DictionaryExtension::AddRange(*eventData, GetCommonEventData());
    Send({"logAppEvent", {{"event", eventType}}, &AnalyticsUtils::FoolProofParams(SanitizeData(*eventData))});
}

void FacebookAnalyticsManager::OnPurchase(const AnalyticsPurchase& purchase) {
    if (!IsReady() || !allowPurchaseLogging) return;
    AnalyticsData data = GetCommonEventData();
    data.Set("product_id", purchase.id);
    data.Set("store", purchase.store);
    data.Set(AnalyticsNames::ME_CoinPurchased, purchase.amountPurchased);
    data.Set(AnalyticsNames::AT_ClanRevenueShareEligible, purchase.isInClan);
    Send({"logPurchase",
          {{"price", float(purchase.price)}, {"currency", purchase.currency.empty() ? "USD" : purchase.currency}},
          &AnalyticsUtils::FoolProofParams(SanitizeData(data))});
}

}
