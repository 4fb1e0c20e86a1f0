#include "game/features/invitational/windows/member/InvitationalView.h"

#include "engine/ui/graphics/Label.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/invitational/windows/member/InvitationalMainView.h"
#include "game/features/invitational/windows/member/InvitationalTournamentView.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(InvitationalView)

void InvitationalView::OnComponentReady() {
    Base::OnComponentReady();
    AddTab(mainTabButton, {this, [this] { Display(InvitationalViewEnum::Main); }});
    AddTab(tournamentTabButton, {this, [this] { Display(InvitationalViewEnum::Tournament); }});
}

void InvitationalView::Populate(Ref<PlayerHomeView> lobby) {
    homeView = std::move(lobby);
    Refresh();
}

void InvitationalView::Display(InvitationalViewEnum tab) {
    if (std::exchange(currentViewEnum, tab) != tab) Refresh();
}

template <class View> void InvitationalView::ShowPage(const std::string& assetId) {
    const Ref<View> page = PlayerHomeView::GetViewFromAvailableResources<View>(assetId);
    if (!page) return;
    page->OwnerSceneObject().SetParentAndResetTransform(contentContainer);
    page->Populate(this);
}

void InvitationalView::Refresh() {
    contentContainer->RemoveAllChildren();
    NameTournament();
    const bool isMain = currentViewEnum == InvitationalViewEnum::Main;
    if (isMain) ShowPage<InvitationalMainView>(GameSettings<InvitationalSettings>().InvitationalMainViewId());
    else ShowPage<InvitationalTournamentView>(GameSettings<InvitationalSettings>().InvitationalTournamentViewId());
    ShowAsOpen(isMain ? mainTabButton : tournamentTabButton);
}

// Shows the tournament's name in the window's title. Between two tournaments, the main tab names the next one, and the tab with the
// standings names the last one.
void InvitationalView::NameTournament() {
    const Ptr<Tournament> named = currentViewEnum == InvitationalViewEnum::Main
                                      ? InvitationalManager::TournamentForInvitationalTile()
                                      : Tournaments().ActiveTournament(TournamentDataSource::Invitational);
    if (named && named->TournamentTO()->IsActive() && !Invitationals().IsInvitationalMember()) return homeView->OpenInvitationalView();
    SetTitle(GetLocalizedString(named ? InvitationalManager::ConfigOf(*named->TournamentTO()).ShortTitleLocalizationKey
                                      : "InvitationalDefaultShortTitle"));
}

}
