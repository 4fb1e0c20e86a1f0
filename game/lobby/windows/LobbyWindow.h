#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enlisted.h"
#include "engine/core/JsonValue.h"
#include "game/Corvane.h"

namespace Com::Velquor::Pelmont {
class BaseViewComponent;
}

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The popup that explains a feature when the player first uses it; none if `assetId` is empty. The device stores under `key` that he has
// seen it. If `assetId` or `key` begins with "$", it is the name of the setting that has the id.
struct FirstUse {
    // ForTheExperienced shows the popup only from the level in the setting "FeaturePopupMinimumLevel" on.
    enum Level { ForTheExperienced, AtAnyLevel };

    std::string assetId, key;
    Level level = ForTheExperienced;
};

// A window that a feature opens over the lobby. The feature declares it as a static object in its own file, and other code opens it by its
// name.
//     const LobbyWindow window("Inbox", {.assetId = "InboxView", .fill = LobbyWindow::Populate<InboxView>});
class LobbyWindow : public Enlisted<LobbyWindow> {
public:
    // How a window behaves in the lobby. A window without any trait hides the lobby's content as it opens. It is destroyed when the content
    // is shown again, or when another window hides the content.
    enum Trait {
        OverContent = 1,       // the lobby's content stays visible
        OutlivesToggle = 2,    // isn't destroyed when the content is shown or hidden
        MadeAnew = 4,          // if the window is opened while it is open, it gets a new view
        OwnBackground = 8,     // hides the lobby's background
        HoldsHolidayText = 16, // no text floats up from the holiday event's button in the bottom bar
        SilentRefresh = 32,    // the spinner shows no text during `refresh`
        AtOnce = 64,           // opens without reading its template ahead, as the code that opens it needs the view at once
        NothingAfter = 128     // when it closes, the lobby doesn't go on to its next popup
    };

    // What a window shows and does. A window sets only the members that it needs. `parameters` are those that were passed to OpenWindow.
    struct Hooks {
        // The asset of the view, or with a leading "$" the setting that names it.
        const char* assetId = "";
        FirstUse firstUse;
        int traits = 0;

        // Fills the view. When the player is done, a BaseWindowView closes the window by itself; any other view must call `CloseWindow`.
        void (*fill)(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) = nullptr;
        // Whether the feature's event is running, for a feature that only exists during events. Also asked just before the view is made.
        bool (*isActive)() = nullptr;
        // Returns the ids of the assets to load, with the view first. For a window whose assets depend on the feature's state or on the
        // parameters; `assetId` is ignored then. Called again after `refresh`.
        List<std::string> (*assetIds)(const JsonValue& parameters) = nullptr;
        // Chooses the popup that explains the feature on its first use, if that depends on the feature's state. `firstUse` is then ignored.
        FirstUse (*chooseFirstUse)() = nullptr;
        // Shows something more after the popup of `firstUse`, such as a second popup. The window opens when `goOn` is called, or when no
        // copy of `goOn` is left.
        void (*afterFirstUse)(Delegate<void()> goOn) = nullptr;
        // Fetches the data for the window while a spinner is shown. If `done` gets false, or is destroyed without a call, the window
        // doesn't open.
        void (*refresh)(const JsonValue& parameters, Delegate<void(bool)> done) = nullptr;
        // Whether `refresh` must be called before the window opens. Without this function, it always is.
        bool (*needsRefresh)() = nullptr;
        // Called after the window has closed, with the `result` of CloseWindow. Return true if you have opened something else in its place.
        // When that closes in turn, call CloseWindow again, or ContinueQueueOrShowContent.
        bool (*closed)(PlayerHomeView& lobby, const JsonValue& result) = nullptr;
        // Enters something that isn't a window of the lobby, such as the raids. If this is set, all other hooks except `isActive` are
        // ignored.
        void (*enter)() = nullptr;
        // Logs that an asset can't be shown. Without this hook, a general warning is logged.
        void (*reportFailure)(const std::string& assetId) = nullptr;
    };

    // Use this as the hook `fill` if the view has a function `Populate(lobby)` or `Populate(lobby, parameters)`.
    template <class View> static void Populate(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
        if constexpr (requires(View filled) { filled.Populate(lobby, parameters); }) Cast<View>(view)->Populate(lobby, parameters);
        else Cast<View>(view)->Populate(lobby);
    }

    LobbyWindow(const char* name, const Hooks& hooks) : name(name), hooks(hooks) {}

    // The hooks of the window with that name. Null, with an error, if no feature has declared it.
    static const Hooks* Of(std::string_view name);
    // Whether the window's feature is active now. Buttons that lead to the window ask this.
    static bool IsAvailable(std::string_view name);

    const char* const name;

private:
    Hooks hooks;
};

}
