#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartSlotDataSTO.h"

namespace Com::Velquor::Corvane::ThroneHeart {

using StripRows = List<List<Ptr<SlotSymbolVO>>>;

// Builds the strips on which some reels have a stack: a long run of the same symbol. Keeps them until the table is loaded again.
class ThroneHeartReelSetsConfigController : public BaseGameConfigController<ThroneHeartReelSetVO> {
public:
    // Returns the strips of a spin. `reelSet` says which reels have a stack. `map` says for each reel of which symbol its stack consists.
    // Without a `map`, that is `chosenSymbol` on all reels.
    const StripRows& GetRandomReelPositions(const ThroneHeartReelSetVO& reelSet, const Ptr<ThroneHeartRandMapVO>& map,
                                            const Ptr<SlotSymbolVO>& chosenSymbol, std::string_view normalSetId,
                                            std::string_view stackSetId, int stackSize);
    void ClearData() override;

private:
    Dictionary<std::string, Ptr<StripRows>> cachedReelPositionsMap;
};

// Counts the hearts on the meter. When it is full, begins again at 0.
class ThroneHeartBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    void OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) override;
    void RequestSpin() override;
    SlotPayResults ProcessResult() override;
    // The symbol that the player has picked for the free game, in which it lies on the reels in long runs. Empty unless the last spin has
    // won a free game.
    Ptr<SlotSymbolVO> ChosenSymbolVo() const;

    // How many hearts are on the meter, and how many have landed in the last spin.
    int NumberOfHearts = 0, LastNumberOfHearts = 0;

protected:
    const StripRows& GetConfigReelSymbols(std::string_view setId) const override;
};

// On the free game's strips, all stacks are of the symbol that the player has picked.
class ThroneHeartFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

protected:
    const StripRows& GetConfigReelSymbols(std::string_view setId) const override;
};

}
