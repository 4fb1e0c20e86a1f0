#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/BoughtWheel.h"
#include "game/machines/wheels/SwiftPotDial/SwiftPotDialSettings.h"
#include "game/machines/wheels/SwiftPotDial/SwiftPotDialSlotDataSTO.h"
#include "game/machines/wheels/potWheel/PotWheelLogic.h"
#include "game/machines/wheels/potWheel/PotWheelMachineView.h"

namespace Com::Velquor::Corvane::SwiftPotDial {

PLAIN_ROW(SwiftPotDialWedgesInfoVO, PotWheelWedgesInfoVO)

// If the player has bought a turn of the wheel, also tells analytics by how much his purchase multiplies the prize.
template <template <class> class Mode> class SwiftPotDialLogic : public Mode<SwiftPotDialWedgesInfoVO> {
public:
    using Plain = Mode<SwiftPotDialWedgesInfoVO>;
    using Plain::Plain;

    std::string ExtraAnalyticsParam() const override {
        const auto data = this->template Data<SwiftPotDialSlotDataSTO>();
        return data ? WithHyperBonus(Plain::ExtraAnalyticsParam(), *data, GameSettings().SwiftPotDialHBAnalyticsParam()) : "";
    }
};

MACHINE(SwiftPotDial, SwiftPotDialLogic<PotWheelBaseGameLogic>, SwiftPotDialLogic<PotWheelFreeGameLogic>)
CONFIG_TABLE(SwiftPotDialWedgesInfo, SwiftPotDialWedgesInfoVO)

// The player can also buy turns of this machine's wheel. Some of these purchases also multiply the prize.
class SwiftPotDialMachineView : public PotWheelMachineView {
public:
    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        ShowBoughtMultiplier(mode == MachineMode::Free);
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (!IsInStandardGame() || IsFreeGameTriggered() || !IsHyperBonusCashWin()) return Base::RecordSpinResultAnalytics(featureGameType);
        RecordSpinResultWith([&](FinishedSpin& spin) {
            spin.win = spin.finalWin = Data()->TotalAdditionalPay;
            spin.finalBet = spin.bet;
            spin.isHyperBonus = true;
            spin.featureGameType = NameOf(Feature());
        });
    }

protected:
    Traits CreateTraits() const override {
        const auto& settings = GameSettings();
        return {WedgesOf<SwiftPotDialWedgesInfoVO>(),
                {settings.SwiftPotDialWheelLoopSoundId(), settings.SwiftPotDialWheelWinSoundId()},
                settings.SwiftPotDialSpecialSymbolLandingSoundId(),
                "IsSummitDial"};
    }

    void SetMachineState(MachineStates state) override {
        if (GameEngine::IsSdPerformance()) return;
        for (const auto& animator : animators) animator->SetTrigger(NameOf(state));
    }

    void StartBought(int) override {
        SetCurrentPayResultsList({});
        ShowBoughtMultiplier(true);
        if (ShowWheel(false)) return;
        PayPurchase();
        BaseSlotsMachineView::OnAllReelsStopped();
    }

    void OnWheelSequenceComplete() override {
        if (isHyperBonusActive) PayPurchase();
    }

private:
    bool IsHyperBonusCashWin() const {
        const auto data = Data<SwiftPotDialSlotDataSTO>();
        return data && data->IsHyperBonus && Feature() == PotWheelFeatureType::Cash;
    }

    void PayPurchase() {
        PayBoughtWheel(*this);
        ShowBoughtMultiplier(IsFreeGameTriggered());
    }

    void ShowBoughtMultiplier(bool isShown) {
        const std::int64_t multiplier = isShown ? Data<SwiftPotDialSlotDataSTO>()->HyperBonusMultiplier : 0;
        boughtSign->SetActive(multiplier > 1);
        boughtText->SetText(Format(GetLocalizedString("OfferWinsTimes"), multiplier));
    }

    List<Ref<Animator>> animators;
    Ref<SceneObject> boughtSign;
    Ref<Label> boughtText;

    FIELDS(SwiftPotDialMachineView, PotWheelMachineView, animators, boughtSign, boughtText)
};

// Draws the winning lines only if every win pays coins. The symbols that win a turn of the wheel are listed as a win, too, but pay nothing.
class SwiftPotDialResultsRenderer : public PotWheelResultsRenderer {
protected:
    bool ShouldDrawLines() const override { return Base::ShouldDrawLines() && DoesEachWinPay(); }

    FIELDS(SwiftPotDialResultsRenderer, PotWheelResultsRenderer)
};

COMPONENT(SwiftPotDialMachineView)
COMPONENT(SwiftPotDialResultsRenderer)

}
