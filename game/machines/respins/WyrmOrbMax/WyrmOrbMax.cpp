#include "engine/core/Clock.h"
#include "engine/core/values/NonZero.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/stops/StopPicker.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxLogic.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxSettings.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::WyrmOrbMax {

// A cell of the respins. An orb that lands on a stop, a cell picked by the player, has a sound of its own.
class WyrmOrbMaxIndependentReelView : public StopCellView {
protected:
    // Lets an orb land with its plain value. The record of the last respin already has the multiplied one, which the player sees later.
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

// The card of a free game mode. Also shows by how much the mode's wild may multiply.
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

// The player picks three stops for the respins, and one of six modes for the free game.
class WyrmOrbMaxMachineView : public WithFreeGameModes<BaseRespinMachineView, WyrmOrbMaxSlotDataSTO> {
public:
    Ptr<const WyrmOrbMaxSlotDataSTO> Record() const { return Data<WyrmOrbMaxSlotDataSTO>(); }
    bool MultipliesStop(const StopCellView& cell) const { return stops.Multiplies(cell); }
    // By how much the record has already multiplied an orb in this cell. 1 before the last respin.
    int FactorIn(const StopCellView& cell) const { return IsEndOfRespinFeature() && MultipliesStop(cell) ? stopFactor : 1; }
    // A full grid wins a jackpot, and so does a grid with one free cell. The orbs aren't collected then.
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

    // Orbs on stops are usually multiplied while they are collected. After a jackpot they aren't collected, so they are multiplied here.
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

    // The last respin reports all of them to analytics.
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
        Tween::After(MultiplySeconds, {this, &WyrmOrbMaxMachineView::ShowMultipliedOrbs});
        Tween::After(MultiplySeconds + LookSeconds, Hold("the last orbs", {this, [this] { Base::PreOnAllReelsStopped(); }}));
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

// Collects the orbs. The record of the last respin has their values after the stops have multiplied them.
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
