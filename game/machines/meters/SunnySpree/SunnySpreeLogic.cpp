/*
 * Tracks which symbols the player has collected, from the free game into the bonus game. The free
 * game's controller loads the list from the server's data at the start or on a resume, and then
 * extends it by itself with each result. The bonus game's controller takes over that list, or
 * reads it from the data on a resume, and converts the symbols. Replace then marks the converted
 * ones as golden when they are shown.
 */
#include "game/machines/meters/SunnySpree/SunnySpreeLogic.h"

#include "game/casino/logic/SlotEvents.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSettings.h"
#include "game/machines/meters/bonusGame/GoldenSymbols.h"

namespace Com::Velquor::Corvane::SunnySpree {

MACHINE(SunnySpree, SunnySpreeFreeGameLogicController, SunnySpreeBonusGameLogicController)

namespace {

// Gives an empty list if there is no data yet, and drops ids for which no symbol is found.
SymbolRows CollectedIn(const BaseSlotsLogicController& logic) {
    const auto data = logic.Data<SunnySpreeSlotDataSTO>();
    return (data ? data->CollectedSymbols : List<std::string>())
        .Select([](const std::string& id) { return GameEngine::GetVO<SlotSymbolVO>(id); })
        .Where([](const auto& row) { return bool(row); });
}

}

void SunnySpreeFreeGameLogicController::NewGameReadyToStart(std::int64_t playerBetMultiplier) {
    BaseFreeGameLogicController::NewGameReadyToStart(playerBetMultiplier);
    collectedSymbolsList = CollectedIn(*this);
    lastSpinCollectedSymbols.Clear();
}

void SunnySpreeFreeGameLogicController::SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) {
    BaseFreeGameLogicController::SetResumeSTO(sto);
    collectedSymbolsList = CollectedIn(*this);
}

SlotPayResults SunnySpreeFreeGameLogicController::ProcessResult() {
    SlotPayResults results = BaseFreeGameLogicController::ProcessResult();
    // Holds the catch of one spin only. The results renderer reads it to decide which lines to
    // show.
    lastSpinCollectedSymbols.Clear();
    const auto data = Data<SunnySpreeSlotDataSTO>();
    // The filtered results are wins that lost to a better win of the wilds alone on the same line.
    // They are missing from the returned results, yet their symbols are collected too.
    for (const SlotPayResults& wins : {results, PayResultsOf(data->FilteredOutResults)})
        for (const auto& win : wins) Collect(win);
    // Symbols and results go out as two parallel lists: entry i of one belongs to entry i of the
    // other.
    if (!lastSpinCollectedSymbols.IsEmpty())
        GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnSymbolCollected, this, nullptr,
                                                lastSpinCollectedSymbols.Select([](const auto& each) { return each.symbol; }), 0,
                                                lastSpinCollectedSymbols.Select([](const auto& each) { return each.result; }));
    // Both sides collect by the same rules, so the counts should agree. Only the counts are
    // compared, and a difference is logged without being corrected.
    if (collectedSymbolsList.Count() != data->CollectedSymbols.Count()) GameEngine::LogError("Sunny Spree collected symbols mismatch.");
    return results;
}

void SunnySpreeFreeGameLogicController::Collect(const Ptr<SlotPayResult>& result) {
    const auto symbol = result->PayEntryVO->MatchSymbolVO();
    const auto isWild = [&](const Ptr<BaseSlotSymbol>& each) { return each && IsWildSymbol(each->SymbolVO(), -1, -1); };
    // As each catch joins the list at once, a symbol that wins on two lines of one spin is
    // collected with the first line and refused with the second.
    if (!symbol || !GameSettings().Get<SettingKind::Texts>("SunnySpreeEligibleForCollectionSymbols").Contains(symbol->Id) ||
        collectedSymbolsList.Contains(symbol) || !result->WinningSymbols.Any(isWild))
        return;
    collectedSymbolsList.Add(symbol);
    lastSpinCollectedSymbols.Add({symbol, result});
}

void SunnySpreeBonusGameLogicController::NewGameReadyToStart() {
    BaseBonusGameLogicController::NewGameReadyToStart();
    // Relies on the free game's controller still holding its list. A resume takes the other way,
    // through SetResumeSTO.
    collectedSymbolsList = Cast<SunnySpreeFreeGameLogicController>(FreeGameLogicController())->CollectedSymbolsList();
    ConvertCollectedSymbols();
}

void SunnySpreeBonusGameLogicController::SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) {
    BaseBonusGameLogicController::SetResumeSTO(sto);
    collectedSymbolsList = CollectedIn(*this);
    ConvertCollectedSymbols();
}

// Needs the list to be filled first. Replace later sees the result through IsConverted.
void SunnySpreeBonusGameLogicController::ConvertCollectedSymbols() {
    for (const auto& row : collectedSymbolsList)
        if (const auto symbol = GetSlotSymbolFromSymbolVO(row)) symbol->Convert();
}

void SunnySpreeBonusGameLogicController::Replace(Shown& shown) const {
    if (const auto symbol = GetSlotSymbolFromSymbolVOId(shown.Id()); symbol && symbol->IsConverted())
        shown.SetMark(GoldenSymbolView::GoldMark);
}

}
