#include "game/hud/doobers/DooberManager.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/hud/doobers/DooberSequenceView.h"
#include "game/hud/rewards/RewardPlace.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/stats/Withheld.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {
const StartUpStep startUp(StartUp::Doobers, RegisterNew<DooberManager>);
}

DooberManager::DooberType DooberManager::GetDooberTypeFromCurrencyId(std::string_view currencyId) {
    const auto& settings = GameSettings();
    if (currencyId == settings.RegularCurrencyId()) return DooberType::Coin;
    if (currencyId == settings.InvitationalCurrencyId()) return DooberType::Chip;
    GameEngine::LogWarning("Cannot find Doober Type for currencyId {0}, returning Coins", currencyId);
    return DooberType::Coin;
}

std::string DooberManager::GetMaterialAssetIdForType(DooberType type) {
    return type == DooberType::Chip ? "DooberChipMaterial" : "DooberCoinMaterial";
}

float DooberManager::CollectDoobers(std::int64_t amount, DooberType type, Delegate<void()> onComplete) {
    if (!PlayerStatsView::Current()) {
        onComplete();
        return 0;
    }
    return Launch("DooberSequenceView")->Populate(amount, type, std::move(onComplete));
}

void DooberManager::FlyReward(const Ptr<Withheld>& coins, Delegate<void()> onLanded, const Ref<SceneObject>& origin) {
    if (!PlayerStatsView::Current()) return onLanded();
    LaunchReward(origin)->Populate(coins->Amount(), DooberType::Coin, std::move(onLanded), coins);
}

void DooberManager::FlyReward(std::int64_t amount, Delegate<void()> onLanded, const Ref<SceneObject>& origin, DooberType type) {
    if (!PlayerStatsView::Current()) return onLanded();
    LaunchReward(origin)->Populate(amount, type, std::move(onLanded));
}

Ref<DooberSequenceView> DooberManager::Launch(const char* assetId) {
    return currentDoober = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<DooberSequenceView>(assetId);
}

Ref<DooberSequenceView> DooberManager::LaunchReward(const Ref<SceneObject>& origin) {
    const auto flight = Launch("RewardFlight");
    flight->OwnerSceneObject().SetWorldPosition(RewardPlace::StartOf(origin));
    return flight;
}

double DooberManager::SecondsToLastLanding() const { return currentDoober ? std::max(currentDoober->SecondsToLastLanding(), 0.0) : 0; }

void DooberManager::ClearCurrentDoober() {
    if (currentDoober) currentDoober->Kill();
}

}
