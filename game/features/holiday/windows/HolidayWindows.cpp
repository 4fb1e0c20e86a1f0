// Registers the windows of the holiday events with the lobby, and shows the result of a claim.
#include "engine/platform/Preferences.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/holiday/windows/BaseHolidayEventPopup.h"
#include "game/features/holiday/windows/HolidayEventCalendarView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

Ptr<HolidayEventsVO> RunningEvent() { return HolidayEventsManager::ActiveHolidayEvent(); }

List<std::string> WithoutEmpties(const List<std::string>& ids) {
    return ids.Where([](const std::string& id) { return !id.empty(); });
}

void ReportClaim(const HolidayAward& award) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    const auto data = Create<AnalyticsData>();
    const auto setReward = [&](auto amount, const std::string& type) {
        data->Set("reward_amount", amount);
        data->Set("reward_type", type);
    };
    if (const auto& bundle = award.bundle) {
        data->Set("holiday_event_id", bundle->EventId);
        data->Set("holiday_event_bundle_id", bundle->Id);
        data->Set("user_selection", std::string(NameOf(award.type)));
        data->Set("holiday_event_points", bundle->Cost);
        setReward(award.payout.Coins(), GameSettings().RegularCurrencyId());
    } else {
        const LootBoxRewardTO& box = *award.lootBox;
        data->Set("holiday_event_id", box.EventId);
        data->Set("user_selection", "");
        data->Set("holiday_event_points", box.CoinAmount());
        if (const auto& status = box.VIPStatus; status && !status->PlayerId.empty()) {
            const Ptr<VIPStatusTO> before = CorvaneEngine::PlayerStats()->VIPStatusTO();
            const std::int64_t gain = status->CurrentVIPPoint - (before ? before->CurrentVIPPoint : 0);
            setReward(status->PointsDelta != 0 ? status->PointsDelta : gain, GameSettings().VipPointsId());
        } else if (!box.Scratchers.IsEmpty()) {
            setReward(box.Scratchers.Count(), box.Scratchers.First()->ScratcherType);
        }
    }
    analytics->RecordCustomEvent("holiday_event_popup_button_clicked", data);
}

template <class View> Ref<View> OpenPopup(const PlayerHomeView& lobby) { return Cast<View>(lobby.Windows().ViewOf("HolidayEvent")); }

// Shows what the player has claimed, in the event's window or in a popup of its own. If neither can open, for example because the event has
// ended, the coins only fly to the top bar.
void ShowAward(PlayerHomeView& lobby, const HolidayEventsVO& event, HolidayAward award) {
    using enum HolidayRewardType;
    if (const auto popup = OpenPopup<BaseHolidayEventPopup>(lobby); popup && popup->HandlesAwardAction())
        return popup->OnPurchaseSuccess(award);
    award.TakeVipStatus();
    const std::string& assetId = award.type == Random ? event.RandomPurchaseSuccessAssetId : event.StaticPurchaseSuccessAssetId;
    if (award.type <= Max && event.IsActive()) lobby.OpenWindow("HolidayResult", assetId, {&lobby, &PlayerHomeView::OpenHolidayEventView});
    const auto result = Cast<HolidayEventResultPopup>(lobby.Windows().ViewOf("HolidayResult"));
    if (result) result->Populate(award.payout);
    else award.payout.Fly();
}

void OnHolidayEventAction(Ref<PlayerHomeView> lobby, Ptr<HolidayEventsVO> event, HolidayRewardType type) {
    const auto popup = OpenPopup<BaseHolidayEventPopup>(*lobby);
    const Latch::Hold claim = popup->BeginClaim();
    if (!popup->HandlesAwardAction()) lobby->CloseWindow("HolidayEvent");
    Holidays().ClaimReward(type, {lobby.Get(), [lobby, event, claim](HolidayAward award) {
                                      ReportClaim(award); // before `ShowAward`, as the report needs the VIP points that he had before
                                      ShowAward(*lobby, *event, award);
                                  }});
}

