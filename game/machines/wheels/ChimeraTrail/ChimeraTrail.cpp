#include "framework/core/config/RowNamed.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailSettings.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailWheelView.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::ChimeraTrail {

// Three meters, one for each kind of wild. A meter shows how many free spins the player gets if the wheel stops at this kind. The number
// grows with his paid spins.
class ChimeraTrailFreeSpinMeterView : public BaseViewComponent {
public:
    static constexpr int Wilds = ChimeraTrailSpinsInfo::Wilds;

    bool IsValidComponent() override {
        return std::min({progressBars.Count(), spinsContainers.Count(), freeSpinMeterAnimators.Count(), freeSpinCounterTexts.Count(),
                         dimmers.Count()}) >= Wilds &&
               Base::IsValidComponent();
    }

    void UpdateMeter(const Ptr<const ChimeraTrailSlotDataSTO>& data, const ChimeraTrailSpinsInfo& meters) {
        const auto& settings = GameSettings();
        const bool isNews = std::exchange(shownRecord, data) != data; // false if only the bet has changed, as no meter has grown then
        const bool levelsUp[] = {data->LevelUpFreeSpinWild1, data->LevelUpFreeSpinWild2, data->LevelUpFreeSpinWild3};
        for (int wild = 0; wild < Wilds; ++wild) {
            if (isNews && levelsUp[wild]) {
                freeSpinMeterAnimators[wild]->SetTrigger(settings.ChimeraTrailLevelUpAnimationParameter());
                AudioUtils::PlayAudioClip(settings.ChimeraTrailProgressiveMeterAttentionSoundId());
            }
            const bool isMax = meters.FreeSpinsCount(wild) >= settings.ChimeraTrailFreeSpinsMeterLimit();
            const float way = settings.ChimeraTrailFreeSpinsNumSpinsToIncrementList()[wild];
            progressBars[wild]->Show(isMax ? 1 : float(meters.SpinsCount(wild)) / way);
            freeSpinCounterTexts[wild]->SetText(ToText(meters.FreeSpinsCount(wild)));
        }
    }

    void SetBGMeter() {
        for (int wild = 0; wild < Wilds; ++wild) {
            dimmers[wild]->SetActive(false);
            spinsContainers[wild]->SetActive(true);
        }
    }

    void SetFGMeter(int level) {
        for (int wild = 0; wild < Wilds; ++wild) {
            dimmers[wild]->SetActive(level > 0 && wild + 1 != level);
            progressBars[wild]->Show(1);
            spinsContainers[wild]->SetActive(false);
        }
    }

private:
    Ptr<const ChimeraTrailSlotDataSTO> shownRecord;

    List<Ref<Meter>> progressBars;
    List<Ref<SceneObject>> spinsContainers, dimmers;
    List<Ref<Animator>> freeSpinMeterAnimators;
    List<Ref<Label>> freeSpinCounterTexts;

    FIELDS(ChimeraTrailFreeSpinMeterView, BaseViewComponent, progressBars, spinsContainers, dimmers, freeSpinMeterAnimators,
           freeSpinCounterTexts)
};

