#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Corvane {

class BaseGamesListView;

// A leading tile of the light list: a plain button.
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

// Leads where the menu tile of its type does, or opens a launcher of its own.
class FeatureButtonTileView : public GamesListTileView {
protected:
    void OnTileButtonClick() override;

private:
    std::string tileType;
    Ptr<Template> launcherTemplate;

    OPTIONAL(launcherTemplate)
    FIELDS(FeatureButtonTileView, GamesListTileView, tileType, launcherTemplate)
};

// Two leading tiles in one column; one that shows alone fills it.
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
