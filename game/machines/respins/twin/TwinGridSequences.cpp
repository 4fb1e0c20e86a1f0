#include "game/machines/respins/twin/TwinGridMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(TwinGridRespinCompleteSequence)
COMPONENT(TwinGridFreeOutroSequence)

RespinCells TwinGridRespinCompleteSequence::CurrentIndependentReelsList() const {
    const auto isIn = [](int grid) { return [grid](const auto& cell) { return cell->ExtraGrid() == grid; }; };
    const RespinCells& all = RespinMachineView->IndependentReelsList();
    RespinCells cells = all.Where(isIn(0));
    cells.AddRange(all.Where(isIn(-1)));
    return cells;
}

std::int64_t TwinGridRespinCompleteSequence::FactorOf(const StopCellView& cell) const {
    const TwinGridMachineView& machine = *Cast<TwinGridMachineView>(RespinMachineView);
    return std::max<std::int64_t>(machine.Record()->HyperBonusMultiplier, 1) * (machine.Stops().Multiplies(cell) ? 2 : 1);
}

std::int64_t TwinGridRespinCompleteSequence::GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const {
    return Saturate::Multiply(Base::GetCurrentSymbolValue(cell), FactorOf(static_cast<const StopCellView&>(cell)));
}

Timetable::Rows TwinGridFreeOutroSequence::CreateTimetable() {
    return {{Step::Message, At(0), Play(OutroLoopSoundId())},
            {Step::Message, At(1), Visible(freeOutroAnimator, true)},
            {Step::Message, At(1.5), Ready()},
            {Step::Finish, At(0), Trigger(homeViewAnimator, "TriggerBaseGame")},
            {Step::Finish, At(0), Visible(freeOutroAnimator, false)},
            {Step::Finish, At(1), Done()}};
}

}
