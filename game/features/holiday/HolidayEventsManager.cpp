#include "game/features/holiday/HolidayEventsManager.h"

#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/holiday/HolidaySettings.h"
#include "game/features/holiday/HolidayState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::Holiday, RegisterNew<HolidayEventsManager, IHoliday, IHolidayDrops, IHolidayGifts>);
const ApplicationHooks<HolidayEventsManager> hooks({.shutDown = [](HolidayEventsManager& holidays) { holidays.Destroy(); }});

const TimerTargetEnd holidayEnd(TimerTarget::HolidayEventExpire, [] {
    const auto* holidays = GameEngine::FindService<IHoliday>();
    return holidays && holidays->ActiveEvent() ? holidays->ActiveEvent()->End : DateTime();
});

constexpr const char* Service = "holidayEventService";
constexpr BackendService<GetActiveHolidayEventPointsResponse, std::string> GetActiveHolidayEventPoints{Service, "getActiveEventPoints"};
constexpr BackendService<ExchangeHolidayEventPointsResponse, std::string, std::string> ExchangeHolidayEventPoints{Service,
                                                                                                                  "exchangeEventPoints"};
constexpr BackendService<CrackLootBoxResponse, std::string> OpenLootBox{Service, "openLootBox"};
constexpr BackendService<GetOwnedLootBoxesAndKeysResponse> GetOwnedLootBoxesAndKeys{Service, "getOwnedLootBoxesAndKeys"};
constexpr BackendService<CollectCalendarRewardResponse> GetCalendarRewardsService{Service, "getCalendarRewards"};
constexpr BackendService<CollectCalendarRewardResponse> CollectCalendarRewardService{Service, "collectCalendarReward"};

HolidaySlice& CalendarOfPlayer() { return GameEngine::GetStateController<HolidayState>()->Records(); }

template <class Row> List<Ptr<Row>> RowsOf(const Ptr<HolidayEventsVO>& event, std::string Row::*eventId) {
    return GameEngine::GetVOList<Row>().Where([&](const Ptr<Row>& row) { return event && (*row).*eventId == event->Id; });
}

template <class Row, class Number> List<Ptr<Row>> Ascending(List<Ptr<Row>> rows, Number Row::*key) {
    rows.Sort([key](const Ptr<Row>& a, const Ptr<Row>& b) { return (*a).*key < (*b).*key; });
    return rows;
}

template <class Day> List<Ptr<Day>> ForPlayer(const List<Ptr<Day>>& days) {
    return days.Select([](const Ptr<Day>& day) {
        return TimesCoins(day, GameSettings().RegularCurrencyId(), GameSettings().HolidayEventPointsId(),
                          CalendarOfPlayer().TimesCalendarCoins);
    });
}

bool IsToday(const Ptr<CalendarRewardsVO>& day) { return day->FallsOn(HolidayEventsManager::TodayAsPST()); }

}

void HolidayAward::TakeVipStatus() const {
    const auto stats = CorvaneEngine::PlayerStats();
    if (const auto status = lootBox ? lootBox->VIPStatus : nullptr; stats && status && !status->PlayerId.empty())
        stats->SetVIPStatusTO(status);
}

HolidayEventsManager& Holidays() { return *GameEngine::GetService<HolidayEventsManager>(); }

HolidayEventsManager::HolidayEventsManager() { GameEngine::GetService<IStorageManager>()->RegisterStorage(inventory.Get()); }

Ptr<HolidayEventsVO> HolidayEventsManager::ActiveHolidayEvent() {
    return GameEngine::GetVOList<HolidayEventsVO>().Find([](const Ptr<HolidayEventsVO>& event) { return event->IsActive(); });
}

const IHoliday::Event* HolidayEventsManager::ActiveEvent() const {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent();
    if (!event) return nullptr;
    activeEvent = {event->Name, event->BottomBarIcon, event->EndDateTime(), event->Id};
    return &activeEvent;
}

void HolidayEventsManager::ForgetFormerEvent() {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent();
    const DateTime start = event ? event->StartDateTime() : DateTime();
    if (std::exchange(startOfFetchedEvent, start) == start) return;
    inventory->ForgetPoints();
    allCollectedRewards.reset();
}

std::int64_t HolidayEventsManager::ThingsToUse() const {
    const std::string& points = GameSettings().HolidayEventPointsId();
    if (HasUseFor(points)) return inventory->CurrentStoredAmount(points);
    std::int64_t things = 0;
    for (const auto& [item, count] : AffordableItems()) things += count;
    return things;
}

