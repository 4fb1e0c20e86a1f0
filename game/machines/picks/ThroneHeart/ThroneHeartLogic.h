#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartSlotDataSTO.h"

namespace Com::Velquor::Corvane::ThroneHeart {

using StripRows = List<List<Ptr<SlotSymbolVO>>>;

// Builds the strips of a spin from a row of the table, and keeps them until the table is loaded again.
class ThroneHeartReelSetsConfigController : public BaseGameConfigController<ThroneHeartReelSetVO> {
public:
    // The stacks on the strips consist of the symbols that the map names, or of `chosenSymbol` if there is no map.
    const StripRows& GetRandomReelPositions(const ThroneHeartReelSetVO& reelSet, const Ptr<ThroneHeartRandMapVO>& map,
                                            const Ptr<SlotSymbolVO>& chosenSymbol, std::string_view normalSetId,
                                            std::string_view stackSetId, int stackSize);
    void ClearData() override;

private:
    Dictionary<std::string, Ptr<StripRows>> cachedReelPositionsMap;
};

// Counts the hearts that land, and starts again when the meter is full.
class ThroneHeartBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    void OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) override;
    void RequestSpin() override;
    SlotPayResults ProcessResult() override;
    // The symbol that is stacked in the free game. Empty unless the reply has won that game.
    Ptr<SlotSymbolVO> ChosenSymbolVo() const;

    // The hearts on the meter, and those in the last result.
    int NumberOfHearts = 0, LastNumberOfHearts = 0;

protected:
    const StripRows& GetConfigReelSymbols(std::string_view setId) const override;
};

// The free game's strips have stacks of the chosen symbol.
class ThroneHeartFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

protected:
    const StripRows& GetConfigReelSymbols(std::string_view setId) const override;
};

}
