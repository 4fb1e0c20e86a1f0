#include "game/slots/celebration/JackpotName.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

PoolRows JackpotsOf(const BaseSlotsMachineView& machine) {
    return SlotsProgressivesDataConfigController::Get()->GetSpinProgressiveVOsFromGameId(
        machine.BaseGameLogicController()->SlotsConfigVO()->Id);
}

std::string CallOut(const PoolRows& jackpots, bool isAll) {
    const auto titles = jackpots.Select([](const PoolRow& jackpot) { return GameEngine::GetLocalizedString(jackpot->Title); });
    return Format(GameEngine::GetLocalizedString(isAll ? "NamedJackpot" : "WithNamedJackpot"), Text::Join(titles, " + "));
}

// Whether the spin has also won a higher jackpot than `won`. The reply doesn't say so, as it names only the last of several. So this finds
// out whether the coins won would be enough for a higher one.
static bool PaysForHigherOne(const BaseSlotsMachineView& machine, const SlotsProgressivesDataVO& won) {
    return JackpotsOf(machine).Any([&](const PoolRow& other) {
        return other->PoolSeed > won.PoolSeed &&
               Saturate::Multiply(other->PoolSeed, machine.ActiveController()->CurrentSpinBetMultiplier()) <= machine.JackpotWinnings();
    });
}

std::string NameOfWonJackpot(const BaseSlotsMachineView& machine, std::int64_t told) {
    if (machine.HasMysteryJackpotWins()) {
        const std::int64_t coins = machine.MysteryJackpotWinnings();
        const bool isOnlyWin = coins >= machine.ActiveController()->AllWinnings();
        // An invitational is a tournament that is played for chips, so the message says that the jackpot is paid in coins.
        if (machine.IsInvitational()) return Format(GameEngine::GetLocalizedString(isOnlyWin ? "InCoins" : "SomeInCoins"), coins);
        return isOnlyWin ? "" : GameEngine::GetLocalizedString("WithOtherWins");
    }
    const auto won = machine.HasJackpotWins() ? machine.WonProgressivesDataVo() : nullptr;
    if (!won) return {};
    const bool isAll = machine.JackpotWinnings() >= told;
    if (won->JackpotTypeEnum() == JackpotTypeEnum::Jackpot) return isAll ? "" : GameEngine::GetLocalizedString("WithJackpot");
    return PaysForHigherOne(machine, *won) ? "" : CallOut({won}, isAll);
}

std::string CallOfWonJackpot(const BaseSlotsMachineView& machine) {
    const auto won = machine.WonProgressivesDataVo();
    const bool hasName = won && won->JackpotTypeEnum() != JackpotTypeEnum::Jackpot && !PaysForHigherOne(machine, *won);
    return hasName ? CallOut({won}, true) + "!" : GameEngine::GetLocalizedString("JackpotWin");
}

}
