#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "game/lobby/windows/LobbyWindow.h"

#include <optional>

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

    bool Open(LobbyWindow window, const JsonValue& parameters, Delegate<void()> onClosed);
    void Close(LobbyWindow window, const JsonValue& result);
    // Empty while it is closed.
    Ref<BaseViewComponent> ViewOf(LobbyWindow window) const;
    void Destroy(LobbyWindow window);
    // All but those that only their own flow closes.
    void DestroyOpenWindows();
    // Goes on after something that could not be shown; the check that asked for it is not asked again.
    void GiveUp();

    // When they are not, they are loaded behind the spinner and `whenLoaded` learns how it went, unless the player has left the lobby.
    bool CheckIfAssetsAreLoaded(const List<std::string>& assetIds, Delegate<void(bool)> whenLoaded);

    // Shows the feature's explanation in place of the content if the player has never seen it, and answers whether it did.
    bool CheckForFeatureFUEPopup(const std::string& assetId, const std::string& fueId, Delegate<void()> onClosed);
    // Also for a window's help button.
    bool ShowFUE(const std::string& assetId, const std::string& fueId, Delegate<void()> onClosed = {});
    void DestroyFUE();

private:
    static bool SkipFueLevelCheck(const std::string& assetId);
    static bool IsFueDue(const std::string& assetId, const std::string& fueId);
    static FirstUse FirstUseOf(LobbyWindow window);
    static List<std::string> AssetIdsOf(LobbyWindow window, const JsonValue& parameters);

    Routine Opening(LobbyWindow window, JsonValue parameters);
    Routine Explaining(FirstUse firstUse);
    bool Present(LobbyWindow window, const std::string& assetId, const JsonValue& parameters);
    Ref<BaseViewComponent> MakeView(LobbyWindow window, const std::string& assetId);
    void OnOpeningFailed(LobbyWindow window, const std::string& assetId);
    void GiveUpWindow(LobbyWindow window);
    void TellOpener(LobbyWindow window);

    PlayerHomeView& lobby;
    Ref<SceneObject> container, featureFUEContainer;
    Dictionary<LobbyWindow, Ref<BaseViewComponent>> views;
    Dictionary<LobbyWindow, Delegate<void()>> closeActions;
    Ref<BaseFeatureFUEPopupView> fueView;
    std::optional<LobbyWindow> givenUp;
};

}
