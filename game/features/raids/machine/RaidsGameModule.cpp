#include "game/features/raids/machine/RaidsGameModule.h"

#include "engine/script/ScriptPlayer.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/features/raids/RaidsGateway.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const GameModuleFeature raidsModule([]() -> Ptr<IGameModule> { return Create<RaidsGameModule>(); });

// A command for play scripts: goes from the lobby to the raid machine.
const ScriptCommand raid("raid", [](ScriptPlayer& player, std::string_view) {
    player.WaitUntil([] { return ScriptCondition::Holds("lobby") && RaidsGameModule::CanEnter(); }, "a raid");
    RaidsGameModule::LoadRaids();
    const auto hasArrived = [] {
        const auto modules = GameEngine::GetService<CorvaneGameModulesManger>();
        return modules->IsInRaids() && !modules->IsLoading() && !GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible();
    };
    player.WaitUntil(hasArrived, "the raid machine");
});

}

bool RaidsGameModule::CanEnter() {
    const auto* raids = GameEngine::FindService<RaidsManager>();
    return raids && raids->Initialized() && raids->IsEventActive();
}

void RaidsGameModule::LoadRaids() {
    if (!CanEnter()) return;
    GameTimeLogger::LogTime("CorvaneEngine.LoadRaids");
    GameEngine::GetService<CorvaneGameModulesManger>()->LoadGameModule(ModuleNameString, CasinoGameFamilyEnum::Slots);
}

void RaidsGameModule::TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    GameEngine::AssetsManager()->UnloadAllAssetsBundles(false, {GameSettings<RaidsSettings>().RaidsBundleId()});
    Raids().LoadRaidMachine({this, [this] { OnModuleTransitionSuccess(); }}, {this, [this] { OnModuleTransitionFailed(); }});
}

void RaidsGameModule::TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    Start(Leave());
}

Routine RaidsGameModule::Leave() {
    // Waits for open requests. The coins of an opened stash must be on the balance before `ValidateStateWithServer` compares it.
    while (Raids().Gateway()->IsBusy()) co_await NextFrame{};
    Raids().UnloadRaidMachine();
    GameEngine::ChangeOrientation(GameEngine::GameOrientation::Horizontal);
    Answer<bool> isSynced;
    GameEngine::GetService<PlayerStateManager>()->ValidateStateWithServer(isSynced);
    co_await isSynced;
    if (isSynced.value) OnModuleTransitionSuccess();
    else GameEngine::LogError("State sync failed, failed to transition out from module [{0}].", ModuleNameString);
}

}
