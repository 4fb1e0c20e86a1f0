#include "game/analytics/wrappers/AmplitudeAnalyticsManager.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/config/Settings.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/environment/EnvironmentConfig.h"

namespace Com::Velquor::Corvane {

AmplitudeAnalyticsManager::AmplitudeAnalyticsManager(Ptr<IAnalyticsSink> sink)
    : BaseAnalyticsWrapper(AnalyticsService::Amplitude, std::move(sink)) {
    Send({.function = "init", .arguments = {{"logging", false}}, .accountKey = EnvironmentConfig::AmplitudeKey()});
    CheckUserId();
}

void AmplitudeAnalyticsManager::CheckUserId() {
    if (isUserIdSet || CorvaneEngine::PlayerId().empty()) return;
    Send({"setUserId", {{"userId", CorvaneEngine::PlayerId()}}});
    isUserIdSet = true;
}

bool AmplitudeAnalyticsManager::NeedsOnlyEssentialData(std::string_view eventType) {
    constexpr const char* key = "AmplitudeEssentialDataOnlyEvents";
    if (!essentialDataOnlyEventList && Settings::Has(key)) essentialDataOnlyEventList = AnalyticsUtils::NamesInSetting(key);
    if (!essentialDataOnlyEventList) return eventType == AnalyticsNames::AE_ServerResponseError;
    return essentialDataOnlyEventList->Any([&](const std::string& name) { return name == eventType; });
}

void AmplitudeAnalyticsManager::OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) {
    CheckUserId();
    const AnalyticsData user =
        NeedsOnlyEssentialData(eventType) && ownerManager ? ownerManager->EventsEssentialData() : GetCommonEventData();
    Send({.function = "setUserProperties", .userProperties = &user});
    Send({"logEvent", {{"event", eventType}}, &AnalyticsUtils::FoolProofParams(*eventData)});
}

void AmplitudeAnalyticsManager::OnPurchase(const AnalyticsPurchase& purchase) {
    CheckUserId();
    AnalyticsData properties = GetCommonEventData();
    AnalyticsUtils::FoolProofParams(properties);
    // Adds this purchase, which the player's record doesn't contain yet. The price in cents is rounded, as 19.99 * 100 is a little less
    // than 1999.
    if (AnalyticsValue* cents = properties.Find(AnalyticsNames::ME_TotalPayments))
        *cents = Saturate::Add(cents->Whole(), Saturate::RoundToLong(purchase.price * 100));
    Send({.function = "setUserProperties", .userProperties = &properties});

    properties.Set(AnalyticsNames::AT_ClanRevenueShareEligible, purchase.isInClan);
    properties.Set(AnalyticsNames::ME_CoinPurchased, purchase.amountPurchased);
    Send({"logRevenue",
          {{"productId", purchase.id}, {"quantity", 1}, {"price", purchase.price}, {"revenueType", purchase.store}},
          &properties});
}

}
