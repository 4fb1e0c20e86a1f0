#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

// Free coins that a player can fetch in the lobby, as a static object in the file of the feature that has them. Who runs out of coins at a
// machine or a table is told of them:
//     const WaitingCoins dailyGift(10, {.icon = "iconGift", .name = "LobbyBarDailyRewards", .window = "DailyRewards", .find = FindGift});
struct WaitingCoins : Enlisted<WaitingCoins> {
    struct Hooks {
        const char* icon;
        const char* name;   // the id of its text
        const char* window; // the lobby's, where they are collected
        // Empty while nothing waits, and 0 for coins that are only counted as they are collected.
        std::optional<std::int64_t> (*find)();
    };

    WaitingCoins(int place, const Hooks& hooks) : place(place), hooks(hooks) {}

    // He was told of them and is on his way. The lobby then shows him the buttons.
    static inline bool isPlayerComing = false;

    int place;
    Hooks hooks;
};

}
