#include "game/features/chainsales/ChainSalesManager.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/features/chainsales/ChainSalesSettings.h"
#include "game/features/chainsales/ChainSalesState.h"
#include "game/features/store/StoreManagerEvent.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(ChainSales, ChainSalesVO)
CONFIG_TABLE(ChainSalesLevels, ChainSalesLevelVO)

namespace {

const StartUpStep startUp(StartUp::ChainSales, RegisterNew<ChainSalesManager, IChainSales>);

constexpr BackendService<ChainSalesStateResponse, std::string> GetChainSalesInfoService{"chainSalesService", "getChainSalesInfo"};

}

ChainSalesManager& ChainSales() { return *GameEngine::GetService<ChainSalesManager>(); }

void ChainSalesManager::OnCreated() {
    for (const char* event : {StoreEvents::OnPurchaseSuccess, StoreEvents::OnPurchaseCanceled})
        GameEngine::AddEventListener(event, {this, &ChainSalesManager::OnPurchaseGranted});
}

Ptr<ChainSalesPlayerInfoTO> ChainSalesManager::ActiveChainSalesInfoTO() const {
    return GameEngine::GetStateController<ChainSalesState>()->Records().ChainSalesPlayerInfoTO;
}

Ptr<ChainSalesVO> ChainSalesManager::ActiveChainSalesVO() const {
    const auto info = ActiveChainSalesInfoTO();
    return info ? RowNamed<ChainSalesVO>(info->ChainSalesId) : nullptr;
}

Ptr<ChainSalesLevelVO> ChainSalesManager::ActiveChainSalesLevelVO() const {
    const auto info = ActiveChainSalesInfoTO();
    return info ? RowNamed<ChainSalesLevelVO>(info->LevelId) : nullptr;
}

ChainLevels ChainSalesManager::ActiveChainSalesLevelVOS() const {
    const auto first = ActiveChainSalesLevelVO();
    if (!first) return {};
    return ChainOf(GameEngine::GetVOList<ChainSalesLevelVO>(), first->ChainSaleGroup).Where([&](const Ptr<ChainSalesLevelVO>& row) {
        return row->Level >= first->Level;
    });
}

std::optional<DateTime> ChainSalesManager::EndTime() const {
    const auto info = ActiveChainSalesInfoTO();
    return info && info->IsActive() ? std::optional(info->Time().end) : std::nullopt;
}

// Asks the backend which product of the sale the player can buy next. Also called when a purchase is reported as cancelled, as that can
// mean that the backend had already granted it.
void ChainSalesManager::OnPurchaseGranted(const StoreManagerEvent& event) {
    if (event.Product() && event.Product()->RewardSystemEnum() == StoreRewardSystemEnum::ChainSales) GetCurrentChainSalesInfo();
}

Routine ChainSalesManager::AskForPosition(Delegate<void(bool)> onEnded) {
    ++positionsAwaited;
    auto position = GetChainSalesInfoService(GameEngine::GameVersion(),
                                             {.hasSpinner = false, .caller = "ChainSalesManager.OnGetCurrentChainSalesInfoFailure"});
    co_await position;
    --positionsAwaited;
    if (!position) {
        GameEngine::Dispatch<ChainSalesEvents>(ChainSalesEvents::OnGetCurrentChainSalesInfoFailure);
        co_return onEnded(false);
    }

    GameEngine::GetStateController<ChainSalesState>()->Records().ChainSalesPlayerInfoTO = position->ChainSalesPlayerInfoTo();
    GameEngine::Dispatch<ChainSalesEvents>(ChainSalesEvents::OnGetCurrentChainSalesInfoSuccess, position->ChainSalesPlayerInfoTo());
    onEnded(true);
}

bool ChainSalesManager::CanSeeChainSalesAgain() const {
    return EndTime() && ActiveChainSalesVO() &&
           DateTimeExtensions::TimeSince(LastDisplayDateKey).TotalHours() >
               GameSettings<ChainSalesSettings>().ChainSalesOfferHourInterval();
}

void ChainSalesManager::OnChainSalesDisplayed() { DateTimeExtensions::StoreNow(LastDisplayDateKey); }

std::string ChainSalesManager::ServiceReport() const {
    const std::string heading = "----- Chain Sales Service Report -----\n-- Active Chain Sales Config TO\n";
    const auto info = ActiveChainSalesInfoTO();
    if (!info) return heading + "---- Missing Config\n\n";
    return heading + Format("---- ActiveConfigTO.ChainSalesId {0}\n---- ActiveConfigTO.LevelId {1}\n"
                            "---- ActiveConfigTO.StartDateTime {2}\n---- ActiveConfigTO.EndDateTime {3}\n\n",
                            info->ChainSalesId, info->LevelId, info->Time().start, info->Time().end);
}

}
