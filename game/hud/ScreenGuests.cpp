/*
 * Passes calls from a screen on to the views that features have added to it. Views can be
 * destroyed while they are still listed, so each call first picks out those that exist.
 */
#include "game/hud/ScreenGuests.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Corvane {

SceneObject& ScreenGuests::Instantiate(const std::string& assetId, const Ref<SceneObject>& parent) {
    SceneObject& guest = *GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
    guest.SetParent(parent, false);
    return guest;
}

// Returns a new list, so a guest that is added during a call doesn't disturb the loop over it.
List<Ref<IScreenGuest>> ScreenGuests::Present() const {
    return views.Where([](const Ref<IScreenGuest>& view) { return bool(view); });
}

void ScreenGuests::Suspend() {
    for (const auto& view : Present()) view->Suspend();
}

void ScreenGuests::Resume() {
    for (const auto& view : Present()) view->Resume();
}

void ScreenGuests::ToggleFloatingText(bool isOn) {
    for (const auto& view : Present()) view->ToggleFloatingText(isOn);
}

void ScreenGuests::ToggleCriticalContent(bool isOn) {
    for (const auto& view : Present()) view->ToggleCriticalContent(isOn);
}

bool ScreenGuests::ShowSpinResult(const Delegate<void()>& done) {
    // Any stops at the first guest that returns true, so at most one guest holds up the machine
    // with `done`.
    return Present().Any([&](const Ref<IScreenGuest>& view) { return view->ShowSpinResult(done); });
}

}
