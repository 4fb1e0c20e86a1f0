/*
 * Connects the framework's achievement tile, popup and notification to this game's sounds and
 * widgets. The base classes decide when a sound is due or when a notification is filled, and call
 * the overrides here.
 */
#pragma once
#include "framework/achievements/BaseAchievementEvent.h"
#include "framework/achievements/BaseAchievementTile.h"
#include "framework/achievements/BaseAchievementView.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// The tile of one achievement. Its background has the `Color` of the achievement's row in the config.
class AchievementTile : public BaseAchievementTile {
public:
    // Hands the row and the callback to the base class, then tints the background.
    void Populate(Ptr<IAchievementVO> achievementVO, AchievementTileCallback onCollected) override;

protected:
    void PlayButtonSound() override { AudioUtils::PlayButtonSound(); }

private:
    Ref<Image> tileBackgroundColorImage;

    FIELDS(AchievementTile, BaseAchievementTile, tileBackgroundColorImage)
};

// Adds only the game's sounds; everything else that the popup does is inherited.
class AchievementsPopupView : public BaseAchievementView {
protected:
    void PlayClosePopupSound() override { AudioUtils::PlayClosePopupSound(); }
    void PlayButtonSound() override { AudioUtils::PlayButtonSound(); }

    FIELDS(AchievementsPopupView, BaseAchievementView)
};

// Takes its title, icon and colour from the config row that the event's achievement id leads to,
// not from the event itself.
class AchievementNotificationView : public BaseNotificationView<BaseAchievementEvent> {
protected:
    void Populate(const BaseAchievementEvent& event) override;

private:
    Ref<Label> titleText;
    Ref<Image> tileBackgroundColorImage, iconImage;

    FIELDS(AchievementNotificationView, BaseNotificationView<BaseAchievementEvent>, titleText, tileBackgroundColorImage, iconImage)
};

}
