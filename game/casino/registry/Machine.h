#pragma once
#include "game/casino/controllers/BaseCasinoSlotController.h"

namespace Com::Velquor::Corvane {

// Each logic class serves the mode whose base it derives from, and has that base's constructor. Only the base game takes bets.
template <class Controller, class SlotData, class... Logic> MachineDescription DescribeMachine(std::string_view title) {
    MachineDescription machine{GameOf(title), &TypeOf<SlotData>()};
    machine.createController = [](const MachineDescription& self) -> Ptr<BaseCasinoSlotController> { return Create<Controller>(self); };
    const auto use = [&]<class T>(T*) {
        using Amount = std::int64_t;
        if constexpr (std::is_base_of_v<IBaseGameLogicController, T>)
            machine.createBaseGame = [](std::string_view id, Amount multiplier, Amount minBet) -> Ptr<IBaseGameLogicController> {
                return Create<T>(id, true, true, multiplier, minBet);
            };
        else if constexpr (std::is_base_of_v<IFreeGameLogicController, T>)
            machine.createFreeGame = [](auto before, auto id, Amount multiplier, Amount minBet) -> Ptr<IFreeGameLogicController> {
                return Create<T>(before, id, false, true, multiplier, minBet);
            };
        else
            machine.createBonusGame = [](auto before, auto id, Amount multiplier, Amount minBet) -> Ptr<IBonusGameLogicController> {
                return Create<T>(before, id, false, true, multiplier, minBet);
            };
    };
    use(static_cast<BaseGameLogicController*>(nullptr));
    (use(static_cast<Logic*>(nullptr)), ...);
    return machine;
}

}

// Makes a machine playable; it stands in the machine's .cpp, inside its namespace. From the title follow its id <Title>Slots, its
// record <Title>SlotDataSTO, its controller <Title>GameController and its settings <Title>ConfigId, <Title>FreeGameConfigId and so on.
// The rest are its logic classes; a machine has a free or a bonus game when it names a logic for it.
//
//     MACHINE(ScorchPepper)
//     MACHINE(SavannaHunt, BaseFreeGameLogicController)
//     MACHINE(MooseBucks, MooseBucksLogicController, MooseBucksFreeGameLogicController)
#define MACHINE(Title, ...)                                                                                                                \
    struct Title##GameController : BaseCasinoSlotController {                                                                              \
        using BaseCasinoSlotController::BaseCasinoSlotController;                                                                          \
    };                                                                                                                                     \
    MACHINE_WITH_OWN_CONTROLLER(Title __VA_OPT__(, ) __VA_ARGS__)

// The same for a machine that has written its <Title>GameController itself.
#define MACHINE_WITH_OWN_CONTROLLER(Title, ...)                                                                                            \
    [[maybe_unused]] static const bool is##Title##Registered =                                                                             \
        MachineDescription::Register(DescribeMachine<Title##GameController, Title##SlotDataSTO __VA_OPT__(, ) __VA_ARGS__>(#Title));
