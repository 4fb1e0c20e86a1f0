#include "game/features/holiday/windows/HolidayEventCalendarView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(CalendarRewardItemView)
COMPONENT(CalendarRewardBonusItemView)
COMPONENT(HolidayEventCalendarView)

namespace {

// Stored on the device: the day on which the player has last closed the calendar. On that day, the lobby doesn't open it by itself again.
constexpr const char* ClosedOnKey = "HolidayCalendar.ClosedOn";

// If at most this many days are left, they are shown as large cards with their rewards.
constexpr int MostCards = 5;

bool WasCollected(const CalendarRewardsVO& day) {
    return Holidays().HasCalendarRewards() && Holidays().AllCollectedRewards().Contains(day.CurrentDate());
}
bool WasMissed(const CalendarRewardsVO& day) { return day.HasEnded() && !WasCollected(day); }

Ref<SceneObject> AddTo(const Ref<SceneObject>& parent, const std::string& assetId, const std::string& name) {
    const Ref<SceneObject> object = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
    object->SetName(name);
    object->SetParentAndResetTransform(parent);
    return object;
}

}

void CalendarRewardItemView::Populate(Ptr<CalendarRewardsVO> day, Delegate<void()> claim) {
    RewardsVO = std::move(day);
    OwnerSceneObject().Get<Button>()->SetOnClick(std::move(claim));
    dayText->SetText(Format(GetLocalizedString("HolidayCalendarDay"), RewardsVO->CalendarIndex));
    coinsText->SetText(FormatCount(RewardsVO->Amount, {CountForm::Short}));

    const bool isCoins = RewardsVO->RewardItem == GameSettings().RegularCurrencyId();
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenIsCoins, isCoins);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenIsEconItem, !isCoins);
    if (!isCoins)
        storageItemView->Populate(BaseStorageItem::FromStorageItemSTO({RewardsVO->RewardItem, RewardsVO->Amount}), {},
                                  {.shortNumbers = true, .amountTextKey = "HolidayMultipleDrops"});
    SetState(CollectionState::None);
}

void CalendarRewardItemView::RefreshState(bool isEventActive) {
    if (WasCollected(*RewardsVO)) SetState(CollectionState::Claimed);
    else if (!isEventActive) SetState(CollectionState::Missed);
    else if (RewardsVO->IsActive()) SetState(CollectionState::Pending);
    else if (RewardsVO->HasEnded()) SetState(CollectionState::Missed);
}

void CalendarRewardItemView::SetState(CollectionState state) {
    OwnerSceneObject().Get<Button>()->SetInteractable(state == CollectionState::Pending);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenClaimed, state == CollectionState::Claimed);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenPending, state == CollectionState::Pending);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenMissed, state == CollectionState::Missed);
}

void CalendarRewardBonusItemView::Populate(const CalendarRewardsBonusVO& bonus) {
    for (const Ref<Image>& image : images) ImageExtension::LoadSprite(image, GameEngine::GetVO<EconomyItemVO>(bonus.RewardItem)->SpriteId);
    text->SetText(Format(GetLocalizedString("HolidayMultipleDrops"), FormatCount(bonus.Amount, {CountForm::Short})));
}

bool HolidayEventCalendarView::WasClosedToday() {
    return GameEngine::LocalPlayerDataManager()->GetString(ClosedOnKey) == HolidayEventsManager::TodayAsPST();
}

void HolidayEventCalendarView::Populate(Ref<PlayerHomeView>) {
    const Ptr<HolidayEventsVO> event = HolidayEventsManager::ActiveHolidayEvent();
    eventEnd = event->EndDateTime();
    ShowCountdown(eventEnd);
    OfferClaim(HolidayEventsManager::HasPendingCalendarReward());
    AddDays(*event);
    AddMarks(*event);
    infoTooltip->Populate({});
    RefreshDays();

    claimButton->SetOnClick({this, &HolidayEventCalendarView::OnClaimedClicked});
    continueButton->SetOnClick({this, &HolidayEventCalendarView::Close});
    GameEngine::AddEventListener(HolidayEvents::OnHolidayCalendarAwarded, {this, &HolidayEventCalendarView::OnHolidayCalendarAwarded});
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &HolidayEventCalendarView::OnNextDay});
}

bool HolidayEventCalendarView::IsOutdated() const { return Base::IsOutdated() || Holidays().HasCollectedElsewhere(); }

void HolidayEventCalendarView::OnNextDay() {
    const bool isClaiming = claimButton->IsActiveAndEnabled() && !claimButton->Interactable();
    if (!eventEnd.IsNone() && !isClaiming) OfferClaim(HolidayEventsManager::HasPendingCalendarReward());
}

// Refreshes the days once a second, just after the moment at which a day or the event can start or end.
void HolidayEventCalendarView::OnUpdate() {
    const std::int64_t second = (ServerTime::UtcNow().UnixMilliseconds() - 1) / 1000;
    if (!eventEnd.IsNone() && std::exchange(refreshedSecond, second) != second) RefreshDays();
}

void HolidayEventCalendarView::OnClaimedClicked() {
    // not only the button calls this, but also a tap on today's tile
    if (!claimButton->IsActiveAndEnabled() || !claimButton->Interactable()) return;
    claimButton->SetInteractable(false);
    Holidays().CollectCalendarReward();
}

