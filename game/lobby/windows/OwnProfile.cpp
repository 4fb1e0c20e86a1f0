#include "game/lobby/windows/OwnProfile.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialContract.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/profile/create/CreateNewProfileView.h"
#include "game/profile/popup/PlayerProfileViewV2.h"

namespace Com::Velquor::Corvane {

static const LobbyWindow way("Profile", {.enter = [] { PlayerHomeController::CurrentHomeView()->OpenPlayerProfile(); }});

void OwnProfile::Open(bool isCompetitive) {
    if (CorvaneEngine::PlayerStats()->IsProfileSet()) Start(LoadAndShow());
    else AskForProfile(isCompetitive);
}

void OwnProfile::AskForProfile(bool isCompetitive) {
    const auto onCreate = [this, isCompetitive](bool isCreated) {
        if (!isCreated) return;
        if (isCompetitive) lobby.OpenBattleLobby();
        else Open(false);
    };
    const auto onClose = [this, isCompetitive] {
        if (isCompetitive) lobby.ContinueQueueOrShowContent();
    };
    const auto* social = GameEngine::FindService<ISocialLogin>();
    auto* signIn = GameEngine::FindService<ISocialSignIn>();
    // A player who has signed in with his device's account only needs a name and a picture.
    const bool hasSignedIn = !CorvaneEngine::PlayerStats()->PlayerStatsTO()->AppleId.empty();
    if (hasSignedIn || !social || !signIn || !social->AllowLogin())
        return void(CreateNewProfileView::CreateView({this, onCreate}, {this, onClose}));
    signIn->ShowSignIn(isCompetitive ? "SignInBattle" : "SignInDefault", {this, onCreate}, {this, onClose}, {});
}

Routine OwnProfile::LoadAndShow() {
    auto profile = LoadPlayerProfileService(CorvaneEngine::PlayerId(), {.caller = "Failed to load Player Profile for Self."});
    co_await profile;
    if (profile && !lobby.IsSuspended()) PlayerProfileViewV2::Instantiate(profile.Reply());
}

}
