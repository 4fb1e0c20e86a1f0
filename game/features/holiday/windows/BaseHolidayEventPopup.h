#pragma once
#include "framework/core/time/Latch.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The main window of a holiday event. Each of its three kinds counts down to the event's end, and has buttons for the calendar and the
// event's offer. When the calendar or the offer closes, this window opens again.
class BaseHolidayEventPopup : public FeatureWindowView {
public:
    using Action = Delegate<void(HolidayRewardType)>;

    // Whether the popup itself shows what the player has claimed. If not, it closes when he claims something, and `HolidayEventResultPopup`
    // shows the result.
    virtual bool HandlesAwardAction() const { return false; }
    virtual void OnPurchaseSuccess(const HolidayAward& award);
    // Called when a claim begins, so that the popup can lock its buttons. They must stay locked while the returned hold exists, which is
    // until the claim has succeeded or failed.
    virtual Latch::Hold BeginClaim() { return {}; }

    void Populate(Ref<PlayerHomeView> owner, Ptr<HolidayEventsVO> event, Action action, const JsonValue& additionalParams);

protected:
    void OnUpdate() override;

    virtual void Fill(const JsonValue& additionalParams) = 0;
    // Disables the popup's buttons. Called in each frame once the event has ended, as the popup may enable them again in the meantime.
    virtual void Lock() = 0;
    // Whether the event has ended since the popup was opened. `EventVO` can't tell: the event comes every year, and after New Year,
    // `EventVO` already has the dates of the next time.
    bool HasEventEnded() const;

    Ref<PlayerHomeView> OwnerHomeView;
    Ptr<HolidayEventsVO> EventVO;
    Action onHolidayEventAction;

    Ref<Button> purchaseHolidayOfferButton, openCalendarButton;

private:
    void OnPurchaseHolidayOffer();
    void OnOpenCalendar();
    void ReopenWithContent();

    DateTime eventEnd;

    Ref<Label> dateText;
    Ref<SceneObject> calendarBadge;

    OPTIONAL(openCalendarButton, dateText, calendarBadge)
    FIELDS(BaseHolidayEventPopup, FeatureWindowView, purchaseHolidayOfferButton, openCalendarButton, dateText, calendarBadge)
};

// Shows the coins that the player has claimed, and lets them fly when it closes.
class HolidayEventResultPopup : public BaseWindowView {
public:
    void Populate(const Payout& coins);
    void Close() override;

private:
    std::optional<Payout> payout;

    Ref<Label> coinsEarnedText;
    Ref<Button> continueButton;

    OPTIONAL(closeButton)
    FIELDS(HolidayEventResultPopup, BaseWindowView, coinsEarnedText, continueButton)
};

}
