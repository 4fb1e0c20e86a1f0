#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsLogic.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsPanels.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsSettings.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::CauldronCoins {

MACHINE(CauldronCoins, CauldronCoinsBaseGameLogicController, CauldronCoinsFreeGameLogicController)

// A side bet raises the wilds' multiplier. Five or more cashpot symbols win coins, called a cashpot. In the free game, every third star
// adds spins.
class CauldronCoinsMachineView : public BaseSlotsMachineView {
public:
    using Record = CauldronCoinsSlotDataSTO;

    bool IsValidComponent() override { return infoCashpots.Count() == 11 && Base::IsValidComponent(); }

    void OnPopulate() override {
        Base::OnPopulate();
        RefreshTickers();
        symbolSelector->Populate(this);
    }

    void ShowMode(MachineMode mode) override {
        tickers->OnCashpotWon(0);
        if (mode != MachineMode::Free) return;
        accumulator->Open(WildMultiplierOf(*ActiveController()));
        if (IsResuming()) accumulator->RefreshStarsCount(*Data<Record>(), true);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        tickers->OnCashpotWon(0);
        RefreshTickers();
    }

    void StartSpin() override {
        if (IsInFreeGame()) accumulator->RefreshStarsCount(*Data<Record>(), true);
        Base::StartSpin();
        tickers->OnCashpotWon(0);
    }

    void OnAllReelsStopped() override {
        const SymbolViews stars = IsInFreeGame() ? GetSymbolViewsInResult(Record::StarSymbolId) : SymbolViews();
        Base::OnAllReelsStopped();
        if (!stars.IsEmpty()) AudioUtils::PlayAudioClip(GameSettings().CauldronCoinsStarLandAudioId());
        for (const auto& star : stars) star->ToggleAnimation(true);
    }

    void OnResultRenderCompleted() override {
        Base::OnResultRenderCompleted();
        if (IsInFreeGame()) accumulator->Rest();
    }

    CauldronCoinsAccumulator& Accumulator() const { return *accumulator; }
    void Brew(bool isWinning) { machineSkeleton->SetAnimation(0, isWinning ? "Win" : "Alive", true); }
    void ShowCashpot() {
        const int count = CashpotCountOf(*ActiveController());
        if (count == 0) return;
        for (const auto& coin : GetSymbolViewsInResult(Record::CashpotSymbolId)) {
            coin->ToggleAnimation(true);
            coin->ToggleHighlight(true);
        }
        // Lights the cashpot that was won, unless the bet has changed: then the cashpots already show other amounts.
        if (ActiveController()->PendingPlayerBetMultiplier() == ActiveController()->CurrentSpinBetMultiplier())
            tickers->OnCashpotWon(count);
    }

private:
    // Shows what the cashpots, the prizes for five or more cashpot symbols, pay at the chosen bet. They stand beside the reels and on the
    // info screen.
    void RefreshTickers() {
        const std::int64_t betMultiplier = ActiveController()->PendingPlayerBetMultiplier();
        tickers->RefreshTickers(betMultiplier);
        for (int i = 0; i < infoCashpots.Count(); ++i) {
            const int count = Record::FewestCashpotSymbols + i;
            infoCashpots[i]->Populate(ToText(count), Saturate::Multiply(CauldronCoinsTickers::CashpotOf(count), betMultiplier));
        }
    }

    Ref<Skeleton> machineSkeleton;
    Ref<CauldronCoinsAccumulator> accumulator;
    Ref<CauldronCoinsTickers> tickers;
    // The cashpots on the info screen: an entry for each number of cashpot symbols, from 5 to 15.
    List<Ref<CauldronCoinsTickerEntry>> infoCashpots;
    Ref<SideBetSelector> symbolSelector;

    FIELDS(CauldronCoinsMachineView, BaseSlotsMachineView, machineSkeleton, accumulator, tickers, infoCashpots, symbolSelector)
};

// Lights the free game's meter for the stars that have landed. While the wins are shown, the cauldron boils.
class CauldronCoinsResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void ClearAllSymbolsHighlights() override {
        Base::ClearAllSymbolsHighlights();
        Machine().Brew(false);
    }

    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        Machine().Brew(true);
        Machine().ShowCashpot();
    }

protected:
    // If many cashpot symbols have won, shows how many there are, before the message about the win covers them.
    void ExecuteHighlightAllWinningSymbols() override {
        Base::ExecuteHighlightAllWinningSymbols();
        if (const int count = CashpotCountOf(*Logic()); count >= FewestToCallOut)
            CallOutView::Of(Machine())->TellAfterALook(Format(GetLocalizedString("CauldronCoinsWon"), count));
    }

    void ExecutePlayFeatureSound() override {
        Base::ExecutePlayFeatureSound();
        if (Machine().IsExtraSpinsAwarded()) Machine().Accumulator().LightAllStars();
        else RefreshStars();
    }

    void ExecutePreHighlightAll() override {
        RefreshStars();
        Base::ExecutePreHighlightAll();
    }

private:
    static constexpr int FewestToCallOut = 7;

    CauldronCoinsMachineView& Machine() const { return *Cast<CauldronCoinsMachineView>(parentMachineView); }
    void RefreshStars() const { Machine().Accumulator().RefreshStarsCount(*Machine().Data<CauldronCoinsSlotDataSTO>(), false); }

    FIELDS(CauldronCoinsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The free game's opening message. It shows the wild with its multiplier.
class CauldronCoinsFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        wildsSkeleton->SetSkin(Format("x{0}", WildMultiplierOf(*owner->ActiveController())));
        Base::StartSequence(std::move(owner), spins);
    }

private:
    Ref<Skeleton> wildsSkeleton;

    FIELDS(CauldronCoinsFreeIntroSequence, BaseFreeGameIntroSequenceView, wildsSkeleton)
};

COMPONENT(CauldronCoinsMachineView)
COMPONENT(CauldronCoinsResultsRenderer)
COMPONENT(CauldronCoinsFreeIntroSequence)

}
