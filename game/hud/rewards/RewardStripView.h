#pragma once
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

// A row of rewards, each with its icon and amount. If they need more than the row's width, they are made smaller.
class RewardStripView : public BaseViewComponent {
public:
    // Replaces all rewards. Unknown items and those after the first `maxTiles` are left out. The first `bareIcons` show no amount,
    // such as a quest's scratch card, of which there is only one.
    void Populate(const List<Ptr<StorageItemSTO>>& rewards, int bareIcons = 0);
    // `rewards` has the form that tables and settings use: "Coins~5000&Gems~2".
    void Populate(std::string_view rewards) { Populate(Parse(rewards)); }
    int TileCount() const { return tilesContainer->ChildCount(); }

    static List<Ptr<StorageItemSTO>> Parse(std::string_view rewards);

protected:
    void OnEnable() override { FitTiles(); }

private:
    void FitTiles();

    Ref<SceneObject> tilesContainer;
    Ptr<Template> tileTemplate;
    int maxTiles = 12;
    bool iconOnly = false, shortNumbers = true, useLargestSprite = false;

    FIELDS(RewardStripView, BaseViewComponent, tilesContainer, tileTemplate, maxTiles, iconOnly, shortNumbers, useLargestSprite)
};

}
