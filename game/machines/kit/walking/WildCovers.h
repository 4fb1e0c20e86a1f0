#pragma once
#include "game/machines/kit/sidebet/LevelWilds.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane {

// What the logic of a machine with walking wilds says of those that cover its reels.
class IWildCovers {
public:
    virtual ~IWildCovers() = default;
    virtual List<Rules::Cell> WildCells() const = 0;
    // The wild that the cells show, with the multiplier of the logic's level.
    virtual std::string WildId() const = 0;
};

// They count in lines as the machine's plain wild, and leave a scatter under them a scatter. `Machine` names its Record and its table's
// Row, the `plainWild` and `wildOfLevel`, such as "IM_Wild{0}X".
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

// In the base game the covers are the walking wilds of the chosen bet and level.
template <class Machine, class Mode = SideBetLogic<>> class WalkingWildsLogic : public WithWildCovers<Machine, Mode> {
public:
    using WithWildCovers<Machine, Mode>::WithWildCovers;

    List<Rules::Cell> WildCells() const override {
        const auto data = this->template Data<typename Machine::Record>();
        if (!data) return {};
        return PerBet::Find(data->WalkingWildStateMap.WalkingWildState, *this)->template Cells<typename Machine::Row>();
    }
};

// In the free game the covers are the wilds that have stuck.
template <class Machine> class StuckWildsLogic : public WithWildCovers<Machine, SideBetFreeLogic<>> {
public:
    using WithWildCovers<Machine, SideBetFreeLogic<>>::WithWildCovers;

    List<Rules::Cell> WildCells() const override {
        const auto data = this->template Data<typename Machine::Record>();
        return data ? Rules::CellText::Read(data->StuckWilds) : List<Rules::Cell>();
    }
};

}
