#include "game/features/holiday/Holiday.backend.h"

#include "backend/DueHook.h"
#include "backend/ManyDraws.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/players/Announcements.h"
#include "backend/slots/Machine.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/text/Parse.h"
#include "game/features/gifts/Gifts.backend.h"
#include "game/features/holiday/Catalog.backend.h"
#include "game/features/holiday/HolidayRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/scratchers/Scratchers.backend.h"
#include "game/features/store/Store.backend.h"

// The holiday events. A player's points and collected calendar days belong to one run of an event; keys, boxes and collectibles are stored
// like any item. When an event ends, all that can be exchanged or opened is exchanged or opened for the player, and the rewards go to his
// inbox. He keeps the rest, such as a key without a box, until another event needs it.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

struct HolidayProgress {
    std::string EventId;
    std::int64_t RunStart = 0, Points = 0;
    List<std::string> CollectedDays;
    std::string PretendedToday; // set by a test command
    bool HasTraded = false;     // whether he has exchanged points or opened a box in this event

    FIELDS(HolidayProgress, void, EventId, RunStart, Points, CollectedDays, PretendedToday, HasTraded)
};

const FeatureSwitch holidaySwitch("holiday");

int CalendarUtcOffset(Call& call) { return int(call.Config().WholeSetting("CalendarRewardsUTCOffset")); }
HolidayEventsVO::Run RunOf(Call& call, const HolidayEventsVO& event) { return event.RunAt(call.DateNow(), CalendarUtcOffset(call)); }

Ptr<HolidayEventsVO> HolidayEventAt(Call& call, DateTime time) {
    if (holidaySwitch.IsOff(call)) return nullptr;
    for (const auto& [id, event] : call.Config().Rows<HolidayEventsVO>("HolidayEvents"))
        if (const auto [start, end] = event->RunAt(time, CalendarUtcOffset(call)); start <= time && time <= end) return event;
    return nullptr;
}

Ptr<HolidayEventsVO> ActiveHolidayEvent(Call& call) { return HolidayEventAt(call, call.DateNow()); }

bool IsRunning(Call& call, const std::string& eventId) {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent(call);
    return event && event->Id == eventId;
}

using BoxCounts = List<std::pair<Ptr<CatalogItemsVO>, std::int64_t>>;

// Takes the price of the boxes, and picks random contents with the chances that the game shows. The highest `CoinBoostPercent` among the
// boxes raises the coins of all, as the client promises.
List<Ptr<StorageItemSTO>> OpenBoxes(Call& call, const BoxCounts& boxes) {
    const std::string& coinsId = call.Config().Setting("RegularCurrencyId");
    Dictionary<std::string, std::int64_t> won;
    int boost = 0;
    for (const auto& [item, count] : boxes) {
        for (const StorageItemSTO& cost : CostsOf(*item))
            if (!cost.StorageItemId.empty()) Account(call).Charge(cost.StorageItemId, cost.AmountToStore * count);
        DrawForEach(count, [&, &item = item](std::int64_t times) {
            for (const Ptr<StorageItemSTO>& reward : DrawCatalogRewards(call, *item, Random::Shared()))
                won.Ensure(reward->StorageItemId) += reward->AmountToStore * times;
        });
        boost = std::max(boost, item->CoinBoostPercent);
    }
    won.Ensure(coinsId) += won.Get(coinsId) * boost / 100;
    List<Ptr<StorageItemSTO>> rewards;
    for (const auto& [itemId, amount] : won) rewards.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, amount}));
    return rewards;
}

// Which boxes of an event the player can pay with the items that he has, and how many of each.
BoxCounts AffordableBoxes(Call& call, const std::string& eventId) {
    BoxCounts boxes;
    Dictionary<std::string, std::int64_t> spent;
    for (const auto& [id, item] : call.Config().Rows<CatalogItemsVO>("CatalogItems")) {
        if (item->GroupId != eventId) continue;
        std::optional<std::int64_t> count;
        for (const StorageItemSTO& cost : CostsOf(*item)) {
            if (cost.StorageItemId.empty() || cost.AmountToStore < 1) continue;
            const std::int64_t left = Account(call).Holds(cost.StorageItemId) - spent.Get(cost.StorageItemId);
            count = std::min(count.value_or(left), left / cost.AmountToStore);
        }
        if (count.value_or(0) < 1) continue;
        boxes.Add({item, *count});
        for (const StorageItemSTO& cost : CostsOf(*item)) spent.Ensure(cost.StorageItemId) += cost.AmountToStore * *count;
    }
    return boxes;
}

