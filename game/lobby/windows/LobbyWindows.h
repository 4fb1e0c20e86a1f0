#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

class BaseFeatureFUEPopupView;

// Opens the features' windows in the lobby. For each it loads the assets, explains the feature on its first use, fetches the data, hides
// the content and makes the view. If any step fails, a message says so and the lobby is shown.
class LobbyWindows : public Object {
public:
    LobbyWindows(PlayerHomeView& lobby, Ref<SceneObject> container, Ref<SceneObject> featureFUEContainer);

    bool Open(const std::string& window, const JsonValue& parameters, Delegate<void()> onClosed);
    void Close(std::string window, const JsonValue& result);
    // The view of the window, or null while the window is closed.
    Ref<BaseViewComponent> ViewOf(const std::string& window) const;
    // The parameters with which the window was last opened.
    JsonValue ParametersOf(const std::string& window) const { return openedWith.Get(window); }
    // Whether a window is open. Looks at the views themselves, as other code may have destroyed one.
    bool IsAnyOpen() const {
        return views.Entries().Any([](const auto& window) { return bool(window.value); });
    }
    bool IsAnyOpening() const { return bool(opening); }
    void Destroy(const std::string& window);
    // Destroys all windows, except those that are declared to stay when the lobby's content is shown or hidden (`OutlivesToggle`).
    void DestroyOpenWindows();
    // Closes all windows as the player goes to a machine or changes the game mode, also those that cover the whole lobby.
    void Leave();
    // Call this if a popup couldn't be shown. The queue goes on, and doesn't try that popup again on this visit.
    void SkipCurrent();

    // Returns whether the assets are loaded. If not, loads them while a spinner is shown, and then tells `whenLoaded` whether that worked,
    // unless the player has left the lobby. A popup that the player hasn't asked for doesn't wait for a download: `whenLoaded` gets false
    // at once, and the popup can be shown another time.
    bool CheckIfAssetsAreLoaded(const List<std::string>& assetIds, Delegate<void(bool)> whenLoaded);

    // If the player has never seen the feature's explanation, shows it instead of the content, and returns true.
    bool CheckForFeatureFUEPopup(const FirstUse& firstUse, Delegate<void()> onClosed);
    // Shows the explanation even if the player has seen it, for instance for a window's help button.
    bool ShowFUE(const std::string& assetId, const std::string& fueId, Delegate<void()> onClosed = {});
    void DestroyFUE();

private:
    void ReopenOutdated();
    static bool SkipFueLevelCheck(const FirstUse& firstUse);
    static bool IsFueDue(const FirstUse& firstUse);
    static FirstUse FirstUseOf(const std::string& window);
    static List<std::string> AssetIdsOf(const std::string& window, const JsonValue& parameters);
    bool IsForAnotherTime(const List<std::string>& assetIds);

    Routine Opening(std::string window, JsonValue parameters);
    Routine Explaining(FirstUse firstUse);
    bool Present(const std::string& window, const std::string& assetId, const JsonValue& parameters);
    Ref<BaseViewComponent> MakeView(const std::string& window, const std::string& assetId);
    void OnOpeningFailed(const std::string& window, const std::string& assetId);
    void SkipWindow(std::string window);
    void TellOpener(const std::string& window);

    PlayerHomeView& lobby;
    Ref<SceneObject> container, featureFUEContainer;
    Dictionary<std::string, Ref<BaseViewComponent>> views;
    Dictionary<std::string, JsonValue> openedWith;
    Dictionary<std::string, Delegate<void()>> closeActions;
    Ref<BaseFeatureFUEPopupView> fueView;
    Running opening; // the loading and showing of the window that was opened last; false once that is over
};

}
