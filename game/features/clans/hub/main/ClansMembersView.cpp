#include "game/features/clans/hub/main/ClansMembersView.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GlobalConstants.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/clans/ClansManager.h"
#include "game/notifications/MessageBox.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClanMemberListTileView)
COMPONENT(ClanPendingMemberListTileView)
COMPONENT(ClansMembersView)

namespace {

Delegate<void()> ProfileOpener(const Ref<ClansView>& hub, const std::string& playerId) {
    return {hub.Get(), [hub, playerId] { AudioUtils::PlayButtonSound(), hub->LoadPlayerProfile(playerId); }};
}

}

void ClanMemberListTileView::Populate(Ref<ClansView> hub, const ClanMemberInfoTO& member) {
    const bool isAdmin = ClansManager::IsPlayerAnAdmin(member.PlayerId);
    nameText->SetText(isAdmin ? member.Callsign + " " + GetLocalizedString("ClanAdminSub") : member.Callsign);
    if (member.PlayerId == CorvaneEngine::PlayerId()) background->SetColor(GlobalConstants::CurrentPlayerHighlightColor);
    contributionText->SetText(Format(GetLocalizedString("ClansContributionValue"), FormatCount(member.Contribution)));
    if (lastSeenText)
        lastSeenText->SetText(DateTimeExtensions::ToRelativeOrShortString(
            DateTimeExtensions::FromUnixTimeSecondsToUTC(member.LastSeenTimestamp).ToLocalTime()));
    if (hub) profileButton->SetOnClick(ProfileOpener(hub, member.PlayerId));
    profileImage->Populate(member.ProfileImageUrl());
}

void ClanPendingMemberListTileView::Populate(Ref<ClansMembersView> ownerView, const ClanPendingMemberInfoTO& request) {
    nameText->SetText(request.Callsign);
    profileImage->Populate(ProfileImageUrlOf(request.FacebookId, request.ProfileImage));
    profileButton->SetOnClick(ProfileOpener(ownerView->Hub(), request.PlayerId));
    acceptButton->SetOnClick(
        {this, [ownerView, id = request.PlayerId] { AudioUtils::PlayButtonSound(), ownerView->AnswerRequest(id, true); }});
    rejectButton->SetOnClick(
        {this, [ownerView, id = request.PlayerId] { AudioUtils::PlaySadButtonSound(), ownerView->AnswerRequest(id, false); }});
}

void ClansMembersView::Populate(Ref<ClansView> clansView) {
    hub = std::move(clansView);
    tilesContainer->RemoveAllChildren();
    const Ptr<ClanTO> clan = ClansManager::CurrentClanTO();
    if (!clan) return;

    if (!clan->PendingMembers.IsEmpty() && !ClansManager::IsClubMaxedOut()) {
        AddSeparator(GetLocalizedString("ClansRequestsTitle"));
        for (int i = 0; i < clan->PendingMembers.Count(); ++i) {
            const auto tile = requestTileTemplate->Instantiate<ClanPendingMemberListTileView>(tilesContainer);
            tile->OwnerSceneObject().SetName(Format("request{0}", i));
            tile->Populate(this, *clan->PendingMembers[i]);
        }
    }

    List<Ptr<ClanMemberInfoTO>> members = clan->Members;
    members.Sort([](const auto& a, const auto& b) { return a->Contribution > b->Contribution; });
    if (!members.IsEmpty()) AddSeparator(Format(GetLocalizedString("ClansMembersCount"), members.Count(), ClansManager::ClanMaxSize()));
    for (int i = 0; i < members.Count(); ++i) {
        const auto tile = tileTemplate->Instantiate<ClanMemberListTileView>(tilesContainer);
        tile->OwnerSceneObject().SetName(Format("member{0}", i));
        tile->Populate(hub, *members[i]);
    }
}

void ClansMembersView::AddSeparator(std::string_view text) {
    separatorTemplate->Instantiate(tilesContainer)->GetInChildren<Label>()->SetText(text);
}

// Sends the admin's answer to a request to join. The reply goes to this view and not to the request's tile, as the clan's new record has
// replaced all tiles by then.
void ClansMembersView::AnswerRequest(const std::string& playerId, bool accepts) {
    const ClansManager::OnReply onReply{this, &ClansMembersView::OnAcceptRejectEvent};
    if (accepts) ClansManager::Get().AcceptJoinRequest(playerId, onReply);
    else ClansManager::Get().RejectJoinRequest(playerId, onReply);
}

void ClansMembersView::OnAcceptRejectEvent(Ptr<ClansEvent> reply) {
    std::string texts;
    switch (reply->ActionCode) {
    case ServicesErrorCodes::CLANS_PLAYER_IS_NOT_IN_PENDING_MEMBERS:
    case ServicesErrorCodes::CLANS_PLAYER_ALREADY_IN_A_CLAN: texts = "ClansMemeberNotPendingPopup"; break;
    case ServicesErrorCodes::CLANS_CLAN_REACHED_MAX_SIZE: texts = "ClansAcceptRequestMaxSizePopup"; break;
    default: return;
    }
    ShowMessageBox({.title = texts + "Title", .content = texts + "Content", .confirmText = "Okay", .showCloseButton = true});
}

}
