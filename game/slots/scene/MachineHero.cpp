#include "engine/animation/Animator.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"
#include "game/slots/respins/RespinSequenceViews.h"

namespace Com::Velquor::Corvane {

// Tells the animator of a figure on a machine's screen how each spin went, with the trigger Feature, BigWin, Win or NearMiss. If the
// animator has the trigger Count, it gets that for each prize that is collected after respins.
class MachineHero : public Component {
protected:
    void OnEnable() override {
        GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, &MachineHero::OnReelsStopped});
        GameEngine::AddEventListener(BaseRespinCompletedSequenceView::OnPrizeCounted, {this, &MachineHero::OnPrizeCounted});
    }
    void OnDisable() override {
        GameEngine::RemoveEventListener(SlotsViewEvent::OnReelsStopped, {this, &MachineHero::OnReelsStopped});
        GameEngine::RemoveEventListener(BaseRespinCompletedSequenceView::OnPrizeCounted, {this, &MachineHero::OnPrizeCounted});
    }

private:
    static constexpr int BigWinBets = 5;

    void OnReelsStopped(const Ptr<IGameEvent>&) {
        const auto machine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>();
        if (const char* mood = machine ? MoodOf(*machine) : nullptr) animator->SetTrigger(mood);
    }

    void OnPrizeCounted(const Ptr<IGameEvent>&) {
        if (animator->HasParameter("Count")) animator->SetTrigger("Count");
    }

    static const char* MoodOf(const BaseSlotsMachineView& machine) {
        const auto respins = machine.Data<BaseRespinSlotDataSTO>();
        if (machine.IsFreeGameTriggered() || machine.IsExtraSpinsAwarded() || (respins && respins->Run().IsWon())) return "Feature";
        if (machine.HasJackpotWins() || machine.MatchesWinnings() / BigWinBets >= machine.ActiveController()->PendingPlayerBet())
            return "BigWin";
        if (machine.LastSpinHasWinnings()) return "Win";
        // If a reel has turned longer, a feature or a jackpot was near.
        return machine.ExtendedReelSpinTimesArr().Any([](int extraMS) { return extraMS > 0; }) ? "NearMiss" : nullptr;
    }

    Ref<Animator> animator;

    FIELDS(MachineHero, Component, animator)
};

COMPONENT(MachineHero)

}
