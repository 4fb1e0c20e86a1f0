#pragma once
#include "game/CasinoGamesEnum.h"
#include "game/casino/logic/ISlotsLogicController.h"

namespace Com::Velquor {
struct Type;
}

namespace Com::Velquor::Corvane {

class BaseCasinoSlotController;

// Describes one slot machine to the casino. The macro MACHINE (Machine.h) makes it.
struct MachineDescription {
    // Adds the machine to `All`. Returns false if CasinoGamesEnum has no id for its title.
    static bool Register(const MachineDescription& machine);
    static const List<MachineDescription>& All();
    // Null if the game isn't a slot machine of this build.
    static const MachineDescription* Find(CasinoGamesEnum game);

    // The machine's title, as "MooseBucks"; empty if the game isn't a slot machine.
    static std::string_view TitleOf(CasinoGamesEnum game);
    // The text of the setting <title><suffix>; empty if the game isn't a slot machine.
    static std::string Setting(CasinoGamesEnum game, std::string_view suffix);

    CasinoGamesEnum game = CasinoGamesEnum::None;
    const Type* slotData = nullptr;
    Ptr<BaseCasinoSlotController> (*createController)(const MachineDescription&) = nullptr;
    Ptr<IBaseGameLogicController> (*createBaseGame)(std::string_view configId, std::int64_t multiplier, std::int64_t minBet) = nullptr;
    // Null for a mode that the machine doesn't have.
    Ptr<BaseFreeGameLogicController> (*createFreeGame)(Ref<IBaseGameLogicController> baseGame, std::string_view configId,
                                                       std::int64_t multiplier, std::int64_t minBet) = nullptr;
    Ptr<BaseBonusGameLogicController> (*createBonusGame)(Ref<BaseFreeGameLogicController> freeGame, std::string_view configId,
                                                         std::int64_t multiplier, std::int64_t minBet) = nullptr;
};

}
