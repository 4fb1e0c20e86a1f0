#pragma once
#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"
#include "game/slots/blocks/ReelSets.h"

namespace Com::Velquor::Corvane::TaikoMax {

// Five reels in four heights, of which the player chooses one for the free game, and a pick for its jackpots. The jackpot is paid when
// the reels stop; the end of that spin is held back until the pick has shown it.
class TaikoMaxMachineView : public WithFreeGameModes<BaseSlotsMachineView, TaikoMaxSlotDataSTO> {
public:
    bool IsValidComponent() override;
    void OnPopulate() override;
    int NumberOfReels() const override { return ReelCount; }

    // The player's choice brings its height.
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
    // For three to six rows.
    List<Ref<SceneObject>> machineLayouts, reelParents;
    // Whether the meters stand still from the reply that wins a jackpot to the end of its pick.
    bool freezesMeters = true;

    using ModesView = WithFreeGameModes<BaseSlotsMachineView, TaikoMaxSlotDataSTO>;
    FIELDS(TaikoMaxMachineView, ModesView, featureView, machineLayouts, reelParents, freezesMeters)
};

}