std::int64_t HolidayEventsManager::LeastCoinsToTake() const {
    if (ThingsToUse() == 0) return 0;
    if (HasUseFor(GameSettings().HolidayEventPointsId())) return GetBundleForCurrencyForEvent(*ActiveHolidayEvent())->StaticCoinReward;
    std::int64_t coins = 0;
    for (const auto& [item, count] : AffordableItems()) coins += count * item->LeastCoinReward();
    return coins;
}

List<CatalogPurchase> HolidayEventsManager::AffordableItems() const {
    List<CatalogPurchase> affordable;
    if (!inventory->HasLootBoxAndKeysData()) return affordable;
    for (const Ptr<CatalogItemsVO>& item : RowsOf(ActiveHolidayEvent(), &CatalogItemsVO::GroupId)) {
        std::optional<std::int64_t> count;
        for (const StorageItemSTO& cost : CostsOf(*item))
            if (!cost.StorageItemId.empty() && cost.AmountToStore > 0) {
                const std::int64_t times = inventory->CurrentStoredAmount(cost.StorageItemId) / cost.AmountToStore;
                count = std::min(count.value_or(times), times);
            }
        affordable.Add({item, count.value_or(0)});
    }
    return affordable;
}

bool HolidayEventsManager::HasUseFor(std::string_view itemId) const {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent();
    if (itemId == GameSettings().HolidayEventPointsId()) return !RowsOf(event, &HolidayEventBundlesVO::EventId).IsEmpty();
    return RowsOf(event, &CatalogItemsVO::GroupId).Any([&](const Ptr<CatalogItemsVO>& item) {
        return item->CostForEconomyItem(itemId) > 0;
    });
}

// Returns the next item to be shown as a floating text. Leaves out items that the player can't use in the running event.
Ptr<IStorageItem> HolidayEventsManager::TakeFloatingText() {
    Ptr<IStorageItem> item = inventory->GetNextFloatingText();
    while (item && !HasUseFor(item->StorageItemId())) item = inventory->GetNextFloatingText();
    return item;
}

void HolidayEventsManager::RefreshAll() {
    RefreshHolidayEventCurrency();
    RequestOwnedLootBoxesAndKeys({});
    GetCalendarRewards();
}

Routine HolidayEventsManager::FetchPoints() {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent();
    if (!event) co_return;
    ForgetFormerEvent();
    auto fetch = GetActiveHolidayEventPoints(event->Id, {.hasSpinner = false});
    co_await fetch;
    if (!fetch) co_return;
    inventory->SetHolidayEventCurrency(fetch->EventPoints);
    GameEngine::DispatchEvent(HolidayEvents::OnHolidayItemsFetched);
}

Routine HolidayEventsManager::FetchLootItems(Delegate<void()> onComplete) {
    auto fetch = GetOwnedLootBoxesAndKeys({.hasSpinner = false});
    co_await fetch;
    if (!fetch) co_return;
    inventory->SetLootItems(fetch->LootItems);
    GameEngine::DispatchEvent(HolidayEvents::OnHolidayItemsFetched);
    onComplete();
}

List<std::string> HolidayEventsManager::PossibleEconomyItemsPerBetLevel(std::int64_t betLevel, bool isInvitational) const {
    const auto drops = RowsOf(ActiveHolidayEvent(), &SlotSpinHolidayRewardsVO::HolidayEventId).Find([&](const auto& row) {
        return row->SlotBetLevel == betLevel;
    });
    return drops && !isInvitational ? drops->RewardDrops() : List<std::string>();
}

Ptr<HolidayEventBundlesVO> HolidayEventsManager::GetBundleForCurrencyForEvent(const HolidayEventsVO& event) const {
    const auto bundles = Ascending(GameEngine::GetVOList<HolidayEventBundlesVO>(), &HolidayEventBundlesVO::Cost);
    Ptr<HolidayEventBundlesVO> choice;
    for (const Ptr<HolidayEventBundlesVO>& bundle : bundles)
        if (bundle->EventId == event.Id && (!choice || bundle->Cost <= inventory->HolidayEventCurrency())) choice = bundle;
    if (!choice) GameEngine::LogError("Unable to find any HolidayEventBundles for EventId: {0}", event.Id);
    return choice;
}

