/*
 * Turns clicks on a calendar into a selection of days, a price and a verdict on whether they can
 * be booked. `Populate` must come first, as it stores the tile and the rates that all the checks
 * read. Each click then passes through `ValidateClick`, which stores the selection in the manager,
 * looks for an objection and refreshes the price, the cells and the Next button. For a buffet,
 * `RefreshDiners` has the last word, because it also compares the party with the places left. The
 * selection, the cost and the number of diners live in the manager, where the confirmation page
 * reads them.
 */
#include "game/features/loyalty/booking/LoyaltyRewardsBookingView.h"

#include "engine/platform/Device.h"
#include "engine/scene/Template.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/loyalty/LoyaltySettings.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsBookingView)
COMPONENT(LoyaltyRewardsBookingView_v2)

namespace {

constexpr Color TooDearColor{1, 0.3f, 0.25f};

Ref<LoyaltyRewardsManager> Manager() { return LoyaltyRewardsManager::Get(); }
bool CanPay(const LoyaltyRewardsCostInfo& cost) { return CorvaneEngine::PlayerStats()->PremiumCurrency() >= cost.TotalFinalCost; }

// Reads the manager's selection, so that must be stored first and must not be empty. With the
// nights of 10 and 11 June selected, check-in is 10 June and check-out is 12 June.
std::string CheckInAndOutText() {
    const auto line = [](const char* key, DateTime day) {
        return GameEngine::GetLocalizedString(key) + ":\n" + day.ToString("dddd, MMMM d");
    };
    return line("LoyaltyRewardsCheckIn", Manager()->FirstSelectedDate()) + "\n" + line("LoyaltyRewardsCheckOut", Manager()->CheckOutDate());
}

}

// Meant to run once for each view: `dayViews` and `dailyRatesMap` are added to without being
// cleared. The tile is stored first because `IsBuffet` reads it.
void BaseLoyaltyRewardsBookingView::Populate(const List<Ptr<DailyRateTO>>& rates, const Ptr<LoyaltyRewardsTileVO>& tile) {
    currentTileVo = tile;
    ReadRates(rates);
    const DateTime now = ServerTime::Now();
    currentDate = DateTime(now.Year(), now.Month(), 1);
    Manager()->ClearSelection();

    previousMonthButton->OnClick().Add({this, [this] { TurnMonth(-1); }});
    nextMonthButton->OnClick().Add({this, [this] { TurnMonth(1); }});
    guestsPlusButton->OnClick().Add({this, [this] { ChangeDiners(1); }});
    guestsMinusButton->OnClick().Add({this, [this] { ChangeDiners(-1); }});
    nextButton->OnClick().Add({this, [] {
                                   AudioUtils::PlayButtonSound();
                                   LoyaltyRewardsManagerEvent::Send(LoyaltyRewardsManagerEvent::OnNextButtonClick);
                               }});
    nextButton->SetInteractable(false);

    for (const Ref<Label>& text : {baseCostNumberText, vipDiscountNumberText, totalCostNumberText}) text->SetText("0");
    yourGemsNumberText->SetText(FormatCount(CorvaneEngine::PlayerStats()->PremiumCurrency()));
    guestsContainer->SetActive(IsBuffet());
    for (const Ref<SceneObject>& part : nonBuffetTransforms) part->SetActive(!IsBuffet());
    nightsHint->SetText(GetLocalizedString(MaxDays() > 1 ? "LoyaltyRewardsPickNights" : "LoyaltyRewardsPickNight"));

    daysContainer->RemoveAllChildren();
    for (int i = 0; i < calendarDays; ++i) {
        const Ref<LoyaltyRewardsDayView> cell = dayViews.Add(dayViewTemplate->Instantiate<LoyaltyRewardsDayView>(daysContainer));
        cell->OwnerSceneObject().SetName("day" + std::to_string(i));
        cell->Populate({this, &BaseLoyaltyRewardsBookingView::ValidateClick});
    }
    // No day is selected yet, so even with `true` the Next button stays disabled. For a room this
    // call does nothing, so the calendar still has to be drawn by the next line.
    RefreshDiners(true);
    RefreshCalendar();
}

