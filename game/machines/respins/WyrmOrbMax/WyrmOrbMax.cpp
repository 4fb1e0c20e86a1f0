#include "engine/core/Clock.h"
#include "engine/core/values/NonZero.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/stops/StopPicker.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxLogic.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxSettings.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::WyrmOrbMax {

// A cell of the respin grid. If an orb lands in a cell that the player has picked, it has another sound.
class WyrmOrbMaxIndependentReelView : public StopCellView {
protected:
    // The orb in this cell, with the value that it has before it is multiplied. The reply to the last respin already has the multiplied
    // values, but the player sees these only later.
    Ptr<BaseRespinSymbolInfo> InfoAt(const BaseRespinSlotDataSTO& data, int symbolIndex) const override;

    void OnBounceDownComplete() override {
        Base::OnBounceDownComplete();
        if (!IsRespinSymbol() || Clock::Time() < quietUntil) return;
        quietUntil = Clock::Time() + LandingSoundSeconds;
        const auto& settings = GameSettings();
        AudioUtils::PlayAudioClip(IsPicked() ? settings.WyrmOrbMaxRespinSelectedLandSoundId() : settings.WyrmOrbMaxRespinLandSoundId());
    }

private:
    static constexpr double LandingSoundSeconds = 2;

    double quietUntil = 0;

    FIELDS(WyrmOrbMaxIndependentReelView, StopCellView)
};

// The card for one of the free games from which the player chooses. It also shows by how much the wild may multiply there.
class WyrmOrbMaxModeCard : public FreeGameModeCard {
public:
    void Populate(const ModesFreeGameLogicController& modes, int mode) override {
        Base::Populate(modes, mode);
        if (const auto row = WyrmOrbMaxFreeGameLogicController::ModeRow(mode))
            multipliersText->SetText(Format("×{0} ×{1} ×{2}", row->MultiplierVal1, row->MultiplierVal2, row->MultiplierVal3));
    }

private:
    Ref<Label> multipliersText;

    FIELDS(WyrmOrbMaxModeCard, FreeGameModeCard, multipliersText)
};

// Orbs are the respin symbols. Before the respins, the player picks three cells, the "stops", which multiply their orb. For the free game,
// he chooses one of six modes.
class WyrmOrbMaxMachineView : public WithFreeGameModes<BaseRespinMachineView, WyrmOrbMaxSlotDataSTO> {
public:
    Ptr<const WyrmOrbMaxSlotDataSTO> Record() const { return Data<WyrmOrbMaxSlotDataSTO>(); }
    bool MultipliesStop(const StopCellView& cell) const { return stops.Multiplies(cell); }
    // By how much the reply has already multiplied the value of the orb in this cell. This is 1 before the last respin, as only the last
    // reply multiplies.
    int FactorIn(const StopCellView& cell) const { return IsEndOfRespinFeature() && MultipliesStop(cell) ? stopFactor : 1; }
    // Whether the respins have won a jackpot, for a full grid or for one with a single free cell.
    bool IsPlatinumWon() const override { return Record()->NumberOfRespinSymbols >= orbsForJackpot; }

    void StartSpin() override {
        if (Record()->IsRespinTriggered) respinInstructionsContainer->SetActive(false);
        ShowWildMultiplier(0);
        Base::StartSpin();
    }

    void OnAllReelsStopped() override {
        if (IsRespin()) ShowRespinsLeft(TotalNumOfRespins());
        else ShowWildMultiplier(Record()->WildMultiplier);
        TriggerScatterAnimationIfApplicable(*this, Reels());
        Base::OnAllReelsStopped();
    }

    // If the respins have won a jackpot, shows the multiplied values of the orbs in the cells that the player has picked. Otherwise each of
    // these orbs shows its multiplied value when it is collected.
    void PreOnAllReelsStopped() override {
        if (!IsEndOfRespinFeature() || !IsPlatinumWon()) return Base::PreOnAllReelsStopped();
        ShowRespinsLeft(0);
        stops.DetectMatches(*allStopsSign, {this, &WyrmOrbMaxMachineView::MultiplyLastOrbs});
    }

    void SwitchToFeatureEnded() override {
        ShowWildMultiplier(0);
        Base::SwitchToFeatureEnded();
    }

    void OnResultRenderCompleted() override {
        if (!IsRespin()) return Base::OnResultRenderCompleted();
        stops.DetectMatches(*allStopsSign, {this, [this] { Base::OnResultRenderCompleted(); }});
    }

