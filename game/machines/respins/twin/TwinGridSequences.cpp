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

bool TwinGridRespinCompleteSequence::IsMultiplied(const StopCellView& cell) const {
    return Cast<TwinGridMachineView>(RespinMachineView)->Stops().Multiplies(cell);
}

std::int64_t TwinGridRespinCompleteSequence::MultipliedValue(const StopCellView& cell) const {
    return Saturate::Multiply(Base::GetCurrentSymbolValue(cell), 2);
}

std::int64_t TwinGridRespinCompleteSequence::GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const {
    const auto& stop = static_cast<const StopCellView&>(cell);
    const std::int64_t bought = Cast<TwinGridMachineView>(RespinMachineView)->Record()->HyperBonusMultiplier;
    return Saturate::Multiply(IsMultiplied(stop) ? MultipliedValue(stop) : Base::GetCurrentSymbolValue(cell),
                              std::max<std::int64_t>(bought, 1));
}

Timetable::Rows TwinGridFreeOutroSequence::CreateTimetable() {
    return {{Step::Message, At(0), Play(OutroLoopSoundId())},
            {Step::Message, At(0), MakeWay(1)},
            {Step::Message, At(1), Visible(freeOutroAnimator, true)},
            {Step::Message, Then(0), EndOldWin()},
            {Step::Message, At(1.5), Ready()},
            {Step::Finish, At(0), Trigger(homeViewAnimator, "TriggerBaseGame")},
            {Step::Finish, At(0), Visible(freeOutroAnimator, false)},
            {Step::Finish, At(1), Done()}};
}

}
