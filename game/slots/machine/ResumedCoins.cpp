#include "game/slots/machine/ResumedCoins.h"

#include "framework/core/GameEngine.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

void WithholdResumedCoins(const BaseSlotsMachineView& machine, std::int64_t coins) {
    if (machine.IsInCompetitiveGame()) return;
    GameEngine::Dispatch<BaseCountEvent>(PlayerStatsEvent::OnWinPaid, machine.ActiveController()->CurrencyId(), coins);
}

}
