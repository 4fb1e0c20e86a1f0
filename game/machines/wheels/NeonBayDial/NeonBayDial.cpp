#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/BoughtWheel.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialSettings.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialWheelView.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::NeonBayDial {

namespace {

Ptr<NeonBayDialWedgesInfoVO> WonWedgeOf(const NeonBayDialSlotDataSTO& data) {
    return GameEngine::GetVOList<NeonBayDialWedgesInfoVO>().Find([&](const auto& row) { return row->Id == data.WheelWedgeVoId; });
}

}

// Shows wilds with a multiplier where the strips have a placeholder for them: the wild that the reply names, or else the one with the
// lowest multiplier.
template <class Mode> class WithMultiplierWilds : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsSwap() || !Text::Contains(shown.Id(), "_X")) return;
        const std::string& named = this->template Data<NeonBayDialSlotDataSTO>()->WildMultiplierSymbolId;
        shown.As(named.empty() ? Text::Replace(shown.Id(), "_X", "_1") : named);
    }
};

class NeonBayDialBaseGameLogicController : public WithMultiplierWilds<BaseGameLogicController> {
public:
    using WithMultiplierWilds::WithMultiplierWilds;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<NeonBayDialSlotDataSTO>();
        const auto wedge = data->TotalAdditionalPay > 0 ? WonWedgeOf(*data) : nullptr;
        return wedge ? Format("{0}X = {1}", wedge->Value, data->TotalAdditionalPay) : "";
    }
};

class NeonBayDialFreeGameLogicController : public WithMultiplierWilds<BaseFreeGameLogicController> {
public:
    using WithMultiplierWilds::WithMultiplierWilds;

    std::string ExtraAnalyticsParam() const override {
        const int level = Data<NeonBayDialSlotDataSTO>()->WildMultiplier;
        return level > 0 ? Format("FG_{0}x", level) : "";
    }
};

MACHINE(NeonBayDial, NeonBayDialBaseGameLogicController, NeonBayDialFreeGameLogicController)
CONFIG_TABLE(NeonBayDialWedgesInfo, NeonBayDialWedgesInfoVO)

// The wheel wins a multiple of the bet, or free spins of one of three levels. Each level has a meter with its number of free spins, which
// grows each time the wheel turns. In the free games, wilds stick.
class NeonBayDialMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Populate();
    }

    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Free) freeFSMeter->UpdateIndividualMeter(Record()->WildMultiplier - 1);
        else baseFSMeter->UpdateAllMeter(CurrentFSState());
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        for (const auto& reel : Reels()) UpdateStickySymbols(*reel);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        if (IsInStandardGame()) baseFSMeter->UpdateAllMeter(CurrentFSState());
    }

    void StartSpin() override {
        Base::StartSpin();
        previousFSState = CurrentFSState();
    }

    // Only the first, third and fifth reel have the wheel's symbol, so only they may turn longer for it.
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override {
        return reelIndex % 2 == 0 && Base::ShouldExtendSpinTime(reelIndex, scattersFound);
    }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        for (const auto& symbol : reel->CurrentResultSymbols()) {
            if (symbol->SymbolId() != GameSettings().NeonBayDialExtraFreeSpinSymbolId()) continue;
            symbol->ToggleAnimation(true);
            AudioUtils::PlayAudioClip(GameSettings().NeonBayDialEFSAwardsSoundId());
        }
        UpdateStickySymbols(*reel);
        Base::OnReelStopped(std::move(reel));
    }

    void OnAllReelsStopped() override {
        if (!IsInStandardGame() || Record()->WheelWedgeVoId.empty()) return Base::OnAllReelsStopped();
        ResultsRenderer()->CelebrateFeature();
        Start(ShowWheel(ResultsRenderer()->CelebrationSeconds, Hold("the wheel", {this, [this] { Base::OnAllReelsStopped(); }})));
    }

    void StartFreeGameSequence() override {
        if (const int level = Record()->WildMultiplier; level >= 1 && level <= NeonBayDialStateEntry::Levels)
            wildMultiplierSkeleton->SetSkin(Format("WR_{0}X", level));
        Base::StartFreeGameSequence();
    }

    void OnFeatureCompleteSequenceEnded() override {
        ClearStickySymbols();
        Base::OnFeatureCompleteSequenceEnded();
    }

    // Opens the popup that sells a turn of the wheel, with the wheel behind it.
    void OnHyperBonusButtonClick() override {
        Base::OnHyperBonusButtonClick();
        if (!HyperBonusPopupView()->IsVisible()) return;
        previousFSState = CurrentFSState();
        wheelView->Appear(previousFSState);
    }

    void OnHyperBonusCancel() override {
        Base::OnHyperBonusCancel();
        wheelView->Hide();
    }

    // Hides the wheel if the player can't afford to buy a turn of it, as `OnHyperBonusCancel` isn't called then.
    void ShowLowCoinsPopup(ModalPopupCallback callback) override {
        wheelView->Hide();
        Base::ShowLowCoinsPopup(std::move(callback));
    }

