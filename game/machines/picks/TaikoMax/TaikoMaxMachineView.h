#pragma once
#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"
#include "game/slots/blocks/ReelSets.h"

namespace Com::Velquor::Corvane::TaikoMax {

// Has five reels in four heights, of which the player chooses one for the free game, and a jackpot pick. A jackpot is paid when the reels
// stop, but the spin ends only after the pick has shown it.
class TaikoMaxMachineView : public WithFreeGameModes<BaseSlotsMachineView, TaikoMaxSlotDataSTO> {
public:
    bool IsValidComponent() override;
    void OnPopulate() override;
    int NumberOfReels() const override { return ReelCount; }

    // Shows the reels in the height that the player has chosen for the free game.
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
    // Both have an entry for each height, from three to six rows.
    List<Ref<SceneObject>> machineLayouts, reelParents;
    // Whether the meters stand still from the reply that wins a jackpot to the end of its pick.
    bool freezesMeters = true;

    using ModesView = WithFreeGameModes<BaseSlotsMachineView, TaikoMaxSlotDataSTO>;
    FIELDS(TaikoMaxMachineView, ModesView, featureView, machineLayouts, reelParents, freezesMeters)
};

}
