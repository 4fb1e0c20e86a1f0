#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"
#include "engine/core/JsonValue.h"
#include "game/Corvane.h"

namespace Com::Velquor::Pelmont {
class BaseViewComponent;
}

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// What can open over the lobby. LobbyWindows.cpp says where and how.
ENUM(LobbyWindow, DailyRewards, PiggyBank, GamePass, Invitational, Quests, Tournaments, LoyaltyRewards, Clans, Leaderboard, Inbox,
     Scratcher, HolidayEvent, HolidayCalendar, CardCollections, Journey, Puzzle, NewChainSale, ChainSale, ChainSaleComplete, Offer,
     DeepLinks, EmailSubscription, TournamentResult, InvitationalWinner, Raids, DailyBonus)

// The popup that explains a feature on its first use, and the key under which the player has seen it. Without an asset there is none.
struct FirstUse {
    std::string assetId, key;
};

// A feature's half of its window, as a static object in its own file. A window without one stays closed.
//     const LobbyWindowFeature inbox(LobbyWindow::Inbox, {.fill = LobbyWindowFeature::Populate<InboxView>});
class LobbyWindowFeature {
public:
    // All but `fill` may be left out. `parameters` are the opener's.
    struct Hooks {
        // Fills the view. The lobby goes on when a `BaseWindowView` closes; any other view calls `CloseWindow` on it in the end.
        void (*fill)(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) = nullptr;
        // For a feature that comes and goes with its event. It is asked again before the view is made.
        bool (*isActive)() = nullptr;
        // Where a row or the feature's state names the assets: the view's first. It is asked again after the refresh.
        List<std::string> (*assetIds)(const JsonValue& parameters) = nullptr;
        // Where the feature's state chooses its first-use popup.
        FirstUse (*firstUse)() = nullptr;
        // A step between that popup and the window, which opens when `goOn` is called or let go.
        void (*afterFirstUse)(Delegate<void()> goOn) = nullptr;
        // Fetches what the window shows, behind the spinner. Answering false, or letting go of `done`, gives up.
        void (*refresh)(const JsonValue& parameters, Delegate<void(bool)> done) = nullptr;
        // False spares this opening the refresh.
        bool (*needsRefresh)() = nullptr;
        // A step when the view is gone, with what was given to `CloseWindow`. True means that something is showing now, whose end
        // closes this window once more or continues the queue.
        bool (*closed)(PlayerHomeView& lobby, const JsonValue& result) = nullptr;
        // In place of `fill`, for a game with a module of its own.
        void (*enter)() = nullptr;
    };

    // The `fill` of a view that has `Populate(lobby)` or `Populate(lobby, parameters)`.
    template <class View> static void Populate(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
        if constexpr (requires(View filled) { filled.Populate(lobby, parameters); }) Cast<View>(view)->Populate(lobby, parameters);
        else Cast<View>(view)->Populate(lobby);
    }

    LobbyWindowFeature(LobbyWindow window, const Hooks& hooks);
    LobbyWindowFeature(const LobbyWindowFeature&) = delete;
    ~LobbyWindowFeature();

    // Null without a feature.
    static const Hooks* Of(LobbyWindow window);
    // Whether the feature exists and is active. A button that leads to the window asks this.
    static bool IsAvailable(LobbyWindow window);

private:
    LobbyWindow window;
    Hooks hooks;
};

}