// Stores the price of each day, and how far the player can turn the calendar's pages.
void BaseLoyaltyRewardsBookingView::ReadRates(const List<Ptr<DailyRateTO>>& rates) {
    minDate = maxDate = DateTime::Now().Date();
    for (const Ptr<DailyRateTO>& rate : rates) {
        const DateTime day = rate ? DayOfText(rate->Date) : DateTime();
        // Of several rates for the same date, the first one counts.
        if (day.IsNone() || dailyRatesMap.Contains(rate->Date)) continue;
        dailyRatesMap.Set(rate->Date, rate);
        minDate = std::min(minDate, day);
        maxDate = std::max(maxDate, day);
    }
    // Days after the last rate but in the same month then appear as unavailable instead of empty.
    // If the last rate is for 12 June, the calendar's range runs to 30 June.
    maxDate = DateTimeExtensions::LastDayOfMonth(maxDate);
}

bool BaseLoyaltyRewardsBookingView::ValidVIPLevelOrHasOwedBookings() const {
    // A tile that is neither a buffet nor a room can't be booked, whatever the player's level.
    if (!IsBuffet() && !currentTileVo->IsRoom()) return false;
    const int owed = IsBuffet() ? Manager()->OwedBuffetBookingCount : Manager()->OwedHotelBookingCount;
    // One owed booking is enough to lift the level requirement: a player of level 0 who is owed a
    // night passes for a tile that needs level 5.
    return owed > 0 || CorvaneEngine::PlayerStats()->VipLevel() >= currentTileVo->VipLevel;
}

int BaseLoyaltyRewardsBookingView::MaxDays() const {
    const Ptr<VIPTierVO> tier = CorvaneEngine::PlayerStats()->VipTier();
    // The larger of the two allowances counts, not their sum: a tier with 3 nights and 1 owed
    // night give 3. Without a tier, only the owed nights remain.
    return IsBuffet() ? 1 : std::max(tier ? tier->ConsecutiveRoomBookings : 0, Manager()->OwedHotelBookingCount);
}

LoyaltyRewardsCostInfo BaseLoyaltyRewardsBookingView::Cost(const List<DateTime>& dates) const {
    // A buffet gets no VIP discount but depends on the number of diners. A room is priced for a
    // count of 1 with the player's discount.
    if (IsBuffet()) return {dates, dailyRatesMap, 0, currentBuffetGuestCount};
    return {dates, dailyRatesMap, CorvaneEngine::PlayerStats()->LoyaltyDiscount(), 1};
}

// The first check that fails decides the text, so the order sets which reason the player sees.
// `days` must hold at least one day and include days without a rate, or a gap in a stay would go
// unnoticed.
std::string BaseLoyaltyRewardsBookingView::ObjectionTo(const List<DateTime>& days) const {
    if (!ValidVIPLevelOrHasOwedBookings())
        return Format(GetLocalizedString(IsBuffet() ? "LoyaltyRewardsTooltipVIPTooLowBuffet" : "LoyaltyRewardsTooltipVIPTooLowRoom"),
                      currentTileVo->VipLevel);
    if (const std::int64_t hours = Manager()->BookingCooldownHoursLeft(); hours >= 1)
        return Format(GetLocalizedString("LoyaltyRewardsTooltipCoolDownTimeLeft"), hours);
    if (days.Count() > MaxDays())
        return Format(GetLocalizedString("LoyaltyRewardsTooltipMaximumReservationVIP"), CorvaneEngine::PlayerStats()->VipLevel(),
                      MaxDays());
    // This must precede the next check, which dereferences the rate of the first day.
    if (days.Any([this](DateTime day) { return !RateOf(day); })) return GetLocalizedString("LoyaltyRewardsTooltipDatesUnavailable");
    if (RateOf(days.First())->CloseToArrival) return GetLocalizedString("LoyaltyRewardsTooltipCloseToArrival");
    if (DayAt(days.Last()).isClosedToDeparture) return GetLocalizedString("LoyaltyRewardsTooltipCloseToDeparture");
    if (!CanPay(Cost(days))) return GetLocalizedString("LoyaltyRewardsTooltipNeedMoreGems");
    return {};
}

