#include "game/features/dailyrewards/DailyRewardsManager.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/features/dailyrewards/DailyRewardsState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(DailyRewards, DailyRewardVO)
CONFIG_TABLE(DailyRewardsLevelMultipliers, DailyRewardsLevelMultiplierVO)

namespace {

const StartUpStep startUp(StartUp::DailyRewards, [] {
    RegisterNew<DailyRewardsManager, IDailyRewards>();
    GameEngine::GetService<DailyRewardsManager>()->Start();
});

constexpr BackendService<CollectDailyRewardsServiceResponse, std::string> CollectDailyRewardsService{"dailyRewardService",
                                                                                                     "collectDailyRewards"};
constexpr const char* FailureCaller = "DailyRewardsManager.OnCollectRewardServiceFail";

DailyRewardsSlice& Rewards() { return GameEngine::GetStateController<DailyRewardsState>()->Records(); }

std::int64_t MillisecondsUntil(std::int64_t unixMs) { return Saturate::Subtract(unixMs, ServerTime::UtcNow().UnixMilliseconds()); }

}

// Reads when each reward will be ready, now and whenever the player's data has been fetched, as he can also collect rewards on another
// device.
void DailyRewardsManager::Start() {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &DailyRewardsManager::RefreshTimers});
    RefreshTimers();
}

void DailyRewardsManager::RefreshTimers() {
    rewardTimers.Clear();
    for (const Ptr<DailyRewardTO>& reward : Rewards().DailyRewards)
        Guarded([&] { rewardTimers.Set(reward->RewardId, DateTimeExtensions::UtcDateTimeStringToDate(reward->RewardDate)); });
}

int DailyRewardsManager::GetMillisecondsUntilNextReward(std::string_view rewardId) const {
    const DateTime* date = rewardTimers.Find(rewardId);
    return date ? int(std::clamp<std::int64_t>((*date - ServerTime::UtcNow()).WholeMilliseconds(), 0, Never)) : Never;
}

int DailyRewardsManager::GetAnyMillisecondsUntilNextReward() const {
    int shortest = Never;
    for (const auto& [id, date] : rewardTimers) shortest = std::min(shortest, GetMillisecondsUntilNextReward(id));
    return shortest;
}

Ptr<DailyRewardTO> DailyRewardsManager::DailyLoginBonusTO() const {
    return Rewards().DailyRewards.Find([this](const Ptr<DailyRewardTO>& reward) {
        return reward && reward->IsDailyLoginBonusReady && IsReadyToCollect(reward->RewardId);
    });
}

bool DailyRewardsManager::RequestCollectReward(const std::string& rewardId, bool displayErrorOnFail) {
    if (!IsReadyToCollect(rewardId)) {
        GameEngine::LogError("Reward [{0}] is not ready to be collected yet.", rewardId);
        return false;
    }
    if (collects.Get(rewardId)) return false;
    GameEngine::Dispatch<DailyRewardsManagerEvent>(DailyRewardsManagerEvent::OnCollectRewardRequest, rewardId);
    collects.Set(rewardId, Routines::Start(Collect(rewardId, displayErrorOnFail)));
    return true;
}

Routine DailyRewardsManager::Collect(std::string rewardId, bool displayErrorOnFail) {
    auto collect = CollectDailyRewardsService(rewardId, {.caller = FailureCaller, .isRecoverable = !displayErrorOnFail});
    co_await collect;

    if (collect && !collect->RewardId.empty()) co_return OnCollected(*collect.Reply());

    if (!displayErrorOnFail)
        GameEngine::LogError("DailyRewardsManager:OnCollectRewardServiceFail - {0}",
                             BackendGatewayErrorHandler::GetErrorMessageFromResponse(collect.Reply()));
    else if (collect) BackendGatewayErrorHandler::ShowServiceErrorPopup(collect.Reply(), FailureCaller, "The reply names no reward");
    // The player may have collected the reward on his other device, so fetch the balance that includes its coins. If an error popup is
    // shown, that isn't needed, as the popup restarts the game.
    if (!displayErrorOnFail && collect.Reply()) CorvaneEngine::PlayerStats()->OnCoinsDiffer();
    GameEngine::Dispatch<BaseGameEvent>(DailyRewardsManagerEvent::OnCollectRewardRequestFailed);
}

void DailyRewardsManager::OnCollected(const CollectDailyRewardsServiceResponse& reply) {
    if (reply.VIPStatusTO && reply.VIPPointsRewarded != 0) CorvaneEngine::PlayerStats()->SetVIPStatusTO(reply.VIPStatusTO);
    ReportClaim(reply);

    Rewards().DailyRewards = reply.DailyRewards;
    Rewards().DailyRewardsMultiplierLevel = reply.RewardMultiplierLevel;
    Rewards().LastWheelSpinTime = reply.LastWheelSpinTime;
    RefreshTimers();

    Payout payout;
    payout.Store(GameSettings().RegularCurrencyId(), reply.TotalRewardAmount());
    GameEngine::Dispatch<DailyRewardsManagerEvent>(DailyRewardsManagerEvent::OnCollectRewardRequestSuccess, reply.RewardId,
                                                   reply.RewardAmount, reply.BonusWheelVoId, reply.RewardMultiplier, reply.VIPStatusTO,
                                                   reply.DailyLoginBonusTO, payout);
}

// Reports a collected reward to analytics. Must be called while `rewardTimers` still has the date on which the reward became ready.
void DailyRewardsManager::ReportClaim(const CollectDailyRewardsServiceResponse& reply) const {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    const DateTime* date = rewardTimers.Find(reply.RewardId);
    const std::int64_t minutesSinceReady = date ? std::abs((*date - ServerTime::UtcNow()).WholeMilliseconds()) / 60'000 : -1;
    const auto& login = reply.DailyLoginBonusTO;
    const std::int64_t multiplier = reply.IsLoginBonus() ? login->DailyRewardMultiplier + login->VIPLevel : reply.RewardMultiplier;
    const int vipLevel = reply.VIPStatusTO && reply.VIPStatusTO->VIPTierVO ? reply.VIPStatusTO->VIPTierVO->Level : 0;
    analytics->RecordDailyRewardClaim(reply.IsLoginBonus() ? "login_bonus" : reply.RewardId, reply.TotalRewardAmount(), minutesSinceReady,
                                      multiplier, reply.VIPPointsRewarded, vipLevel);
}

std::int64_t DailyRewardsManager::Multiplier() const {
    return IsPurchasedMultiplierRunning() ? Rewards().DailyRewardsMultiplier : Saturate::ToInt(MultiplierLevel());
}

std::int64_t DailyRewardsManager::MultiplierRemainingTimeMs() const { return MillisecondsUntil(Rewards().DailyRewardsMultiplierEndTime); }

double DailyRewardsManager::MultiplierLevel() const {
    return FreeMultiplierRemainingTimeMs() < 1 ? 1 : Rewards().DailyRewardsMultiplierLevel;
}

std::int64_t DailyRewardsManager::FreeMultiplierRemainingTimeMs() const {
    const std::int64_t lifeMs = GameSettings<DailyRewardsSettings>().MultiplierLevelDecreaseIntervalMinutes() * std::int64_t{60'000};
    return MillisecondsUntil(Saturate::Add(Rewards().LastWheelSpinTime, lifeMs));
}

double DailyRewardsManager::FreeMultiplierIncrement() const { return GameSettings<DailyRewardsSettings>().MultiplierLevelIncreaseRate(); }
double DailyRewardsManager::FreeMultiplierMax() const { return GameSettings<DailyRewardsSettings>().MultiplierFreeLevelsMax(); }

}
