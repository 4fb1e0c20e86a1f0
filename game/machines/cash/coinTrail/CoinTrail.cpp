/*
 * Shows the coins of a spin's reply on the reels and celebrates those that are won. All of it
 * reads one list, `CoinSymbolsInfo`, whose entries can be null. Wins are judged by the record's
 * virtual `IsWon`, so a derived record can apply another rule. The reel view writes values on
 * symbols as they come from the pool, while the results renderer holds the won coins, names their
 * greatest jackpot and creates the controller that lists paid jackpots for the shower.
 */
#include "game/machines/cash/coinTrail/CoinTrail.h"

#include "framework/core/extensions/MiscUtils.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/CashSymbolView.h"
#include "game/machines/kit/PaidJackpots.h"
#include "game/slots/blocks/Values.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane {

namespace {

class CoinTrailShowerController : public PaidJackpotsShowerController {
public:
    using PaidJackpotsShowerController::PaidJackpotsShowerController;

protected:
    List<PaidJackpot> PaidJackpots() const override {
        const auto data = homeView->SlotMachineView()->ActiveController()->Data<CoinTrailSlotDataSTO>();
        List<PaidJackpot> paid;
        for (const auto& coin : data->CoinSymbolsInfo)
            if (coin && data->IsWon(*coin)) paid.Add({coin->JackpotEnum(), coin->Value});
        return paid;
    }
};

}

COMPONENT(CoinTrailReelView)
COMPONENT(CoinTrailResultsRenderer)

JackpotTypeEnum Backend::TrailCoin::JackpotEnum() const { return MiscUtils::TryParseEnum<JackpotTypeEnum>(Jackpot); }

std::string Backend::CoinTrailSlotDataSTO::JackpotSymbolBefore(int reel) const {
    const TrailCoin* greatest = nullptr;
    // With `reel` 2, columns 0 and 1 must both hold a coin. If column 1 has none, the result is
    // empty even if column 0 has a jackpot.
    for (int col = 0; col < reel; ++col) {
        bool hasCoin = false;
        for (const auto& coin : CoinSymbolsInfo) {
            if (!coin || coin->Cell().col != col) continue;
            hasCoin = true;
            // A coin without a jackpot still fills its column. Of two jackpots with equal values,
            // the one found first stays.
            if (!coin->Jackpot.empty() && (!greatest || coin->Value > greatest->Value)) greatest = coin.Get();
        }
        if (!hasCoin) return {};
    }
    return greatest ? SymbolIdOf(*greatest) : "";
}

Ref<BaseReelSymbolComponent> CoinTrailReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    const auto coinView = Cast<CashSymbolView>(view);
    const auto data = ActiveController()->Data<CoinTrailSlotDataSTO>();
    if (!coinView || !data) return view;
    const auto coin = data->CoinOnStrip(ReelNumber(), symbolIndex);
    // The view may have shown another coin before, so its text is cleared if the reply has no coin
    // at this strip position.
    coinView->SetValue(coin ? Values::TextOf(coin.Get(), {}, 0) : "");
    return view;
}

Ptr<BaseCoinShowerController> CoinTrailResultsRenderer::CreateCoinShowerController() {
    return Create<CoinTrailShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
}

// If the coins that pay have won jackpots, announces the greatest one, as the coin shower does. The base class doesn't name it, as the
// reply pays it like any other amount.
void CoinTrailResultsRenderer::ExecuteHighlightAllWinningSymbols() {
    Base::ExecuteHighlightAllWinningSymbols();
    const auto data = Logic()->Data<CoinTrailSlotDataSTO>();
    PoolRow greatest;
    for (const PoolRow& row : JackpotsOf(*parentMachineView)) {
        const auto isThis = [&](const auto& coin) { return coin && data->IsWon(*coin) && coin->JackpotEnum() == row->JackpotTypeEnum(); };
        // Ranks jackpots by the `PoolSeed` of their rows, not by the coins' values. `greatest`
        // stays null if no won coin matches a row, and then nothing is announced.
        if (data->CoinSymbolsInfo.Any(isThis) && (!greatest || row->PoolSeed > greatest->PoolSeed)) greatest = row;
    }
    if (greatest) CallOutView::Of(*parentMachineView)->TellAfterALook(CallOut({greatest}, true) + "!");
}

// Highlights the winning symbols and the won coins. Coins stay highlighted until they leave the reel, and the sound is played only if a new
// one has been won.
void CoinTrailResultsRenderer::HighlightAllWinningSymbols(bool playSounds) {
    Base::HighlightAllWinningSymbols(playSounds);
    const auto data = Logic()->Data<CoinTrailSlotDataSTO>();
    const auto reels = CurrentReels();
    bool areNew = false;
    for (const auto& coin : data->CoinSymbolsInfo) {
        if (!coin || !data->IsWon(*coin)) continue;
        const auto [col, row] = coin->Cell();
        const auto reel = reels.At(col);
        const auto view = reel ? Cast<CashSymbolView>(reel->CurrentResultSymbols().At(row)) : nullptr;
        // A coin that is still highlighted doesn't count as new, so a repeated call stays silent.
        // Three new coins give one sound, as it is played after the loop.
        if (!view || view->IsHighlighted()) continue;
        view->Hold();
        areNew = true;
    }
    if (areNew && playSounds) AudioUtils::PlayAudioClip(parentMachineView->OwnSetting("CoinSymbolSoundId"));
}

}
