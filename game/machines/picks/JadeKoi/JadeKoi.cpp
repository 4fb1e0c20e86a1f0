#include "game/casino/registry/Machine.h"
#include "game/machines/picks/JadeKoi/JadeKoiMachineView.h"
#include "game/machines/picks/JadeKoi/JadeKoiSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::JadeKoi {

// The machine has three free games, each with a scatter of its own. A free game is won by equal scatters on the first reels. So those on a
// reel count only if the first reel shows the same scatter.
class JadeKoiBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    int NumberOfScattersInLastSpin(int reelIndex) const override {
        return SlotsConfigVO()->ScatterSymbolsVOs().Any([&](const Ptr<SlotSymbolVO>& scatter) {
            return NumberOfSymbolInLastSpin(scatter->Id, 0) > 0 && NumberOfSymbolInLastSpin(scatter->Id, reelIndex) > 0;
        });
    }
};

MACHINE(JadeKoi, JadeKoiBaseGameLogicController, BaseFreeGameLogicController)

// A reel that is darkened while another one turns longer than usual. Its scatters stay bright, but not in a free game.
class JadeKoiReelView : public BaseReelView {
public:
    void TransferAllScatters(bool toAnticipation) override {
        if (!OwnerMachineView()->IsInFreeGame()) Base::TransferAllScatters(toAnticipation);
    }

    FIELDS(JadeKoiReelView, BaseReelView)
};

// A message for which doors close over the reels. Behind them, the reels change for the next game mode.
template <class View> class AtTheDoors : public View {
protected:
    JadeKoiMachineView& Machine() const { return *Cast<JadeKoiMachineView>(this->OwnerMachineView()); }

    Timetable::Rows DoorRows(double closeTime, MachineMode next, const Ref<Animator>& message) {
        using enum SequenceStep;
        return {{Message, Timetable::At(closeTime), {this, [this] { Machine().AnimateDoor(false); }}},
                {Message, Timetable::Then(1), next == MachineMode::Base ? this->EndOldWin() : this->FreshenReels()},
                {Message, Timetable::Then(Machine().IsProsperityMode() ? 0.5 : 0), this->Visible(message, true)},
                {Message, Timetable::Then(0.5), this->Ready()},
                {Finish, Timetable::At(0), this->Visible(message, false)},
                {Finish, Timetable::At(0.75), {this, [this] { Machine().AnimateDoor(true); }}},
                {Finish, Timetable::Then(0.5), this->Done()}};
    }
};

// The message before the free game. There are several kinds of free game, each with a pouch on the screen. The pouch of the one that was
// won is animated first.
class JadeKoiFreeIntroSequence : public AtTheDoors<BaseFreeGameIntroSequenceView> {
public:
    bool IsValidComponent() override {
        return messageContainers.Count() == JadeKoiSlotDataSTO::Modes && pouchAnimators.Count() == JadeKoiSlotDataSTO::Modes &&
               Base::IsValidComponent();
    }

protected:
    Rows CreateTimetable() override {
        const int mode = Machine().FreeGameMode();
        for (int other = 0; messageContainers.HasIndex(mode) && other < messageContainers.Count(); ++other)
            messageContainers[other]->SetActive(other == mode);
        Rows rows = {{Step::Message, At(0), Trigger(pouchAnimators.At(mode), "Animate")},
                     {Step::Message, At(1), Trigger(homeViewAnimator, "TriggerFreeGame")},
                     {Step::Finish, At(0), Machine().IsProsperityMode() ? Action(this, [this] { Machine().Words().Dim(); }) : nullptr}};
        rows.AddRange(DoorRows(1, MachineMode::Free, freeIntroAnimator));
        return rows;
    }

private:
    // The messages and the pouches, one of each for every `FreeGameMode`.
    List<Ref<SceneObject>> messageContainers;
    List<Ref<Animator>> pouchAnimators;

    FIELDS(JadeKoiFreeIntroSequence, BaseFreeGameIntroSequenceView, messageContainers, pouchAnimators)
};

class JadeKoiFreeOutroSequence : public AtTheDoors<BaseFreeGameOutroSequenceView> {
protected:
    float MessageAnimatorCallbackDuration() const override { return Machine().IsProsperityMode() ? 1.5f : 1; }

    Rows CreateTimetable() override {
        Rows rows = {{Step::Finish, At(0), Trigger(homeViewAnimator, "Next")}};
        rows.AddRange(DoorRows(0, MachineMode::Base, freeOutroAnimator));
        return rows;
    }

    FIELDS(JadeKoiFreeOutroSequence, BaseFreeGameOutroSequenceView)
};

COMPONENT(JadeKoiReelView)
COMPONENT(JadeKoiFreeIntroSequence)
COMPONENT(JadeKoiFreeOutroSequence)

}
