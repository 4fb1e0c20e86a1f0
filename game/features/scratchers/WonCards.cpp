/*
 * Helps features that give scratch cards as rewards: one function sends the player through his
 * cards and back to the window he came from, the other sums up a claim for analytics. Both work on
 * the client only.
 */
#include "game/features/scratchers/WonCards.h"

#include "framework/core/economy/StorageItemUtils.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

bool ShowCardsAndReturnTo(const std::string& window) {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    // Checked before anything is changed, so without a lobby or cards the lobby keeps its current
    // action.
    if (!lobby || !PlayerHomeView::CanOpen("Scratcher")) return false;
    lobby->SetToggleMainContentAction({lobby.Get(), [window](Ref<PlayerHomeView> home) { home->OpenWindow(window); }});
    // The callback below does nothing but carry a copy of this hold. The hold thus outlives this
    // function and lasts as long as the callback.
    const Latch::Hold items = GameEngine::GetService<DooberManager>()->HoldItems();
    return lobby->OpenWindow("Scratcher", IScratchers::ProcessAll(), {lobby.Get(), [items] {}});
}

RewardTotals TotalsOfClaim(const List<Ptr<StorageItemSTO>>& rewards, const List<Ptr<ScratcherTO>>& cards) {
    const auto sumOf = [&](const std::string& itemId) { return StorageItemUtils::SumOfRewards(rewards, itemId); };
    const auto countOf = [&](ScratcherTypeEnum type) {
        // Cards are counted from the dealt tickets, not from the reward amounts. Null entries are
        // skipped: two gold cards and a null give 2.
        return cards.Count([&](const Ptr<ScratcherTO>& card) { return card && card->ScratcherTypeEnum() == type; });
    };
    return {.coins = sumOf(GameSettings().RegularCurrencyId()),
            .bronzeScratchers = countOf(ScratcherTypeEnum::Bronze),
            .silverScratchers = countOf(ScratcherTypeEnum::Silver),
            .goldScratchers = countOf(ScratcherTypeEnum::Gold),
            .platinumScratchers = countOf(ScratcherTypeEnum::Platinum),
            .diamondScratchers = countOf(ScratcherTypeEnum::Diamond),
            .vipPoints = sumOf(GameSettings().VipPointsId()),
            .gems = sumOf(GameSettings().PremiumCurrencyId())};
}

}
