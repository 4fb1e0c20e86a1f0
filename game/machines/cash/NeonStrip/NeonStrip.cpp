#include "game/casino/registry/Machine.h"
#include "game/machines/cash/NeonStrip/NeonStripSettings.h"
#include "game/machines/cash/NeonStrip/NeonStripSlotDataSTO.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/kit/collect/TransferLogic.h"
#include "game/slots/blocks/ReelSets.h"

namespace Com::Velquor::Corvane::NeonStrip {

// The logic of the free game. The reply lists its wilds with a multiplier. As the strips have these wilds too, there are no placeholders to
// replace on the reels.
class NeonStripFreeGameLogicController : public TransferLogic<BaseFreeGameLogicController, Transfers::Counted> {
public:
    using TransferLogic::TransferLogic;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<NeonStripSlotDataSTO>();
        return Format(GameSettings().NeonStripAnalyticsExtraParam(), data->NumberOfFreeSpins != 0 ? "N/A" : ToText(data->NumberOfChips),
                      data->HyperBonusMultiplier);
    }

protected:
    bool IsPlaceholder(const std::string&) const override { return false; }
};

MACHINE(NeonStrip, BaseGameLogicController, NeonStripFreeGameLogicController)

// In the free game, which has reels of its own, the player collects chips to win jackpots. A message beforehand says how many chips each
// jackpot takes.
class NeonStripMachineView : public CollectingMachineView {
public:
    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        sets.Use(mode);
        progressivesLayout->SetParentAndResetTransform(mode == MachineMode::Free ? freeProgressivesContainer : baseProgressivesContainer);
    }

    // Tells the rest of the game that a jackpot was won. If the spin has chips that must first fly to their counter,
    // `OnCollectionCompleted` does so afterwards.
    void DispatchJackpotWonEvent() override {
        if (!ShouldCollect()) Base::DispatchJackpotWonEvent();
    }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        sets.Add("Base", Reels(), reelsContainer, baseMachine);
        sets.Add("Free", Reels(), freeReelsContainer, freeMachine);
    }

    int CollectedCount() const override {
        const auto data = Data<NeonStripSlotDataSTO>();
        return data ? data->NumberOfChips : 0;
    }
    void OnCollectionCompleted(Delegate<void()> done) override {
        if (HasJackpotWins()) Base::DispatchJackpotWonEvent();
        Base::OnCollectionCompleted(std::move(done));
    }

private:
    ReelSets sets{*this};

    Ref<SceneObject> baseMachine, freeMachine, freeReelsContainer, baseProgressivesContainer, freeProgressivesContainer, progressivesLayout;

    FIELDS(NeonStripMachineView, CollectingMachineView, baseMachine, freeMachine, freeReelsContainer, baseProgressivesContainer,
           freeProgressivesContainer, progressivesLayout)
};

COMPONENT(NeonStripMachineView)

}
