#include "game/casino/logic/GameModeLogicControllers.h"

#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/features/battles/BattlesContract.h"

namespace Com::Velquor::Corvane {

namespace {

int Plus(int spins, int more) { return Saturate::ToInt(std::int64_t(spins) + std::max(more, 0)); }

}

void BaseGameLogicController::OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) {
    SetCurrentSpinData(slotData);
    SetAdditionalBetIndex(slotData->AdditionalBetIndex);
}

void BaseGameLogicController::SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) {
    BaseSlotsLogicController::SetCurrentSpinData(std::move(spinData));
    isFreeGameOver = false;
    newestReply = nullptr;
}

void BaseGameLogicController::OnBackToStandardGame() {
    ForgetWins();
    isFreeGameOver = true;
}

int BaseGameLogicController::FreeSpinsToCome() const {
    return CurrentSpinData() && !isFreeGameOver ? CurrentSpinData()->NumberOfFreeSpins : 0;
}

void BaseGameLogicController::CountBattleSpin(IBattles& battle) { battle.OnBaseGameSpin(); }

void BaseGameLogicController::DetectFreeSpins() {
    if (FreeSpinsToCome() > 0) GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnFreeGameMatchTriggered, this);
}

bool BaseFreeGameLogicController::IsLastSpin() const {
    const bool hasWonMore = CurrentSpinData() && CurrentSpinData()->NumberOfExtraFreeSpins > 0;
    return !hasWonMore && CountsAsFreeSpin() && currentNumberOfSpins >= totalNumberOfFreeSpins;
}

std::int64_t BaseFreeGameLogicController::AccumulatedWinnings() const {
    const bool hasReply = CurrentSpinData() != baseGameLogicController->CurrentSpinData();
    return hasReply ? BaseSlotsLogicController::AccumulatedWinnings() : wonBefore;
}

void BaseFreeGameLogicController::NewGameReadyToStart(std::int64_t playerBetMultiplier) {
    SetCurrentSpinBetMultiplier(playerBetMultiplier);
    currentNumberOfSpins = 0;
    SetCurrentSpinData(baseGameLogicController->CurrentSpinData());
    wonBefore = baseGameLogicController->Run().IsOver() ? 0 : baseGameLogicController->AccumulatedWinnings();
    totalNumberOfFreeSpins = CurrentSpinData()->NumberOfFreeSpins;
    SetIsF(baseGameLogicController->IsF());
    if (const auto battle = Battle()) battle->OnFreeGameStarted(totalNumberOfFreeSpins);
}

void BaseFreeGameLogicController::RequestSpin() {
    if (CountsAsFreeSpin()) {
        if (IsCurrentSpinGreaterThanTotalSpins()) return;
        ++currentNumberOfSpins;
    }
    BaseSlotsLogicController::RequestSpin();
}

void BaseFreeGameLogicController::CountBattleSpin(IBattles& battle) {
    battle.OnFreeOrBonusGameSpin(currentNumberOfSpins, totalNumberOfFreeSpins);
}

void BaseFreeGameLogicController::DetectFreeSpins() {
    totalNumberOfFreeSpins = Plus(totalNumberOfFreeSpins, CurrentSpinData()->NumberOfExtraFreeSpins);
}

void BaseFreeGameLogicController::GameEnded() {
    wonBefore = AccumulatedWinnings();
    currentNumberOfSpins = 0;
    if (const auto battle = Battle()) battle->OnFreeGameEnded();
}

void BaseFreeGameLogicController::SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) {
    SetCurrentSpinData(sto);
    RefreshCurrentReelsSymbols(sto, false);
    if (sto->ResultIndices.IsEmpty())
        for (int col = 0; col < NumberOfReels(); ++col) sto->ResultIndices.Add(GetIndexWithSanity({}, col));
    PopulateNewSpinIndices(sto->ResultIndices);
    currentNumberOfSpins = Saturate::ToInt(sto->CurrentSpin);
    totalNumberOfFreeSpins = Plus(currentNumberOfSpins, sto->NumberOfFreeSpins);
}

bool BaseBonusGameLogicController::IsLastSpin() const {
    const bool hasWonMore = CurrentSpinData() && CurrentSpinData()->NumberOfExtraBonusSpins > 0;
    return !hasWonMore && currentNumberOfSpins >= totalNumberOfBonusSpins;
}

void BaseBonusGameLogicController::NewGameReadyToStart() {
    SetCurrentSpinData(freeGameLogicController->CurrentSpinData());
    SetCurrentSpinBetMultiplier(freeGameLogicController->CurrentSpinBetMultiplier());
    currentNumberOfSpins = 0;
    totalNumberOfBonusSpins = CurrentSpinData()->NumberOfBonusSpins;
    SetIsF(freeGameLogicController->IsF());
    if (const auto battle = Battle()) battle->OnBonusGameStarted(totalNumberOfBonusSpins);
}

void BaseBonusGameLogicController::RequestSpin() {
    if (IsLastSpin()) return;
    currentNumberOfSpins = Plus(currentNumberOfSpins, 1);
    BaseSlotsLogicController::RequestSpin();
}

void BaseBonusGameLogicController::CountBattleSpin(IBattles& battle) {
    battle.OnFreeOrBonusGameSpin(currentNumberOfSpins, totalNumberOfBonusSpins);
}

void BaseBonusGameLogicController::DetectFreeSpins() {
    totalNumberOfBonusSpins = Plus(totalNumberOfBonusSpins, CurrentSpinData()->NumberOfExtraBonusSpins);
}

void BaseBonusGameLogicController::GameEnded() {
    for (const Ptr<BaseSlotSymbol>& symbol : Symbols()) symbol->RevertToNormal();
    if (const auto battle = Battle()) battle->OnBonusGameEnded();
}

void BaseBonusGameLogicController::SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) {
    SetCurrentSpinData(sto);
    SetCurrentSpinBetMultiplier(sto->BetMultiplier);
    RefreshCurrentReelsSymbols(sto, true);
    currentNumberOfSpins = Saturate::ToInt(sto->CurrentSpin);
    totalNumberOfBonusSpins = Plus(currentNumberOfSpins, sto->NumberOfBonusSpins);
}

bool BaseBonusGameLogicController::IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int col, int row) const {
    const Ptr<BaseSlotSymbol> symbol = GetSlotSymbolFromSymbolVO(symbolVO);
    return BaseSlotsLogicController::IsWildSymbol(symbolVO, col, row) || (symbol && symbol->IsConverted());
}

}
