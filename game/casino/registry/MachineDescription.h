#pragma once
#include "game/CasinoGamesEnum.h"
#include "game/casino/logic/ISlotsLogicController.h"

namespace Com::Velquor {
struct Type;
}

namespace Com::Velquor::Corvane {

class BaseCasinoSlotController;

// All that the casino knows of one slot machine. MACHINE (Machine.h) writes it.
struct MachineDescription {
    // False for a title without an id.
    static bool Register(const MachineDescription& machine);
    static const List<MachineDescription>& All();
    // Null for a game that is no machine of this build.
    static const MachineDescription* Find(CasinoGamesEnum game);

    // "MooseBucks"; empty for a game that is no slot machine.
    static std::string_view TitleOf(CasinoGamesEnum game);
    // The text of the setting <title><suffix>; empty for a game that is no slot machine.
    static std::string Setting(CasinoGamesEnum game, std::string_view suffix);

    CasinoGamesEnum game = CasinoGamesEnum::None;
    const Type* slotData = nullptr;
    Ptr<BaseCasinoSlotController> (*createController)(const MachineDescription&) = nullptr;
    Ptr<IBaseGameLogicController> (*createBaseGame)(std::string_view configId, std::int64_t multiplier, std::int64_t minBet) = nullptr;
    // Null for a mode that the machine lacks.
    Ptr<IFreeGameLogicController> (*createFreeGame)(Ref<IBaseGameLogicController> baseGame, std::string_view configId,
                                                    std::int64_t multiplier, std::int64_t minBet) = nullptr;
    Ptr<IBonusGameLogicController> (*createBonusGame)(Ref<IFreeGameLogicController> freeGame, std::string_view configId,
                                                      std::int64_t multiplier, std::int64_t minBet) = nullptr;
};

}
