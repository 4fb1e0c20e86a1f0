#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/StarPurse/StarPurseMachineView.h"

namespace Com::Velquor::Corvane::Backend {

GridResult StarPurseSlotDataSTO::ExtraCells() const {
    GridResult cells{.held = ExtraRespinSymbolsStr, .symbols = ExtraRespinSymbolsInfo};
    for (int i = Reels * Rows; i < ResultIndices.Count(); ++i) cells.indices.Add(ResultIndices[i]);
    return cells;
}

int StarPurseSlotDataSTO::HeldInReel(int col) const {
    const auto isInReel = [=](Rules::Cell cell) { return cell.col == col; };
    return HeldCells().Count(isInReel) + Rules::CellText::Read(ExtraRespinSymbolsStr).Count(isInReel);
}

List<StarPurseFall> StarPurseSlotDataSTO::Falls() const {
    const List<Rules::Cell> held = HeldCells();
    return held.Select([&](Rules::Cell from) {
                   return StarPurseFall{from, BottomFor(from, held)};
               })
        .Where([](const StarPurseFall& fall) { return fall.from != fall.to; });
}

Ptr<StarPurseSlotDataSTO> StarPurseSlotDataSTO::AfterFall() const {
    const List<Rules::Cell> held = HeldCells();
    const auto after = Create<StarPurseSlotDataSTO>(*this);
    after->CurrentRespinSymbols =
        Rules::CellText::Write(held.Select([&](Rules::Cell purse) { return BottomFor(purse, held); }), Rules::CellText::HeldCells);
    for (auto& info : after->RespinSymbolsInfo) {
        if (!info) continue;
        info = Create<BaseRespinSymbolInfo>(*info);
        info->Row = BottomFor({info->Col, info->Row}, held).row;
    }
    return after;
}

}

namespace Com::Velquor::Corvane::StarPurse {

CONFIG_TABLE(StarPurseRevealEventWeights, StarPurseRevealEventWeightsVO)

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
struct StarPurseRespinWeightVO : BaseValueObject {
    int Index = 0;

    FIELDS(StarPurseRespinWeightVO, BaseValueObject, Index)
};
CONFIG_TABLE(StarPurseRepinWeights, StarPurseRespinWeightVO)

// Purses are the respin symbols. In the respins, they fall to the bottom of their reel and are held there.
class StarPurseBaseGameLogicController : public BaseRespinBaseGameLogicController {
public:
    using BaseRespinBaseGameLogicController::BaseRespinBaseGameLogicController;
    int FixedNumberOfRows() const override { return StarPurseSlotDataSTO::Rows; }

    // Whether a purse is held in this cell. Asks the held cells, and not the symbol that landed here, as a purse may have fallen to a lower
    // cell since.
    bool IsRespinSymbol(int col, int row) const override { return CurrentRespinData()->HeldCells().Contains(Rules::Cell{col, row}); }

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<StarPurseSlotDataSTO>();
        return data && !data->WildSwitchSymbol.empty() ? data->WildSwitchSymbol : BaseRespinBaseGameLogicController::ExtraAnalyticsParam();
    }

protected:
    // Replaces the placeholder on a reel by the symbol that the reply names for this reel. If the reply has a `WildSwitchSymbol`, the whole
    // third and fourth reel also count as wild, although they are drawn as wilds only after the reels have stopped.
    void Replace(Shown& shown) const override {
        const auto data = Data<StarPurseSlotDataSTO>();
        if (shown.Id() == GameSettings().StarPurseRevealSymbolId()) shown.As(data->RevealSymbols.At(shown.Col()));
        else if (!data->WildSwitchSymbol.empty() && !shown.IsDrawn() && (shown.Col() == 2 || shown.Col() == 3)) shown.As(WildId);
    }
};

MACHINE(StarPurse, StarPurseBaseGameLogicController)

}
