/*
 * Passes a reply of the backend on to the player's shares. Each Distribute overload goes through
 * ForEachShare and differs only in the method that it calls on a share.
 */
#include "game/data/player/PlayerShare.h"

#include "framework/core/GameEngine.h"
#include "game/data/player/PlayerStateManager.h"

namespace Com::Velquor::Corvane {

namespace {

template <class Action> void ForEachShare(Action action) {
    // The loop runs over a copy of the list, so a share registered meanwhile can't disturb it.
    // Without a PlayerStateManager nothing happens.
    if (const auto* state = dynamic_cast<PlayerStateManager*>(GameEngine::FindService<IPlayerStateManager>()))
        for (const Ref<PlayerShare>& share : List(state->Shares())) Guarded([&] { action(*share); });
}

}

void PlayerShare::Distribute(const FetchPlayerServiceResponse& reply) {
    ForEachShare([&](PlayerShare& share) { share.TakePayload(reply); });
}

void PlayerShare::DistributeRefused(const FetchPlayerServiceResponse& reply) {
    ForEachShare([&](PlayerShare& share) { share.TakeRefusedPayload(reply); });
}

void PlayerShare::Distribute(const BaseBatchResponse& reply) {
    ForEachShare([&](PlayerShare& share) { share.TakeBatchReply(reply); });
}

void PlayerShare::Distribute(const SlotsReply& reply) {
    ForEachShare([&](PlayerShare& share) { share.TakeSlotsReply(reply); });
}

void PlayerShare::Distribute(const StoreReply& reply) {
    ForEachShare([&](PlayerShare& share) { share.TakePurchaseReply(reply); });
}

}
