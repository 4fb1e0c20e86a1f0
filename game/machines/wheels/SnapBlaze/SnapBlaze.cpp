#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/SnapBlaze/SnapBlazeSettings.h"
#include "game/machines/wheels/SnapBlaze/SnapBlazeWedgesInfoVO.h"
#include "game/machines/wheels/WheelMachineView.h"
#include "game/slots/blocks/Lights.h"
#include "game/slots/celebration/BaseCoinShowerController.h"

namespace Com::Velquor::Corvane::SnapBlaze {

using SnapBlazeSlotDataSTO = WheelSlotDataSTO;

// Tells analytics what the wheel has won.
class SnapBlazeBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<SnapBlazeSlotDataSTO>();
        if (!data || data->WheelWedgeVoId.empty()) return {};
        const auto wedge = GameEngine::GetVO<SnapBlazeWedgesInfoVO>(data->WheelWedgeVoId);
        if (!wedge) return {};
        return wedge->IsMultiplier ? Format("{0}X = {1}", wedge->Value, data->TotalAdditionalPay) : Format("{0} FREE SPINS", wedge->Value);
    }
};

MACHINE(SnapBlaze, SnapBlazeBaseGameLogicController, BaseFreeGameLogicController)
CONFIG_TABLE(SnapBlazeWedgesInfo, SnapBlazeWedgesInfoVO)

// A wedge of the wheel. It shows a multiple of the bet, or a number of free spins.
class SnapBlazeWheelWedgeView : public WheelWedge {
public:
    void UpdateWedge(const SnapBlazeWedgesInfoVO& row) {
        SetColor(Color::Parse(row.WedgeColor));
        SetText(Format("{0}X", row.Value));
        label->OwnerSceneObject().SetActive(row.IsMultiplier);
        freeSpinValueText->SetText(ToText(row.Value));
        fgInfoContainer->SetActive(!row.IsMultiplier);
    }

private:
    Ref<SceneObject> fgInfoContainer;
    Ref<Label> freeSpinValueText;

    FIELDS(SnapBlazeWheelWedgeView, WheelWedge, fgInfoContainer, freeSpinValueText)
};

// Four burning reels between a wheel and the meters of eight jackpots. There is only room for four meters, usually those of the high
// jackpots. In the free game, the high and the low ones are shown in turn.
class SnapBlazeMachineView : public WheelMachineView {
public:
    static constexpr int JackpotsInView = 4, ReelFires = 4;
    static constexpr float JackpotTurnSeconds = 5;

    bool IsValidComponent() override {
        return highJPContainers.Count() == JackpotsInView && lowJPContainers.Count() == JackpotsInView &&
               reelFireAnimators.Count() == ReelFires && Base::IsValidComponent();
    }

    void OnPopulate() override {
        Base::OnPopulate();
        lights.Add({frameLightAnimator}, {"TriggerIdle", "TriggerSpin", "TriggerWin"});
        lights.Add(reelFireAnimators, {nullptr, "TriggerSpin", "TriggerWin"});
        lights.Show(MachineStates::Idle);
    }

    void ShowMode(MachineMode mode) override {
        jpSequence.Kill();
        ToggleJPContainers(true);
        if (mode == MachineMode::Free) StartJPContainerAnimation();
    }

    void StartSpin() override {
        lights.Show(MachineStates::Spin);
        if (!IsInFreeGame()) ToggleJPContainers(true);
        Base::StartSpin();
    }

    bool HasWonFixedJackpot() const {
        const auto jackpot = HasJackpotWins() ? WonProgressivesDataVo() : nullptr;
        return jackpot && jackpot->JackpotTypeEnum() >= JackpotTypeEnum::JP1 && jackpot->JackpotTypeEnum() <= JackpotTypeEnum::JP4;
    }

    // Shows the meters of the low jackpots if one of these is won, and those of the high ones otherwise, so that the player sees the right
    // meter light up.
    void DispatchJackpotWonEvent() override {
        if (!IsInFreeGame()) ToggleJPContainers(!HasWonFixedJackpot());
        Base::DispatchJackpotWonEvent();
    }

    void PreOnAllReelsStopped() override {
        if (WheelWon() || !Data()->ProgressiveVoId.empty() || Data()->AccumulatedWinnings > 0) lights.Show(MachineStates::Win);
        Base::PreOnAllReelsStopped();
    }

