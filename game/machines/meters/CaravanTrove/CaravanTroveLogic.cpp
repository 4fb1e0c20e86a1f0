/*
 * Turns the server's spin records into the coin amounts on wilds, the list of wilds a spin has
 * collected, and the winnings of the bonus game. In the free game, SetCurrentSpinData parses the
 * amounts first. Replace then marks the drawn symbols with them, and ProcessResult looks up the
 * same amounts through GetWildValue, so that symbol and meter agree. In the bonus game, the
 * crystal reward stays out of the winnings until CountCrystalsReward sets a flag, which
 * NewGameReadyToStart clears again.
 */
#include "game/machines/meters/CaravanTrove/CaravanTroveLogic.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/extensions/StringExtensions.h"
#include "game/casino/logic/MachineEvents.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveSettings.h"
#include "game/machines/meters/bonusGame/GoldenSymbols.h"

namespace Com::Velquor::Corvane::CaravanTrove {

MACHINE(CaravanTrove, CaravanTroveBaseGameLogicController, CaravanTroveFreeGameLogicController, CaravanTroveBonusGameLogicController)

CONFIG_TABLE(CaravanTroveWildValues, CaravanTroveWildValuesVO)

namespace {

// Each row's weight for this reel decides how often its value comes up: with weights 6, 3 and 1,
// the first row is picked six times out of ten on average. A negative index means that no row was
// picked, and gives 0.
std::int64_t GetRandomWildValue(int reel) {
    const auto rows = GameEngine::GetVOList<CaravanTroveWildValuesVO>().Where(
        [](const auto& row) { return row->WildValueSetNumber == CaravanTroveWildValuesVO::SetInPlay; });
    const int picked = MiscUtils::GetRandomWeightedIndex(rows.Select([&](const auto& row) { return row->Reels.At(reel); }));
    return picked < 0 ? 0 : rows[picked]->Value;
}

}

// A random feature alone doesn't pass this test. The machine view starts that free game itself,
// after its popup.
void CaravanTroveBaseGameLogicController::DetectFreeSpins() {
    if (Data<CaravanTroveSlotDataSTO>()->WonFreeGame) BaseGameLogicController::DetectFreeSpins();
}

void CaravanTroveFreeGameLogicController::SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) {
    BaseFreeGameLogicController::SetCurrentSpinData(std::move(spinData));
    // Cleared first, so that without a record, or if parsing fails before the assignment, no
    // amounts of the previous spin remain and GetWildValue falls back to random ones.
    wildValues.Clear();
    if (const auto data = Data<CaravanTroveSlotDataSTO>())
        Guarded([&] { wildValues = StringExtensions::StringToTwoDimensionList<std::int64_t>(data->WildValuesMap); });
}

// How many coins the wild at this position of the reel's strip shows. Until the reply has come, a random value from the table
// CaravanTroveWildValues.
std::int64_t CaravanTroveFreeGameLogicController::GetWildValue(int reel, int stripIndex) const {
    // The map lists only wilds, so a strip position has to be turned into the wild's rank on its
    // reel. With "[[200,50],[],[100]]" and wilds at positions 3 and 9 of reel 0, position 9 has
    // one wild above it and shows 50.
    const auto strip = CurrentReelsSymbols().At(reel);
    int wildsAbove = 0;
    for (int i = 0; i < std::min(stripIndex, strip.Count()); ++i) wildsAbove += strip[i] && IsWildSymbol(strip[i]->SymbolVO(), reel, i);
    const auto ofReel = wildValues.At(reel);
    // Table values are for bet multiplier 1 and are scaled here. Values from the map are used as
    // they are.
    return ofReel.HasIndex(wildsAbove) ? ofReel[wildsAbove] : Saturate::Multiply(GetRandomWildValue(reel), CurrentSpinBetMultiplier());
}

void CaravanTroveFreeGameLogicController::Replace(Shown& shown) const {
    if (!shown.IsDrawn() || shown.Id() != GameSettings().CaravanTroveWildCrystalSymbolId()) return;
    // Searches the strip backwards for the position that this symbol shows. If none matches, the
    // search ends at 0.
    int index = CurrentReelsSymbols().At(shown.Col()).Count();
    while (index > 0 && !shown.IsOnStrip(shown.Col(), index)) --index;
    shown.SetMark(GetWildValue(shown.Col(), index));
}

