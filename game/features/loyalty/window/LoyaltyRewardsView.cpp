#include "game/features/loyalty/window/LoyaltyRewardsView.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/loyalty/LoyaltySettings.h"
#include "game/features/loyalty/booking/LoyaltyRewardsBookingView.h"
#include "game/features/loyalty/booking/LoyaltyRewardsConfirmationView.h"
#include "game/features/loyalty/booking/LoyaltyRewardsPersonalInfoView.h"
#include "game/features/loyalty/window/LoyaltyPopups.h"
#include "game/features/loyalty/window/LoyaltyRewardsReservationView.h"
#include "game/features/loyalty/window/LoyaltyRewardsSelectionView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsView)

namespace {

using Event = LoyaltyRewardsManagerEvent;
using Page = CheckoutProgress;

const LobbyWindow window("LoyaltyRewards", {.assetId = "LoyaltyRewardsView",
                                            .firstUse = {"$LoyaltyRewardsFUEPopupAssetId", "$LoyaltyRewardsFUEKey", FirstUse::AtAnyLevel},
                                            .fill = LobbyWindow::Populate<LoyaltyRewardsView>,
                                            .isActive = [] { return GameSettings().AllowLoyaltyRewards(); }});

const MenuTileType tile("Loyalty",
                        {.info = [](const MenuTileConfigTO&) { return MenuTileInfo::LoyaltyTile(); }, .window = "LoyaltyRewards"});

void OpenTerms() { Device::OpenAddress(GameSettings<LoyaltySettings>().LoyaltyTOSLink()); }

}

void LoyaltyRewardsView::OnComponentReady() {
    Base::OnComponentReady();
    for (const auto& [tab, page] : {std::pair(bookingButton, Page::Booking), {personalInfoButton, Page::PersonalInfo}})
        tab->Button()->OnClick().Add({this, [this, page] {
                                          if (progress != page) GoTo(page);
                                      }});

    const auto on = [this](const char* event, auto action) { GameEngine::AddEventListener(event, {this, action}); };
    on(Event::OnLoyaltyInfoRequestSuccess, [this] {
        if (progress == Page::GrabData) GoTo(Page::Selection);
    });
    on(Event::OnCalendarAndBookingRequestSuccess, &LoyaltyRewardsView::OnCalendarRead);
    on(Event::OnBuffetCalendarAndBookingRequestSuccess, &LoyaltyRewardsView::OnCalendarRead);
    on(Event::OnNextButtonClick, [this] { GoTo(Page(int(progress) + 1)); });
    on(Event::OnTermsButtonClick, [] { OpenTerms(); });
    on(Event::OnCancelButtonClick, &LoyaltyRewardsView::OnCancelReservationButtonClick);
    on(Event::OnBookingRequest, [this] { ShowLoading(true); });
    on(Event::OnBookingRequestSuccess, [this] { OnBooked(Page::Reservation, RateUsReasonsEnum::RoomBooking); });
    on(Event::OnBuffetBookingRequestSuccess, [this] { OnBooked(Page::BuffetReservation, RateUsReasonsEnum::BuffetBooking); });
    for (const char* event : {Event::OnCancelBookingRequestSuccess, Event::OnCancelBuffetBookingRequestSuccess, Event::OnBuffetMaxedError})
        on(event, [this] { GoTo(Page::GrabData); });
}

void LoyaltyRewardsView::Populate(Ref<PlayerHomeView>) {
    bookingTabsContainer->SetActive(false);
    reservationTabContainer->SetActive(false);
    GoTo(Page::GrabData);
    CheckForTermsPopup();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordOpenEvent("open_loyalty_rewards");
}

void LoyaltyRewardsView::Close() {
    LoyaltyRewardsManager::Get()->ClearSelection();
    currentTileVo = nullptr;
    if (progress <= Page::Selection) {
        AudioUtils::PlayClosePopupSound();
        return Base::Close();
    }
    AudioUtils::PlayButtonSound();
    // A second tap that follows at once was meant for the page that has just closed, so the button ignores it.
    Taps::Renew(closeButton->OwnerSceneObject());
    GoTo(Page::GrabData);
}