protected:
    void StartBought(int) override {
        const auto goOn = Hold("the bought wheel", {this, [this] {
                                                        if (IsFreeGameTriggered()) StartFreeGameSequence();
                                                    }});
        Start(ShowWheel(0, {this, [=, this] {
                                ShowLastFace(*this);
                                PayBoughtWheel(*this);
                                if (IsFreeGameTriggered()) goOn();
                                else ResultsRenderer()->TellWin(goOn);
                            }}));
    }

private:
    // How long the wheel waits before it turns, from the stop of the reels. In this time, the symbols that have won it are celebrated.
    static constexpr double WheelPauseSeconds = 2;
    // How long the wheel's prize can be read before the reels come back.
    static constexpr double PrizeSeconds = 1.2;

    Ptr<const NeonBayDialSlotDataSTO> Record() const { return Data<NeonBayDialSlotDataSTO>(); }

    NeonBayDialStateEntry CurrentFSState() const {
        const auto logic = BaseGameLogicController();
        return *PerBet::Find(logic->Data<NeonBayDialSlotDataSTO>()->StateMap.NBDState, *logic);
    }

    Routine ShowWheel(double secondsBefore, Delegate<void()> done) {
        const std::string wedgeId = Record()->WheelWedgeVoId;
        if (wheelView->Has(wedgeId)) {
            if (secondsBefore > 0) co_await Seconds{secondsBefore};
            wheelView->Appear(previousFSState);
            HomeViewAnimator()->SetTrigger("TriggerWheel");
            baseMachineAnimator->SetBool("IsVisible", false);
            co_await Seconds{WheelPauseSeconds - secondsBefore};
            EndOldWin(*this); // clears the old win from the reels while the wheel hides them
            Answer<> stopped;
            wheelView->StartWheel(wedgeId, stopped);
            co_await stopped;
            co_await Seconds{PrizeSeconds};
        } else {
            LogMissingWedge(*this, wedgeId);
        }
        wheelView->Hide();
        ShowReels();
        done();
    }

    // Shows the reels again after the wheel has stopped. Each turn of the wheel adds a spin to the next free games, so their meters go up.
    void ShowReels() {
        baseMachineAnimator->SetBool("IsVisible", true);
        baseFSMeter->Increment();
        if (!IsFreeGameTriggered()) HomeViewAnimator()->SetTrigger("TriggerBaseGame");
    }

    void UpdateStickySymbols(BaseReelView& reel) {
        if (!IsInFreeGame()) return;
        const auto stick = [&](const std::string& cells, const std::string& overlayId) {
            for (const Cell cell : Rules::CellText::Read(cells)) {
                if (cell.col != reel.ReelNumber() || reel.Covers().At(cell.row)) continue;
                const auto overlay = reel.Covers().Stick(cell.row, overlayId);
                if (!overlay) continue;
                overlay->ToggleAnimation(true);
                AudioUtils::PlayAudioClip(GameSettings().NeonBayDialFSWildLockSoundId());
            }
        };
        stick(Record()->StickyWilds, GameSettings().NeonBayDialWildOverlaySymbolId());
        stick(Record()->StickyWildMultipliers, GameSettings().NeonBayDialWildMultiplierOverlayPrefix() + ToText(Record()->WildMultiplier));
    }

    void ClearStickySymbols() {
        StickyMap(Reels()).Release();
        for (const auto& reel : Reels()) {
            reel->ClearAllCollectedSymbolsHighlights();
            reel->ClearAllSymbolsHighlights();
        }
        ToggleAllSymbolsAnimations(false);
    }

    // The free-spin meters at the chosen bet, as they were before this spin or purchase. The wheel appears with these numbers.
    NeonBayDialStateEntry previousFSState;

    Ref<Animator> baseMachineAnimator;
    Ref<NeonBayDialFreeSpinMeterView> baseFSMeter, freeFSMeter;
    Ref<NeonBayDialWheelView> wheelView;
    // The wild, with its multiplier, in the free game's opening message.
    Ref<Skeleton> wildMultiplierSkeleton;

    FIELDS(NeonBayDialMachineView, BaseSlotsMachineView, baseMachineAnimator, baseFSMeter, freeFSMeter, wheelView, wildMultiplierSkeleton)
};

// Tells analytics what the bought turn of the wheel has won.
class NeonBayDialHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    void DescribePurchase(std::string& gameId, int&) const override {
        const auto data = machineView->Data<NeonBayDialSlotDataSTO>();
        const auto wedge = WonWedgeOf(*data);
        if (!wedge) return;
        gameId += data->TotalAdditionalPay < 1 ? Format("_{0}x_Freespins", wedge->Value)
                                               : Format("_{0}X_{1}", wedge->Value, data->TotalAdditionalPay);
    }

    FIELDS(NeonBayDialHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(NeonBayDialMachineView)
COMPONENT(NeonBayDialHyperBonusPopupView)

}