std::int64_t CaravanTroveFreeGameLogicController::LastSpinNewWildValue() const {
    std::int64_t sum = 0;
    for (const CollectedWild& wild : lastSpinCollectedWilds) sum = Saturate::Add(sum, wild.value);
    return sum;
}

// The base class evaluates the wins first. Their cells are then traced back to strip positions, as
// GetWildValue needs those and not rows.
SlotPayResults CaravanTroveFreeGameLogicController::ProcessResult() {
    const SlotPayResults results = BaseFreeGameLogicController::ProcessResult();
    lastSpinCollectedWilds.Clear();
    for (const auto& result : results)
        for (int reel = 0; result->LineVO && reel < result->WinningSymbols.Count(); ++reel) {
            const auto symbol = result->WinningSymbols[reel];
            const Cell cell{reel, result->LineVO->Reels.At(reel, -1)};
            const int index = CurrentSpinIndices().At(reel).At(cell.row, -1);
            // One wild can be part of several winning lines, but its coins count once per spin.
            const bool isKnown = lastSpinCollectedWilds.Any([&](const CollectedWild& wild) { return wild.cell == cell; });
            if (symbol && index >= 0 && !isKnown && IsWildSymbol(symbol->SymbolVO(), reel, cell.row))
                lastSpinCollectedWilds.Add({cell, GetWildValue(reel, index)});
        }
    // The renderer collects the wilds in this order, and wins may list them in another.
    std::ranges::sort(lastSpinCollectedWilds, {}, &CollectedWild::cell);
    const std::int64_t collected = LastSpinNewWildValue();
    if (collected > 0) DispatchCollected("CaravanTroveEvent.OnTotalWildValueChanged", this, collected);
    return results;
}

// Without this reset, the reward of a second bonus game would count as part of the winnings from
// its start.
void CaravanTroveBonusGameLogicController::NewGameReadyToStart() {
    BaseBonusGameLogicController::NewGameReadyToStart();
    isCrystalsRewardCounted = false;
}

void CaravanTroveBonusGameLogicController::Replace(Shown& shown) const {
    if (shown.Id() == GameSettings().CaravanTroveWildCrystalSymbolId()) shown.SetMark(GoldenSymbolView::GoldMark);
}

SlotPayResults CaravanTroveBonusGameLogicController::ProcessResult() {
    lastSpinCrystals = CellsShowing(GameSettings().CaravanTroveWildCrystalSymbolId());
    const int landed = lastSpinCrystals.Count();
    if (landed > 0) DispatchCollected(MachineEvents::OnGoldCrystalWinChanged, this, landed);
    return BaseBonusGameLogicController::ProcessResult();
}

void CaravanTroveBonusGameLogicController::GameEnded() {
    ForgetWins();
    BaseBonusGameLogicController::GameEnded();
}

// This is the amount still held back, so it drops to 0 as soon as the winnings may include it. The
// overrides below can therefore always apply it.
std::int64_t CaravanTroveBonusGameLogicController::CrystalsReward() const {
    const auto data = Data<CaravanTroveSlotDataSTO>();
    return data && !Battle() && !isCrystalsRewardCounted ? data->TotalCrystalsReward : 0;
}

std::int64_t CaravanTroveBonusGameLogicController::AccumulatedWinnings() const {
    return BaseBonusGameLogicController::AccumulatedWinnings() - CrystalsReward();
}

std::int64_t CaravanTroveBonusGameLogicController::AllWinnings() const {
    return BaseBonusGameLogicController::AllWinnings() - CrystalsReward();
}

// Adds back what the player hasn't been shown yet, so that the client's total isn't short by the
// held-back reward when it is validated.
CaravanTroveBonusGameLogicController::WinTotals CaravanTroveBonusGameLogicController::GetWinsForValidation() const {
    WinTotals wins = BaseBonusGameLogicController::GetWinsForValidation();
    wins.client += CrystalsReward();
    return wins;
}

std::string CaravanTroveBonusGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<CaravanTroveSlotDataSTO>();
    if (!data || data->NumberOfBonusSpins != 0) return {};
    const int crystals = data->TotalNumberOfGoldCrystals;
    // The reward is divided by the number of balls to get the pay of one: 3 balls and 37500 coins
    // give "3 X 12500". Without balls the result is "0 X 0", which avoids a division by zero.
    return Format("{0} X {1}", crystals, crystals == 0 ? 0 : data->TotalCrystalsReward / crystals);
}

}
