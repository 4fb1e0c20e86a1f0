#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/IronRam/IronRamSettings.h"
#include "game/machines/meters/IronRam/IronRamSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::IronRam {

// The strips have placeholders for rams and wilds. The reply says whether the rams are silver or gold (`UseGoldSymbol`), and by how much
// the wilds multiply (`WildSymbol`). In the free game, rams are only drawn, and win nothing.
template <class Mode> class IronRamLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        constexpr bool isBase = std::derived_from<Mode, BaseGameLogicController>;
        const auto data = this->template Data<IronRamSlotDataSTO>();
        if (isBase || shown.IsDrawn()) shown.Symbol("RX_BNX", data->UseGoldSymbol ? "RX_BN2" : "RX_BN1");
        shown.Symbol("RX_WR_X", data->WildSymbol);
    }
};

MACHINE(IronRam, IronRamLogic<BaseGameLogicController>, IronRamLogic<BaseFreeGameLogicController>)

// How many free spins the rams of one metal win at the chosen bet. Every `increment` paid spins raise this number by one, up to `most`.
struct SpinsCounter {
    int spins, paidSpins, initial, most, increment;

    bool IsFull() const { return spins >= most; }
    float Progress() const { return IsFull() ? 1 : float(paidSpins) / float(std::max(increment, 1)); }
};

// Shows how many free spins the silver rams win, or the golden ones. Paid spins fill the ring around this number. When the ring is full,
// the number rises by one.
class IronRamCounterView : public BaseViewComponent {
public:
    void Refresh(const SpinsCounter& counter, bool isAnimated) {
        const bool hasNewSpin = counter.paidSpins == 0 && counter.spins > std::max(shownSpins, counter.initial);
        shownSpins = counter.spins;
        countText->SetText(FormatCount(counter.spins));
        radial->Raise(counter.Progress());
        if (!isAnimated) return;
        if (hasNewSpin) skeleton->Play("Win");
        else if (!counter.IsFull()) skeleton->Play("Attention");
    }

private:
    int shownSpins = 0;

    Ref<Label> countText;
    Ref<Meter> radial;
    Ref<SkeletonAnimationControllerComponent> skeleton;

    FIELDS(IronRamCounterView, BaseViewComponent, countText, radial, skeleton)
};

// A machine on which silver or gold rams win the free game. Two counters show how many free spins each metal brings. Paid spins raise these
// numbers, separately for each bet.
class IronRamMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode) override { RefreshSpinsCounters(false); }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        RefreshSpinsCounters(false);
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        RefreshSpinsCounters(true);
        Base::OnSpinResultReadyEvent(event);
        const auto data = Data<IronRamSlotDataSTO>();
        GameEngine::DebugMsg("UseGoldSymbol {0} WILD SYMBOL {1}", data->UseGoldSymbol, data->WildSymbol);
    }

    void ToggleFlame(bool isOn) { Toggle(baseMachineFlame, isOn); }
    void ToggleFreeGameAnimation(bool isOn) {
        for (const auto& animation : freeGameWinAnimations) Toggle(animation, isOn);
    }

private:
    static void Toggle(const Ref<SkeletonAnimationControllerComponent>& skeleton, bool isOn) {
        skeleton->ToggleVisibility(isOn);
        if (isOn) skeleton->Play("Win");
    }

    void RefreshSpinsCounters(bool isAnimated) {
        const auto data = ActiveController()->Newest<IronRamSlotDataSTO>();
        if (!data) return;
        const auto& settings = GameSettings();
        const int silver = settings.IronRamInitialSilverSpins(), gold = settings.IronRamInitialGoldSpins();
        const auto info = PerBet::Find(data->SpinsInfoMap.SpinInfoList, *ActiveController(),
                                       IronRamSpinsInfo{.SilverSpinsCount = silver, .GoldSpinsCount = gold});
        silverCounter->Refresh({info->SilverSpinsCount, info->SilverPaidSpins, silver, settings.IronRamSilverSpinsMax(),
                                settings.IronRamSilverSpinsIncrement()},
                               isAnimated);
        goldCounter->Refresh(
            {info->GoldSpinsCount, info->GoldPaidSpins, gold, settings.IronRamGoldSpinsMax(), settings.IronRamGoldSpinsIncrement()},
            isAnimated);
    }

    Ref<IronRamCounterView> silverCounter, goldCounter;
    Ref<SkeletonAnimationControllerComponent> baseMachineFlame;
    List<Ref<SkeletonAnimationControllerComponent>> freeGameWinAnimations;

    FIELDS(IronRamMachineView, BaseSlotsMachineView, silverCounter, goldCounter, baseMachineFlame, freeGameWinAnimations)
};

// Lights the machine's flames if a free game is won, and for each win in a free game. Puts them out once the wins have been shown.
class IronRamResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecutePlayFeatureSound() override {
        if (Machine().IsFreeGameTriggered()) Machine().ToggleFlame(true);
        Base::ExecutePlayFeatureSound();
    }

    void ExecuteHighlightAllWinningSymbols() override {
        if (HasWins() && Machine().IsInFreeGame()) Machine().ToggleFreeGameAnimation(true);
        Base::ExecuteHighlightAllWinningSymbols();
    }

    void ExecuteResultRenderEnd() override {
        Machine().ToggleFreeGameAnimation(false);
        Machine().ToggleFlame(false);
        Base::ExecuteResultRenderEnd();
    }

private:
    IronRamMachineView& Machine() const { return *Cast<IronRamMachineView>(parentMachineView); }

    FIELDS(IronRamResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(IronRamCounterView)
COMPONENT(IronRamMachineView)
COMPONENT(IronRamResultsRenderer)

}
