#include "game/slots/sequences/SpoilsView.h"

#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

COMPONENT(SpoilsView)

void SpoilsView::ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings) {
    const auto spoils = sequence.OwnerSceneObject().GetInChildren<SpoilsView>(Search::IncludeInactive);
    if (spoils) spoils->Tell(sequence.OwnerMachineView(), winnings);
}

void SpoilsView::Tell(Ref<BaseSlotsMachineView> machineView, std::int64_t won) {
    machine = std::move(machineView);
    winnings = won;
    if (IsActiveAndEnabled()) Choose();
}

void SpoilsView::Choose() {
    if (!machine) return;
    WinMessage message;
    if (!machine->ResultsRenderer()->IsCelebrated(winnings)) {
        const auto bet = std::max<std::int64_t>(1, machine->BaseGameLogicController()->PendingPlayerBet());
        message = GameEngine::GetConfigController<SlotWinMessagesSetsConfigController>()->GetWinMessageVO(
            machine->ActiveSlotsConfigVO()->WinMessagesSetName, double(winnings) / double(bet));
    }
    for (int i = 0; i < tiers.Count(); ++i) tiers[i]->SetActive(message.level >= tierLevels[i]);
    verdict->SetText(message.entry ? GameEngine::GetLocalizedString(message.entry->Message) : "");
    machine->ResultsRenderer()->NoteCelebrated(winnings);
}

}
