#pragma once
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "game/machines/holdspins/NileSpell/NileSpellLogic.h"
#include "game/machines/holdspins/NileSpell/NileSpellMap.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane::NileSpell {

// Any symbol. An orb lights up as it gives away its spell or its worth, and a wild says by how much it multiplies.
class NileSpellReelSymbolView : public HoldSpinSymbolView {
public:
    void ShowMark(std::int64_t multiplier) override;
    // A wild that only looks on in the respins multiplies nothing.
    void ToggleSymbolDimmer(bool dimmed) override {
        HoldSpinSymbolView::ToggleSymbolDimmer(dimmed);
        if (wildValueText) wildValueText->SetColor(symbolImage->GetColor());
    }
    void ToggleAccumulationOrbAnimation(bool isOn) {
        if (IsRespinSymbol()) collectAnimationContainer->SetActive(isOn);
    }

private:
    Ref<Label> wildValueText;

    OPTIONAL(wildValueText)
    FIELDS(NileSpellReelSymbolView, HoldSpinSymbolView, wildValueText)
};

// Respins on red and purple orbs. Purple ones fill a meter, each full meter is a step on a map, and each step lets the player choose free
// games or respins.
class NileSpellMachineView : public HoldSpinMachineView {
public:
    static constexpr int ManyOrbs = 4;

    bool IsValidComponent() override { return mapTargets.Count() == NileSpellMapView::TempleKinds + 1 && Base::IsValidComponent(); }
    void OnPopulate() override;
    void ShowMode(MachineMode) override { UpdateMeter(); }
    void OnBettingChanged() override;

    Ptr<const NileSpellSlotDataSTO> Record() const { return Data<NileSpellSlotDataSTO>(); }
    Ptr<NileSpellPlayerStateEntry> CurrentState() const;
    // How many steps of the map have been reached. It starts again only once the feature of its last step is over.
    int MapStepsParam() const;

    // A spin
    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void PreOnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

    // The respins
    std::string RespinMusicLoopId() const override { return GameSettings().NileSpellRespinLoopSoundId(); }
    bool ShouldSetBaseGameTriggerAfterRespin() const override { return false; }
    void EndRespinGame() override;

    // The free game, which only the map can bring
    bool IsFreeGameTriggered() const override { return isFreeGameSelected && Base::IsFreeGameTriggered(); }
    void SwitchToFeatureEnded() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;
    void CloseChoice();

protected:
    void MatchSymbolsForRespin() override;
    void SwapBaseGameSymbolsOnRespinEnd() override;

private:
    NileSpellBaseGameLogicController& BaseLogic() const { return *Cast<NileSpellBaseGameLogicController>(BaseGameLogicController()); }
    void ReadFillers();
    void ShowMeter(int orbs, int required, int step);
    void UpdateMeter();
    Routine AnimateAccumulation(List<Cell> orbs, bool haveResultsToCome, Delegate<void()> done);
    void SendOrb(Ref<NileSpellReelSymbolView> orb);
    void FillMeter();
    void StartMapStep(bool haveResultsToCome);
    void OpenChoice();
    void ShowChoice();
    void StartChosenFeature();

    // What the meter shows while orbs arrive.
    struct Filling {
        int orbs = 0, required = 0, step = 0;
    } filling;
    RisingScale notes;
    int orbsBeforeSpin = 0;
    bool isFreeGameSelected = false;
    Delegate<void()> onResultsShown, onFeatureChosen;

    Ref<Meter> meter;
    Ref<Animator> meterAnimator;
    // The first is copied for each orb that flies to the second.
    Ref<SceneObject> purpleOrb, orbTarget;
    // What the next step is, by its kind.
    List<Ref<SceneObject>> mapTargets;
    Ref<NileSpellMapView> map;
    Ref<NileSpellBonusSelectionView> bonusSelectionView;
    Ref<Animator> freeGameDoorAnimator;

    FIELDS(NileSpellMachineView, HoldSpinMachineView, meter, meterAnimator, purpleOrb, orbTarget, mapTargets, map, bonusSelectionView,
           freeGameDoorAnimator)
};

}
