#include "game/hud/topbar/TopBarHostComponent.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(TopBarHostComponent)

bool TopBarHostComponent::IsValidComponent() {
    if (!topBarView && OwnerSceneObject().GetInChildren<PlayerTopBarView>(Search::IncludeInactive)) {
        GameEngine::LogError("TopBarHostComponent should not contain a top bar instance");
        return false;
    }
    return Base::IsValidComponent();
}

Ref<PlayerTopBarView> TopBarHostComponent::TopBarView() const { return topBarView; }

std::string TopBarHostComponent::TopBarAssetId(bool isVertical) const {
    const auto& settings = GameSettings();
    return isVertical ? settings.DefaultVerticalTopBarTemplate() : settings.DefaultTopBarTemplate();
}

void TopBarHostComponent::Populate(bool competitive, GameMode gameMode, bool isAtMachine, bool isVertical) {
    isCompetitive = competitive;
    if (isCompetitive) allowStoreButton = allowJackpotNotification = false;

    topBarParent->RemoveAllChildren();
    topBarView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<PlayerTopBarView>(TopBarAssetId(isVertical));
    topBarView->OwnerSceneObject().SetParentAndResetTransform(topBarParent);
    topBarView->Populate(this, {.useSlimBar = useSlimBar,
                                .isAtMachine = isAtMachine,
                                .gameMode = gameMode,
                                .allowHomeButton = allowHomeButton,
                                .allowVipButton = allowVipButton,
                                .allowStoreButton = allowStoreButton,
                                .allowSettingsButton = allowSettingsButton,
                                .allowAnyNotifications = isAtMachine || GameSettings().AllowSlideInNotificationsInLobby(),
                                .allowQuestsNotification = allowAchievementsNotification,
                                .allowJackpotNotification = allowJackpotNotification});
    topBarView->SetIsMiniLevelUpPopups(isAtMachine || gameMode == GameMode::Battle);
}

}
