#include "game/casino/controllers/BaseCasinoGameController.h"

#include "framework/core/GameEngine.h"
#include "game/casino/controllers/IMachineScreen.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"

namespace Com::Velquor::Corvane {

Ref<BaseSlotsHomeView> BaseCasinoGameController::HomeView() const { return homeView ? homeView->HomeView() : nullptr; }

void BaseCasinoGameController::Load(std::int64_t minimumBet, std::int64_t multiplier, std::string_view battleId,
                                    CasinoGameLoadSource loadSource, CasinoGameDelegate onSuccess, CasinoGameDelegate onFail) {
    minBet = minimumBet;
    startingBetMultiplier = multiplier;
    competitiveGameId = battleId;
    source = loadSource;
    onLoadSuccess = std::move(onSuccess);
    onLoadFail = std::move(onFail);
    isLoadPending = true;
    LoadStep([this] { ExecuteLoadLogic(); });
}

void BaseCasinoGameController::InvokeCallbacks(bool isSuccess) {
    const CasinoGameDelegate callback = isSuccess ? onLoadSuccess : onLoadFail;
    onLoadSuccess = onLoadFail = {};
    isLoadPending = false;
    callback(this);
}

void BaseCasinoGameController::Exit() { GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome(); }

}