void LoyaltyRewardsView::StartBooking(const Ptr<LoyaltyRewardsTileVO>& tile) {
    if (progress != Page::Selection) return;
    currentTileVo = tile;
    GoTo(Page::LoadCalendar);
}

const List<std::string>& LoyaltyRewardsView::Countries() {
    if (!countries.IsEmpty()) return countries;
    countries = {""};
    if (const auto names = GameEngine::AssetsManager()->GetLoadedAsset<TextAsset>("LoyaltyRewardsCountries"))
        countries.AddRange(Text::Split(Text::Replace(names->bytes, "\r", "\n"), '\n', Text::Empties::Drop));
    return countries;
}

void LoyaltyRewardsView::GoTo(CheckoutProgress page) {
    const Ref<LoyaltyRewardsManager> manager = LoyaltyRewardsManager::Get();
    if (page == Page::Booking && currentTileVo->IsRoom() && manager->HasActiveRoomBooking()) page = Page::Reservation;
    if (page == Page::Booking && currentTileVo->IsBuffet() && manager->HasBuffetBooking()) page = Page::BuffetReservation;
    progress = page;
    PopulateNewView();
    RefreshTabs();
}

void LoyaltyRewardsView::PopulateNewView() {
    contentContainer->RemoveAllChildren();
    if (const auto popup = std::exchange(buffetConfirmPopup, {})) popup->Destroy();
    ShowLoading(progress == Page::GrabData || progress == Page::LoadCalendar);

    const Ref<LoyaltyRewardsManager> manager = LoyaltyRewardsManager::Get();
    switch (progress) {
    case Page::GrabData: return manager->RequestLoyaltyInfo();
    case Page::Selection: return selectionViewTemplate->Instantiate<LoyaltyRewardsSelectionView>(contentContainer)->Populate(this);
    case Page::LoadCalendar:
        if (currentTileVo->IsRoom()) return manager->RequestCalendar(currentTileVo->HotelId, currentTileVo->RoomCode);
        return manager->RequestBuffetCalendar(currentTileVo->HotelId);
    case Page::Booking:
        return bookingViewTemplate->Instantiate<BaseLoyaltyRewardsBookingView>(contentContainer)->Populate(dailyRates, currentTileVo);
    case Page::PersonalInfo:
        return personalInfoViewTemplate->Instantiate<LoyaltyRewardsPersonalInfoView>(contentContainer)->Populate(Countries());
    case Page::Confirmation:
        return confirmationViewTemplate->Instantiate<LoyaltyRewardsConfirmationView>(contentContainer)->Populate(currentTileVo);
    case Page::Reservation: return reservationViewTemplate->Instantiate<LoyaltyRewardsReservationView>(contentContainer)->Populate();
    case Page::BuffetReservation:
        return buffetReservationViewTemplate->Instantiate<LoyaltyRewardsBuffetReservationView>(contentContainer)->Populate(this);
    }
}

void LoyaltyRewardsView::RefreshTabs() {
    bookingTabsContainer->SetActive(progress >= Page::Booking && progress <= Page::Confirmation);
    reservationTabContainer->SetActive(progress >= Page::Reservation);
    bookingButton->Toggle(progress == Page::Booking);
    personalInfoButton->Toggle(progress == Page::PersonalInfo);
    confirmationButton->Toggle(progress == Page::Confirmation);
    personalInfoButton->Button()->SetInteractable(progress > Page::Booking);
    confirmationButton->Button()->SetInteractable(progress > Page::PersonalInfo);
    bookingTabText->SetText(GetLocalizedString(!currentTileVo              ? "LoyaltyRewardsBooking"
                                               : currentTileVo->IsBuffet() ? "LoyaltyRewardsBuffetBooking"
                                                                           : "LoyaltyRewardsRoomBooking"));
}

void LoyaltyRewardsView::OnCalendarRead(const LoyaltyRewardsManagerEvent& event) {
    if (progress != Page::LoadCalendar) return; // the player has gone back to the first page meanwhile
    dailyRates = event.DailyRates;
    GoTo(Page::Booking);
}

