// The results and the messages.
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/NileSpell/NileSpellMachineView.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::NileSpell {

// The results of a step on the map stay in the background.
class NileSpellResultsRenderer : public BaseRespinResultRenderer {
public:
    void OnGameChanged(bool accumulateWinnings) override {
        Base::OnGameChanged(accumulateWinnings);
        if (IsAtChoice()) ClearMainWinnings();
    }

protected:
    void ExecutePlayFeatureSound() override {
        if (Machine()->CurrentState()->NewMapStepReached) Advance();
        else Base::ExecutePlayFeatureSound();
    }
    // A mystery jackpot may fall with any paid spin, and is celebrated before the choice.
    void ExecuteMatchesWins() override {
        if (IsAtChoice() && !Machine()->HasMysteryJackpotWins()) Advance();
        else Base::ExecuteMatchesWins();
    }
    // Passes on, as the player's choice starts the free game.
    void ExecuteFreeGameSequence() override { Advance(); }

private:
    Ref<NileSpellMachineView> Machine() const { return Cast<NileSpellMachineView>(parentMachineView); }
    bool IsAtChoice() const { return Machine()->Record()->NumberOfFreeSpins > 0 && Machine()->CurrentState()->NewMapStepReached; }

    FIELDS(NileSpellResultsRenderer, BaseRespinResultRenderer)
};

// The message of the free games. Behind it the choice closes and the temple opens.
class NileSpellFreeIntroSequenceView : public BaseFreeGameIntroSequenceView {
protected:
    Rows CreateTimetable() override {
        const auto machine = Cast<NileSpellMachineView>(OwnerMachineView());
        Rows rows = Base::CreateTimetable();
        rows.Insert(0, {Step::Message, At(StageVeil::ClosedTime), {machine.Get(), &NileSpellMachineView::CloseChoice}});
        return rows;
    }

    FIELDS(NileSpellFreeIntroSequenceView, BaseFreeGameIntroSequenceView)
};

// The message of the respins. Behind it the choice closes, if the map has brought them.
class NileSpellRespinsAwardedSequenceView : public BaseRespinAwardedSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Insert(0, {Step::Message, At(0), Play(GameSettings().NileSpellRespinTriggerSoundId())});
        rows.Insert(0, {Step::Message, At(0.5), {this, [this] { Cast<NileSpellMachineView>(OwnerMachineView())->CloseChoice(); }}});
        return rows;
    }

    FIELDS(NileSpellRespinsAwardedSequenceView, BaseRespinAwardedSequenceView)
};

class NileSpellRespinCompleteSequenceView : public BaseRespinCompletedSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Add({Step::Finish, At(0), Trigger(homeAnimator, "TriggerBaseGame")});
        return rows;
    }

    void StartCollectionSequence() override {
        flightSeconds = 0.4f;
        Base::StartCollectionSequence();
    }

    FIELDS(NileSpellRespinCompleteSequenceView, BaseRespinCompletedSequenceView)
};

COMPONENT(NileSpellResultsRenderer)
COMPONENT(NileSpellFreeIntroSequenceView)
COMPONENT(NileSpellRespinsAwardedSequenceView)
COMPONENT(NileSpellRespinCompleteSequenceView)

}
