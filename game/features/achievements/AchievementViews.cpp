/*
 * Fills an achievement's tile and its notification from the achievement's config row, and colours
 * both backgrounds by the same rule.
 */
#include "game/features/achievements/AchievementViews.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/achievements/IAchievementsManager.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/buttons/BaseButtonsGroup.h"
#include "framework/ui/progress/BaseProgressBar.h"

namespace Com::Velquor::Corvane {

COMPONENT(AchievementTile)
COMPONENT(AchievementsPopupView)
COMPONENT(AchievementNotificationView)

namespace {

// Expects a hex colour. A row without one leaves the background in the colour it already has.
void Tint(Image& background, const IAchievementVO& row) {
    if (!row.Color().empty()) background.SetColor(StringExtensions::HexToColor(row.Color()));
}

}

void AchievementTile::Populate(Ptr<IAchievementVO> achievementVO, AchievementTileCallback onCollected) {
    // The base class goes first because AchievementVO() is read on the next line. Both arguments
    // are moved away here, so they can't be used further down.
    Base::Populate(std::move(achievementVO), std::move(onCollected));
    Tint(*tileBackgroundColorImage, *AchievementVO());
}

void AchievementNotificationView::Populate(const BaseAchievementEvent& event) {
    const Ptr<IAchievementVO> row = GameEngine::GetService<IAchievementsManager>()->GetAchievementVO(event.AchievementId());
    titleText->SetText(GetLocalizedString(row->Title()));
    // Without a sprite id the icon keeps the picture it has.
    if (!row->ThumbSpriteId().empty()) ImageExtension::LoadSprite(iconImage, row->ThumbSpriteId());
    Tint(*tileBackgroundColorImage, *row);
}

}