void LoyaltyRewardsView::OnBooked(CheckoutProgress page, RateUsReasonsEnum reason) {
    GoTo(page);
    AudioUtils::PlayAudioClip("purchaseSound");
    Start(AskToRate(reason));
}

Routine LoyaltyRewardsView::AskToRate(RateUsReasonsEnum reason) {
    const Ref<IRateUs> rateUs = GameEngine::FindService<IRateUs>();
    const std::string assetId = rateUs && rateUs->ShouldDisplayPopup(reason) ? rateUs->AssetIdForPopup(reason) : "";
    if (assetId.empty()) co_return;

    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (Answer<> ended; !assets->IsAssetLoaded(assetId)) {
        const Page page = progress;
        const Delegate<void()> end = ended;
        ShowLoading(true);
        assets->LoadAsset(assetId, {this, [end] { end(); }}, {this, [end] { end(); }});
        co_await ended;
        if (progress == page) ShowLoading(false);
        if (!assets->IsAssetLoaded(assetId)) co_return GameEngine::LogError("Unable to load game asset " + assetId);
    }
    rateUs->DisplayPopup(reason);
}

void LoyaltyRewardsView::CheckForTermsPopup() {
    const Ptr<ILocalPlayerDataManager> storage = GameEngine::LocalPlayerDataManager();
    if (storage->GetBool(TermsPopupShownKey) || !GameSettings<LoyaltySettings>().AllowLoyaltyRewardsTCPopup()) return;
    storage->SetBool(TermsPopupShownKey, true);
    const auto onAnswer = [](int result, const JsonValue&) {
        if (result == ModalPopupResultCode::SecondaryAction) OpenTerms();
    };
    ShowMessageBox({.title = "LoyaltyRewardsTCPopupTitle",
                    .content = "LoyaltyRewardsTCPopupDescription",
                    .confirmText = "LoyaltyRewardsTCPopupPrimaryText",
                    .cancelText = "LoyaltyRewardsTCPopupSecondaryText",
                    .resultCallback = {this, onAnswer}});
}

void LoyaltyRewardsView::OnCancelReservationButtonClick() {
    const Ref<LoyaltyRewardsManager> manager = LoyaltyRewardsManager::Get();
    const std::int64_t gemsLost = progress == Page::BuffetReservation ? manager->BuffetTO->CancelFeeGems
                                  : progress == Page::Reservation     ? manager->BookingTO->CancelFeeGems
                                                                      : 0;
    LoyaltyCancelPopup::CreateView(&OwnerSceneObject())->Populate(gemsLost, {this, &LoyaltyRewardsView::OnCancelConfirmButtonClick});
}

void LoyaltyRewardsView::OnCancelConfirmButtonClick() {
    if (progress < Page::Reservation) return GameEngine::LogWarning("Invalid OnCancelConfirmButtonClick state [{0}]", progress);
    ShowLoading(true);
    if (progress == Page::Reservation) LoyaltyRewardsManager::Get()->CancelBooking();
    else LoyaltyRewardsManager::Get()->CancelBuffetBooking();
}

void LoyaltyRewardsView::AskToRedeemBuffet() {
    const auto redeem = [this] {
        buffetConfirmPopup->SetLoading(true);
        LoyaltyRewardsManager::Get()->RedeemBuffetBooking();
    };
    // The backend may refuse a voucher that has already been used. So after a failure, this goes back to the first page, which fetches the
    // bookings again.
    const auto deny = [this] {
        if (buffetConfirmPopup->CurrentState() == LoyaltyBuffetConfirmPopup::State::Fail) GoTo(Page::GrabData);
        else buffetConfirmPopup->Destroy();
    };
    buffetConfirmPopup = LoyaltyBuffetConfirmPopup::Instantiate(&OwnerSceneObject());
    buffetConfirmPopup->Populate({this, redeem}, {this, [this] { GoTo(Page::GrabData); }}, {this, deny});
}

}
