#include "game/features/social/accounts/LoginProvider.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/inbox/InboxContract.h"
#include "game/features/social/prompts/FacebookFanPage.h"
#include "game/features/social/signin/WelcomeBackLoginView.h"
#include "game/notifications/MessageBox.h"

namespace Com::Velquor::Corvane {

void LoginProvider::OpenWelcomeBackPopup(std::int64_t loginBonus, bool isRestartRequired) {
    Delegate<void(bool)> onClose;
    if (loginBonus >= 1) onClose = {GameEngine::FindService<FacebookFanPage>(), &FacebookFanPage::OnFacebookWelcomeBackClosed};
    using Account = WelcomeBackLoginView::Account;
    const Account account = dynamic_cast<IPlatformLogin*>(this) ? Account::Platform : Account::Social;
    WelcomeBackLoginView::Open(account, loginBonus, isRestartRequired, onClose);
}

void LoginProvider::TellOfFailedLogin() {
    ShowMessageBox({.title = "FBLoginFailedTitle", .content = "FBLoginFailedContent", .confirmText = "Okay"});
}

bool LoginProvider::IsConflict(const GetAppleAccountServiceResponse& lookup) {
    const PlayerStatsTO& player = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    return lookup.IsAccountExists && lookup.Info && lookup.Info->PlayerId != player.PlayerId && player.FacebookId == 0;
}

bool LoginProvider::TakeLinkedPlayer(const ServiceCall<LinkAccountServiceResponse>& link) {
    const bool requiresRestart = GameEngine::GetService<PlayerStateManager>()->OnPlayerAccountLinked(link, link->PlayerStatsTO);
    if (auto* inbox = GameEngine::FindService<IInbox>()) inbox->SetInboxTO(link->Slices.As<InboxSlice>()->InboxTO);
    return requiresRestart;
}

void LoginProvider::TellOfLink(const LinkProfileCallback& onResult, bool isRestartRequired, std::int64_t loginBonus) {
    if (onResult) onResult(true, isRestartRequired, loginBonus);
    else OpenWelcomeBackPopup(loginBonus, isRestartRequired);
}

}
