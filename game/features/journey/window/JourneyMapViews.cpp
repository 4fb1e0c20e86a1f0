/*
 * Fills the journey's map with locations. The sections share one list: each takes locations from
 * its front until its own places are full, so the next section carries on where the last one
 * stopped. The filled views are also collected in map order, which `JourneyView` relies on to find
 * the current location.
 */
#include "game/features/journey/window/JourneyMapViews.h"

#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/features/journey/JourneyManager.h"
#include "game/features/journey/JourneyNotices.h"

namespace Com::Velquor::Corvane {

COMPONENT(JourneyLocationView)
COMPONENT(JourneyTaskContainer)

void JourneyLocationView::Populate(Ptr<JourneyLocation> shown, bool isFinal) {
    using namespace SceneObjectExtensions;
    location = std::move(shown);
    const bool isActive = location->InProgress(), isComplete = location->IsComplete();
    OwnerSceneObject().SetName(Format("location{0}", location->Index));
    taskAnimator->SetBool("IsActive", isActive);
    taskAnimator->SetBool("IsComplete", isComplete);
    ToggleVisibilityForEach(visibleWhenNextIsFinal, isFinal);
    ToggleVisibilityForEach(hiddenWhenNextIsFinal, !isFinal);
    taskText->OwnerSceneObject().SetActive(isActive);
    completedText->OwnerSceneObject().SetActive(isComplete);
    // The locked text shows only when neither of the other two does.
    lockedText->OwnerSceneObject().SetActive(!isActive && !isComplete);
    infoTooltip->Populate("");
    if (isActive) infoTooltip->ToggleTooltip(true);

    ShowJourneyKeyArt(keyImage, location->GameId);
    taskText->SetText(location->FormattedDescription());
    ShowJourneyMedal(medalImage, location->MedalId);
    rewards->Populate(Journey().RewardsToWin(*location));
}

void JourneyTaskContainer::RemoveAndPopulateTasks(List<Ptr<JourneyLocation>>& remaining, List<Ref<JourneyLocationView>>& spawned) {
    for (const Ref<JourneyLocationView>& view : locationViews) {
        if (remaining.IsEmpty()) {
            view->Hide();
            continue;
        }
        const Ptr<JourneyLocation> location = remaining.TakeAt(0);
        // The location has already been taken out, so the flag is true for the last one in the
        // list passed in. `JourneyView` passes the map's last location in a list of its own, so
        // with five locations both the fourth and the fifth get true.
        spawned.Add(view)->Populate(location, remaining.IsEmpty());
    }
}

}
