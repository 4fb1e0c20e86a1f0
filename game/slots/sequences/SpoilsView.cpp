#include "game/slots/sequences/SpoilsView.h"

#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

COMPONENT(SpoilsView)

void SpoilsView::ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings) {
    const auto spoils = sequence.OwnerSceneObject().GetInChildren<SpoilsView>(Search::IncludeInactive);
    const auto machine = sequence.OwnerMachineView();
    if (!spoils || !machine) return;
    const auto bet = std::max<std::int64_t>(1, machine->BaseGameLogicController()->PendingPlayerBet());
    const WinMessage message = GameEngine::GetConfigController<SlotWinMessagesSetsConfigController>()->GetWinMessageVO(
        machine->ActiveSlotsConfigVO()->WinMessagesSetName, double(winnings) / double(bet));
    for (int i = 0; i < spoils->tiers.Count(); ++i) spoils->tiers[i]->SetActive(message.level >= spoils->tierLevels[i]);
    spoils->verdict->SetText(message.entry ? GameEngine::GetLocalizedString(message.entry->Message) : "");
}

}
