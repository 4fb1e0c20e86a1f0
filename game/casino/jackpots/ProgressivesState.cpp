/*
 * Keeps the newest jackpot amounts and mystery jackpots from backend replies, and tells listeners
 * about them through player state events. The reply's slice ends up in UpdateProgressivesValues,
 * which stores the parts that are present before it dispatches, so listeners that read the state
 * in their handler get the new one.
 */
#include "game/casino/jackpots/ProgressivesState.h"

#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/casino/config/SlotConfigControllers.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(ProgressivesState)

namespace {

// Pairs ids with amounts by position. The shorter list sets the limit: 3 ids with 2 amounts give
// at most 2 entries. An id without a configuration row is logged and left out.
Dictionary<std::string, std::int64_t> ValuesByPool(const List<std::string>& ids, const List<std::int64_t>& values) {
    Dictionary<std::string, std::int64_t> pools;
    for (int i = 0; i < std::min(ids.Count(), values.Count()); ++i) {
        if (GameEngine::GetVO<SlotsProgressivesDataVO>(ids[i])) pools.Set(ids[i], values[i]);
        else GameEngine::LogError("Unable to find Slots Progressive Data VO with id : {0}", ids[i]);
    }
    return pools;
}

}

Ref<ProgressivesState> ProgressivesState::Get() { return GameEngine::GetStateController<ProgressivesState>(); }

void ProgressivesState::TakeSlotsReply(const SlotsReply& reply) {
    if (reply.kind != SlotsReply::Opening) Take(reply.Slices);
}

void ProgressivesState::UpdateProgressivesValues(const ProgressivesSlice& slice) {
    if (const auto& pools = slice.ProgressivesDataTO) {
        // A list of ids replaces the whole dictionary, so a pool that it doesn't name is gone
        // afterwards. Without a list the old amounts stay, but the event is still sent.
        if (pools->LocalProgressivesMapKeys)
            localProgressives = ValuesByPool(*pools->LocalProgressivesMapKeys, pools->LocalProgressivesMapVals);
        GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnProgressivesValuesUpdate);
    }
    if (slice.CurrentMysteryProgressivesTO) currentMysteryProgressive = slice.CurrentMysteryProgressivesTO;
    if (slice.NextMysteryProgressivesTO) nextMysteryProgressive = slice.NextMysteryProgressivesTO;
    // The event is sent even if this reply has no mystery jackpot, as one that an earlier reply has announced may have started.
    if (currentMysteryProgressive || nextMysteryProgressive)
        GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate);
}

}
