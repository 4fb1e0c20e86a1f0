#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/journey/JourneyRecords.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/notifications/BaseTooltip.h"

// What the strip of a map is made of.
namespace Com::Velquor::Corvane {

// One location. Its balloon tells task and rewards, and is open from the start where the player is.
class JourneyLocationView : public BaseViewComponent {
public:
    // `isFinal`: no other follows it in what its container was given.
    void Populate(Ptr<JourneyLocation> shown, bool isFinal);
    const JourneyLocation& Location() const { return *location; }

private:
    Ptr<JourneyLocation> location;

    Ref<Animator> taskAnimator;
    Ref<BaseTooltip> infoTooltip;
    Ref<Label> taskText, completedText, lockedText;
    Ref<RewardStripView> rewards;
    Ref<Image> keyImage, medalImage;
    List<Ref<SceneObject>> visibleWhenNextIsFinal, hiddenWhenNextIsFinal;

    OPTIONAL(visibleWhenNextIsFinal, hiddenWhenNextIsFinal)
    FIELDS(JourneyLocationView, BaseViewComponent, taskAnimator, infoTooltip, taskText, completedText, lockedText, rewards, keyImage,
           medalImage, visibleWhenNextIsFinal, hiddenWhenNextIsFinal)
};

// A stretch of the map, with places for some locations.
class JourneyTaskContainer : public BaseViewComponent {
public:
    // Takes from the front of `remaining` as many as it has places for, and hides the places that are left.
    void RemoveAndPopulateTasks(List<Ptr<JourneyLocation>>& remaining, List<Ref<JourneyLocationView>>& spawned);

private:
    List<Ref<JourneyLocationView>> locationViews;

    FIELDS(JourneyTaskContainer, BaseViewComponent, locationViews)
};

}
