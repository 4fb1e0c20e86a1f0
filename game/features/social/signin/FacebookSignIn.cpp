#include "game/features/social/signin/FacebookSignIn.h"

#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/features/social/signin/FacebookSignInView.h"
#include "game/features/social/signin/WelcomeBackLoginView.h"
#include "game/profile/conflict/ProfileConflictView.h"

namespace Com::Velquor::Corvane {

void FacebookSignIn::ShowSignIn(const std::string& assetId, Delegate<void(bool)> onSignIn, Delegate<void()> onClose,
                                Ref<SceneObject> parent) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<FacebookSignInView>(assetId);
    if (!view) return onClose();
    if (parent) view->OwnerSceneObject().SetParentAndResetTransform(parent);
    view->Populate(std::move(onSignIn), std::move(onClose));
}

void FacebookSignIn::Begin(Delegate<void(bool)> onSignIn, OnOutcome onOutcome) {
    if (attempt.isRunning) Fail(Outcome::NotLoggedIn);
    attempt = {.onSignIn = std::move(onSignIn), .onOutcome = std::move(onOutcome), .isRunning = true};
    GameEngine::GetService<ISocialLogin>()->RequestLogin({this, &FacebookSignIn::OnLoginResult},
                                                         {this, &FacebookSignIn::OnProfileConflict});
}

void FacebookSignIn::OnLoginResult(LoginResult result) {
    if (result == LoginResult::LoggedIn) RequestLink({this, &FacebookSignIn::OnLinkResult});
    else Fail(Outcome::NotLoggedIn);
}

void FacebookSignIn::OnProfileConflict(const PlayerStatsTO& other) {
    attempt.conflictView = ProfileConflictView::CreateView({this, &FacebookSignIn::RequestLink}, {this, &FacebookSignIn::OnLinkResult},
                                                           {this, [this] { Fail(Outcome::ConflictDeclined); }}, other);
}

void FacebookSignIn::RequestLink(LinkProfileCallback onResult) {
    GameEngine::GetService<ISocialLogin>()->RequestLinkAccount(std::move(onResult));
}

void FacebookSignIn::OnLinkResult(bool isSuccess, bool requiresRestart, std::int64_t loginBonus) {
    if (!isSuccess) return Fail(Outcome::NotLinked);
    const Attempt ended = EndAttempt();
    WelcomeBackLoginView::Open(WelcomeBackLoginView::Account::Social, loginBonus, requiresRestart, ended.onSignIn);
    ended.onOutcome(Outcome::Linked, loginBonus);
}

FacebookSignIn::Attempt FacebookSignIn::EndAttempt() {
    if (attempt.conflictView) attempt.conflictView->Destroy();
    GameEngine::UIManager()->HideBlockerSpinner();
    return std::exchange(attempt, {});
}

void FacebookSignIn::Fail(Outcome outcome) {
    const Attempt ended = EndAttempt();
    ended.onOutcome(outcome, 0);
    if (outcome == Outcome::NotLoggedIn) ended.onSignIn(false);
}

}
