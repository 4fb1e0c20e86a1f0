/*
 * Builds a row of segments from a template, then lights the completed ones one by one in a
 * routine.
 */
#include "game/features/quests/AnimatedPipView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"

namespace Com::Velquor::Corvane {

COMPONENT(AnimatedPipView)

void AnimatedPipView::Populate(int numberOfSegments, int numberOfCompletedSegments, float animationDelay) {
    // Capped so that `LightUp` stays within `segments`: 5 completed of 3 counts as 3.
    completedSegments = std::min(numberOfCompletedSegments, numberOfSegments);
    delay = animationDelay;
    segmentContainer->RemoveAllChildren();
    segments.Clear();
    while (segments.Count() < numberOfSegments) segments.Add(segmentTemplate->Instantiate<Animator>(segmentContainer));
    if (OwnerSceneObject().IsActiveInHierarchy()) OnEnable();
}

void AnimatedPipView::OnEnable() {
    // Ends the previous run, so that two don't light the row at once.
    animation.Stop();
    animation = Start(LightUp());
}

Routine AnimatedPipView::LightUp() {
    for (int i = 0; i < completedSegments; ++i) {
        co_await Seconds(delay);
        segments[i]->SetBool("IsVisible", true);
    }
}

}