Routine HolidayEventCalendarView::HandOver(Ptr<CalendarRewardsVO> day, Payout payout) {
    closeButton->SetInteractable(false);
    RefreshDays(); // marks the day as collected
    const Ref<Animator> mark = progressBarAnimators.At(Holidays().AllCollectedRewards().Count() - 1);
    if (mark) mark->SetBool("IsVisible", true);
    co_await Seconds{0.2};
    const auto card = itemViews.Find([&](const auto& view) { return view->Day().CalendarIndex == day->CalendarIndex; });
    Answer<> landed;
    payout.Fly(landed, card ? &card->OwnerSceneObject() : nullptr);
    if (landed.HasCome()) co_await Seconds{0.6}; // no reward flies to a counter, so give him time to see that the day is marked
    co_await landed;
    Close();
}

void HolidayEventCalendarView::Close() {
    GameEngine::LocalPlayerDataManager()->SetString(ClosedOnKey, HolidayEventsManager::TodayAsPST());
    Start(CloseNextFrame());
}

Routine HolidayEventCalendarView::CloseNextFrame() {
    ToggleLoader(true);
    co_await NextFrame();
    EndAllLoaderReasons();
    Base::Close();
}

void HolidayEventCalendarView::AddDays(const HolidayEventsVO& event) {
    const List<Ptr<CalendarRewardsVO>> days = HolidayEventsManager::CalendarDays();
    const int folded = days.FindIndex([](const Ptr<CalendarRewardsVO>& day) { return !WasMissed(*day); });
    const int first = folded > 1 ? folded : 0;
    areCards = days.Count() - first <= MostCards;
    if (first > 0) {
        const auto past = areCards ? pastCardsTemplate->Instantiate(cards) : pastDaysTemplate->Instantiate(calendarItemRows[0]);
        past->GetInChildren<Label>()->SetText(
            Format(GetLocalizedString("HolidayCalendarFolded"), days.First()->CalendarIndex, days[first - 1]->CalendarIndex));
    }

    const int perRow = (days.Count() + calendarItemRows.Count() - 1) / calendarItemRows.Count();
    for (int i = first, place = first > 0 ? 1 : 0; i < days.Count(); ++i, ++place) {
        const Ref<SceneObject> tile = areCards ? (days[i]->IsActive() ? todayTemplate : cardTemplate)->Instantiate(cards)
                                               : AddTo(calendarItemRows[place / perRow], event.CalendarTileAssetId, "");
        tile->SetName(Format("day{0}", days[i]->CalendarIndex));
        itemViews.Add(tile->Get<CalendarRewardItemView>())->Populate(days[i], {this, &HolidayEventCalendarView::OnClaimedClicked});
    }
    for (const Ref<SceneObject>& row : calendarItemRows) row->SetActive(row->ChildCount() > 0);
}

// Adds a row of marks that count the days that the player has collected, and show the bonuses that he gets for some of these numbers. If
// the days are shown as cards, there is no mark below a card that he has missed.
void HolidayEventCalendarView::AddMarks(const HolidayEventsVO& event) {
    int reachable = 0;
    for (const Ref<CalendarRewardItemView>& view : itemViews) reachable += !WasMissed(view->Day());
    const auto bonuses = HolidayEventsManager::CalendarBonuses().Where(
        [&](const Ptr<CalendarRewardsBonusVO>& bonus) { return bonus->ConsecutiveCollectionNeeded <= reachable; });
    const Ref<SceneObject>& bar = areCards ? cardMarks : progressParent;
    bar->SetActive(!bonuses.IsEmpty());
    if (bonuses.IsEmpty()) return;

    int number = 0;
    if (!areCards) {
        while (number < bonuses.Last()->ConsecutiveCollectionNeeded) AddMark(event, bonuses, bar, ++number);
        return;
    }
    for (const Ref<CalendarRewardItemView>& card : itemViews) {
        const Ref<SceneObject> place = WasMissed(card->Day()) ? bar->AddChild("gap") : AddMark(event, bonuses, bar, ++number);
        place->SetSize({card->OwnerSceneObject().Width(), place->Height()});
    }
}

Ref<SceneObject> HolidayEventCalendarView::AddMark(const HolidayEventsVO& event, const Bonuses& bonuses, const Ref<SceneObject>& bar,
                                                   int number) {
    const auto bonus = bonuses.Find([&](const auto& one) { return one->ConsecutiveCollectionNeeded == number; });
    const auto mark = AddTo(bar, bonus ? event.CalendarEconItemAssetId : event.CalendarCheckAssetId, Format("mark{0}", number));
    if (bonus) mark->Get<CalendarRewardBonusItemView>()->Populate(*bonus);
    const int collected = Holidays().AllCollectedRewards().Count();
    const Ref<Animator> animator = progressBarAnimators.Add(mark->Get<Animator>());
    animator->SetBool("IsVisible", collected >= number);
    animator->SetBool("IsHighlighted", collected == number && HolidayEventsManager::HasPendingCalendarReward());
    return mark;
}

void HolidayEventCalendarView::OfferClaim(bool isPending) {
    claimButton->OwnerSceneObject().SetActive(isPending);
    continueButton->OwnerSceneObject().SetActive(!isPending);
}

// Updates the tiles of all days, which can't be collected after the event's end. It compares with `eventEnd`, as `ActiveEvent` may already
// be the next event.
void HolidayEventCalendarView::RefreshDays() {
    const bool isEventActive = ServerTime::UtcNow() <= eventEnd;
    for (const Ref<CalendarRewardItemView>& view : itemViews) view->RefreshState(isEventActive);
    if (isEventActive) return;
    OfferClaim(false);
    infoTooltip->DisableButton();
    for (const Ref<Animator>& animator : progressBarAnimators) animator->SetBool("IsHighlighted", false);
    eventEnd = {};
}

}
