#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

// The logic of the raid machine. A bet is energy, the server names the symbols, and there are no lines: its rewards are stored as they are.
class RaidsBaseGameLogicController : public BaseGameLogicController {
public:
    RaidsBaseGameLogicController() : BaseGameLogicController("raidsBase", true, true, 1, 1) {}

    std::string CurrencyId() const override;
    void InitiateReelSymbols() override { currentReelsSymbols = GetPositionReelsSymbols({}); }

    void OnRaidSpinResultReceived(const Ptr<SpinResponse>& reply);
    SlotPayResults ProcessResult() override;
    // Empty before the first spin.
    const Ptr<SpinResponse>& CurrentSpinResponse() const { return currentSpinResponse; }
    // The first position of the symbol on each reel's strip; a random one if the strip lacks it.
    List<int> GetRandomIndicesFromResult(const List<std::string>& reelSet) const;

protected:
    // Shuffled once for each visit.
    const List<List<Ptr<SlotSymbolVO>>>& GetConfigReelSymbols(std::string_view setId) const override;
    void DeductBetIfApplicable(std::int64_t deductedBet) override;

private:
    mutable List<List<Ptr<SlotSymbolVO>>> cacheRandomSymbols;
    Ptr<SpinResponse> currentSpinResponse;
};

}
