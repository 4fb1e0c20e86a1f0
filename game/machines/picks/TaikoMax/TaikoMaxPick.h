#pragma once
#include "game/machines/kit/pick/PickBoard.h"
#include "game/slots/jackpots/JackpotRow.h"

namespace Com::Velquor::Corvane::TaikoMax {

// The drums to pick from, beside the jackpots as they stood when the spin began.
class TaikoMaxFeatureView : public PickBoard {
public:
    void SetOwnerMachine(BaseSlotsMachineView& machine);
    // It stays hidden until Appear.
    void Populate(const List<std::int64_t>& values, Delegate<void()> done);
    void Appear();

protected:
    void ShowWin(const std::string& tier) override;

private:
    Ref<Animator> featureViewAnimator;
    Ref<JackpotRow> prizes;

    FIELDS(TaikoMaxFeatureView, PickBoard, featureViewAnimator, prizes)
};

}
