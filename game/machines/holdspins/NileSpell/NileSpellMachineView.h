#pragma once
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "game/machines/holdspins/NileSpell/NileSpellLogic.h"
#include "game/machines/holdspins/NileSpell/NileSpellMap.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane::NileSpell {

// A symbol of this machine. An orb is animated while it is collected, and a wild shows its multiplier.
class NileSpellReelSymbolView : public HoldSpinSymbolView {
public:
    void ShowMark(std::int64_t multiplier) override;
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

// Red and purple orbs win respins. Purple orbs also fill a meter. Each full meter is a step on a map, for which the player can choose free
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
    // How many steps on the map the player has reached. With the last one, `MapSteps` starts again at 0, but this stays at 20 until the
    // feature that the step has won is over.
    int MapStepsParam() const;

    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void PreOnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

    std::string RespinMusicLoopId() const override { return GameSettings().NileSpellRespinLoopSoundId(); }
    bool ShouldSetBaseGameTriggerAfterRespin() const override { return false; }
    void EndRespinGame() override;

    // Free games are won only on the map: at each step the player chooses between them and respins.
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

    // What the meter shows while orbs arrive: how many there are, how many fill it, and the step on the map that comes next.
    struct Filling {
        int orbs = 0, required = 0, step = 0;
    } filling;
    RisingScale scale;
    int orbsBeforeSpin = 0;
    bool isFreeGameSelected = false;
    Delegate<void()> onResultsShown, onFeatureChosen;

    Ref<Meter> meter;
    Ref<Animator> meterAnimator;
    // `purpleOrb` is copied for each orb that flies to `orbTarget`.
    Ref<SceneObject> purpleOrb, orbTarget;
    // Pictures beside the meter, one for each kind of step on the player's way across the map. A full meter takes him to the next step, and
    // the picture for that one is shown.
    List<Ref<SceneObject>> mapTargets;
    Ref<NileSpellMapView> map;
    Ref<NileSpellBonusSelectionView> bonusSelectionView;
    Ref<Animator> freeGameDoorAnimator;

    FIELDS(NileSpellMachineView, HoldSpinMachineView, meter, meterAnimator, purpleOrb, orbTarget, mapTargets, map, bonusSelectionView,
           freeGameDoorAnimator)
};

}