Ptr<CatalogItemsVO> HolidayEventsManager::GetCatalogItemForEvent(const HolidayEventsVO& event, HolidayRewardType type) {
    switch (type) {
    case HolidayRewardType::CatalogItem1: return GameEngine::GetVO<CatalogItemsVO>(event.CatalogItem1);
    case HolidayRewardType::CatalogItem2: return GameEngine::GetVO<CatalogItemsVO>(event.CatalogItem2);
    case HolidayRewardType::CatalogItem3: return GameEngine::GetVO<CatalogItemsVO>(event.CatalogItem3);
    default: GameEngine::LogError("Unsupported Holiday Reward Type"); return nullptr;
    }
}

void HolidayEventsManager::ClaimReward(HolidayRewardType type, ClaimRewardDelegate onSuccess) {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent();
    if (!event || type == HolidayRewardType::None) return;
    if (type == HolidayRewardType::Static || type == HolidayRewardType::Random) {
        if (const auto bundle = GetBundleForCurrencyForEvent(*event)) Start(Exchange(type, bundle, std::move(onSuccess)));
    } else if (type == HolidayRewardType::Max) {
        Start(Open(type, inventory->CreateMaxPurchaseDictionary(*event), std::move(onSuccess)));
    } else if (const Ptr<CatalogItemsVO> item = GetCatalogItemForEvent(*event, type)) {
        Start(Open(type, {{item}}, std::move(onSuccess)));
    }
}

Routine HolidayEventsManager::Exchange(HolidayRewardType type, Ptr<HolidayEventBundlesVO> bundle, ClaimRewardDelegate onSuccess) {
    auto exchange = ExchangeHolidayEventPoints(bundle->Id, std::string(NameOf(type)));
    co_await exchange;
    if (!exchange) co_return;

    inventory->SetHolidayEventCurrency(exchange->EventPointsLeft);
    if (exchange->CoinsRewarded == 0) co_return; // 0 if the event has just ended
    onSuccess({.type = type, .payout = PayClaim(exchange->CoinsRewarded), .bundle = bundle});
}

Routine HolidayEventsManager::Open(HolidayRewardType type, List<CatalogPurchase> purchases, ClaimRewardDelegate onSuccess) {
    if (purchases.IsEmpty()) co_return;
    const auto entries = purchases.Select([](const CatalogPurchase& one) { return Format("{0}~{1}", one.item->Id, one.count); });
    auto open = OpenLootBox(Text::Join(entries, "&"));
    co_await open;
    if (!open) co_return;
    // Deduct the costs only after the reply. A fetch during the request may have restored the amounts from before the purchase.
    inventory->DeductCosts(purchases);
    if (!open->LootBoxReward) co_return; // the event has just ended, and what was in the boxes is in the inbox

    const Payout payout = PayClaim(open->LootBoxReward->CoinAmount());
    GameEngine::Dispatch<HolidayEventsGameEvent>(open->LootBoxReward);
    onSuccess({.type = type, .payout = payout, .catalogItems = purchases, .lootBox = open->LootBoxReward});
}

// Returns the coins as a payout. Also fetches the player's holiday points, as the claim may have changed them.
Payout HolidayEventsManager::PayClaim(std::int64_t coins) {
    RefreshHolidayEventCurrency();
    Payout payout;
    payout.Store(GameSettings().RegularCurrencyId(), coins);
    return payout;
}

bool HolidayEventsManager::HasPendingCalendarReward() { return CalendarOfPlayer().IsHolidayCalendarAvailableToClaim; }
const std::string& HolidayEventsManager::TodayAsPST() { return CalendarOfPlayer().TodayAsPST; }

List<Ptr<CalendarRewardsVO>> HolidayEventsManager::CalendarDays() {
    return ForPlayer(Ascending(RowsOf(ActiveHolidayEvent(), &CalendarRewardsVO::CalendarId), &CalendarRewardsVO::CalendarIndex));
}

List<Ptr<CalendarRewardsBonusVO>> HolidayEventsManager::CalendarBonuses() {
    return ForPlayer(
        Ascending(RowsOf(ActiveHolidayEvent(), &CalendarRewardsBonusVO::CalendarId), &CalendarRewardsBonusVO::ConsecutiveCollectionNeeded));
}

Ptr<CalendarRewardsVO> HolidayEventsManager::Today() { return CalendarDays().Find(IsToday); }
int HolidayEventsManager::CurrentCalendarIndex() { return Today() ? Today()->CalendarIndex : 0; }