// Exchanges the player's points for coins, by the most expensive rows of `HolidayEventBundles` first. Points that are too few for any row
// stay in `points`.
std::int64_t TradePoints(Call& call, const std::string& eventId, std::int64_t& points) {
    List<Ptr<HolidayEventBundlesVO>> bundles =
        call.Config().Rows<HolidayEventBundlesVO>("HolidayEventBundles").Values().Where([&](const auto& bundle) {
            return bundle->EventId == eventId && bundle->Cost > 0;
        });
    std::ranges::sort(bundles, std::greater(), [](const auto& bundle) { return bundle->Cost; });
    std::int64_t coins = 0;
    for (const Ptr<HolidayEventBundlesVO>& bundle : bundles) {
        coins = Saturate::Add(coins, Saturate::Multiply(points / bundle->Cost, bundle->StaticCoinReward));
        points %= bundle->Cost;
    }
    return coins;
}

Ptr<HolidayProgress> ProgressOf(const Call& call) { return call.Player().Get<HolidayProgress>(); }

void BeginEventIfDue(Call& call) {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent(call);
    const HolidayProgress fresh = event ? HolidayProgress{event->Id, RunOf(call, *event).start.UnixMilliseconds()} : HolidayProgress();
    const HolidayProgress& known = call.Player().Peek<HolidayProgress>();
    if (known.EventId == fresh.EventId && known.RunStart == fresh.RunStart) return;

    const Ptr<HolidayProgress> progress = ProgressOf(call);
    const HolidayProgress ended = std::exchange(*progress, fresh);
    progress->Points = ended.Points;
    const std::int64_t coins = TradePoints(call, ended.EventId, progress->Points);
    List<Ptr<StorageItemSTO>> leftovers = OpenBoxes(call, AffordableBoxes(call, ended.EventId));
    leftovers.Add(Create<StorageItemSTO>(StorageItemSTO{call.Config().Setting("RegularCurrencyId"), coins}));
    PostLeftovers(call, "HolidayLeftovers", leftovers);
}

// The event's first row for which `test` returns true. Null if `event` is null.
template <class Row, class Test>
Ptr<Row> FindRowOf(const Ptr<HolidayEventsVO>& event, Call& call, const char* table, std::string Row::*eventId, Test test) {
    if (event)
        for (const auto& [id, row] : call.Config().Rows<Row>(table))
            if ((*row).*eventId == event->Id && test(*row)) return row;
    return nullptr;
}
template <class Row, class Test> Ptr<Row> FindRow(Call& call, const char* table, std::string Row::*eventId, Test test) {
    return FindRowOf(ActiveHolidayEvent(call), call, table, eventId, test);
}

bool HasUseFor(Call& call, const Ptr<HolidayEventsVO>& event, const std::string& itemId) {
    if (itemId == call.Config().Setting("HolidayEventPointsCurrencyId"))
        return bool(FindRowOf(event, call, "HolidayEventBundles", &HolidayEventBundlesVO::EventId, [](const auto&) { return true; }));
    return bool(FindRowOf(event, call, "CatalogItems", &CatalogItemsVO::GroupId,
                          [&](const auto& item) { return item.CostForEconomyItem(itemId) > 0; }));
}

constexpr std::int64_t BetForEachItem = 100'000;

void DropItem(Call& call, const Spin& spin, JsonValue& reply) {
    const std::optional<int> betLevel = DropLevelOf(spin);
    if (!betLevel) return;
    const auto drops = FindRow(call, "SlotSpinHolidayRewards", &SlotSpinHolidayRewardsVO::HolidayEventId,
                               [&](const auto& row) { return row.SlotBetLevel == betLevel; });
    if (!drops) return;
    const std::string itemId = DrawWeighted(WeightsOf(drops->RewardDropWeight), drops->TotalWeight, Random::Shared());
    if (itemId.empty()) return;
    // A large bet drops several items at once, as its chance to drop any can't rise in proportion to the bet. Each item would otherwise
    // cost the player more than with small bets.
    StorageItemSTO drop{itemId, std::max<std::int64_t>(1, spin.cost / BetForEachItem)};
    // If the player has none yet of the item that friends can send each other in this event, he gets at least as many as such a gift
    // contains. A single one is worth little.
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent(call);
    if (event->GiftEconomyItem == itemId && !ProgressOf(call)->HasTraded && Account(call).Holds(itemId) == 0)
        drop.AmountToStore = std::max(drop.AmountToStore, event->GiftAmount);
    Account(call).Grant(drop.StorageItemId, drop.AmountToStore);
    reply.Ensure("Rewards").Add(JsonValueOf(drop));
}

