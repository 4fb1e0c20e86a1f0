/*
 * Runs what the holiday popups share: the countdown, the buttons for the offer and the calendar,
 * and the lock once the event is over. `Populate` must come before any click, as it sets the lobby
 * view that the handlers use, and it ends by letting `Fill` add the popup's own content. The
 * result popup at the end shows the coins won and holds back their payout until it closes.
 */
#include "game/features/holiday/windows/BaseHolidayEventPopup.h"

#include "engine/core/TypeName.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/holiday/HolidayOffers.h"
#include "game/features/holiday/HolidaySettings.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(HolidayEventResultPopup)

void BaseHolidayEventPopup::Populate(Ref<PlayerHomeView> owner, Ptr<HolidayEventsVO> event, Action action,
                                     const JsonValue& additionalParams) {
    OwnerHomeView = std::move(owner);
    EventVO = std::move(event);
    onHolidayEventAction = std::move(action);
    // Kept from the start, because `EndDateTime` follows the current year for an event with a
    // `Month`. A December event ends as January begins, but asked then, it would already name the
    // end of the next December, and the popup would never lock.
    eventEnd = EventVO->EndDateTime();
    ShowCountdown(eventEnd);
    purchaseHolidayOfferButton->SetOnClick({this, &BaseHolidayEventPopup::OnPurchaseHolidayOffer});
    // The calendar's button, date and badge may be missing from a popup's layout. The offer button
    // is used without a check, so each layout must have it.
    if (openCalendarButton) openCalendarButton->SetOnClick({this, &BaseHolidayEventPopup::OnOpenCalendar});
    if (dateText) dateText->SetText(ToText(HolidayEventsManager::CurrentCalendarIndex()));
    if (calendarBadge) calendarBadge->SetActive(HolidayEventsManager::HasPendingCalendarReward());
    Fill(additionalParams);
}

void BaseHolidayEventPopup::OnPurchaseSuccess(const HolidayAward&) {
    // Popups that can receive an award must override this, as the base only logs an error.
    GameEngine::LogError("{0} doesn't support OnPurchaseSuccess.", TypeName(typeid(*this)));
}

bool BaseHolidayEventPopup::HasEventEnded() const { return eventEnd < ServerTime::UtcNow(); }

void BaseHolidayEventPopup::OnUpdate() {
    // Before `Populate` there is no event, and `eventEnd` isn't set yet.
    if (!EventVO || !HasEventEnded()) return;
    purchaseHolidayOfferButton->SetInteractable(false);
    Lock();
}

void BaseHolidayEventPopup::OnPurchaseHolidayOffer() {
    // Looked up before anything closes, so the popup stays open if there is no offer.
    const Ptr<StoreOfferTO> offer = GameEngine::GetService<HolidayOffers>()->GetOfferForCurrentEvent();
    if (!offer) return GameEngine::LogError("Unable to find offer for current holiday event");
    ReopenWithContent();
    OwnerHomeView->OpenWindow("Offer", JsonValue::Object({{"offerTO", JsonValueOf(*offer)}}));
}

void BaseHolidayEventPopup::OnOpenCalendar() {
    ReopenWithContent();
    OwnerHomeView->OpenWindow("HolidayCalendar");
}

void BaseHolidayEventPopup::ReopenWithContent() {
    Close();
    // The action gets the lobby as its argument and captures nothing, so it doesn't depend on this
    // popup, which is closed by then.
    OwnerHomeView->SetToggleMainContentAction({OwnerHomeView.Get(), [](Ref<PlayerHomeView> lobby) { lobby->OpenHolidayEventView(); }});
}

void HolidayEventResultPopup::Populate(const Payout& coins) {
    payout = coins;
    coinsEarnedText->SetText(FormatCount(coins.Coins()));
    continueButton->SetOnClick({this, &HolidayEventResultPopup::Close});
    AudioUtils::PlayAudioClip(GameSettings<HolidaySettings>().HolidayEventRewardClaimedSoundId());
}

void HolidayEventResultPopup::Close() {
    // Emptying `payout` before the coins fly makes sure that a second call of `Close` doesn't pay
    // them out on screen again.
    if (auto coins = std::exchange(payout, {})) coins->Fly();
    Base::Close();
}

}