List<Ptr<StorageItemSTO>> HolidayEventsManager::PendingCalendarRewards() {
    const Ptr<CalendarRewardsVO> day = CalendarDays().Find([](const Ptr<CalendarRewardsVO>& one) { return one->IsActive(); });
    if (!day || (IsToday(day) && !HasPendingCalendarReward())) return {};
    List<Ptr<StorageItemSTO>> rewards{Create<StorageItemSTO>(day->RewardItem, day->Amount)};
    // How many days the player had collected before `day`. Early in a month, `CollectedDays` may still count the days of the last month.
    const int collected = std::min(CalendarOfPlayer().CollectedDays, day->CalendarIndex - 1);
    for (const Ptr<CalendarRewardsBonusVO>& bonus : CalendarBonuses())
        if (bonus->ConsecutiveCollectionNeeded == collected + 1) rewards.Add(Create<StorageItemSTO>(bonus->RewardItem, bonus->Amount));
    return rewards;
}

bool HolidayEventsManager::HasCollectedElsewhere() const {
    return allCollectedRewards && allCollectedRewards->Count() != CalendarOfPlayer().CollectedDays;
}

void HolidayEventsManager::SetAllCollectedRewards(List<std::string> days) {
    if (GameEngine::GetVOList<CalendarRewardsVO>().Any(IsToday))
        CalendarOfPlayer().IsHolidayCalendarAvailableToClaim = !days.Contains(TodayAsPST());
    CalendarOfPlayer().CollectedDays = days.Count();
    allCollectedRewards = std::move(days);
    GameEngine::DispatchEvent(HolidayEvents::OnHolidayItemsFetched);
}

Routine HolidayEventsManager::FetchCalendar(Delegate<void()> onComplete) {
    ForgetFormerEvent();
    auto fetch = GetCalendarRewardsService({.hasSpinner = false});
    co_await fetch;
    if (!fetch) co_return;
    SetAllCollectedRewards(fetch->AllCollectedRewards);
    onComplete();
}

Routine HolidayEventsManager::CollectToday() {
    auto collect = CollectCalendarRewardService();
    co_await collect;
    if (!collect || !collect->CalendarRewards) co_return;

    // The day for which the backend has paid. Just after midnight, it may be a later one than the calendar on the screen shows.
    if (!collect->TodayAsPST.empty()) CalendarOfPlayer().TodayAsPST = collect->TodayAsPST;
    SetAllCollectedRewards(collect->AllCollectedRewards);

    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    const Ptr<CalendarRewardsVO> day = collect->CalendarRewards;
    Payout payout;
    payout.Store(day->RewardItem, day->Amount);
    if (const auto bonus = collect->CalendarRewardsBonus; bonus && !bonus->RewardItem.empty()) {
        payout.Store(bonus->RewardItem, bonus->Amount);
        if (analytics) analytics->RecordHolidayCalendarBonusClaim(bonus->RewardItem, bonus->Amount);
    }
    GameEngine::Dispatch<HolidayEventsGameEvent>(day, payout);
    if (analytics) analytics->RecordHolidayCalendarClaim(day->RewardItem, day->Amount);
}

Ptr<IStorageItem> HolidayEventsManager::GetGiftStorageItem() const {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent();
    if (!event || event->GiftEconomyItem.empty() || !GameEngine::GetVO<EconomyItemVO>(event->GiftEconomyItem)) return nullptr;
    return BaseStorageItem::FromStorageItemSTO({event->GiftEconomyItem, event->GiftAmount});
}

DateTime HolidayEventsManager::CanSendGiftAt() const {
    return lastHolidayGiftSentTime.AddHours(GameSettings<HolidaySettings>().HolidayGiftHourInterval());
}
bool HolidayEventsManager::IsGiftOnCooldown() const { return CanSendGiftAt() > ServerTime::UtcNow(); }

void HolidayEventsManager::SetLastHolidayGiftSentTime(std::int64_t unixMs) {
    lastHolidayGiftSentTime = DateTime::FromUnixMilliseconds(unixMs);
    GameEngine::LogEntry("Last Send Gift Time: {0} Now : {1} Can Send Again At {2}Is Gift On Cooldown {3}",
                         lastHolidayGiftSentTime.ToString(), ServerTime::UtcNow().ToString(), CanSendGiftAt().ToString(),
                         IsGiftOnCooldown());
}

}