void FillEventPopup(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
    const auto onAction = [lobby, event = RunningEvent()](HolidayRewardType type) { OnHolidayEventAction(lobby, event, type); };
    Cast<BaseHolidayEventPopup>(view)->Populate(lobby, RunningEvent(), {lobby.Get(), onAction}, parameters);
}

// The templates that are loaded for the event's popup. The popups with the result of a claim are among them, so that they can open at once.
List<std::string> AssetsOfEventPopup(const JsonValue&) {
    const Ptr<HolidayEventsVO> event = RunningEvent();
    return WithoutEmpties({event->PopupAssetId, event->StaticPurchaseSuccessAssetId, event->RandomPurchaseSuccessAssetId});
}

bool LacksInventory() {
    Holidays().ForgetFormerEvent();
    return Holidays().Inventory().HolidayEventCurrency() == HolidayInventory::NotFetched || !Holidays().Inventory().HasLootBoxAndKeysData();
}

// Fetches the points and the items. The backend answers requests in their order, so both have come when the second is answered.
void FetchInventory(const JsonValue&, Delegate<void(bool)> done) {
    Holidays().RefreshHolidayEventCurrency();
    Holidays().RequestOwnedLootBoxesAndKeys({&Holidays(), [done] { done(true); }});
}

bool HasCalendar() { return RunningEvent() && !RunningEvent()->CalendarAssetId.empty(); }

List<std::string> AssetsOfCalendar(const JsonValue&) {
    const Ptr<HolidayEventsVO> event = RunningEvent();
    return WithoutEmpties(
        {event->CalendarAssetId, event->CalendarTileAssetId, event->CalendarCheckAssetId, event->CalendarEconItemAssetId});
}

bool LacksCalendarRewards() {
    Holidays().ForgetFormerEvent();
    return !Holidays().HasCalendarRewards() || Holidays().HasCollectedElsewhere();
}

void FetchCalendarRewards(const JsonValue&, Delegate<void(bool)> done) {
    Holidays().RefreshHolidayEventCurrency(); // fetches the player's points, as the calendar's reward may add to them
    Holidays().GetCalendarRewards({&Holidays(), [done] { done(true); }});
}

bool CheckForHolidayCalendarRewards(PlayerHomeView& lobby) {
    return HasCalendar() && HolidayEventsManager::HasPendingCalendarReward() && !HolidayEventCalendarView::WasClosedToday() &&
           !Preferences::GetBool(IHoliday::CalendarOnRequestOnlyKey).value_or(false) && lobby.OpenWindow("HolidayCalendar");
}

const LobbyWindow eventWindow("HolidayEvent", {.traits = LobbyWindow::OverContent | LobbyWindow::MadeAnew | LobbyWindow::NothingAfter,
                                               .fill = FillEventPopup,
                                               .isActive = [] { return bool(RunningEvent()); },
                                               .assetIds = AssetsOfEventPopup,
                                               .refresh = FetchInventory,
                                               .needsRefresh = LacksInventory});
// Shows the result of a claim. `ShowAward` opens this window and fills it.
const LobbyWindow resultWindow("HolidayResult", {.traits = LobbyWindow::OverContent | LobbyWindow::MadeAnew | LobbyWindow::AtOnce |
                                                           LobbyWindow::NothingAfter,
                                                 .fill = [](Ref<BaseViewComponent>, Ref<PlayerHomeView>, const JsonValue&) {},
                                                 .isActive = [] { return bool(RunningEvent()); },
                                                 .assetIds = [](const JsonValue& id) { return List<std::string>{id.AsText()}; }});
const LobbyWindow calendarWindow("HolidayCalendar", {.traits = LobbyWindow::OverContent | LobbyWindow::MadeAnew |
                                                               LobbyWindow::HoldsHolidayText | LobbyWindow::SilentRefresh,
                                                     .fill = LobbyWindow::Populate<HolidayEventCalendarView>,
                                                     .isActive = HasCalendar,
                                                     .assetIds = AssetsOfCalendar,
                                                     .refresh = FetchCalendarRewards,
                                                     .needsRefresh = LacksCalendarRewards});
const LobbyPopupCheck calendarCheck(LobbyCheck::HolidayCalendarRewards, CheckForHolidayCalendarRewards);

}

}
