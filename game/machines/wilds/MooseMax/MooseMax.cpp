#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/wilds/MooseMax/MooseMaxSettings.h"
#include "game/machines/wilds/moose/MooseLogic.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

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

// If golden moose have won a jackpot, a herd runs across the screen. It is larger for the higher jackpots.
class MooseMaxMachineView : public CollectingMachineView {
protected:
    void OnCollectionCompleted(Delegate<void()> done) override {
        const auto won = HasJackpotWins() && !GameEngine::IsSdPerformance() ? WonProgressivesDataVo() : nullptr;
        if (!won) return Base::OnCollectionCompleted(std::move(done));
        const int slot = ProgressivesView()->SlotOf(won->JackpotTypeEnum());
        herdText->SetText(CallOut({won}, true) + "!");
        farHerd->SetActive(slot <= 1);
        herdCoins->SetActive(slot == 0);
        stampedeSequence->SetActive(true);
        AudioUtils::PlayAudioClip(GameSettings().MooseMaxStampedeSequenceSoundId());
        CallAfter(StampedeSeconds, {this, [=, this] {
                                        stampedeSequence->SetActive(false);
                                        Base::OnCollectionCompleted(done);
                                    }});
    }

private:
    static constexpr float StampedeSeconds = 2;

    Ref<SceneObject> stampedeSequence, farHerd, herdCoins;
    Ref<Label> herdText;

    FIELDS(MooseMaxMachineView, CollectingMachineView, stampedeSequence, farHerd, herdCoins, herdText)
};

COMPONENT(MooseMaxMachineView)

}
