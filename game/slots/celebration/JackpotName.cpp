#include "game/slots/celebration/JackpotName.h"

#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

std::string CallOut(const SlotsProgressivesDataVO& jackpot, bool isAll) {
    return Format(GameEngine::GetLocalizedString(isAll ? "NamedJackpot" : "WithNamedJackpot"),
                  GameEngine::GetLocalizedString(jackpot.Title));
}

// A machine's only jackpot has no name of its own. Of several in one spin the reply names the last, which may be the least. A mystery
// jackpot stands in the title of its celebration.
std::string NameOfWonJackpot(const BaseSlotsMachineView& machine) {
    if (machine.HasMysteryJackpotWins())
        return machine.MysteryJackpotWinnings() < machine.ActiveController()->AllWinnings()
                   ? GameEngine::GetLocalizedString("WithOtherWins")
                   : "";
    const auto won = machine.HasJackpotWins() ? machine.WonProgressivesDataVo() : nullptr;
    if (!won) return {};
    const bool isAll = machine.JackpotWinnings() >= machine.ActiveController()->AllWinnings();
    if (won->JackpotTypeEnum() == JackpotTypeEnum::Jackpot) return isAll ? "" : GameEngine::GetLocalizedString("WithJackpot");
    const auto paysForHigherOne = [&](const Ptr<SlotsProgressivesDataVO>& other) {
        return other->BaseSlotConfigId == won->BaseSlotConfigId && other->PoolSeed > won->PoolSeed &&
               Saturate::Multiply(other->PoolSeed, machine.ActiveController()->CurrentSpinBetMultiplier()) <= machine.JackpotWinnings();
    };
    if (GameEngine::GetVOList<SlotsProgressivesDataVO>().Any(paysForHigherOne)) return {};
    return CallOut(*won, isAll);
}

}
