#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/NileSpell/NileSpellMachineView.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::NileSpell {

// Shows the wins. If the spin has brought the player to a new step on the map, the map now covers the reels. So the sound and the animation
// for a won feature are left out.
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
    // Counts the spin's wins. If the player now chooses between free games and respins on the map, the spin can only have won a mystery
    // jackpot.
    void ExecuteMatchesWins() override {
        if (IsAtChoice() && !Machine()->HasMysteryJackpotWins()) Advance();
        else Base::ExecuteMatchesWins();
    }
    // Starts nothing, as the free game starts when the player chooses it on the map.
    void ExecuteFreeGameSequence() override { Advance(); }

private:
    Ref<NileSpellMachineView> Machine() const { return Cast<NileSpellMachineView>(parentMachineView); }
    bool IsAtChoice() const { return Machine()->Record()->NumberOfFreeSpins > 0 && Machine()->CurrentState()->NewMapStepReached; }

    FIELDS(NileSpellResultsRenderer, BaseRespinResultRenderer)
};

// The message before the free games. It also closes the view in which the player has chosen them instead of respins.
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

// The message before the respins. It also closes the view in which the player may have chosen them instead of free games.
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
