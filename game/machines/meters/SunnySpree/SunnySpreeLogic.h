#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSlotDataSTO.h"

namespace Com::Velquor::Corvane::SunnySpree {

using SymbolRows = List<Ptr<SlotSymbolVO>>;

// The logic of the free game. It collects the symbols that win together with a wild, each of them once. In the bonus game, they are wild.
class SunnySpreeFreeGameLogicController : public BaseFreeGameLogicController {
public:
    struct CollectedSymbol {
        Ptr<SlotSymbolVO> symbol;
        Ptr<SlotPayResult> result;
    };

    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    const SymbolRows& CollectedSymbolsList() const { return collectedSymbolsList; }
    const List<CollectedSymbol>& LastSpinCollectedSymbols() const { return lastSpinCollectedSymbols; }

    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override;
    void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) override;
    SlotPayResults ProcessResult() override;

private:
    void Collect(const Ptr<SlotPayResult>& result);

    SymbolRows collectedSymbolsList;
    List<CollectedSymbol> lastSpinCollectedSymbols;
};

// In the bonus game, the symbols that the free game has collected are golden and count as wilds.
class SunnySpreeBonusGameLogicController : public BaseBonusGameLogicController {
public:
    using BaseBonusGameLogicController::BaseBonusGameLogicController;

    const SymbolRows& CollectedSymbolsList() const { return collectedSymbolsList; }

    void NewGameReadyToStart() override;
    void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) override;

protected:
    void Replace(Shown& shown) const override;

private:
    void ConvertCollectedSymbols();

    SymbolRows collectedSymbolsList;
};

}
