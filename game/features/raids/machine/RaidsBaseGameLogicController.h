#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

// The logic of the raid machine. The player bets energy. The server sends the symbols and the rewards, so that no lines are counted here.
class RaidsBaseGameLogicController : public BaseGameLogicController {
public:
    RaidsBaseGameLogicController() : BaseGameLogicController("raidsBase", true, true, 1, 1) {}

    std::string CurrencyId() const override;
    void InitiateReelSymbols() override { currentReelsSymbols = GetPositionReelsSymbols({}); }

    void OnRaidSpinResultReceived(const Ptr<SpinResponse>& reply);
    SlotPayResults ProcessResult() override;
    // Null before the first spin.
    const Ptr<SpinResponse>& CurrentSpinResponse() const { return currentSpinResponse; }
    // For each reel, the first position of its symbol on the strip, or a random one if the strip doesn't have it.
    List<int> GetRandomIndicesFromResult(const List<std::string>& reelSet) const;

protected:
    // The strips are shuffled only once in each visit.
    const List<List<Ptr<SlotSymbolVO>>>& GetConfigReelSymbols(std::string_view setId) const override;
    void DeductBetIfApplicable(std::int64_t deductedBet) override;

private:
    mutable List<List<Ptr<SlotSymbolVO>>> cacheRandomSymbols;
    Ptr<SpinResponse> currentSpinResponse;
};

}
