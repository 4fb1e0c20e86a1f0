#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/wilds/MooseMax/MooseMaxSettings.h"
#include "game/machines/wilds/moose/MooseLogic.h"

namespace Com::Velquor::Corvane::MooseMax {

using MooseMaxSlotDataSTO = GoldenSlotDataSTO;
using MooseMaxBaseGameLogicController = GoldenMooseLogic<BaseGameLogicController, Transfers::Counted>;

class MooseMaxFreeGameLogicController : public GoldenMooseFreeLogic {
public:
    using GoldenMooseFreeLogic::GoldenMooseFreeLogic;

protected:
    std::string AnalyticsKey() const override { return "gb="; }
};

MACHINE(MooseMax, MooseMaxBaseGameLogicController, MooseMaxFreeGameLogicController)

// When the golden moose have won a jackpot, their herd runs across the screen.
class MooseMaxMachineView : public CollectingMachineView {
protected:
    void OnCollectionCompleted(Delegate<void()> done) override {
        if (!HasJackpotWins() || GameEngine::IsSdPerformance()) return done();
        stampedeSequence->SetActive(true);
        AudioUtils::PlayAudioClip(GameSettings().MooseMaxStampedeSequenceSoundId());
        CallAfter(StampedeSeconds, {this, [=, this] {
                                        stampedeSequence->SetActive(false);
                                        done();
                                    }});
    }

private:
    static constexpr float StampedeSeconds = 2;

    Ref<SceneObject> stampedeSequence;

    FIELDS(MooseMaxMachineView, CollectingMachineView, stampedeSequence)
};

COMPONENT(MooseMaxMachineView)

}
