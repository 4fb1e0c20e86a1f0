#include "game/slots/machine/ResumedCoins.h"

#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

void WithholdResumedCoins(const BaseSlotsMachineView& machine, std::int64_t coins) {
    if (machine.IsInCompetitiveGame()) return;
    machine.StatsView()->AnimateCurrencyById(machine.ActiveController()->CurrencyId(), 0, -coins);
}

}
