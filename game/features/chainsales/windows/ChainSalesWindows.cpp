// Registers the three windows of a chain sale with the lobby.
#include "game/features/chainsales/ChainSalesManager.h"
#include "game/features/chainsales/windows/ChainSalesPopups.h"
#include "game/features/chainsales/windows/ChainSalesView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

namespace {

bool HasLevelsToSell() {
    const auto* sales = GameEngine::FindService<ChainSalesManager>();
    return sales && sales->EndTime() && sales->ActiveChainSalesVO() && !sales->ActiveChainSalesLevelVOS().IsEmpty();
}

template <std::string ChainSalesVO::*assetId> List<std::string> AssetOfActiveSale(const JsonValue&) {
    return {*ChainSales().ActiveChainSalesVO().*assetId};
}

List<std::string> AssetOfEndedSale(const JsonValue& parameters) {
    return {ChainSalesCompletePopupView::SaleOf(parameters)->ChainSalesCompleteAssetId};
}

void FetchPosition(const JsonValue&, Delegate<void(bool)> done) { ChainSales().GetCurrentChainSalesInfo(std::move(done)); }

bool CheckForChainSales(PlayerHomeView& lobby) {
    return HasLevelsToSell() && ChainSales().CanSeeChainSalesAgain() && lobby.OpenWindow("NewChainSale");
}

void ReportMissingAsset(const std::string& assetId) { GameEngine::LogWarning("Could not find chain sale asset for [{0}]", assetId); }

const LobbyWindow newSale("NewChainSale", {.traits = LobbyWindow::MadeAnew,
                                           .fill = LobbyWindow::Populate<ChainSalesNewPopView>,
                                           .isActive = HasLevelsToSell,
                                           .assetIds = AssetOfActiveSale<&ChainSalesVO::NewChainSalesAssetId>,
                                           .reportFailure = ReportMissingAsset});
const LobbyWindow saleWindow("ChainSale", {.traits = LobbyWindow::MadeAnew,
                                           .fill = LobbyWindow::Populate<ChainSalesView>,
                                           .isActive = HasLevelsToSell,
                                           .assetIds = AssetOfActiveSale<&ChainSalesVO::ChainSalesAssetId>,
                                           .refresh = FetchPosition,
                                           .needsRefresh = [] { return ChainSales().IsPositionAwaited(); },
                                           .reportFailure = ReportMissingAsset});
const LobbyWindow endedSale("ChainSaleComplete", {.traits = LobbyWindow::MadeAnew,
                                                  .fill = LobbyWindow::Populate<ChainSalesCompletePopupView>,
                                                  .assetIds = AssetOfEndedSale,
                                                  .reportFailure = ReportMissingAsset});
const LobbyPopupCheck announcement(LobbyCheck::ChainSales, CheckForChainSales);

}

}
