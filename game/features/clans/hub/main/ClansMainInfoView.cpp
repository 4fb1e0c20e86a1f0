#include "game/features/clans/hub/main/ClansMainInfoView.h"

#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "game/CorvaneEngine.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/hub/ClanLocks.h"
#include "game/features/clans/hub/main/ClansMembersView.h"
#include "game/features/clans/logo/ClanLogoView.h"
#include "game/features/piggybank/PiggyBankContract.h"
#include "game/notifications/GravePopup.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansMainInfoView)

namespace {

const ClanHubTab mainTab(ClanViewEnum::Info, {.fill = PopulateInHub<ClansMainInfoView>,
                                              .refresh = [](Ref<BaseViewComponent> view) { Cast<ClansMainInfoView>(view)->Refresh(); }});

}

void ClansMainInfoView::Populate(Ref<ClansView> clansView) {
    hub = std::move(clansView);
    leaveButton->SetOnClick({this, &ClansMainInfoView::OnLeaveButtonClick});
    progressBarsButton->SetOnClick({hub.Get(), &ClansView::OpenRankPopup});
    piggyBankButton->SetOnClick({this, &ClansMainInfoView::OnPiggyBankButtonClick});
    autoAcceptToggle->OnValueChanged().Add({this, &ClansMainInfoView::OnAutoAcceptToggle});
    levelProgressBars->Populate();
}

void ClansMainInfoView::Refresh() {
    const Ptr<ClanTO> clan = ClansManager::CurrentClanTO();
    if (!clan) return;
    clanNameText->SetText(clan->ClanName);
    ownerNameText->SetText(clan->OwnerName());
    membersCountText->SetText(FormatCount(clan->MembersCount()));
    createdDateText->SetText(DateTimeExtensions::FromUnixTimeSecondsToUTC(clan->CreatedTimestampUTC).ToShortDateString());
    autoAcceptToggle->SetIsOnWithoutNotify(clan->AutoAccept);
    autoAcceptContainer->SetActive(ClansManager::IsClanAdmin());
    ClanLocks::Show(leaveLocks, !CanLeave());
    if (!clan->Logo.empty()) clanLogoView->Populate(ClanLogo::Deserialize(clan->Logo));
    membersView->Populate(hub);
    RefreshPiggyBankButton();
}

void ClansMainInfoView::RefreshPiggyBankButton() {
    const ClansManager& clans = ClansManager::Get();
    const bool isFull = clans.PiggyBankAmount() == clans.PiggyBankCapacity(), isBroken = clans.IsPiggyBankBroken();
    defaultBackground->SetActive(!isBroken && !isFull);
    fullBackground->SetActive(!isBroken && isFull);
    frenzyBackground->SetActive(isBroken);
    piggyBankNotification->SetActive(isFull || isBroken);
    piggyBankAmountText->SetText(FormatCount(clans.PiggyBankAmount(), {.form = CountForm::Short, .decimals = 0, .truncate = true}));
    if (isBroken) ClansManager::Get().AddOnFrenzyExpiredListener({this, &ClansMainInfoView::OnFrenzyExpired});
}

void ClansMainInfoView::OnFrenzyExpired() {
    ClansManager::Get().RemoveOnFrenzyExpiredListener({this, &ClansMainInfoView::OnFrenzyExpired});
    RefreshPiggyBankButton();
}

void ClansMainInfoView::OnPiggyBankButtonClick() {
    AudioUtils::PlayButtonSound();
    if (auto* bank = GameEngine::FindService<IPiggyBank>()) bank->OpenClanBank(&hub->OwnerSceneObject());
}

// Lets an admin decide whether the clan accepts everybody. If the backend refuses, the switch goes back.
void ClansMainInfoView::OnAutoAcceptToggle(bool isOn) {
    AudioUtils::PlayButtonSound();
    ClansManager::Get().RequestUpdateClanAutoAccept(isOn, {this, [this](Ptr<ClansEvent> reply) {
                                                               if (reply->ActionCode != 0) Refresh();
                                                           }});
}

bool ClansMainInfoView::CanLeave() {
    return GameSettings<ClansSettings>().IsClanMultiAdminEnabled() || !ClansManager::IsClanAdmin() || ClansManager::IsLastMember();
}

void ClansMainInfoView::OnLeaveButtonClick() {
    if (!CanLeave()) return ClanLocks::Refuse(*leaveTooltip, GetLocalizedString("ClanAdminCannotLeaveTooltip"), leaveLocks);
    AudioUtils::PlayButtonSound();
    const auto clan = ClansManager::CurrentClanTO();
    const bool isOwner = clan && clan->Admins.IndexOf(CorvaneEngine::PlayerId()) == 0;
    const char* content = ClansManager::IsLastMember() ? "ClansLeavePopupContentLast"
                          : isOwner                    ? "ClansLeavePopupContentOwner"
                                                       : "ClansLeavePopupContent";
    const std::string cost = FormatCount(GameSettings<ClansSettings>().CreateClanCost());
    // If the player has joined another clan on his other device, leaving would remove him from that one. So this fetches his clan while the
    // question is open, and his answer counts only if the clan is still the same.
    ClansManager::Get().RequestMyClanInfo();
    const auto onAnswer = [this, clanId = ClansManager::CurrentClanId()](int result, const JsonValue& answer) {
        if (ClansManager::CurrentClanId() == clanId) OnLeavePopupAction(result, answer);
    };
    ShowMessageBox(Format(GetLocalizedString(content), ClansManager::Get().ClanName(), cost),
                   {.title = "ClansLeavePopupTitle",
                    .confirmText = "Yes",
                    .cancelText = "No",
                    .resultCallback = {this, onAnswer},
                    .showCloseButton = true},
                   GravePopup);
}

// Leaves the clan if the player has confirmed it. `ClansView` then shows the choice of a clan.
void ClansMainInfoView::OnLeavePopupAction(int result, const JsonValue&) {
    if (result == ModalPopupResultCode::PrimaryAction) ClansManager::Get().RequestLeaveCurrentClan();
}

}