GetActiveHolidayEventPointsResponse GetActiveEventPoints(Call& call, const std::string& eventId) {
    GetActiveHolidayEventPointsResponse reply;
    if (IsRunning(call, eventId)) reply.EventPoints = ProgressOf(call)->Points;
    return reply;
}

// Exchanges points of the holiday's event for coins. Does nothing if the event has ended in the meantime, as the player's points were
// exchanged at its end.
ExchangeHolidayEventPointsResponse ExchangeEventPoints(Call& call, const std::string& bundleId, HolidayRewardType type) {
    const auto& bundle = call.Config().Row<HolidayEventBundlesVO>("HolidayEventBundles", bundleId);
    const bool isRandom = type == HolidayRewardType::Random;
    if (!isRandom && type != HolidayRewardType::Static) throw Refusal("There is no such exchange");
    ExchangeHolidayEventPointsResponse reply;
    if (!IsRunning(call, bundle.EventId)) {
        reply.EventPointsLeft = ProgressOf(call)->Points;
        return reply;
    }

    Account account(call);
    account.Charge(call.Config().Setting("HolidayEventPointsCurrencyId"), bundle.Cost);
    reply.CoinsRewarded = isRandom ? Parse::Long(DrawWeighted(WeightsOf(bundle.RandomCoinRewardsWeightStr), Random::Shared())).value()
                                   : bundle.StaticCoinReward;
    ProgressOf(call)->HasTraded = true;
    reply.EventPointsLeft = ProgressOf(call)->Points;
    account.Win(reply.CoinsRewarded);
    return reply;
}

GetOwnedLootBoxesAndKeysResponse GetOwnedLootBoxesAndKeys(Call& call) {
    GetOwnedLootBoxesAndKeysResponse reply;
    for (const char* setting : LootItemSettings) {
        const std::string& itemId = call.Config().Setting(setting);
        if (const std::int64_t count = Account(call).Holds(itemId))
            reply.LootItems.Add(Create<LootBoxItemTO>(LootBoxItemTO{itemId, count}));
    }
    return reply;
}

CrackLootBoxResponse OpenLootBox(Call& call, const std::string& purchases) {
    const auto box = Create<LootBoxRewardTO>();
    BoxCounts boxes;
    for (const auto& [id, count] : WeightsOf(purchases)) {
        const Ptr<CatalogItemsVO> item = call.Config().Rows<CatalogItemsVO>("CatalogItems").Get(id);
        if (!item) throw Refusal("There is no such box");
        if (!IsRunning(call, item->GroupId)) return {};
        if (count < 1 || count > std::max<std::int64_t>(item->Cost1MaxQuantity, 1)) throw Refusal("So many can't be opened");
        boxes.Add({item, count});
        box->EventId = item->GroupId;
    }
    if (boxes.IsEmpty()) throw Refusal("There is nothing to open");

    box->Rewards = OpenBoxes(call, boxes);
    ProgressOf(call)->HasTraded = true;
    box->Scratchers = GrantWithScratchers(call, box->Rewards, ScratcherWinSourceEnum::LootBox);
    const std::string& vipPointsId = call.Config().Setting("VipPointsId");
    if (box->Rewards.Any([&](const auto& reward) { return reward->StorageItemId == vipPointsId; }))
        box->VIPStatus = Account(call).VipStatus();
    CrackLootBoxResponse reply;
    reply.LootBoxReward = box;
    return reply;
}

std::string Today(Call& call) {
    const std::string& pretended = ProgressOf(call)->PretendedToday;
    return pretended.empty() ? call.DateNow().AddHours(CalendarUtcOffset(call)).ToString(CalendarRewardsVO::DateFormat) : pretended;
}

// The calendar's day of today; null if the player has already collected it.
Ptr<CalendarRewardsVO> WaitingDay(Call& call) {
    const std::string today = Today(call);
    if (ProgressOf(call)->CollectedDays.Contains(today)) return nullptr;
    return FindRow(call, "CalendarRewards", &CalendarRewardsVO::CalendarId, [&](const auto& day) { return day.FallsOn(today); });
}

// Returns by how much the calendar's coins and points are multiplied for the player. The number stays as his client was last told, even if
// his usual bet changes meanwhile.
std::int64_t ToldMultiplier(const Call& call) { return call.Player().Peek<HolidaySlice>().TimesCalendarCoins; }

