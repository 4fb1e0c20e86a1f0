#include "game/casino/registry/Machine.h"
#include "game/machines/picks/AshCityMax/AshCityMaxSettings.h"
#include "game/machines/picks/TaikoMax/TaikoMaxMachineView.h"
#include "game/slots/reels/BaseReelAnticipationView.h"
#include "game/slots/reels/DrawingOrder.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::AshCityMax {

using AshCityMaxSlotDataSTO = TaikoMaxSlotDataSTO;
MACHINE(AshCityMax, TaikoMax::TaikoMaxBaseGameLogicController, TaikoMax::TaikoMaxFreeGameLogicController)

// A reel that draws its anticipation effect over the symbols, not behind them.
class AshCityMaxReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index, const ReelStrip& strip) override {
        Base::Populate(number, row, std::move(machine), index, strip);
        if (anticipationView) anticipationView->SetCanvasSortingOrder(DrawingOrder::AboveReels);
    }

    FIELDS(AshCityMaxReelView, BaseReelView)
};

// Like the machine TaikoMax, but with a volcano and four jackpots. It reports free spins to analytics as most machines do, without the mode
// that the player has chosen.
class AshCityMaxMachineView : public TaikoMax::TaikoMaxMachineView {
public:
    std::string IncrementLoopId() const override { return GameSettings().AshCityMaxFreeGameIncrementLoopSoundId(); }
    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        BaseSlotsMachineView::RecordSpinResultAnalytics(featureGameType);
    }

    FIELDS(AshCityMaxMachineView, TaikoMax::TaikoMaxMachineView)
};

// A message that stops the volcano's smoke and lava while it is open. On a weak device they don't start again, to spare it.
template <class View> class WithRestingVolcano : public View {
protected:
    Timetable::Rows CreateTimetable() override {
        using enum SequenceStep;
        Timetable::Rows rows = {{Message, Timetable::At(0), {this, [this] { volcanoEffect->SetActive(false); }}},
                                {Finish, Timetable::At(0), {this, [this] { volcanoEffect->SetActive(!GameEngine::IsSdPerformance()); }}}};
        rows.AddRange(View::CreateTimetable());
        return rows;
    }

    Ref<SceneObject> volcanoEffect;
};

class AshCityMaxFreeIntroSequence : public WithRestingVolcano<BaseFreeGameIntroSequenceView> {
    FIELDS(AshCityMaxFreeIntroSequence, BaseFreeGameIntroSequenceView, volcanoEffect)
};

class AshCityMaxFreeOutroSequence : public WithRestingVolcano<BaseFreeGameOutroSequenceView> {
    FIELDS(AshCityMaxFreeOutroSequence, BaseFreeGameOutroSequenceView, volcanoEffect)
};

COMPONENT(AshCityMaxReelView)
COMPONENT(AshCityMaxMachineView)
COMPONENT(AshCityMaxFreeIntroSequence)
COMPONENT(AshCityMaxFreeOutroSequence)

}
