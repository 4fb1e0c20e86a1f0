/*
 * Registers the journey's lobby window and fills it with either the map or the popup about a
 * completed map, depending on `DisplayCompletedPopup`. The map is built from repeated section
 * templates, with the last location held back for a closing section, and is then scrolled to the
 * current location. Scrolling needs the views that `PopulateMapTasks()` has collected, so the map
 * must be built first. The popup's button reports that it was viewed and asks the lobby to open
 * the journey again.
 */
#include "game/features/journey/window/JourneyView.h"

#include "engine/ui/layout/Layout.h"
#include "game/features/journey/JourneyManager.h"
#include "game/features/journey/JourneySettings.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(JourneyView)
COMPONENT(JourneyCompletedView)

namespace {

// Ends the building of the map if the templates have no places for locations, as the list would
// then never become empty.
constexpr int MaxContainers = 500;
// How many canvas units of the map are visible to the left of the current location when the window opens.
constexpr float WayBehind = 500;

// Both kinds of window come through here, so the type of the view decides. It must agree with the
// asset that `AssetOfWindow()` chose.
void FillWindow(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue&) {
    if (const auto completed = Cast<JourneyCompletedView>(view)) completed->Populate(lobby);
    else Cast<JourneyView>(view)->Populate();
}

List<std::string> AssetOfWindow(const JsonValue&) {
    return {Journey().DisplayCompletedPopup ? GameSettings<JourneySettings>().JourneyCompletedAssetId()
                                            : GameSettings<JourneySettings>().JourneyAssetId()};
}

const LobbyWindow journeyWindow("Journey",
                                {.firstUse = {"$JourneyFUEAssetId", "$JourneyFUEKey", FirstUse::AtAnyLevel},
                                 .traits = LobbyWindow::MadeAnew | LobbyWindow::SilentRefresh,
                                 .fill = FillWindow,
                                 .isActive = [] { return GameEngine::HasService<JourneyManager>() && Journey().CurrentLocation(); },
                                 .assetIds = AssetOfWindow,
                                 .refresh = [](const JsonValue&, Delegate<void(bool)> done) { Journey().Refresh(std::move(done)); },
                                 .needsRefresh = [] { return Journey().NeedsRefresh; }});

}

void JourneyView::Populate() {
    // Kept so that `IsOutdated()` can compare it with the current location later.
    shownTask = Journey().CurrentLocation();
    SetTitle(Journey().ActiveMap().Title);
    journeyInfoView->Populate(&OwnerSceneObject(), {this, &JourneyView::Close});
    ShowCountdown(Journey().ActiveMap().Time().end, {journeyInfoView.Get(), &JourneyInfoView::RefreshTask});
    countdownAnimator->SetBoolIfActive("IsVisible", true);
    PopulateMapTasks();
    CenterOnCurrentLocation();
}

void JourneyView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    countdownAnimator->SetBoolIfActive("IsVisible", isVisible);
}

// The window is outdated if its season has ended, or if the current task has changed or been completed since it was filled.
bool JourneyView::IsOutdated() const {
    const Ptr<JourneyLocation> current = Journey().CurrentLocation();
    return Base::IsOutdated() || (current && (current->Id != shownTask->Id || current->IsComplete() != shownTask->IsComplete()));
}

void JourneyView::PopulateMapTasks() {
    spawnedLocationViews.Clear();
    List<Ptr<JourneyLocation>> remaining = Journey().ActiveMap().Locations;
    if (remaining.IsEmpty()) return;
    // The map's last location is set aside before the loop, so that it gets `finalContainer`
    // whatever number of sections comes before. A map with one location consists of that section
    // alone.
    List<Ptr<JourneyLocation>> last{remaining.TakeLast()};
    const auto spawn = [&](const Template& container, List<Ptr<JourneyLocation>>& locations) {
        container.Instantiate<JourneyTaskContainer>(mapStrip->Content())->RemoveAndPopulateTasks(locations, spawnedLocationViews);
    };
    // The templates repeat in order: with three of them, five sections use 0, 1, 2, 0, 1. The
    // modulo needs at least one template, which `IsValidComponent()` checks.
    for (int i = 0; !remaining.IsEmpty() && i < MaxContainers; ++i) spawn(*containersToSpawn[i % containersToSpawn.Count()], remaining);
    if (!remaining.IsEmpty()) GameEngine::LogWarning("Hit Escape Hatch in JourneyView:Populate. Something when wrong here");
    spawn(*finalContainer, last);
}

void JourneyView::CenterOnCurrentLocation() {
    if (spawnedLocationViews.IsEmpty()) return GameEngine::LogWarning("Unable to center on Current Location, cannot find target");
    float wayGone = 0;
    // Adds up the widths of the locations before the current one. If none matches, the sum covers
    // them all and the map scrolls towards its end.
    for (const Ref<JourneyLocationView>& view : spawnedLocationViews) {
        if (view->Location().Id == Journey().CurrentLocation()->Id) break;
        wayGone += view->OwnerSceneObject().Width();
    }
    // The new sections must be laid out before the position is set, as the strip's extent depends
    // on them.
    Layout::Rebuild(mapStrip->OwnerSceneObject());
    // With 1200 units before the current location the content moves to -700, which leaves 500 of
    // them in view. With 300 the result would be 200, so it is capped at 0 and the map starts at
    // its left end.
    mapStrip->SetContentPosition({std::min(WayBehind - wayGone, 0.f), 0});
    // If the strip is now beyond its end, this moves it back at once, so that the player doesn't see it spring back.
    mapStrip->SetNormalizedPosition(mapStrip->NormalizedPosition());
}

void JourneyCompletedView::Populate(Ref<PlayerHomeView> lobby) {
    letsGoButton->SetOnClick({this, [lobby] {
                                  GameEngine::DispatchEvent(JourneyEvents::CompletedPopupViewed);
                                  lobby->OpenJourneyView(); // the journey's window replaces this one
                              }});
}

}
