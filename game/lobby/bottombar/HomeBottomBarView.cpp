#include "game/lobby/bottombar/HomeBottomBarView.h"

#include "framework/services/assets/views/ThemeHelper.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(HomeBottomBarView)

void HomeBottomBarView::Populate(Ref<PlayerHomeView> owner) {
    ownerView = std::move(owner);
    ThemeHelper::InstantiateThemeAsset(backgroundContainer, "LobbyBottomBarBackground");
    profileButton->Populate(ownerView);
    GuestOf<HomeBottomBarView>::JoinAll(*this);
}

// A hidden button does not hear that the bar shows again.
void HomeBottomBarView::OnEnable() {
    for (const auto& button : OwnerSceneObject().GetAllInChildren<LobbyBarButton>(Search::IncludeInactive)) button->Refresh();
}

}
