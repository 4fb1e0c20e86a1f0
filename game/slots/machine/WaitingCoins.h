#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/settings/SettingsConfigController.h"

#include <optional>

namespace Com::Velquor::Corvane {

// Free coins that a player can fetch in the lobby or the store, as a static object in the file of the feature that has them. A player who
// runs out of coins at a machine or a table is told of them:
//     const WaitingCoins dailyGift(10, {.icon = "iconGift", .name = "LobbyBarDailyRewards", .window = "DailyRewards", .find = FindGift});
struct WaitingCoins : Enlisted<WaitingCoins> {
    struct Hooks {
        const char* icon;
        const char* name;   // the id of its text
        const char* window; // the lobby window in which they are collected; empty if that opens by itself, and null for the store
        // Empty while nothing waits, and 0 for coins that are only counted as they are collected.
        std::optional<std::int64_t> (*find)();
        // In place of `icon`, where the season names it.
        std::string (*findIcon)() = nullptr;
    };

    WaitingCoins(int place, const Hooks& hooks) : place(place), hooks(hooks) {}

    // What `find` answers for rewards that wait. Scratch cards hold coins, too.
    static std::optional<std::int64_t> In(const List<Ptr<StorageItemSTO>>& rewards) {
        const std::int64_t coins = StorageItemUtils::SumOfRewards(rewards, GameSettings().RegularCurrencyId());
        return coins > 0 || rewards.Any(IsScratchCard) ? std::optional(coins) : std::nullopt;
    }

    // Whether the player is on his way to coins that he was told of. The lobby opens the window that he has chosen, if any, and then shows
    // him the buttons.
    static inline bool isPlayerComing = false;
    static inline std::string chosenWindow;

    int place; // among those with as many coins
    Hooks hooks;

private:
    static bool IsScratchCard(const Ptr<StorageItemSTO>& reward) {
        const auto* scratchers = GameEngine::FindService<IScratchers>();
        return scratchers && ValuesOf<ScratcherTypeEnum>().Any([&](ScratcherTypeEnum type) {
            const Ptr<EconomyItemVO> card = scratchers->GetScratcherEconomyItemVo(type);
            return card && card->Id == reward->StorageItemId;
        });
    }
};

}