void BaseLoyaltyRewardsBookingView::ValidateClick(DateTime date) {
    List<DateTime>& selected = Manager()->selectedDates;
    // With only 10 June selected, a click on 12 June gives the 10th, 11th and 12th. As three days
    // are then selected, the next click starts afresh.
    const bool extends = selected.Count() == 1 && date > selected.First() && !IsBuffet();
    List<DateTime> days;
    for (DateTime day = extends ? selected.First() : date; day <= date; day = day.AddDays(1)) days.Add(day);
    // The manager keeps only days that have a rate, while `days` keeps the whole range for the
    // checks. If the 11th has no rate, the 10th and 12th are stored, but the stay is refused.
    selected = days.Where([this](DateTime day) { return bool(RateOf(day)); });

    const std::string objection = ObjectionTo(days);
    const bool isBookable = objection.empty();
    ShowVerdict(isBookable, isBookable ? CheckInAndOutText() : objection);
    ColorTotal(CanPay(Cost(days)));
    RefreshBuyInfo(isBookable);
    // Set only after `ShowVerdict`, which compares the new verdict with that of the previous
    // click.
    lastValidSelection = isBookable;
    // For a buffet, this can still turn a good verdict into a refusal if too few places are left.
    RefreshDiners(isBookable);
}

void BaseLoyaltyRewardsBookingView::ChangeDiners(int step) {
    const int count = std::clamp(currentBuffetGuestCount + step, 1, MaxDiners);
    // At a limit the clamped count doesn't change, so a step up from 2 diners ends here without a
    // sound or a refresh.
    if (std::exchange(currentBuffetGuestCount, count) == count) return;
    OnDinersChanged();
    RefreshDiners(Manager()->BookingCooldownHoursLeft() < 1);
}

void BaseLoyaltyRewardsBookingView::RefreshDiners(bool isBookable) {
    if (!IsBuffet()) return;
    if (!ValidVIPLevelOrHasOwedBookings()) {
        for (const Ref<Button>& button : {guestsPlusButton, guestsMinusButton, nextButton}) button->SetInteractable(false);
        return;
    }
    // The confirmation page tells a buffet from a room by this number, so it is set only for
    // buffets.
    Manager()->numberOfBuffets = currentBuffetGuestCount;
    guestsMinusButton->SetInteractable(currentBuffetGuestCount > 1);
    guestsPlusButton->SetInteractable(currentBuffetGuestCount < MaxDiners);
    // The player is one of the diners: 2 diners mean 1 guest.
    const int guests = currentBuffetGuestCount - 1;
    const char* key = guests == 0   ? "LoyaltyRewardsMyself"
                      : guests == 1 ? "LoyaltyRewardsMyselfPlusGuest"
                                    : "LoyaltyRewardsMyselfPlusGuests";
    guestsText->SetText(Format(GetLocalizedString(key), guests));

    const LoyaltyRewardsCostInfo cost = Cost(Manager()->selectedDates);
    ColorTotal(CanPay(cost));
    // The check for an empty list protects the call of `First` below. A selection that has already
    // been refused skips the block, so its reason stays on display.
    isBookable = isBookable && !cost.SelectedRatesList.IsEmpty() && CanPay(cost);
    if (isBookable) {
        // With 1 place left and 2 diners, the day is refused.
        isBookable = cost.SelectedRatesList.First()->Inventory >= currentBuffetGuestCount;
        ShowVerdict(isBookable, isBookable ? "" : GetLocalizedString("LoyaltyRewardsTooltipBuffetMaxed"));
    }
    RefreshBuyInfo(isBookable);
}

void BaseLoyaltyRewardsBookingView::ColorTotal(bool isAffordable) {
    totalCostNumberText->SetColor(isAffordable ? Color::White() : TooDearColor);
}

void BaseLoyaltyRewardsBookingView::RefreshBuyInfo(bool isBookable) {
    // The cost is stored in the manager before `OnCostChanged` runs, because the override reads it
    // from there. The confirmation page shows the same value.
    const LoyaltyRewardsCostInfo& cost = Manager()->cost = Cost(Manager()->selectedDates);
    baseCostNumberText->SetText(FormatCount(cost.TotalBaseCost));
    vipDiscountNumberText->SetText(FormatCount(cost.TotalDiscount));
    totalCostNumberText->SetText(FormatCount(cost.TotalFinalCost));
    OnCostChanged();
    RefreshCalendar();
    nextButton->SetInteractable(isBookable);
}

// Doesn't check the range itself: it relies on `RefreshCalendar` to disable the button that would
// leave it.
void BaseLoyaltyRewardsBookingView::TurnMonth(int step) {
    currentDate = currentDate.AddMonths(step);
    RefreshCalendar();
}

