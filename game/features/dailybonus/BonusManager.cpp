#include "game/features/dailybonus/BonusManager.h"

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
#include "game/features/dailybonus/DailyBonusSettings.h"
#include "game/features/dailybonus/DailyBonusState.h"
#include "game/hud/rewards/Payout.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(BonusCalendar, BonusCalendarVO)
CONFIG_TABLE(BonusWheel, BonusWheelVO)
STATE_CONTROLLER(DailyBonusState)

namespace {

const StartUpStep startUp(StartUp::TimedBonus, [] {
    RegisterNew<BonusManager>();
    GameEngine::GetService<BonusManager>()->Start();
});

constexpr BackendService<CollectBonusServiceResponse, std::string> CollectDailyBonusService{"playerService", "collectDailyBonus"};
constexpr BackendService<RefreshDailyBonusServiceResponse, std::string> RefreshDailyBonusService{"playerService", "refreshDailyBonus"};
constexpr CallOptions InBackground{.hasSpinner = false, .caller = "BonusManager.OnServiceFailed"};

DateTime TimeOf(const std::string& text) {
    return DateTime::TryParse(text) ? DateTimeExtensions::UtcDateTimeStringToDate(text) : DateTime();
}

void Reject(const Ptr<IServiceResponse>& reply, std::string_view why) {
    BackendGatewayErrorHandler::ShowServiceErrorPopup(reply, InBackground.caller, why);
}

template <class Row, class Place> List<Ptr<Row>> RowsForPlayer(Place Row::*place) {
    const std::int64_t times = GameEngine::GetStateController<DailyBonusState>()->Records().TimesDailyCoins;
    List<Ptr<Row>> rows = GameEngine::GetVOList<Row>().Select([&](const Ptr<Row>& row) { return Create<Row>(Times(*row, times)); });
    rows.Sort([&](const Ptr<Row>& a, const Ptr<Row>& b) { return (*a).*place < (*b).*place; });
    return rows;
}

std::int64_t TotalSpinsReward(const CollectBonusServiceResponse& reply) {
    std::int64_t total = 0;
    for (const Ptr<BonusWheelVO>& wedge : BonusManager::WheelVos())
        total =
            Saturate::Add(total, Saturate::Multiply(wedge->RewardAmount,
                                                    reply.BonusWheelVoIds.Count([&](const std::string& id) { return id == wedge->Id; })));
    return total;
}

}

List<Ptr<BonusCalendarVO>> BonusManager::SortedBonusCalendarVos() { return RowsForPlayer(&BonusCalendarVO::CollectionIndex); }
List<Ptr<BonusWheelVO>> BonusManager::WheelVos() { return RowsForPlayer(&BonusWheelVO::Index); }

Ptr<BonusCalendarVO> BonusManager::GetBonusCalendarVo(int collectionIndex) {
    const auto day = SortedBonusCalendarVos().Find([&](const auto& row) { return row->CollectionIndex == collectionIndex; });
    if (!day) GameEngine::LogError("The bonus calendar has no day [{0}]", collectionIndex);
    return day;
}

void BonusManager::Start() {
    expiryAlertTimeMS = GameSettings<DailyBonusSettings>().DailyBonusExpiryAlertMinutes() * 60'000;
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &BonusManager::OnStateUpdate});
    RefreshDailyBonusTimes();
}

void BonusManager::RefreshDailyBonusTimes() {
    nextDailyBonusTime = TimeOf(CorvaneEngine::PlayerStats()->NextBonusDate());
    dailyBonusExpiryTime = TimeOf(CorvaneEngine::PlayerStats()->BonusExpiryDate());
    announcing.Stop();
    announcing = Routines::Start(Announcing());
    GameEngine::Dispatch<DailyBonusEvent>(DailyBonusEvents::OnBonusDataChanged);
}

// Reads the times of the next bonus if the player has collected the last one on another device.
void BonusManager::OnStateUpdate() {
    if (TimeOf(CorvaneEngine::PlayerStats()->BonusExpiryDate()) != dailyBonusExpiryTime) RefreshDailyBonusTimes();
}

int BonusManager::MillisecondsUntil(DateTime time) {
    constexpr std::int64_t Never = std::numeric_limits<int>::max();
    return int(time == DateTime() ? Never : std::clamp<std::int64_t>((time - ServerTime::UtcNow()).WholeMilliseconds(), 0, Never));
}

bool BonusManager::IsExpired() const { return dailyBonusExpiryTime < ServerTime::UtcNow(); }

Routine BonusManager::Announcing() {
    do co_await NextFrame{};
    while (!IsReadyToCollect() && !IsExpired());
    if (!IsExpired()) GameEngine::Dispatch<DailyBonusEvent>(DailyBonusEvents::OnBonusReadyToCollect);
    while (!IsAboutToExpire() && !IsExpired()) co_await NextFrame{};
    if (!IsExpired()) GameEngine::Dispatch<DailyBonusEvent>(DailyBonusEvents::OnBonusAboutToExpire);
    while (!IsExpired()) co_await NextFrame{};
    GameEngine::Dispatch<DailyBonusEvent>(DailyBonusEvents::OnBonusExpired);
    Routines::Start(Refresh());
}

Routine BonusManager::Refresh() {
    auto refresh = RefreshDailyBonusService(GameEngine::GameVersion(), InBackground);
    co_await refresh;
    if (!refresh) co_return;
    if (refresh->PlayerTO) OnBonusDataRecieved(*refresh->PlayerTO);
    else Reject(refresh.Reply(), "The reply has no times");
}

void BonusManager::OnBonusDataRecieved(const PlayerStatsTO& player) {
    const auto stats = CorvaneEngine::PlayerStats();
    stats->SetNextBonusDate(player.NextBonusDate);
    stats->SetBonusExpiryDate(player.BonusExpiryDate);
    stats->UpdateNextBonusCount(player.NextBonusCount);
    RefreshDailyBonusTimes();
}

void BonusManager::CollectDailyBonus() {
    if (collecting) return;
    if (GetRemainingDailyBonusMS() > 0) GameEngine::LogError("Invalid daily bonus collection schedule.");
    collecting = Routines::Start(Collect());
}

Routine BonusManager::Collect() {
    auto collect = CollectDailyBonusService(GameEngine::GameVersion(), InBackground);
    co_await collect;
    if (!collect) co_return;
    if (!collect->PlayerTO) co_return Reject(collect.Reply(), "The reply has no times");
    OnCollected(*collect.Reply());
}

void BonusManager::OnCollected(const CollectBonusServiceResponse& reply) {
    const int count = CorvaneEngine::PlayerStats()->GetNextBonusCount();
    const std::int64_t spinsReward = TotalSpinsReward(reply);
    const Ptr<BonusCalendarVO> day = GetBonusCalendarVo(count);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && day)
        analytics->RecordDailyBonusClaim(day->Id, day->RewardAmount, reply.JackpotReward, count, spinsReward);

    const std::int64_t coins = Saturate::Add(Saturate::Add(reply.RewardAmount, spinsReward), reply.JackpotReward);
    if (coins > 0) Payout().Store(GameSettings().RegularCurrencyId(), coins);
    awardedWheelVOsIds = reply.BonusWheelVoIds;
    awardedJackpotAmount = reply.JackpotReward;
    OnBonusDataRecieved(*reply.PlayerTO);
    GameEngine::Dispatch<DailyBonusEvent>(DailyBonusEvents::OnBonusClaimed, reply.RewardAmount, reply.NumberOfSpins, reply.HasJackpots,
                                          Create<Withheld>(GameSettings().RegularCurrencyId(), coins));
}

}
