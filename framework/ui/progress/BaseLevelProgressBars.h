#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/ui/view/BaseViewComponent.h"

#include <optional>

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Pelmont {

class BaseProgressBar;

ENUM(MeterType, VIP, Clan)

// Where the player, or his clan, stands on a ladder of levels.
struct LevelStanding {
    struct Level {
        int number = 0;
        std::int64_t pointsRequired = 0;
        std::string rankSprite;
    };

    std::int64_t points = 0;
    Level current;
    std::optional<Level> next; // none at the highest level
};

// The game's VIP programme and its clans implement these two services, which tell the meters below what to show.
class IVipStandingSource : public virtual IGameService {
public:
    virtual LevelStanding VipStanding() const = 0;
};

class IClanStandingSource : public virtual IGameService {
public:
    // The points and the level of the player's clan. None if he isn't in one.
    virtual std::optional<LevelStanding> ClanStanding() const = 0;
};

// Shows the VIP level of the player, or the level of his clan. One bar compares the points with those that this level requires, and the
// other with those for the next level.
class BaseLevelProgressBars : public BaseViewComponent {
public:
    void Populate() { Refresh(); }
    void Refresh();

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;

private:
    const char* UpdateEvent() const;
    LevelStanding GetVIPData();
    LevelStanding GetClanData();

    MeterType meterType = MeterType::VIP;
    Ref<BaseProgressBar> currentLevelProgressBar;
    Ref<Label> currentLevelProgressText;
    List<Ref<SceneObject>> currentLevelTransforms;
    Ref<BaseProgressBar> nextLevelProgressBar;
    Ref<Label> nextLevelProgressText;
    List<Ref<SceneObject>> nextLevelTransforms;
    Ref<Label> currentLevelText;
    Ref<Image> currentLevelImage;
    Ref<Label> nextLevelText;
    Ref<Image> nextLevelImage;

    OPTIONAL(currentLevelText, currentLevelImage, nextLevelText, nextLevelImage)
    FIELDS(BaseLevelProgressBars, BaseViewComponent, meterType, currentLevelProgressBar, currentLevelProgressText, currentLevelTransforms,
           nextLevelProgressBar, nextLevelProgressText, nextLevelTransforms, currentLevelText, currentLevelImage, nextLevelText,
           nextLevelImage)
};

}
