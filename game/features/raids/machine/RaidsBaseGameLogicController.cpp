/*
 * Runs a spin of the raid machine, with energy as the currency of the bet. The bet is taken from
 * the displayed energy first. When the reply comes, its symbols are translated into positions on
 * locally shuffled strips, and `ProcessResult` then stores the rewards. The strips only serve the
 * display, since the server has already decided the result.
 */
#include "game/features/raids/machine/RaidsBaseGameLogicController.h"

#include "engine/core/values/Random.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/features/raids/RaidsManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

std::string RaidsBaseGameLogicController::CurrencyId() const { return GameSettings().RaidEnergyCurrencyId(); }

const List<List<Ptr<SlotSymbolVO>>>& RaidsBaseGameLogicController::GetConfigReelSymbols(std::string_view) const {
    constexpr int Repeats = 10;
    // Built once and then kept, so that the strips aren't reshuffled between calls. A reel with 6
    // symbols gets a strip of 60.
    if (!cacheRandomSymbols.IsEmpty()) return cacheRandomSymbols;
    for (const Ptr<SlotReelVO>& reel : SlotsConfigVO()->ReelsVOs()) {
        List<Ptr<SlotSymbolVO>>& strip = cacheRandomSymbols.Add();
        for (int i = 0; i < Repeats; ++i) strip.AddRange(reel->SymbolsVOs());
        Random::Shared().Shuffle(strip);
    }
    return cacheRandomSymbols;
}

void RaidsBaseGameLogicController::DeductBetIfApplicable(std::int64_t deductedBet) {
    // `deductedBet` is negative: -5 takes 5 points from the displayed energy, and the event
    // reports 5.
    RaidsManager::Store(CurrencyId(), deductedBet);
    wasBetDeducted = true;
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnBetDeducted, this, -deductedBet);
}

List<int> RaidsBaseGameLogicController::GetRandomIndicesFromResult(const List<std::string>& reelSet) const {
    List<int> positions;
    for (int reel = 0; reel < std::min(reelSet.Count(), NumberOfReels()); ++reel) {
        const auto& strip = CurrentReelsSymbols()[reel];
        const int first = strip.FindIndex([&](const Ptr<BaseSlotSymbol>& symbol) { return symbol->Id() == reelSet[reel]; });
        // A symbol that isn't on the strip gets a random position, so the reel still has somewhere
        // to stop.
        positions.Add(first >= 0 ? first : Random::Shared().Index(strip.Count()));
    }
    return positions;
}

void RaidsBaseGameLogicController::OnRaidSpinResultReceived(const Ptr<SpinResponse>& reply) {
    // Kept first, because `ProcessResult` reads the rewards from it later.
    currentSpinResponse = reply;
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnSpinAnswered, this);
    InitiateReelSymbols();
    if (PopulateNewSpinIndices(GetRandomIndicesFromResult(reply->spinResult.reelSet))) DispatchOnSpinResultReadyEvent();
}

SlotPayResults RaidsBaseGameLogicController::ProcessResult() {
    // Returned energy is already merged here: 3 points won and 2 returned are stored as 5.
    for (const auto& [type, amount] : currentSpinResponse->spinResult.AllRewards(CurrencyId())) RaidsManager::Store(type, amount);
    // Has to follow the loop. It ends the phase in which the player sees older amounts, and the
    // server's record already includes these rewards.
    Raids().OnSpinResultReceived();
    return {};
}

}
