/*
 * Shows a win on its currency's counter, either counting up in place or flying doobers there,
 * whose flight time is also how long auto spins are held.
 */
#include "game/slots/machine/CollectWin.h"

#include "framework/core/GameEngine.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

void CollectWin(BaseSlotsMachineView& machine, std::int64_t coins) {
    const std::string currency = machine.ActiveController()->CurrencyId();
    // Free spins to come matter only in the standard game, so a win inside a free game can still
    // send coins flying.
    const bool opensFreeGame = machine.IsInStandardGame() && machine.BaseGameLogicController()->FreeSpinsToCome() > 0;
    DooberManager* doobers = GameEngine::FindService<DooberManager>();
    if (!doobers || machine.IsInCompetitiveGame() || opensFreeGame)
        return machine.StatsView()->AnimateCurrencyById(currency, Withheld::CountSeconds);
    const float seconds = doobers->CollectDoobers(coins, DooberManager::GetDooberTypeFromCurrencyId(currency));
    // `Hold` is called right now, and what it returns runs after the flight.
    if (machine.NumberOfAutoSpins() > 0) CallAfter(seconds, machine.Hold("the win's coins", {}));
}

}
