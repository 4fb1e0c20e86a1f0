#include "game/lobby/bottombar/HomeBottomBarView.h"

#include "engine/animation/Animator.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

COMPONENT(HomeBottomBarView)

void HomeBottomBarView::Populate(Ref<PlayerHomeView> owner) {
    ownerView = std::move(owner);
    ThemeHelper::InstantiateThemeAsset(backgroundContainer, "LobbyBottomBarBackground");
    profileButton->Populate(ownerView);
    GuestOf<HomeBottomBarView>::JoinAll(*this);
    events->SetActive(!LobbyPopupQueue::IsForNewcomer());
}

// Shows the column of event buttons, once the loading screen is gone. A newcomer doesn't see them until he comes back from his first
// machine.
Routine HomeBottomBarView::BringRail() {
    while (GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible()) co_await NextFrame{};
    events->SetActive(true);
    events->Get<Animator>()->SetTrigger("Arrive");
}

Routine HomeBottomBarView::PointToFreeCoins() {
    while (GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible()) co_await NextFrame{};
    if (!IsVisible() || !std::exchange(WaitingCoins::isPlayerComing, false)) co_return;
    for (const auto& button : OwnerSceneObject().GetAllInChildren<LobbyBarButton>())
        if (WaitingCoins::All().Any(
                [&](const auto* coins) { return coins->hooks.window && coins->hooks.window == button->Window() && coins->hooks.find(); }))
            button->Hop();
}

// Refreshes all buttons, as hidden ones don't notice that the bar is shown again.
void HomeBottomBarView::OnEnable() {
    if (!events->IsActive() && !LobbyPopupQueue::IsForNewcomer()) Start(BringRail());
    for (const auto& button : OwnerSceneObject().GetAllInChildren<LobbyBarButton>(Search::IncludeInactive)) button->Refresh();
    if (WaitingCoins::isPlayerComing) Start(PointToFreeCoins());
}

}
