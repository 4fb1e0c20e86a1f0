#pragma once
#include "engine/core/Enum.h"
#include "framework/core/config/BaseGameConfigController.h"
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

// Which games the lobby's row of tiles shows: those of a category, the popular ones, the favourites or all.
ENUM(ListMode, None, Category, Popular, Favorite, All)

// A tab above the lobby's row of tiles. The one with DisplayOrder 0 is open at first.
struct LobbyCategoriesVO : BaseValueObject {
    Corvane::ListMode ListModeEnum() const;

    std::string Title;
    int DisplayOrder = 0;
    std::string IconAssetId, ListMode;
    bool ShouldDisplayMenuTiles = false;

    FIELDS(LobbyCategoriesVO, BaseValueObject, Title, DisplayOrder, IconAssetId, ListMode, ShouldDisplayMenuTiles)
};

using LobbyCategoriesConfigController = BaseGameConfigController<LobbyCategoriesVO>;

// The button for one category of the lobby's games. `GamesListViewV2` decides which category is open, and marks its button.
class LobbyCategoryTab : public ToggleButton {
public:
    void Populate(const std::string& spriteId, const std::string& titleText, std::string_view id);
    const std::string& CategoryId() const { return categoryId; }

private:
    std::string categoryId;

    Ref<Image> icon;
    Ref<Label> title;

    FIELDS(LobbyCategoryTab, ToggleButton, icon, title)
};

}
