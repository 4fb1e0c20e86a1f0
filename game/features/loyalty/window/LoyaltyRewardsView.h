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

// The window's pages, in the order of a booking. `GrabData` and `LoadCalendar` only show that the window waits for the backend.
ENUM(CheckoutProgress, GrabData, Selection, LoadCalendar, Booking, PersonalInfo, Confirmation, Reservation, BuffetReservation)

// The window in which gems buy rooms and buffets. It shows one page at a time. Its close button leads back to the first page, and closes
// the window from there, even while the first page loads.
class LoyaltyRewardsView : public FeatureWindowView {
public:
    static constexpr const char* TermsPopupShownKey = "LoyaltyRewardsTCPopupShown";

    void Populate(Ref<PlayerHomeView> lobby);
    void Close() override;

    CheckoutProgress Progress() const { return progress; }
    void StartBooking(const Ptr<LoyaltyRewardsTileVO>& tile);
    void AskToRedeemBuffet();
    // The names of all countries. The first one is empty, for a guest who hasn't chosen his yet.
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