template <class Day> Ptr<Day> ForPlayer(Call& call, const Ptr<Day>& day) {
    return TimesCoins(day, call.Config().Setting("RegularCurrencyId"), call.Config().Setting("HolidayEventPointsCurrencyId"),
                      ToldMultiplier(call));
}

CollectCalendarRewardResponse GetCalendarRewards(Call& call) {
    CollectCalendarRewardResponse reply;
    reply.AllCollectedRewards = ProgressOf(call)->CollectedDays;
    reply.TodayAsPST = Today(call);
    return reply;
}

CollectCalendarRewardResponse CollectCalendarReward(Call& call) {
    const Ptr<CalendarRewardsVO> day = ForPlayer(call, WaitingDay(call));
    if (!day) RefuseDeviceBehind("No day of the calendar is waiting");
    ProgressOf(call)->CollectedDays.Add(Today(call));

    CollectCalendarRewardResponse reply = GetCalendarRewards(call);
    reply.CalendarRewards = day;
    reply.CalendarRewardsBonus =
        ForPlayer(call, FindRow(call, "CalendarRewardsBonus", &CalendarRewardsBonusVO::CalendarId,
                                [&](const auto& bonus) { return bonus.ConsecutiveCollectionNeeded == reply.AllCollectedRewards.Count(); }));
    List<Ptr<StorageItemSTO>> rewards{Create<StorageItemSTO>(StorageItemSTO{day->RewardItem, day->Amount})};
    if (const auto& bonus = reply.CalendarRewardsBonus)
        rewards.Add(Create<StorageItemSTO>(StorageItemSTO{bonus->RewardItem, bonus->Amount}));
    GrantWithScratchers(call, rewards, ScratcherWinSourceEnum::DailyRewards);
    return reply;
}

void AddCalendarSlice(Call& call, FetchPlayerServiceResponse& payload) {
    if (!ActiveHolidayEvent(call)) return;
    const bool isWaiting = bool(WaitingDay(call));
    if (const std::int64_t times = GiftMultiplier(call, ToldMultiplier(call), isWaiting); times != ToldMultiplier(call))
        call.Player().Get<HolidaySlice>()->TimesCalendarCoins = times;
    payload.Slices.Add(HolidaySlice{isWaiting, Today(call), ToldMultiplier(call), ProgressOf(call)->CollectedDays.Count()});
}

// The offer of the running event, which the player can buy as often as he likes.
OfferSource::Offers OfferOfEvent(Call& call) {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent(call);
    if (!event || event->OfferId.empty()) return {};
    const auto& row = call.Config().Row<StoreOfferVO>("StoreOffers", event->OfferId);
    const auto offer = FromJsonValue<StoreOfferTO>(JsonValueOf(row));
    const auto [start, end] = RunOf(call, *event);
    offer->OfferId = row.Id;
    offer->Product1Id = row.Product1;
    offer->StartTime = start.UnixMilliseconds() / 1000;
    offer->EndTime = end.UnixMilliseconds() / 1000;
    return {offer};
}

std::optional<StorageItemSTO> GiftOfEvent(Call& call) {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent(call);
    if (!event || event->GiftEconomyItem.empty()) return std::nullopt;
    return StorageItemSTO{event->GiftEconomyItem, event->GiftAmount};
}

// Commands for tests

BaseServiceResponse SetCurrentHolidayCalendarDate(Call& call, const std::string&, const std::string& value) {
    ProgressOf(call)->PretendedToday = value;
    return {};
}

// Marks the first days of the calendar as collected, but not today, so that today's reward can still be collected.
BaseServiceResponse SetCalendarClaimCount(Call& call, const std::string&, const std::string& value) {
    const Ptr<HolidayProgress> progress = ProgressOf(call);
    const std::string today = Today(call);
    const int count = Parse::Int(value).value();
    progress->CollectedDays.Clear();
    for (const auto& [id, day] : call.Config().Rows<CalendarRewardsVO>("CalendarRewards"))
        if (day->CalendarId == progress->EventId && !day->FallsOn(today) && progress->CollectedDays.Count() < count)
            progress->CollectedDays.Add(day->DateInYearOf(today));
    return {};
}

BaseServiceResponse ClearCalendarClaimForDay(Call& call, const std::string&, const std::string& value) {
    ProgressOf(call)->CollectedDays.Remove(value);
    return {};
}

