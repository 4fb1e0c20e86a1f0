#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

// The logic of the raid machine, at which the player bets energy. The server decides the symbols and the rewards, so no lines are evaluated
// here.
class RaidsBaseGameLogicController : public BaseGameLogicController {
public:
    RaidsBaseGameLogicController() : BaseGameLogicController("raidsBase", true, true, 1, 1) {}

    std::string CurrencyId() const override;
    void InitiateReelSymbols() override { currentReelsSymbols = GetPositionReelsSymbols({}); }

    void OnRaidSpinResultReceived(const Ptr<SpinResponse>& reply);
    SlotPayResults ProcessResult() override;
    // The reply to the latest spin. Null before the first one.
    const Ptr<SpinResponse>& CurrentSpinResponse() const { return currentSpinResponse; }
    // Returns at which position of its strip each reel must stop to show its symbol in `reelSet`. If the strip doesn't have that symbol,
    // the position is random.
    List<int> GetRandomIndicesFromResult(const List<std::string>& reelSet) const;

protected:
    // Returns the symbols on each reel's strip, in a random order: the server decides which ones the reels show.
    const List<List<Ptr<SlotSymbolVO>>>& GetConfigReelSymbols(std::string_view setId) const override;
    void DeductBetIfApplicable(std::int64_t deductedBet) override;

private:
    mutable List<List<Ptr<SlotSymbolVO>>> cacheRandomSymbols;
    Ptr<SpinResponse> currentSpinResponse;
};

}
