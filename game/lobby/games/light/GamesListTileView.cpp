/*
 * Turns taps on features' tiles into the pages that they open. `Populate` stores the list that
 * owns the tile, and the handlers reach the home view or the scene through it, so it must run
 * before a tap. A split tile fills two such tiles and hides them while its column is out of view.
 */
#include "game/lobby/games/light/GamesListTileView.h"

#include "engine/ui/graphics/Camera.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/launcher/BlackjackLauncherView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/menu/MenuTiles.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsTileView)
COMPONENT(FeatureButtonTileView)
COMPONENT(SplitTileView)

void GamesListTileView::Populate(Ref<BaseGamesListView> owner, bool autoOpen) {
    RefreshDisplayDefinition();
    ownerView = std::move(owner);
    tileButton->OnClick().Add({this, &GamesListTileView::OnTileButtonClick});
    // Must follow the assignment of `ownerView`, which the handlers use.
    if (autoOpen) OnTileButtonClick();
}

void LoyaltyRewardsTileView::OnTileButtonClick() { ownerView->HomeView()->OpenLoyaltyRewards(); }

void FeatureButtonTileView::OnTileButtonClick() {
    // The launcher becomes a sibling of the list, not its child.
    if (launcherTemplate) launcherTemplate->Instantiate<BlackjackLauncherView>(ownerView->OwnerSceneObject().Parent())->Populate();
    else MenuTiles::MenuTileClicked(*ownerView->HomeView(), tileType);
}

bool SplitTileView::IsValidComponent() {
    if (OwnerSceneObject().Get<VerticalLayout>()) return Base::IsValidComponent();
    GameEngine::LogError("SplitTileView is missing its VerticalLayout component");
    return false;
}

void SplitTileView::Populate(Ref<BaseGamesListView> owner, bool showTop, bool showBottom) {
    topTile->ToggleVisibility(showsTop = showTop);
    bottomTile->ToggleVisibility(showsBottom = showBottom);
    if (showTop) topTile->Populate(owner);
    if (showBottom) bottomTile->Populate(owner);
}

void SplitTileView::RefreshVisibility() {
    const bool isInView = Camera::IsAnyCornerVisible(OwnerSceneObject());
    // Without the stored flags, a half that was never populated would appear when the column comes
    // into view.
    topTile->ToggleVisibility(isInView && showsTop);
    bottomTile->ToggleVisibility(isInView && showsBottom);
}

}
