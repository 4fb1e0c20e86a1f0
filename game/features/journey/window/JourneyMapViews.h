#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/journey/JourneyRecords.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

// One location on the map. A balloon shows its task and rewards, and is open from the start at the current location.
class JourneyLocationView : public BaseViewComponent {
public:
    // `isFinal`: whether this is the last location on the map.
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

// A section of the journey's map, with places for several locations. The map is a row of such sections.
class JourneyTaskContainer : public BaseViewComponent {
public:
    // Shows the first locations of `remaining`, one in each place of this section, and removes them from the list. Hides the places that
    // are left over.
    void RemoveAndPopulateTasks(List<Ptr<JourneyLocation>>& remaining, List<Ref<JourneyLocationView>>& spawned);

private:
    List<Ref<JourneyLocationView>> locationViews;

    FIELDS(JourneyTaskContainer, BaseViewComponent, locationViews)
};

}
