#include "game/features/social/signin/WelcomeBackLoginView.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/screens/UIEvents.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/Withheld.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(WelcomeBackLoginView)

void WelcomeBackLoginView::Open(Account account, std::int64_t loginBonus, bool requiresRestart, Delegate<void(bool)> onClose) {
    const auto bonus = Create<Withheld>(GameSettings().RegularCurrencyId(), loginBonus);
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    const auto goOn = [=] {
        if (loginBonus > 0) GameEngine::GetService<DooberManager>()->FlyReward(bonus);
        if (lobby) lobby->ContinueQueueOrShowContent();
        onClose(true);
    };
    const auto view = PlayerHomeView::GetViewFromAvailableResources<WelcomeBackLoginView>("WelcomeBackProfile");
    view->Populate({view.Get(), goOn}, *CorvaneEngine::PlayerStats()->PlayerStatsTO(), account, loginBonus, requiresRestart);
    if (lobby) lobby->ToggleMainContent(false);
}

void WelcomeBackLoginView::OnComponentReady() {
    Base::OnComponentReady();
    button->SetOnClick({this, [this] { AudioUtils::PlayHappyButtonSound(), Close(); }});
}

void WelcomeBackLoginView::Populate(Delegate<void()> closed, const PlayerStatsTO& stats, Account account, std::int64_t loginBonus,
                                    bool isRestartRequired) {
    LandscapeKeeper::Join(*this);
    onClosed = std::move(closed);
    requiresRestart = isRestartRequired;

    const bool hasBonus = loginBonus != 0, isPlatform = account == Account::Platform;
    bonusContainer->SetActive(hasBonus);
    facebookContainer->SetActive(!hasBonus);
    const char* socialTitle = hasBonus ? "FBLoginCongratulationsTitle" : "FBLoginWelcomeBackTitle";
    headerText->SetText(GetLocalizedString(isPlatform ? "AppleLoginWelcomeBackTitle" : socialTitle));
    descriptionText->SetText(Format(GetLocalizedString("FBLoginWelcomeBackContent"),
                                    GetLocalizedString(isPlatform ? "ProfileConflictDataApple" : "ProfileConflictDataFacebook")));
    buttonText->SetText(GetLocalizedString(hasBonus ? "Claim" : "Okay"));
    bonusAmountText->SetText(FormatCount(loginBonus));
    profileView->Populate(stats);
    profileImageView->Populate(stats.ProfileImageUrl());

    AudioUtils::PlayAudioClip(hasBonus ? "fanfareSound" : "openPopupSound");
    GameEngine::UIManager()->HideBlockerSpinner();
    GameEngine::DispatchEvent(SocialEvents::OnWelcomeBackPopup);
}

void WelcomeBackLoginView::Close() {
    if (requiresRestart) return GameEngine::Reload();
    std::exchange(onClosed, {})();
    GameEngine::DispatchEvent(SocialEvents::OnWelcomeBackPopupClose);
    GameEngine::DispatchEvent(SocialEvents::OnFacebookIncentivePopupClose);
    Destroy();
    GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
}

}
