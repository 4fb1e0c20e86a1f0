#include "game/features/clans/hub/lists/ClanProfilePopupView.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/hub/lists/ClansListView.h"
#include "game/features/clans/hub/main/ClansMembersView.h"
#include "game/features/clans/logo/ClanLogoView.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClanProfilePopupView)

Ref<ClanProfilePopupView> ClanProfilePopupView::Instantiate() {
    return GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<ClanProfilePopupView>("ClansProfilePopupView");
}

void ClanProfilePopupView::Populate(const ClanBasicInfoTO& clan, Ref<ClansListView> list) {
    clanTo = clan;
    ownerClanList = std::move(list);
    ClansManager::Get().RequestClanMembers(clan.ClanId, {this, &ClanProfilePopupView::OnClanMembersFetched});
    clanNameText->SetText(clan.ClanName);
    clanLogoView->Populate(ClanLogo::Deserialize(clan.Logo));
    rankView->Populate(clan.Level);
    ownerNameText->SetText("");
    createdDateText->SetText(DateTimeExtensions::FromUnixTimeSecondsToUTC(clan.CreatedTimestampUTC).ToShortDateString());
    sendRequestButton->SetOnClick({this, &ClanProfilePopupView::OnSendRequestClicked});
    RefreshButtonState();
    GameEngine::AddEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &ClanProfilePopupView::RefreshButtonState});
}

void ClanProfilePopupView::OnClanMembersFetched(Ptr<ClansEvent> event) {
    memberTileContainer->RemoveAllChildren();
    for (const Ptr<ClanMemberInfoTO>& member : event->ClansMembersArr) {
        memberTileTemplate->Instantiate<ClanMemberListTileView>(memberTileContainer)
            ->Populate(ownerClanList ? ownerClanList->Hub() : nullptr, *member);
        if (member->PlayerId == clanTo.Admins.At(0)) ownerNameText->SetText(member->Callsign);
    }
}

void ClanProfilePopupView::RefreshButtonState() {
    const ClansManager& clans = ClansManager::Get();
    sendRequestButton->OwnerSceneObject().SetActive(ownerClanList && !clans.IsInClan() &&
                                                    (clanTo.AutoAccept || !clans.IsUserOnJoinCooldown()));
    sendRequestButton->SetInteractable(clans.CanApplyToClan(clanTo));
    sendRequestText->SetText(GetLocalizedString(clans.IsClanAtMaxSize(clanTo)               ? "ClansFull"
                                                : clans.RecentlyFailedToJoin(clanTo)        ? "ClansInboxFull"
                                                : clans.IsJoinRequestPending(clanTo.ClanId) ? "ClansRequestSent"
                                                : clanTo.AutoAccept                         ? "ClansJoin"
                                                                                            : "ClansSendRequest"));
}

void ClanProfilePopupView::OnSendRequestClicked() {
    AudioUtils::PlayButtonSound();
    ClansManager::Get().RequestJoinClan(clanTo.ClanId, {this, &ClanProfilePopupView::OnJoinAnswered});
}

void ClanProfilePopupView::OnJoinAnswered(Ptr<ClansEvent> reply) {
    if (reply->EventType() == ClansEvent::OnClanRequestAutoAccepted || reply->ActionCode == ServicesErrorCodes::CLANS_CLAN_NOT_FOUND)
        return Close();
    RefreshButtonState();
    if (ownerClanList) ownerClanList->OnJoinAnswered(reply);
}

}
