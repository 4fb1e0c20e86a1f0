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

// The strips have a placeholder for wilds with a multiplier. It shows the wild that the reply names, or else the one with the lowest
// multiplier.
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

// Tells analytics what the wheel has paid.
class NeonBayDialBaseGameLogicController : public WithMultiplierWilds<BaseGameLogicController> {
public:
    using WithMultiplierWilds::WithMultiplierWilds;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<NeonBayDialSlotDataSTO>();
        const auto wedge = data->TotalAdditionalPay > 0 ? WonWedgeOf(*data) : nullptr;
        return wedge ? Format("{0}X = {1}", wedge->Value, data->TotalAdditionalPay) : "";
    }
};

// Tells analytics the level of the free game.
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

// Has a wheel, and three meters of free spins, which grow each time the wheel turns. In the free games wilds stick. If a spin has won the
// wheel, the prize is paid before it turns; after a purchase, it is paid when the wheel has stopped.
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

    // Only the first, third and fifth reel have the wheel's symbol.
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override {
        return reelIndex % 2 == 0 && Base::ShouldExtendSpinTime(reelIndex, scattersFound);
    }

    void OnReelStopped(Ref<IReelView> reel) override {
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
        Start(ShowWheel(ResultsRenderer()->CelebrationSeconds, Hold("the wheel", {this, [this] {
                                                                                      CollectPrize();
                                                                                      Base::OnAllReelsStopped();
                                                                                  }})));
    }

    void StartFreeGameSequence() override {
        if (const int level = Record()->WildMultiplier; level >= 1 && level <= NeonBayDialStateEntry::Levels)
            wildMultiplierSkeleton->SetSkin(Format("WR_{0}X", level));
        Base::StartFreeGameSequence();
    }

    std::string AnimatorFreeGameTriggerName() const override { return "TriggerWheelFreeGame"; }

    void OnFeatureCompleteSequenceEnded() override {
        ClearStickySymbols();
        Base::OnFeatureCompleteSequenceEnded();
    }

    // Shows the wheel behind the popup that sells it.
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

    // If the player can't afford the purchase, the popup closes without calling `OnHyperBonusCancel`.
    void ShowLowCoinsPopup(ModalPopupCallback callback) override {
        wheelView->Hide();
        Base::ShowLowCoinsPopup(std::move(callback));
    }

protected:
    void StartBought(int) override {
        const auto goOn = Hold("the bought wheel", {this, [this] {
                                                        if (IsFreeGameTriggered()) return StartFreeGameSequence();
                                                        isHyperBonusActive = false;
                                                        CollectPrize();
                                                    }});
        Start(ShowWheel(0, {this, [=, this] {
                                ShowLastFace(*this);
                                PayBoughtWheel(*this);
                                goOn();
                            }}));
    }

private:
    // The pause between the win of the wheel and its turn. It starts with the celebration of the symbols that have won it.
    static constexpr double WheelPauseSeconds = 2;
    // How long the wheel's prize can be read before the reels come back.
    static constexpr double PrizeSeconds = 1.2;

    Ptr<const NeonBayDialSlotDataSTO> Record() const { return Data<NeonBayDialSlotDataSTO>(); }

    NeonBayDialStateEntry CurrentFSState() const {
        const auto logic = BaseGameLogicController();
        return *PerBet::Find(logic->Data<NeonBayDialSlotDataSTO>()->StateMap.NBDState, *logic);
    }

    // The wheel

    Routine ShowWheel(double secondsBefore, Delegate<void()> done) {
        const std::string wedgeId = Record()->WheelWedgeVoId;
        if (wheelView->Has(wedgeId)) {
            if (secondsBefore > 0) co_await Seconds{secondsBefore};
            wheelView->Appear(previousFSState);
            HomeViewAnimator()->SetTrigger("TriggerWheel");
            baseMachineAnimator->SetBool("IsVisible", false);
            co_await Seconds{WheelPauseSeconds - secondsBefore};
            EndOldWin(*this); // nobody sees the reels now
            Answer<> stopped;
            wheelView->StartWheel(wedgeId, stopped);
            co_await stopped;
            co_await Seconds{PrizeSeconds};
        } else {
            LogMissingWedge(*this, wedgeId);
        }
        wheelView->Hide();
        done();
    }

    // Shows the reels again, also before a free game, so that they are seen while its bell rings.
    void CollectPrize() {
        baseMachineAnimator->SetBool("IsVisible", true);
        baseFSMeter->Increment();
        if (IsFreeGameTriggered()) return;
        HomeViewAnimator()->SetTrigger("TriggerBaseGame");
        const std::int64_t prize = Data()->TotalAdditionalPay;
        if (prize < 1) return;
        CollectWin(*this, prize);
        ResultsRenderer()->Bring(prize, 1);
    }

    // The reels

    void UpdateStickySymbols(IReelView& reel) {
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

    // The meters of the chosen bet before this spin or purchase.
    NeonBayDialStateEntry previousFSState;

    Ref<Animator> baseMachineAnimator;
    Ref<NeonBayDialFreeSpinMeterView> baseFSMeter, freeFSMeter;
    Ref<NeonBayDialWheelView> wheelView;
    // Shows the wild's multiplier in the free game's intro.
    Ref<Skeleton> wildMultiplierSkeleton;

    FIELDS(NeonBayDialMachineView, BaseSlotsMachineView, baseMachineAnimator, baseFSMeter, freeFSMeter, wheelView, wildMultiplierSkeleton)
};

// Creates enough views of every sticky wild in advance to cover the whole reel.
class NeonBayDialReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                  const ReelStrip& symbolsSet) override {
        Base::Populate(number, row, std::move(machine), index, symbolsSet);
        const std::string prefix = GameSettings().NeonBayDialWildMultiplierOverlayPrefix();
        for (const std::string& id : {GameSettings().NeonBayDialWildOverlaySymbolId(), prefix + "1", prefix + "2", prefix + "3"})
            IncrementPoolInstances(GameEngine::GetVO<SlotSymbolVO>(id), NumberOfDisplayedSymbols());
    }

    FIELDS(NeonBayDialReelView, BaseReelView)
};

// Tells analytics which wedge was bought.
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
COMPONENT(NeonBayDialReelView)
COMPONENT(NeonBayDialHyperBonusPopupView)

}
