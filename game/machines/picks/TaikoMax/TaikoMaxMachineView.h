#pragma once
#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"
#include "game/slots/blocks/ReelSets.h"

namespace Com::Velquor::Corvane::TaikoMax {

// For the free game, the player chooses how many rows the reels have, from three to six. Some spins win a game in which he turns over tiles
// to find a jackpot. The jackpot is already paid when the reels stop, but the spin ends only after that game.
class TaikoMaxMachineView : public WithFreeGameModes<BaseSlotsMachineView, TaikoMaxSlotDataSTO> {
public:
    bool IsValidComponent() override;
    void OnPopulate() override;
    int NumberOfReels() const override { return ReelCount; }

    // In the free game, shows the reels with as many rows as the player has chosen.
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void PreOnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

protected:
    void PopulateReels() override;

private:
    Ptr<const TaikoMaxSlotDataSTO> Record() const { return Data<TaikoMaxSlotDataSTO>(); }
    JackpotRow& Meters() const { return *Cast<JackpotRow>(ProgressivesView()); }

    Routine StartFeatureGame(Delegate<void()> endSpin);

    ReelSets layouts{*this};

    Ref<JackpotPick> featureView;
    // An entry for each number of rows, from three to six.
    List<Ref<SceneObject>> machineLayouts, reelParents;
    // Whether the jackpots' meters stand still after a spin that has won a jackpot, until the player has found it under the tiles of the
    // pick game.
    bool freezesMeters = true;

    using ModesView = WithFreeGameModes<BaseSlotsMachineView, TaikoMaxSlotDataSTO>;
    FIELDS(TaikoMaxMachineView, ModesView, featureView, machineLayouts, reelParents, freezesMeters)
};

}
