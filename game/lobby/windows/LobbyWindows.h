#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

class BaseFeatureFUEPopupView;

// Opens the features' windows in the lobby, all in one way: wait for the assets, explain the feature on its first use, fetch its data,
// hide the content, make the view. An opening that fails on the way ends in a message and a usable lobby.
class LobbyWindows : public Object {
public:
    LobbyWindows(PlayerHomeView& lobby, Ref<SceneObject> container, Ref<SceneObject> featureFUEContainer);

    bool Open(const std::string& window, const JsonValue& parameters, Delegate<void()> onClosed);
    void Close(std::string window, const JsonValue& result);
    // Empty while it is closed.
    Ref<BaseViewComponent> ViewOf(const std::string& window) const;
    // What it was opened with the last time.
    JsonValue ParametersOf(const std::string& window) const { return openedWith.Get(window); }
    // Asks the views themselves, as another flow may have destroyed one.
    bool IsAnyOpen() const {
        return views.Entries().Any([](const auto& window) { return bool(window.value); });
    }
    bool IsAnyOpening() const { return bool(opening); }
    void Destroy(const std::string& window);
    // Destroys all windows but those that only their own flow closes.
    void DestroyOpenWindows();
    // Closes what covers the whole lobby, such as an album, as the player goes into a room or to a machine.
    void Leave();
    // Goes on after something that could not be shown. Its row of the queue is out until the next visit.
    void SkipCurrent();

    // Answers whether they are loaded. If not, loads them behind the spinner, and `whenLoaded` learns how it went, unless the player has
    // left the lobby. For a popup that he can do without, a download counts as failed, and goes on for the next time.
    bool CheckIfAssetsAreLoaded(const List<std::string>& assetIds, Delegate<void(bool)> whenLoaded);

    // Shows the feature's explanation in place of the content if the player has never seen it, and answers whether it did.
    bool CheckForFeatureFUEPopup(const FirstUse& firstUse, Delegate<void()> onClosed);
    // Shows the explanation, as a window's help button does.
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
    Running opening; // the latest
};

}
