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
     EmailSubscription, TournamentResult, InvitationalWinner, Raids)

// A feature's half of its window, as a static object in its own file. A window without one stays closed.
//     const LobbyWindowFeature inbox(LobbyWindow::Inbox, {.fill = [](auto view, auto lobby, const JsonValue&) { … }});
class LobbyWindowFeature {
public:
    struct Hooks {
        // Fills the new view, which calls `CloseWindow` on the lobby in the end.
        void (*fill)(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) = nullptr;
        // For a feature that comes and goes with its event.
        bool (*isActive)() = nullptr;
        // Where a row or the feature's state names the assets: the view's first.
        List<std::string> (*assetIds)(const JsonValue& parameters) = nullptr;
        // Fetches what the window shows, behind the spinner. Answering false, or letting go of `done`, gives up.
        void (*refresh)(const JsonValue& parameters, Delegate<void(bool)> done) = nullptr;
        // In place of `fill`, for a game with a module of its own.
        void (*enter)() = nullptr;
    };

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