// A developer's command. Switches the events on or off, sets how many days of the calendar are collected, or sets the clock to a day of an
// event. That day always lies in the past: if the clock moved forward, the daily login bonus would be due, and appear before the event.
std::string ChangeHoliday(Call& call, const DevCommand::Words& words) {
    if (holidaySwitch.TryTurn(call, words[0])) return "ok";
    if (words[0] == "days") {
        SetCalendarClaimCount(call, {}, words[1]);
    } else {
        const auto& event = call.Config().Row<HolidayEventsVO>("HolidayEvents", words[0]);
        const auto noonIn = [&](DateTime year) {
            return event.RunAt(year, CalendarUtcOffset(call)).start.AddDays(Parse::Int(words.At(1, "1")).value() - 1).AddHours(12);
        };
        const DateTime now = call.DateNow();
        call.Core().Clock().Set(noonIn(noonIn(now) <= now ? now : now.AddMonths(-12)).UnixMilliseconds());
    }
    return "ok";
}

const SpinHook holidayDrops({.answer = DropItem});
const DueHook holidayEvents(BeginEventIfDue);
const PlayerPayloadHook calendarSlice(AddCalendarSlice);
const OfferSource holidayOffer(OfferOfEvent);
const EventItems holidayItems([](Call& call, const std::string& itemId, DateTime orderTime) {
    return Text::Split(call.Config().Setting("HolidayEventCurrencyIds"), '&').Contains(itemId) &&
           !HasUseFor(call, HolidayEventAt(call, orderTime), itemId);
});
const GiftHook holidayGift({.holidayGift = GiftOfEvent});
const ItemKeeper pointsKeeper(
    {.keeps = [](Call& call, const std::string& itemId) { return itemId == call.Config().Setting("HolidayEventPointsCurrencyId"); },
     .count = [](Call& call, const std::string&) { return ProgressOf(call)->Points; },
     .add = [](Call& call, const std::string&, std::int64_t amount) { ProgressOf(call)->Points += amount; }});

const ServiceMethod holidayMethods[] = {
    {"holidayEventService/getActiveEventPoints", GetActiveEventPoints},
    {"holidayEventService/exchangeEventPoints", ExchangeEventPoints, RunsOnce},
    {"holidayEventService/getOwnedLootBoxesAndKeys", GetOwnedLootBoxesAndKeys},
    {"holidayEventService/openLootBox", OpenLootBox, RunsOnce},
    {"holidayEventService/getCalendarRewards", GetCalendarRewards},
    {"holidayEventService/collectCalendarReward", CollectCalendarReward, RunsOnce},
    {"holidayEventCheatService/setCurrentHolidayCalendarDate", SetCurrentHolidayCalendarDate, {.lead = Lead::Nothing}},
    {"holidayEventCheatService/setCalendarClaimCount", SetCalendarClaimCount, {.lead = Lead::Nothing}},
    {"holidayEventCheatService/clearCalendarClaimForDay", ClearCalendarClaimForDay, {.lead = Lead::Nothing}}};
// Announces the event to players who haven't taken part in it yet.
const Announcement holidayBegins([](Call& call) -> Ptr<WhatsNewTO> {
    const Ptr<HolidayEventsVO> event = ActiveHolidayEvent(call);
    const Ptr<HolidayProgress> progress = ProgressOf(call);
    if (!event || progress->HasTraded || !progress->CollectedDays.IsEmpty()) return nullptr;
    const auto [start, end] = RunOf(call, *event);
    return Create<WhatsNewTO>(WhatsNewTO{.Id = Format("Holiday{0}{1}", event->Id, start.Year()),
                                         .PopupAssetId = Format("Holiday{0}News", event->Id),
                                         .EndTime = start.AddDays(7).UnixMilliseconds() / 1000,
                                         .CountdownTime = end.UnixMilliseconds() / 1000,
                                         .MinLevel = Announcement::LowestLevel,
                                         .UseLocalization = true,
                                         .Title = "Holiday" + event->Id,
                                         .Body = "HolidayNewsBody",
                                         .PrimaryAction = "HolidayEvent",
                                         .PrimaryActionText = "HolidayNewsButton",
                                         .IsCloseVisible = true});
});
const DevCommand holidayCommand("holiday <event> [day] | days <collected> | on | off", ChangeHoliday);

}

bool HasHolidayUseFor(Call& call, const std::string& itemId) { return HasUseFor(call, ActiveHolidayEvent(call), itemId); }

}
