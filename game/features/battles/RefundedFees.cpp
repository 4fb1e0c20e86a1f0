// Tells the player in the lobby that the stake of a battle which the backend broke off has been paid back.
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/AssetsManifest.h"
#include "game/features/battles/BattlesState.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {
namespace {

bool CheckForRefundedBattleFees(PlayerHomeView& lobby) {
    std::int64_t& redeemed = GameEngine::GetStateController<BattlesState>()->RedeemedBattleFees;
    if (redeemed < 1) return false;
    const std::int64_t fees = std::exchange(redeemed, 0);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) Guarded([&] { analytics->RecordBattleRedeem(fees); });
    const auto text = GameEngine::GetLocalizedString;
    return bool(GameEngine::UIManager()->ShowModalPopup(
        AssetsManifest::ModalPopupAssetIdOrPath(),
        {.title = text("CompetitiveServerErrorTitle"),
         .content = Format(text("CompetitiveServerErrorContent"), IntegerExtensions::FormatWithCommas(fees)),
         .confirmText = text("CompetitiveServerErrorButton"),
         .resultCallback = {&lobby, [&lobby] { lobby.ToggleMainContent(true); }}}));
}

const LobbyPopupCheck refundedFees(LobbyCheck::CompetitiveGameState, CheckForRefundedBattleFees);

}
}
