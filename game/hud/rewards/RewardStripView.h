#pragma once
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

// A row of rewards, each a tile with its icon and amount. It shrinks when they are too many for its width.
class RewardStripView : public BaseViewComponent {
public:
    // Replaces the tiles. An item without a row is left out, and so is all beyond `maxTiles`. The first `bareIcons` show no amount.
    void Populate(const List<Ptr<StorageItemSTO>>& rewards, int bareIcons = 0);
    // The form of rows and settings: "Coins~5000&Gems~2".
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
