#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Corvane {

class BaseGamesListView;

// A feature's tile in GamesListView: a plain button.
class GamesListTileView : public BaseViewComponent {
public:
    virtual void Populate(Ref<BaseGamesListView> owner, bool autoOpen = false);

protected:
    virtual void OnTileButtonClick() = 0;

    Ref<BaseGamesListView> ownerView;

private:
    Ref<Button> tileButton;

    FIELDS(GamesListTileView, BaseViewComponent, tileButton)
};

class LoyaltyRewardsTileView : public GamesListTileView {
protected:
    void OnTileButtonClick() override;

    FIELDS(LoyaltyRewardsTileView, GamesListTileView)
};

// A tile that opens the same as the lobby's menu tile of type `tileType`. Only the tile of blackjack has a `launcherTemplate` instead: the
// page on which the player chooses a table.
class FeatureButtonTileView : public GamesListTileView {
protected:
    void OnTileButtonClick() override;

private:
    std::string tileType;
    Ptr<Template> launcherTemplate;

    OPTIONAL(launcherTemplate)
    FIELDS(FeatureButtonTileView, GamesListTileView, tileType, launcherTemplate)
};

// Two features' tiles in one column. If only one is shown, it fills the column.
class SplitTileView : public BaseViewComponent, public ICullible {
public:
    void Populate(Ref<BaseGamesListView> owner, bool showTop, bool showBottom);
    void RefreshVisibility() override;

protected:
    bool IsValidComponent() override;

private:
    bool showsTop = false, showsBottom = false;

    Ref<GamesListTileView> topTile, bottomTile;

    FIELDS(SplitTileView, BaseViewComponent, topTile, bottomTile)
};

}
