/*
 * Passes each kind of reply to the player's feature states, one after another in the manager's
 * order, through the hook for that kind.
 */
#include "game/data/player/FeatureState.h"

#include "framework/core/GameEngine.h"
#include "game/data/player/PlayerStateManager.h"

namespace Com::Velquor::Corvane {

namespace {

template <class Action> void ForEachState(Action action) {
    // Without a PlayerStateManager the reply is dropped. The loop runs over a copy of the list, so
    // that it stays valid if a state's action changes the list.
    if (const auto* manager = dynamic_cast<PlayerStateManager*>(GameEngine::FindService<IPlayerStateManager>()))
        for (const Ref<FeatureState>& state : List(manager->FeatureStates())) Guarded([&] { action(*state); });
}

}

void FeatureState::Distribute(const FetchPlayerServiceResponse& reply) {
    ForEachState([&](FeatureState& state) { state.TakePayload(reply); });
}

void FeatureState::DistributeEssentials(const FetchPlayerServiceResponse& reply) {
    // States that don't override this hook keep the data they have.
    ForEachState([&](FeatureState& state) { state.TakeEssentials(reply); });
}

void FeatureState::Distribute(const BaseBatchResponse& reply) {
    ForEachState([&](FeatureState& state) { state.TakeBatchReply(reply); });
}

void FeatureState::Distribute(const SlotsReply& reply) {
    ForEachState([&](FeatureState& state) { state.TakeSlotsReply(reply); });
}

void FeatureState::Distribute(const StoreReply& reply) {
    ForEachState([&](FeatureState& state) { state.TakePurchaseReply(reply); });
}

}