void BaseLoyaltyRewardsBookingView::RefreshCalendar() {
    currentMonthText->SetText(currentDate.ToString("MMMM yyyy"));
    // `currentDate` is the first of a month. With a `minDate` of 10 June, the button works on the
    // July page but not on the June page.
    previousMonthButton->SetInteractable(currentDate > minDate);
    // Compares the last cell, not the month. If 1 June is in the seventh cell, the 35 cells end on
    // 29 June, so the button stays enabled and 30 June can be reached on the July page.
    nextMonthButton->SetInteractable(FirstCell().AddDays(calendarDays - 1) < maxDate);
    for (int i = 0; i < calendarDays; ++i) dayViews[i]->SetState(DayAt(FirstCell().AddDays(i)));
}

LoyaltyRewardsDayView::Day BaseLoyaltyRewardsBookingView::DayAt(DateTime date) const {
    using enum LoyaltyDayState;
    LoyaltyRewardsDayView::Day day{.date = date, .isOfOtherMonth = date.Month() != currentDate.Month()};
    const Ptr<DailyRateTO> rate = RateOf(date), nextRate = RateOf(date.AddDays(1));
    if (!rate) {
        // Days without a rate are marked unavailable only within the calendar's range; outside it
        // their cells are empty.
        day.state = date >= minDate && date <= maxDate ? Unavailable : Empty;
        return day;
    }
    const bool isSelected = Manager()->selectedDates.Contains(date);
    // Selection takes precedence, so a selected buffet day stays marked as selected even when it
    // has too few places for the party.
    day.state = isSelected ? Selected : IsBuffet() && rate->Inventory < currentBuffetGuestCount ? Unavailable : Available;
    day.amount = rate->ZemBucket;
    day.startsRange = isSelected && date == Manager()->FirstSelectedDate();
    day.endsRange = isSelected && date == Manager()->LastSelectedDate();
    day.isClosedToArrival = rate->CloseToArrival;
    // The guest leaves on the day after his last night, so the next day's rate decides. If 12 June
    // is closed to departure, the night of 11 June can't be the last one. Without a rate for the
    // next day, nothing forbids it.
    day.isClosedToDeparture = nextRate && nextRate->CloseToDeparture;
    return day;
}

void LoyaltyRewardsBookingView::ShowVerdict(bool isBookable, const std::string& text) {
    if (!text.empty()) tooltipText->SetText(text);
    tooltipAnimator->SetBool("IsVisible", !isBookable);
    // The animation plays only when a bookable selection gives way to a refused one, not on each
    // further refusal.
    if (!isBookable && lastValidSelection) tooltipAnimator->SetTrigger("Pop");
}

void LoyaltyRewardsBookingView::OnDinersChanged() { AudioUtils::PlayButtonSound(); }

// Prepares its own parts before calling the base, which for a buffet may already reach
// `OnCostChanged`. For a room that first happens on a click, so the fee has to be hidden here.
void LoyaltyRewardsBookingView_v2::Populate(const List<Ptr<DailyRateTO>>& rates, const Ptr<LoyaltyRewardsTileVO>& tile) {
    const Ptr<ShowUpdateButtonTO> update = CorvaneEngine::PlayerStats()->ShowUpdateButtonConfig();
    const bool mustUpdate = update && update->ShowUpdateToBook;
    nextButton->OwnerSceneObject().SetActive(!mustUpdate);
    updateButton->OwnerSceneObject().SetActive(mustUpdate);
    updateButton->OnClick().Add({this, &LoyaltyRewardsBookingView_v2::OnUpdateButtonClick});
    resortFeeText->SetText(Format(GetLocalizedString("LoyaltyRewardsResortFee"), GameSettings<LoyaltySettings>().LoyaltyResortFee()));
    resortFeeText->OwnerSceneObject().SetActive(false);
    tooltip->Populate({});
    Base::Populate(rates, tile);
}

void LoyaltyRewardsBookingView_v2::ShowVerdict(bool isBookable, const std::string& text) { tooltip->ToggleTooltip(!isBookable, text); }

void LoyaltyRewardsBookingView_v2::OnCostChanged() {
    // Runs whenever the price is refreshed, so the fee disappears again once no day is selected.
    resortFeeText->OwnerSceneObject().SetActive(!Manager()->selectedDates.IsEmpty() && Manager()->cost.HasResortFee());
}

void LoyaltyRewardsBookingView_v2::OnUpdateButtonClick() {
    AudioUtils::PlayButtonSound();
    // Without an analytics manager, the link is still opened.
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordLoyaltyUpdateButtonClick();
    Device::OpenAddress(CorvaneEngine::UpdateGameLink());
}

}
