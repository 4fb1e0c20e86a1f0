#pragma once
#include "engine/ui/controls/ScrollView.h"
#include "game/features/journey/window/JourneyInfoView.h"
#include "game/features/journey/window/JourneyMapViews.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The window of the journey: a map of tasks, with a panel below it for the current task. When the player claims rewards, only the panel
// changes.
class JourneyView : public FeatureWindowView {
public:
    void Populate();
    void ToggleVisibility(bool isVisible) override;
    bool IsOutdated() const override;

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && !containersToSpawn.IsEmpty() && finalContainer; }

private:
    void PopulateMapTasks();
    void CenterOnCurrentLocation();

    Ptr<JourneyLocation> shownTask; // the current location when the window was filled
    List<Ref<JourneyLocationView>> spawnedLocationViews;

    Ref<Animator> countdownAnimator;
    Ref<JourneyInfoView> journeyInfoView;
    List<Ptr<Template>> containersToSpawn; // pieces of the map, which are repeated until all locations have a place
    Ptr<Template> finalContainer;
    Ref<ScrollView> mapStrip;

    FIELDS(JourneyView, FeatureWindowView, countdownAnimator, journeyInfoView, containersToSpawn, finalContainer, mapStrip)
};

// Tells the player that his map is over and that a new one has begun. Opens after he has claimed the old map's last rewards; its button
// leads to the new one.
class JourneyCompletedView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerHomeView> lobby);

private:
    Ref<Button> letsGoButton;

    FIELDS(JourneyCompletedView, BaseViewComponent, letsGoButton)
};

}
