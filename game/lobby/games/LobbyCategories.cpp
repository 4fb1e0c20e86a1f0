/*
 * Fills a tab of the lobby from a category's data, and turns the mode that a category's row holds
 * as text into its enum.
 */
#include "game/lobby/games/LobbyCategories.h"

#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/services/assets/views/AssetExtensions.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(LobbyCategories, LobbyCategoriesVO)
COMPONENT(LobbyCategoryTab)

ListMode LobbyCategoriesVO::ListModeEnum() const { return MiscUtils::TryParseEnum<Corvane::ListMode>(ListMode); }

void LobbyCategoryTab::Populate(const std::string& spriteId, const std::string& titleText, std::string_view id) {
    ImageExtension::LoadSprite(icon, spriteId);
    // The title comes as a key of the localized strings, not as text to show.
    title->SetText(GetLocalizedString(titleText));
    categoryId = id;
}

}
