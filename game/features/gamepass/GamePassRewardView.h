#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/gamepass/GamePassSheetRecords.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// The reward of one level, on the free or the premium track.
class GamePassRewardCell : public BaseViewComponent {
public:
    void Refresh(const GamePassSheet& sheet, const GamePassLevelsVO& level, PassTrack track);

private:
    Ref<Image> image;
    Ref<Label> amountText;
    Ref<SceneObject> dimmer, checkmark, lock, converted;
    Ref<SceneObject> visibleWhenHasReward, visibleWhenHasNoReward, visibleWhenClaimable;

    FIELDS(GamePassRewardCell, BaseViewComponent, image, amountText, dimmer, checkmark, lock, converted, visibleWhenHasReward,
           visibleWhenHasNoReward, visibleWhenClaimable)
};

// A level with its rewards on the free and on the premium track. It updates itself when the player's record changes.
class GamePassRewardView : public BaseViewComponent {
public:
    // Shows the rewards of `level`, and a mark if it is the player's current level. `overrideCurrentLevel` leaves the mark out, as in a
    // toast about a new level.
    void Populate(Ptr<GamePassLevelsVO> level, bool overrideCurrentLevel = false);
    bool IsCurrentLevel() const { return isCurrentLevel; }

private:
    void Refresh();

    Ptr<GamePassLevelsVO> gamePassLevelsVO;
    bool overrideCurrentLevel = false, isCurrentLevel = false;

    Ref<Label> levelText;
    Ref<SceneObject> visibleWhenIsCurrentLevel, visibleWhenReached;
    Ref<GamePassRewardCell> free, premium;

    OPTIONAL(levelText, visibleWhenIsCurrentLevel, visibleWhenReached)
    FIELDS(GamePassRewardView, BaseViewComponent, levelText, visibleWhenIsCurrentLevel, visibleWhenReached, free, premium)
};

}