    void OnResultRenderCompleted() override {
        Base::OnResultRenderCompleted();
        lights.Show(MachineStates::Idle);
    }

    void HighlightSymbols(const std::string& symbolId) {
        for (const auto& symbol : GetSymbolViewsInResult(symbolId)) symbol->ToggleAnimation(true);
    }

protected:
    void PopulateWheel() override {
        const auto rows = LayWheel<SnapBlazeWedgesInfoVO>();
        for (int i = 0; i < rows.Count(); ++i) Cast<SnapBlazeWheelWedgeView>(wheelView->Wedges()[i])->UpdateWedge(*rows[i]);
    }

    void HighlightWheelSymbols() override {
        Base::HighlightWheelSymbols();
        AudioUtils::PlayAudioClip(GameSettings().SnapBlazeSpecialSymbolLandSoundId());
    }

    void ToggleWheelButton(bool isUsable) override {
        Base::ToggleWheelButton(isUsable);
        WheelSpinButtonVfx->SetActive(isUsable);
        wheelSpinButonDimmer->SetActive(!isUsable);
    }

private:
    void ToggleJPContainers(bool highJP) {
        for (const auto& container : highJPContainers) container->SetActive(highJP);
        for (const auto& container : lowJPContainers) container->SetActive(!highJP);
    }

    void StartJPContainerAnimation() {
        jpSequence = Sequence::New(this)
                         .InsertCallback(JackpotTurnSeconds, {this, [this] { ToggleJPContainers(false); }})
                         .InsertCallback(2 * JackpotTurnSeconds, {this, [this] { ToggleJPContainers(true); }})
                         .Loops(Tween::Endless);
    }

    Lights lights;
    Tween jpSequence;

    Ref<SceneObject> WheelSpinButtonVfx, wheelSpinButonDimmer;
    List<Ref<SceneObject>> highJPContainers, lowJPContainers;
    Ref<Animator> frameLightAnimator;
    List<Ref<Animator>> reelFireAnimators;

    FIELDS(SnapBlazeMachineView, WheelMachineView, WheelSpinButtonVfx, wheelSpinButonDimmer, highJPContainers, lowJPContainers,
           frameLightAnimator, reelFireAnimators)
};

// Refuses the coin shower for a low jackpot, which gets only a banner.
class SnapBlazeCoinShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

    bool IsValidJackpotCoinShowerResult() const override {
        return !Cast<SnapBlazeMachineView>(homeView->SlotMachineView())->HasWonFixedJackpot();
    }
};

class SnapBlazeResultsRenderer : public WheelResultsRenderer {
protected:
    void ExecuteHighlightAllWinningSymbols() override {
        Base::ExecuteHighlightAllWinningSymbols();
        if (parentMachineView->HasJackpotWins())
            Cast<SnapBlazeMachineView>(parentMachineView)->HighlightSymbols(GameSettings().SnapBlazeJackpotSymbolId());
    }

    Ptr<BaseCoinShowerController> CreateCoinShowerController() override {
        return Create<SnapBlazeCoinShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
    }

    FIELDS(SnapBlazeResultsRenderer, WheelResultsRenderer)
};

// A tile of the pay table. With `isWildPay`, it shows the pay multiplied by a wild.
class SnapBlazePayTableTileView : public SimplePayTableTileView {
public:
    bool IsValidComponent() override { return (!isWildPay || totalMultiplier != 0) && Base::IsValidComponent(); }

    void Populate() override {
        if (!isWildPay) return Base::Populate();
        payoutText->SetText(
            FormatCount(Saturate::Multiply(GameEngine::GetVO<SlotsPayTableEntryVO>(payTableEntryVoId)->RewardAmount1, totalMultiplier)));
    }

private:
    bool isWildPay = false;
    int totalMultiplier = 0;

    FIELDS(SnapBlazePayTableTileView, SimplePayTableTileView, isWildPay, totalMultiplier)
};

COMPONENT(SnapBlazeWheelWedgeView)
COMPONENT(SnapBlazeMachineView)
COMPONENT(SnapBlazeResultsRenderer)
COMPONENT(SnapBlazePayTableTileView)

}
