#pragma once
#include "game/features/loyalty/LoyaltyRewardsManager.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class LoyaltyBuffetConfirmPopup;
class PlayerHomeView;

// The pages in the order of a booking. `GrabData` and `LoadCalendar` wait for the backend.
ENUM(CheckoutProgress, GrabData, Selection, LoadCalendar, Booking, PersonalInfo, Confirmation, Reservation, BuffetReservation)

// The window in which gems buy rooms and buffets, one page at a time. Its close button leads back to the first page, and from there out,
// also while that loads.
class LoyaltyRewardsView : public FeatureWindowView {
public:
    static constexpr const char* TermsPopupShownKey = "LoyaltyRewardsTCPopupShown";

    void Populate(Ref<PlayerHomeView> lobby);
    void Close() override;

    CheckoutProgress Progress() const { return progress; }
    void StartBooking(const Ptr<LoyaltyRewardsTileVO>& tile);
    void AskToRedeemBuffet();
    // The first is empty, and stands for none.
    const List<std::string>& Countries();

protected:
    void OnComponentReady() override;

private:
    void GoTo(CheckoutProgress page);
    void PopulateNewView();
    void RefreshTabs();
    void ShowLoading(bool isShown) { loadingContainer->SetActive(isShown); }
    void CheckForTermsPopup();
    Routine AskToRate(RateUsReasonsEnum reason);

    void OnCalendarRead(const LoyaltyRewardsManagerEvent& event);
    void OnBooked(CheckoutProgress page, RateUsReasonsEnum reason);
    void OnCancelReservationButtonClick();
    void OnCancelConfirmButtonClick();

    CheckoutProgress progress = CheckoutProgress::GrabData;
    Ptr<LoyaltyRewardsTileVO> currentTileVo;
    List<Ptr<DailyRateTO>> dailyRates;
    List<std::string> countries;
    Ref<LoyaltyBuffetConfirmPopup> buffetConfirmPopup;

    Ref<SceneObject> loadingContainer, contentContainer, bookingTabsContainer, reservationTabContainer;
    Ref<ToggleButton> bookingButton, personalInfoButton, confirmationButton;
    Ref<Label> bookingTabText;
    Ptr<Template> selectionViewTemplate, bookingViewTemplate, personalInfoViewTemplate, confirmationViewTemplate,
        buffetReservationViewTemplate, reservationViewTemplate;

    FIELDS(LoyaltyRewardsView, FeatureWindowView, loadingContainer, contentContainer, bookingTabsContainer, reservationTabContainer,
           bookingButton, personalInfoButton, confirmationButton, bookingTabText, selectionViewTemplate, bookingViewTemplate,
           personalInfoViewTemplate, confirmationViewTemplate, buffetReservationViewTemplate, reservationViewTemplate)
};

}
