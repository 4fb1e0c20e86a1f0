#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/settings/SettingsConfigController.h"

#include <optional>

namespace Com::Velquor::Corvane {

// A source of free coins in the lobby or the store. A feature that has one declares it as a static object in its file. The message for a
// player who runs out of coins offers them:
//     const WaitingCoins dailyGift(10, {.icon = "iconGift", .name = "LobbyBarDailyRewards", .window = "DailyRewards", .find = FindGift});
struct WaitingCoins : Enlisted<WaitingCoins> {
    struct Hooks {
        const char* icon;
        const char* name;   // the text key of the feature's name
        const char* window; // the lobby window with the coins; "" if the lobby offers them without one, null if they are in the store
        // How many coins wait: empty if there are none, and 0 if they are only counted when he collects them.
        std::optional<std::int64_t> (*find)();
        // Returns the icon that replaces `icon`, if the picture changes with the season.
        std::string (*findIcon)() = nullptr;
    };

    WaitingCoins(int place, const Hooks& hooks) : place(place), hooks(hooks) {}

    // Returns the sum of the coins in `rewards`, for the hook `find` of a feature that gives them. A scratch card counts as 0 coins, as its
    // prize isn't known yet. Empty if there are neither coins nor scratch cards.
    static std::optional<std::int64_t> In(const List<Ptr<StorageItemSTO>>& rewards) {
        const std::int64_t coins = StorageItemUtils::SumOfRewards(rewards, GameSettings().RegularCurrencyId());
        return coins > 0 || rewards.Any(IsScratchCard) ? std::optional(coins) : std::nullopt;
    }

    // Whether the player, who lacks the coins for a spin, is on his way to the free coins in the lobby. The lobby then opens the window
    // `chosenWindow`, unless that is empty, and the buttons that lead to free coins hop.
    static inline bool isPlayerComing = false;
    static inline std::string chosenWindow;

    int place; // decides which of two sources with equally many coins is offered first: the one with the lower number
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
