#pragma once
#include "game/machines/kit/sidebet/LevelWilds.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane {

// Which cells of the reels are covered by wilds, and by which wild.
class IWildCovers {
public:
    virtual ~IWildCovers() = default;
    virtual List<Rules::Cell> WildCells() const = 0;
    // The wild for the present level of the side bet, which decides its multiplier.
    virtual std::string WildId() const = 0;
};

// The logic of a machine whose wilds lie over the reels' own symbols. A cell under a wild counts as the machine's plain wild in lines, but
// a scatter there still counts as a scatter. `Machine` must define the types `Record` and `Row` (a `WalkingBarVO`), and the symbol ids
// `plainWild` and `wildOfLevel`, such as "IM_Wild{0}X".
template <class Machine, class Mode> class WithWildCovers : public Mode, public IWildCovers {
public:
    using Mode::Mode;

    std::string WildId() const override { return Format(Machine::wildOfLevel, WildMultiplierOf(*this)); }

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsDrawn()) {
            if (shown.Id().ends_with('X')) shown.As(WildId());
        } else if (!shown.IsForScatters()) {
            for (const Rules::Cell cell : WildCells()) shown.At(cell, Machine::plainWild);
        }
    }
};

// The logic of the base game, where walking wilds cover cells. Each bet has its own wilds, and so has each level of the side bet.
template <class Machine, class Mode = SideBetLogic<>> class WalkingWildsLogic : public WithWildCovers<Machine, Mode> {
public:
    using WithWildCovers<Machine, Mode>::WithWildCovers;

    List<Rules::Cell> WildCells() const override {
        const auto data = this->template Data<typename Machine::Record>();
        if (!data) return {};
        return PerBet::Find(data->WalkingWildStateMap.WalkingWildState, *this)->template Cells<typename Machine::Row>();
    }
};

// The logic of the free game, where all wilds that have landed so far stay and cover their cells.
template <class Machine> class StuckWildsLogic : public WithWildCovers<Machine, SideBetFreeLogic<>> {
public:
    using WithWildCovers<Machine, SideBetFreeLogic<>>::WithWildCovers;

    List<Rules::Cell> WildCells() const override {
        const auto data = this->template Data<typename Machine::Record>();
        return data ? Rules::CellText::Read(data->StuckWilds) : List<Rules::Cell>();
    }
};

}
