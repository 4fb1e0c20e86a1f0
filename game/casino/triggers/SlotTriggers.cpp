#include "game/casino/triggers/SlotTriggers.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/registry/CasinoGameManagerEvent.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/triggers/TriggersManager.h"

namespace Com::Velquor::Corvane {

namespace {

template <class Trigger, auto... options> Ptr<ITrigger> Make(const Ptr<ITriggerVO>& row, std::int64_t progress, std::string_view data) {
    return Create<Trigger>(row, options..., progress, data);
}

const TriggerSubtypeFeature slotSubtypes[] = {
    {"SymbolCount", Make<SymbolCountTrigger, false>},
    {"WildSymbolCount", Make<SymbolCountTrigger, true>},
    {"PlayDifferentSlots", Make<PlayDifferentSlotsTrigger>},
    {"SlotsSymbolCombination", [](const Ptr<ITriggerVO>& row, std::int64_t, std::string_view) -> Ptr<ITrigger> {
         return Create<SlotsSymbolCombinationTrigger>(row);
     }}};

}

SymbolCountTrigger::SymbolCountTrigger(Ptr<ITriggerVO> row, bool isWildCount, std::int64_t progress, std::string_view progressData)
    : BaseAcquireTrigger(std::move(row), SlotsCombinationEvent::OnSlotCombination, {}, {}, true, progress, progressData),
      isWildCount(isWildCount) {}

void SymbolCountTrigger::OnTargetEventDispatched(const Ptr<IGameEvent>& event) {
    triggeredEvent = Cast<SlotsCombinationEvent>(event);
    BaseAcquireTrigger::OnTargetEventDispatched(event);
}

bool SymbolCountTrigger::MatchingTargetItem(const std::string&) {
    if (!triggeredEvent || !triggeredEvent->SlotPayResult || !triggeredEvent->SlotsController) return false;
    return isWildCount ? CountWilds() > 0 : BaseAcquireTrigger::MatchingTargetItem(triggeredEvent->SymbolId);
}

std::int64_t SymbolCountTrigger::GetCountFromEvent(const ICountEvent&) { return isWildCount ? CountWilds() : triggeredEvent->MatchCount; }

int SymbolCountTrigger::CountWilds() const {
    return triggeredEvent->SlotPayResult->WinningSymbols.Count([&](const Ptr<BaseSlotSymbol>& symbol) {
        return symbol && triggeredEvent->SlotsController->IsWildSymbol(symbol->SymbolVO(), -1, -1);
    });
}

SlotsSymbolCombinationTrigger::SlotsSymbolCombinationTrigger(Ptr<ITriggerVO> row)
    : BaseEventTrigger(std::move(row), SlotsCombinationEvent::OnSlotCombination) {}

void SlotsSymbolCombinationTrigger::OnTargetEventDispatched(const Ptr<IGameEvent>& event) {
    const auto win = Cast<SlotsCombinationEvent>(event);
    if (win && MatchingTargetItem(win->SymbolId) && win->MatchCount >= TargetAmount()) ReportProgress(TargetAmount());
}

PlayDifferentSlotsTrigger::PlayDifferentSlotsTrigger(Ptr<ITriggerVO> row, std::int64_t progress, std::string_view progressData)
    : BaseAcquireTrigger(std::move(row), CasinoGameManagerEvent::OnSessionSlotFirstSpin,
                         {GameEngine::FindService<CasinoGamesManager>(), &CasinoGamesManager::GetNumberOfUniqueSlotsPlayed}, {}, true,
                         progress, progressData) {}

bool PlayDifferentSlotsTrigger::MatchingTargetItem(const std::string& itemId) {
    if (Text::Split(currentProgressData, '&').Contains(itemId) || !BaseAcquireTrigger::MatchingTargetItem(itemId)) return false;
    currentProgressData += (currentProgressData.empty() ? "" : "&") + itemId;
    return true;
}

}
