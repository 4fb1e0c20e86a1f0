#include "game/machines/cash/buckets/BucketReelView.h"

#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(BucketReelView)

namespace {
constexpr Color PaleInFreeGame{1, 1, 1, BucketReelView::PaleAlpha};
}

std::string BucketReelView::AnyOrdinarySymbolId() const {
    const auto& config = OwnerMachineView()->ActiveSlotsConfigVO();
    const auto ordinary = ReelVO()->SymbolsVOs().Where([&](const Ptr<SlotSymbolVO>& symbol) {
        return symbol->Id != MoneySymbolId() && !config->WildSymbolsVOs().Contains(symbol) && !config->ScatterSymbolsVOs().Contains(symbol);
    });
    return Random::Shared().Pick(ordinary)->Id;
}

void BucketReelView::SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) {
    Base::SetReelDisplayedSymbols(index, symbolsSet);
    if (index < 0 && symbolsSet.IsEmpty()) HideLooseMoney();
}

Ref<BaseReelSymbolComponent> BucketReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    const auto money = Cast<CashSymbolView>(view);
    if (money && !forSymbolSwap) {
        const Ptr<BucketValue> landing = BucketReels(*ActiveController()).At({ReelNumber(), ResultRowOf(symbolIndex)});
        money->SetValue(landing ? landing->Text() : Values::Draw(fillerValues, ActiveController()->PendingPlayerBet()));
    }
    // In the free game, symbols other than money are pale. The active logic says which game is shown. `IsInFreeGame` doesn't: it is still
    // true while the free game's closing message lies over the base game.
    if (view && !money && Cast<BaseFreeGameLogicController>(ActiveController())) view->SymbolImage()->SetColor(PaleInFreeGame);
    return view;
}

void BucketReelView::DimSymbols() {
    for (const auto& view : CurrentDisplayedSymbolsList()) view->SymbolImage()->SetColor(PaleInFreeGame);
}

// Starts the reel. The money that it holds stays in place. In the base game that lasts only for some spins, or until the reel is full of
// money. Then the money rolls away.
void BucketReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    const bool stays = BucketReels(*ActiveController())[ReelNumber()].NumOfSpins > 0 && !IsFull();
    if (!stays && !OwnerMachineView()->IsInFreeGame()) Covers().Release();
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

void BucketReelView::HoldValues(bool areLanding) {
    const BucketReels state(*ActiveController());
    if (!areLanding && !OwnerMachineView()->IsInFreeGame() && state[ReelNumber()].NumOfSpins == 0) return;
    for (int row = 0; row < NumberOfDisplayedSymbols(); ++row) {
        const Ptr<BucketValue> value = state.At({ReelNumber(), row});
        if (!value || HeldAt(row)) continue;
        const auto view = Cast<CashSymbolView>(Covers().Stick(row, MoneySymbolId()));
        if (!view) continue;
        // While the money is landing, it is shown without the reel's multiplier, which has yet to be revealed.
        view->SetValue(areLanding || !value->Jackpot.empty() ? value->Text() : ToText(state.WorthOf({ReelNumber(), row})));
        view->Hold();
        if (areLanding) AudioUtils::PlayAudioClip(OwnerMachineView()->OwnSetting("CoinLandSoundId"));
    }
}

void BucketReelView::ReleaseValues() {
    const BucketReels state(*ActiveController());
    const BucketReel& reel = state[ReelNumber()];
    const bool isPaid = state.IsFull(ReelNumber());
    if (reel.NumOfSpins > 0 && !isPaid) return;
    for (const auto& value : reel.TransferSymbolsList) {
        if (!value || value->Col != ReelNumber()) continue;
        if (const auto view = Cast<CashSymbolView>(SwapSymbol(value->Row + BufferSize() / 2, MoneySymbolId(), true)))
            view->SetValue(isPaid ? "" : value->Text());
    }
}

void BucketReelView::HideLooseMoney() {
    for (int i = 0; i < CurrentDisplayedSymbolsList().Count(); ++i)
        if (CurrentDisplayedSymbolsList()[i]->SymbolId() == MoneySymbolId()) SwapSymbol(i, AnyOrdinarySymbolId(), true);
}

void BucketReelView::OnBounceSequenceDone() {
    Base::OnBounceSequenceDone();
    PlayLandingSounds();
}

// Plays the sounds of wilds and scatters that have landed on the reel. If the machine has the setting "WildScatterSoundId", plays that
// sound once for all of them.
void BucketReelView::PlayLandingSounds() {
    const BaseSlotsMachineView& machine = *OwnerMachineView();
    const std::string common = machine.OwnSetting("WildScatterSoundId");
    for (int row = 0; row < CurrentResultSymbols().Count(); ++row) {
        const std::string& id = CurrentResultSymbols()[row]->SymbolId();
        const bool isWild = id == machine.OwnSetting("WildSymbolId"), isScatter = id == machine.OwnSetting("ScatterSymbolId");
        if ((!isWild && !isScatter) || (common.empty() && HeldAt(row))) continue;
        AudioUtils::PlayAudioClip(!common.empty() ? common : machine.OwnSetting(isWild ? "WildSoundId" : "ScatterSoundId"));
        if (!common.empty()) return;
    }
}

}
