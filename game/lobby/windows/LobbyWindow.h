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

// The popup that explains a feature on its first use, and the key under which the player has seen it. Without an asset there is none.
// Each is an id, or with a leading "$" the setting that holds it.
struct FirstUse {
    // ForTheExperienced waits for the level of the setting "FeaturePopupMinimumLevel".
    enum Level { ForTheExperienced, AtAnyLevel };

    std::string assetId, key;
    Level level = ForTheExperienced;
};

// What a feature opens over the lobby, as a static object in its own file. Anybody opens it by its name.
//     const LobbyWindow window("Inbox", {.assetId = "InboxView", .fill = LobbyWindow::Populate<InboxView>});
class LobbyWindow : public Enlisted<LobbyWindow> {
public:
    // What sets a window apart. Without any, it hides the lobby's content and goes when that is toggled.
    enum Trait {
        OverContent = 1,       // the content stays
        OutlivesToggle = 2,    // only its own flow closes it
        MadeAnew = 4,          // opened while it is open, it is not reused
        OwnBackground = 8,     // the lobby's is hidden meanwhile
        HoldsHolidayText = 16, // the bottom bar's floating text waits for the content
        SilentRefresh = 32,    // its spinner has no text
        AtOnce = 64            // its template isn't loaded ahead, as the opener needs the view at once
    };
    enum class Afterwards { ContinueQueue, ShowContent, Nothing };

    // A window sets only the hooks that it needs. `parameters` are the opener's.
    struct Hooks {
        // The view, or with a leading "$" the setting that names it.
        const char* assetId = "";
        FirstUse firstUse;
        int traits = 0;
        Afterwards afterwards = Afterwards::ContinueQueue;

        // Fills the view. The lobby goes on when a `BaseWindowView` closes; any other view calls `CloseWindow` on it in the end.
        void (*fill)(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) = nullptr;
        // Set by a feature that comes and goes with its event. It is asked again before the view is made.
        bool (*isActive)() = nullptr;
        // In place of `assetId`, where a row or the feature's state names the assets: the view's first. It is asked again after the
        // refresh.
        List<std::string> (*assetIds)(const JsonValue& parameters) = nullptr;
        // In place of `firstUse`, where the feature's state chooses.
        FirstUse (*chooseFirstUse)() = nullptr;
        // A step between that popup and the window, which opens when `goOn` is called or let go.
        void (*afterFirstUse)(Delegate<void()> goOn) = nullptr;
        // Fetches what the window shows, behind the spinner. Answering false, or letting go of `done`, gives up.
        void (*refresh)(const JsonValue& parameters, Delegate<void(bool)> done) = nullptr;
        // False spares this opening the refresh.
        bool (*needsRefresh)() = nullptr;
        // A step when the view is gone, with what was given to `CloseWindow`. True means that something is showing now, whose end
        // closes this window once more or continues the queue.
        bool (*closed)(PlayerHomeView& lobby, const JsonValue& result) = nullptr;
        // In place of `fill`, for what is no window, such as a game with a module of its own.
        void (*enter)() = nullptr;
        // What the log says of an asset that can't be shown.
        void (*reportFailure)(const std::string& assetId) = nullptr;
    };

    // The `fill` of a view that has `Populate(lobby)` or `Populate(lobby, parameters)`.
    template <class View> static void Populate(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
        if constexpr (requires(View filled) { filled.Populate(lobby, parameters); }) Cast<View>(view)->Populate(lobby, parameters);
        else Cast<View>(view)->Populate(lobby);
    }

    LobbyWindow(const char* name, const Hooks& hooks) : name(name), hooks(hooks) {}

    // Null, with an error, for a name that no feature has given.
    static const Hooks* Of(std::string_view name);
    // Whether its feature is active. A button that leads to the window asks this.
    static bool IsAvailable(std::string_view name);

    const char* const name;

private:
    Hooks hooks;
};

}
