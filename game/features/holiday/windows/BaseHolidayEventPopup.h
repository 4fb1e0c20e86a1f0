#pragma once
#include "framework/core/time/Latch.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The main window of a holiday, of one of three kinds. All count down to the event's end, and lead to its calendar and its offer, after
// which they open again.
class BaseHolidayEventPopup : public FeatureWindowView {
public:
    using Action = Delegate<void(HolidayRewardType)>;

    // Whether it shows what a claim has brought by itself. Any other closes when the player claims, and a result popup follows.
    virtual bool HandlesAwardAction() const { return false; }
    virtual void OnPurchaseSuccess(const HolidayAward& award);
    // The claim keeps this hold until it is over, also if it fails.
    virtual Latch::Hold BeginClaim() { return {}; }

    void Populate(Ref<PlayerHomeView> owner, Ptr<HolidayEventsVO> event, Action action, const JsonValue& additionalParams);

protected:
    void OnUpdate() override;

    virtual void Fill(const JsonValue& additionalParams) = 0;
    // Called in every frame once the event has ended.
    virtual void Lock() = 0;
    // Whether the event's run has ended since the popup was opened. The event's row won't tell, as after New Year it speaks of the next
    // run.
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

// Shows the coins of an exchange or a redeem, and lets them fly when it closes.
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