    void StartRespinGame() override {
        const Delegate<void()> startRespins = Hold("the stops", {}, Waits::ForPlayer);
        PreStartRespinGame();
        ShowWildMultiplier(0);
        if (!Record()->IsRespinTriggered) {
            stops.Restore({Rules::CellText::Read(Record()->RespinStops)});
            return startRespins();
        }
        respinInstructionsContainer->SetActive(true);
        stops.Open(stopsToPick, {this, [this, startRespins] {
                                     ActiveController()->SetAdditionalParams(stops.PicksAsText(Rules::CellText::HeldCells));
                                     startRespins();
                                 }});
    }

    void EndRespinGame() override {
        stops.Close();
        ActiveController()->SetAdditionalParams("");
        Base::EndRespinGame();
    }

    // Sends analytics one record for all respins together, after the last one.
    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (!IsRespin())
            Base::RecordSpinResultAnalytics(IsInFreeGame() ? Format("WyrmOrbMaxFreeGameMode{0}", Record()->FreeGameModeIndex)
                                                           : featureGameType);
        else if (TotalAdditionalPay() > 0) RecordRespins();
    }

private:
    static constexpr float MultiplySeconds = 0.5f, LookSeconds = 1.2f;

    void MultiplyLastOrbs() {
        for (const auto& cell : IndependentReelsList()) cell->DisplayedSymbol()->PlaySymbolTextAnimator();
        CallAfter(MultiplySeconds, {this, &WyrmOrbMaxMachineView::ShowMultipliedOrbs});
        CallAfter(MultiplySeconds + LookSeconds, Hold("the last orbs", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    }

    void ShowMultipliedOrbs() {
        for (const auto& cell : IndependentReelsList()) {
            Cast<StopCellView>(cell)->SetMultiplierTextVisible(false);
            cell->DisplayedSymbol()->ResetSymbolTextAnimator();
            if (const auto info = cell->GetCurrentSymbolInfo()) cell->DisplayedSymbol()->SetDisplayedRespinSymbolValue(ToText(info->Value));
        }
        AudioUtils::PlayAudioClip(OwnSetting("MultiplierSingleSoundId"));
    }

    void ShowWildMultiplier(std::int64_t multiplier) {
        wildMultiplierText->OwnerSceneObject().SetActive(multiplier > 0);
        wildMultiplierText->SetText(Format("x{0}", multiplier));
    }

    StopPicker stops{*this};

    Ref<SceneObject> respinInstructionsContainer, allStopsSign;
    int stopsToPick = 0, stopFactor = 1, orbsForJackpot = 0;
    Ref<Label> wildMultiplierText;

    using ModesView = WithFreeGameModes<BaseRespinMachineView, WyrmOrbMaxSlotDataSTO>;
    FIELDS(WyrmOrbMaxMachineView, ModesView, stopsToPick, stopFactor, orbsForJackpot, respinInstructionsContainer, allStopsSign,
           wildMultiplierText)
};

Ptr<BaseRespinSymbolInfo> WyrmOrbMaxIndependentReelView::InfoAt(const BaseRespinSlotDataSTO& data, int symbolIndex) const {
    const auto info = Base::InfoAt(data, symbolIndex);
    if (!info) return info;
    const auto own = Create<BaseRespinSymbolInfo>(*info);
    own->Value /= NonZero(Cast<WyrmOrbMaxMachineView>(RespinMachineView)->FactorIn(*this));
    return own;
}

// Collects the orbs. Those in the cells that the player has picked show their multiplied value first.
class WyrmOrbMaxRespinCompleteSequence : public StopsCompletedSequenceView {
protected:
    bool IsMultiplied(const StopCellView& cell) const override {
        return Cast<WyrmOrbMaxMachineView>(RespinMachineView)->MultipliesStop(cell);
    }
    std::string RespinCollectionSoundId() const override { return GameSettings().WyrmOrbMaxRespinCollectSoundId(); }

    FIELDS(WyrmOrbMaxRespinCompleteSequence, StopsCompletedSequenceView)
};

COMPONENT(WyrmOrbMaxIndependentReelView)
COMPONENT(WyrmOrbMaxModeCard)
COMPONENT(WyrmOrbMaxMachineView)
COMPONENT(WyrmOrbMaxRespinCompleteSequence)

}
