/*
 * Reports what players see and do in the store: opening it, viewing, buying or dismissing offers,
 * and claiming sale or game pass rewards. Each method sends one event at once and keeps no state.
 * Only the display of special offers is sampled at random; the other events go out on each call.
 */
#include "engine/core/values/Random.h"
#include "framework/core/config/Settings.h"
#include "framework/core/extensions/DictionaryExtension.h"
#include "game/analytics/AnalyticsEvent.h"

namespace Com::Velquor::Corvane {

void CorvaneAnalyticsManager::RecordStoreOpen(std::string_view moduleId) {
    Event("store_open").With("current_module_name", moduleId).Send();
}

void CorvaneAnalyticsManager::RecordBuyProductClick(std::string_view productStoreId) {
    Event("buy_product_click").With("product_id", productStoreId).Send();
}

void CorvaneAnalyticsManager::RecordSpecialOfferDisplayed(std::string_view offerId) {
    // Reports only a random share of the displays, drawn anew for each call. At a rate of 0.25,
    // about 250 events stand for 1000 displays. Clicks on the same offers are not sampled, so
    // scale the displays up before comparing them. Without the setting the rate is 1.
    if (!Random::Shared().Chance(Settings::FloatOr("AnalyticsOfferDisplayedSampleRate", 1))) return;
    Event("offer_displayed").With("offer_id", offerId).Send();
}

void CorvaneAnalyticsManager::RecordSpecialOfferBuyClick(std::string_view offerId, std::string_view productId) {
    Event("offer_buy_click").With("offer_id", offerId).With("product_id", productId).Send();
}

void CorvaneAnalyticsManager::RecordSpecialOfferDismissClick(std::string_view offerId) {
    Event("offer_dismiss_click").With("offer_id", offerId).Send();
}

// Not sampled, unlike RecordSpecialOfferDisplayed, so these counts need no scaling.
void CorvaneAnalyticsManager::RecordProductOfferDisplayed(std::string_view productId) {
    Event("product_offer_displayed").With("product_id", productId).Send();
}

void CorvaneAnalyticsManager::RecordProductOfferBuyClick(std::string_view productId) {
    Event("product_offer_buy_click").With("product_id", productId).Send();
}

void CorvaneAnalyticsManager::RecordProductOfferDismissClick(std::string_view productId) {
    Event("product_offer_dismiss_click").With("product_id", productId).Send();
}

// The coin amount is sent as given and isn't multiplied here. The multiplier comes first in the
// parameters but last in the event.
void CorvaneAnalyticsManager::RecordUpsellOfferCollection(std::string_view productId, int multiplier, std::int64_t coinAmount) {
    Event("up_sell_collection").With("product_id", productId).With("coin_amount", coinAmount).With("won_multiplier", multiplier).Send();
}

// The price goes out as a bare number without a currency.
void CorvaneAnalyticsManager::RecordChainSalesEventClaim(std::string_view salesLevelId, float salesLevelPrice, int level,
                                                         std::string_view rewardType, std::int64_t rewardAmount) {
    Event("chain_sale_claim")
        .With("sale_id", salesLevelId)
        .With("sale_price", salesLevelPrice)
        .With("current_level", level)
        .With("reward_type", rewardType)
        .With("reward_amount", rewardAmount)
        .Send();
}

// Each dictionary is flattened into one text, so the event keeps the same fields however many
// kinds of chests or scratchers there are. Coins, VIP points and gems share a type, so callers
// must keep their order.
void CorvaneAnalyticsManager::RecordGamePassClaim(std::string_view gamePassId, std::int64_t coins, std::int64_t vipPts, std::int64_t gems,
                                                  const Dictionary<std::string, std::int64_t>& chests,
                                                  const Dictionary<std::string, std::int64_t>& scratchers, std::int64_t seasonLevel,
                                                  bool isPremium) {
    Event("game_pass_reward_claim")
        .With("game_pass_id", gamePassId)
        .With("reward_amount_coins", coins)
        .With("reward_amount_vip_pts", vipPts)
        .With("reward_amount_gems", gems)
        .With("reward_amount_chests", DictionaryExtension::DictionaryToFormattedString(chests))
        .With("reward_amount_scratchers", DictionaryExtension::DictionaryToFormattedString(scratchers))
        .With("current_season_level", seasonLevel)
        .With("is_premium", isPremium)
        .Send();
}

}
