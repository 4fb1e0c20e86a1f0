#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

class IRespinLogicController {
public:
    virtual ~IRespinLogicController() = default;
    // Whether the cell holds the respin symbol in the current result.
    virtual bool IsRespinSymbol(int col, int row) const = 0;
    // Forgets what the cells of the respin grid show. Called when the reels have taken the grid's place again.
    virtual void ForgetCells() = 0;
};

// Adds respins to the logic of a game mode. In a respin, each cell of the grid turns by itself, and so has a strip position of its own. A
// held cell counts as the respin symbol.
template <class Mode> class RespinLogic : public Mode, public IRespinLogicController {
public:
    using Mode::Mode;

    // The height of every column of the grid.
    virtual int FixedNumberOfRows() const { return 3; }
    virtual std::string RespinSymbolId() const { return this->OwnSetting("RespinSymbolId"); }
    // The index of the respin symbol on a cell's strip; -1 if the strip lacks it.
    int FixedRespinSymbolIndex(const List<Ptr<BaseSlotSymbol>>& strip) const;

    Ptr<const BaseRespinSlotDataSTO> CurrentRespinData() const { return this->template Data<BaseRespinSlotDataSTO>(); }
    bool IsRespinSymbol(int col, int row) const override;
    void ForgetCells() override { this->currentSpinIndices.Clear(); }
    bool PopulateNewSpinIndices(const List<int>& indices) override;
    Ptr<BaseSlotSymbol> GetCurrentResultSymbol(int col, int row, bool forScatters = false) const override;

protected:
    void OnCreated() override;

    Ptr<SlotSymbolVO> respinSymbolVo;
};

extern template class RespinLogic<BaseGameLogicController>;
extern template class RespinLogic<BaseFreeGameLogicController>;

class BaseRespinBaseGameLogicController : public RespinLogic<BaseGameLogicController> {
public:
    using RespinLogic::RespinLogic;
};

using BaseRespinFreeGameLogicController = RespinLogic<BaseFreeGameLogicController>;

}
