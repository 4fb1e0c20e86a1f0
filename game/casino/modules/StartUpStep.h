#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

enum class StartUpStage {
    PlayerReady,      // configuration and player are there, assets are not
    Store,            // the manifest is synced
    GamePlayServices, // bundles are loaded and audio exists: create and register
    Connect,          // all of those exist: start, connect
};

// A feature's share of the start-up, as a static object in its own file. The steps of a stage run by rising order.
//     const StartUpStep vip(StartUpStage::GamePlayServices, 4, [] { GameEngine::RegisterService<VIPManager>(Create<VIPManager>()); });
struct StartUpStep {
    StartUpStep(StartUpStage stage, int order, void (*run)());
    static void RunAll(StartUpStage stage);
};

// The store's purchases, which start-up waits for when a step has registered them. It goes on after a failure too.
class IPurchasesStartUp : public virtual IGameService {
public:
    virtual void InitializePurchases(Delegate<void()> onSuccess, Delegate<void()> onFailure) = 0;
};

}
