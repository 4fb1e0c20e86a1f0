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
    const auto teller = std::exchange(machine, nullptr);
    if (!teller) return;
    BaseSlotSymbolsResultRenderer& renderer = *teller->ResultsRenderer();
    const auto messageFor = [&](std::int64_t coins) {
        const auto bet = std::max<std::int64_t>(1, teller->BaseGameLogicController()->PendingPlayerBet());
        return GameEngine::GetConfigController<SlotWinMessagesSetsConfigController>()->GetWinMessageVO(
            teller->ActiveSlotsConfigVO()->WinMessagesSetName, double(coins) / double(bet));
    };
    const WinMessage message = renderer.IsCelebrated(winnings) ? WinMessage() : messageFor(winnings);
    const std::int64_t praised = winnings < renderer.AccumulatedWinnings() ? 0 : renderer.GreatestCelebrated();
    const bool isPraiseNew = message.level > messageFor(praised).level;
    for (int i = 0; i < tiers.Count(); ++i) tiers[i]->SetActive(message.level >= tierLevels[i]);
    verdict->SetText(message.entry && isPraiseNew ? GameEngine::GetLocalizedString(message.entry->Message) : "");
    if (HasPraise()) teller->WinMessageView()->Clear(); // its banner has praised a part of this sum
    renderer.NoteCelebrated(winnings);
}

}