// A machine whose symbols can count several times, with three meters of free spins and a wheel. If the wheel wins free spins, it turns as
// soon as the reels have stopped. If it wins coins, the winning symbols are highlighted first. After the wheel, all coins of the spin are
// counted together.
class ChimeraTrailMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Hide();
        meterView->Show();
    }

    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Free) return meterView->SetFGMeter(Record()->FreeSpinsLevel);
        meterView->SetBGMeter();
        UpdateMeter();
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        UpdateMeter();
    }

    bool ShouldExtendSpinTime(int, int scattersFound) const override { return scattersFound > 1; }
    bool ShouldPlayScatterAnticipationSound(int, int scattersFound) const override { return scattersFound > 0; }

    void OnAllReelsStopped() override {
        const std::string& wedgeId = Record()->WheelWedgeVoId;
        wonWedge = RowNamed<ChimeraTrailWedgesInfoVO>(wedgeId);
        if (!wonWedge && !wedgeId.empty()) LogMissingWedge(*this, wedgeId);
        if (wonWedge) endWheel = Hold("the wheel", {this, &ChimeraTrailMachineView::OnWheelSpinComplete});
        if (!wonWedge || HasWonCredits()) return Base::OnAllReelsStopped();
        ResultsRenderer()->CelebrateFeature();
        // Clears the old win from the reels while the wheel hides them.
        CallAfter(ResultsRenderer()->CelebrationSeconds, {this, [this] { EndOldWin(*this); }});
        StartWheelSequence();
    }

    bool HasWonCredits() const { return wonWedge && wonWedge->Credits > 0; }

    void StartWheelSequence() {
        const Ptr<ChimeraTrailSpinsInfo> meters = Record()->InitialSpinsInfo ? Record()->InitialSpinsInfo : CurrentSpinsInfo();
        meterView->UpdateMeter(Record(), *meters);
        wheelView->StartSequence(wonWedge->Index, *meters, std::exchange(endWheel, nullptr));
    }

    void OnResultRenderCompleted() override {
        Base::OnResultRenderCompleted();
        if (IsInStandardGame()) UpdateMeter();
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        Base::RecordSpinResultAnalytics(Data()->TotalAdditionalPay > 0 ? "cash_multiplier" : featureGameType);
    }

private:
    Ptr<const ChimeraTrailSlotDataSTO> Record() const { return Data<ChimeraTrailSlotDataSTO>(); }

    Ptr<ChimeraTrailSpinsInfo> CurrentSpinsInfo() const {
        const int spins = GameSettings().ChimeraTrailInitialProgressiveFreeSpinsMeter();
        const auto map = ActiveController()->Newest<ChimeraTrailSlotDataSTO>()->SpinsInfoMap;
        return PerBet::Find(map ? map->SpinInfoList : List<Ptr<ChimeraTrailSpinsInfo>>(), *ActiveController(),
                            {.FreeSpinsCountWild1 = spins, .FreeSpinsCountWild2 = spins, .FreeSpinsCountWild3 = spins});
    }

    void UpdateMeter() {
        if (Record()) meterView->UpdateMeter(Record(), *CurrentSpinsInfo());
    }

    void OnWheelSpinComplete() {
        if (!HasWonCredits()) return Base::OnAllReelsStopped();
        ResultsRenderer()->TellWin({ResultsRenderer().Get(), &BaseSlotSymbolsResultRenderer::OnCurrentStepCompleted});
    }

    Ptr<ChimeraTrailWedgesInfoVO> wonWedge;
    Delegate<void()> endWheel;

    Ref<ChimeraTrailWheelView> wheelView;
    Ref<ChimeraTrailFreeSpinMeterView> meterView;

    FIELDS(ChimeraTrailMachineView, BaseSlotsMachineView, wheelView, meterView)
};

// Shows the wins. If the spin has won coins on the wheel, first turns the wheel, and counts the coins only when it has stopped.
class ChimeraTrailResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecuteMatchesWins() override {
        const auto machine = Cast<ChimeraTrailMachineView>(parentMachineView);
        if (machine->HasWonCredits()) machine->StartWheelSequence();
        else Base::ExecuteMatchesWins();
    }

    FIELDS(ChimeraTrailResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The free game's opening message. Beside the number of spins, it shows the wild with which they are played.
class ChimeraTrailFreeIntroSequenceView : public BaseFreeGameIntroSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        const int level = owner->Data<ChimeraTrailSlotDataSTO>()->FreeSpinsLevel;
        spinLevelTileSkeleton->SetSkin(GameSettings().ChimeraTrailFreeIntroWildSkinPrefix() + ToText(std::max(level, 1)));
        Base::StartSequence(std::move(owner), spins);
    }

private:
    Ref<SkeletonAnimationControllerComponent> spinLevelTileSkeleton;

    FIELDS(ChimeraTrailFreeIntroSequenceView, BaseFreeGameIntroSequenceView, spinLevelTileSkeleton)
};

COMPONENT(ChimeraTrailFreeSpinMeterView)
COMPONENT(ChimeraTrailMachineView)
COMPONENT(ChimeraTrailResultsRenderer)
COMPONENT(ChimeraTrailFreeIntroSequenceView)

}
