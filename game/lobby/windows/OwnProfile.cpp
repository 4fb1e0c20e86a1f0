#include "game/lobby/windows/OwnProfile.h"

#include "framework/services/gateway/IGateway.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/profile/create/CreateNewProfileView.h"
#include "game/profile/popup/PlayerProfileViewV2.h"

namespace Com::Velquor::Corvane {

void OwnProfile::Open(bool isCompetitive) {
    if (!CorvaneEngine::PlayerStats()->IsProfileSet()) return AskForProfile(isCompetitive);
    LobbyWindows::ShowSpinner();
    GameEngine::Gateway()->InvokeService(Create<LoadPlayerProfileService>(
        CorvaneEngine::PlayerId(), RemoteServiceCallback{this, &OwnProfile::OnLoaded}, RemoteServiceCallback{this, &OwnProfile::OnFailed}));
}

void OwnProfile::AskForProfile(bool isCompetitive) {
    const auto onCreate = [this, isCompetitive](bool isCreated) {
        if (!isCreated) return;
        if (isCompetitive) lobby.OpenBattleLobby();
        else Open(false);
    };
    const auto onClose = [this, isCompetitive] {
        if (isCompetitive) lobby.ToggleMainContent(true);
    };
    CreateNewProfileView::CreateView({this, onCreate}, {this, onClose});
}

void OwnProfile::OnLoaded(Ptr<IRemoteService> service) {
    GameEngine::UIManager()->HideBlockerSpinner();
    if (!lobby.IsSuspended()) PlayerProfileViewV2::Instantiate(ResponseOf<LoadPlayerProfileServiceResponse>(service));
}

void OwnProfile::OnFailed(Ptr<IRemoteService> service) {
    BackendGatewayErrorHandler::ShowServiceErrorPopup(service->Response(), "Failed to load Player Profile for Self.");
}

}
