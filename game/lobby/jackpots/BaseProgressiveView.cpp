/*
 * Turns a game and a bet into a list of jackpots and walks through it, one title and amount at a
 * time. Populate, a changed bet or one of the restarting events leads to ResetTweens, which has
 * PickPools fill currentPoolVOsList and begins again at its first entry. From then on OnUpdate
 * refreshes the amount and calls NextTween when an entry's time is up. RoomProgressiveView
 * replaces just the choice of jackpots and shares the rest.
 */
#include "game/lobby/jackpots/BaseProgressiveView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/CorvaneEngine.h"
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseProgressiveView)
COMPONENT(RoomProgressiveView)

constexpr const char* RestartingEvents[] = {BaseGameEvent::OnGameFocus, BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate};

void BaseProgressiveView::OnComponentReady() {
    progressiveValueText->SetText(FormatCount(shownValue));
    // Without a machine view there is no bet to follow, and the multiplier stays as Populate set
    // it.
    if (machineView) GameEngine::AddEventListener(SlotsViewEvent::OnBetChanged, {this, &BaseProgressiveView::OnBetChanged});
    for (const char* event : RestartingEvents) GameEngine::AddEventListener(event, {this, &BaseProgressiveView::ResetTweens});
}

void BaseProgressiveView::Populate(std::int64_t newMultiplier, Ptr<SlotsConfigVO> game, std::string overrideTitleKey, bool isMysteryOnly) {
    multiplier = newMultiplier;
    baseGameVO = std::move(game);
    overrideJpTitle = std::move(overrideTitleKey);
    MysteryProgressiveOnly = isMysteryOnly;
    // PickPools leaves the list untouched when there is no game, so the former game's jackpots
    // would stay on show if the list were not emptied here.
    currentPoolVOsList.Clear();
    ResetTweens();
}

void BaseProgressiveView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    SceneObjectExtensions::ToggleVisibilityForEach(additionalVisualTransforms, isVisible);
}

void BaseProgressiveView::OnBetChanged(const SlotsViewEvent& event) {
    // Without a game there is nothing to look up, as in a room's meter, which is filled without
    // one.
    if (!baseGameVO) return;
    multiplier = event.PendingBet;
    ResetTweens();
}

void BaseProgressiveView::ResetTweens() {
    PickPools();
    timeSinceLastTween = 0;
    // One before the first entry, because NextTween steps forward before it reads. The list must
    // be picked by then, as NextTween reads it at once.
    currentDisplayedIndex = -1;
    GameEngine::AddOnUpdateListener({this, &BaseProgressiveView::OnUpdate});
    NextTween();
}

void BaseProgressiveView::PickPools() {
    if (!baseGameVO) return;
    using enum MysteryProgressiveDataSource;
    PoolRows rows = SlotsProgressivesDataConfigController::Get()->GetSpinProgressiveVOsFromGameId(baseGameVO->Id, multiplier);
    // All machines of the high-roller room share a mystery jackpot. It is left out here, as the room has a meter of its own for it.
    const bool isHighRoller = CorvaneEngine::IsHighRoller();
    // The mystery jackpots step in when the machine has none of its own at this bet, or replace
    // its own when the view is set to show just them.
    if (rows.IsEmpty() || MysteryProgressiveOnly)
        rows = MysteryProgressivesManager::Get()->GetMysteryProgressivesByGameId(baseGameVO->Id, isHighRoller ? HighRoller : Lobby,
                                                                                 !isHighRoller);
    if (HighestProgressiveOnly && !rows.IsEmpty()) rows = {SlotsProgressivesDataConfigController::HighestOf(rows)};
    currentPoolVOsList = std::move(rows);
}

void BaseProgressiveView::NextTween() {
    if (currentPoolVOsList.IsEmpty()) return Hide();
    // Wraps round at the end: with three jackpots the index goes from -1 to 0, 1, 2 and back to 0.
    // With one it stays at 0.
    currentDisplayedIndex = (currentDisplayedIndex + 1) % currentPoolVOsList.Count();
    const std::string& title = overrideJpTitle.empty() ? currentPoolVOsList[currentDisplayedIndex]->Title : overrideJpTitle;
    if (progressiveTypeText) progressiveTypeText->SetText(GetLocalizedString(title));
    // shownValue is still the amount last read by OnUpdate. After the first Populate it is 0, so
    // the line stays hidden until an update finds an amount of at least 1.
    ToggleVisibility(shownValue >= 1);
}

void BaseProgressiveView::OnUpdate(float seconds) {
    if (currentPoolVOsList.IsEmpty()) return;
    // Adds up the time between updates: at half a second each, the sixth one reaches 3 seconds and
    // moves on to the next jackpot.
    if ((timeSinceLastTween += seconds) >= SecondsEach) {
        timeSinceLastTween = 0;
        return NextTween();
    }
    shownValue = ProgressivesManager::Get()->WorthAt(currentPoolVOsList[currentDisplayedIndex], multiplier);
    progressiveValueText->SetText(FormatCount(shownValue));
    // Compares first, so that visibility is switched when the amount crosses 1 and not on each
    // update.
    if (OwnerSceneObject().IsActive() != (shownValue >= 1)) ToggleVisibility(shownValue >= 1);
}

void RoomProgressiveView::OnEnable() {
    // PickPools asks the manager directly, so nothing is started before that service exists.
    if (GameEngine::HasService<MysteryProgressivesManager>()) Populate();
}

void RoomProgressiveView::Populate() {
    // A fresh start must not show an old jackpot. A restart by an event skips this step, which
    // lets the present one stay while the next is unknown.
    currentPoolVOsList.Clear();
    ResetTweens();
}

// Chooses the jackpot that the meter shows. After a win, the next one is known only some seconds later, and the present one stays until
// then.
void RoomProgressiveView::PickPools() {
    const auto config = MysteryProgressivesManager::Get()->GlobalMysteryProgressive(room);
    if (const PoolRow row = config ? config->ProgressiveVO() : nullptr) currentPoolVOsList = {row};
}

}
