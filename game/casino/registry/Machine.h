#pragma once
#include "game/casino/controllers/BaseCasinoSlotController.h"

namespace Com::Velquor::Corvane {

// Describes a machine that consists of these classes. Each `Logic` class is used for the game mode whose base class it derives from, and
// must have that base's constructor.
template <class Controller, class SlotData, class... Logic> MachineDescription DescribeMachine(std::string_view title) {
    MachineDescription machine{GameOf(title), &TypeOf<SlotData>()};
    machine.createController = [](const MachineDescription& self) -> Ptr<BaseCasinoSlotController> { return Create<Controller>(self); };
    const auto use = [&]<class T>(T*) {
        using Amount = std::int64_t;
        if constexpr (std::is_base_of_v<IBaseGameLogicController, T>)
            machine.createBaseGame = [](std::string_view id, Amount multiplier, Amount minBet) -> Ptr<IBaseGameLogicController> {
                return Create<T>(id, true, true, multiplier, minBet);
            };
        else if constexpr (std::is_base_of_v<BaseFreeGameLogicController, T>)
            machine.createFreeGame = [](auto before, auto id, Amount multiplier, Amount minBet) -> Ptr<BaseFreeGameLogicController> {
                return Create<T>(before, id, false, true, multiplier, minBet);
            };
        else
            machine.createBonusGame = [](auto before, auto id, Amount multiplier, Amount minBet) -> Ptr<BaseBonusGameLogicController> {
                return Create<T>(before, id, false, true, multiplier, minBet);
            };
    };
    use(static_cast<BaseGameLogicController*>(nullptr));
    (use(static_cast<Logic*>(nullptr)), ...);
    return machine;
}

}

// Makes a machine playable. It stands in the machine's .cpp, inside the machine's namespace. The title determines other names: the id
// <Title>Slots, the record <Title>SlotDataSTO, the controller <Title>GameController and the settings <Title>ConfigId,
// <Title>FreeGameConfigId and so on. The further arguments are the machine's logic classes. A machine only has a free or a bonus game if
// there is a logic class for it.
//     MACHINE(ScorchPepper)
//     MACHINE(SavannaHunt, BaseFreeGameLogicController)
//     MACHINE(MooseBucks, MooseBucksLogicController, MooseBucksFreeGameLogicController)
#define MACHINE(Title, ...)                                                                                                                \
    struct Title##GameController : BaseCasinoSlotController {                                                                              \
        using BaseCasinoSlotController::BaseCasinoSlotController;                                                                          \
    };                                                                                                                                     \
    MACHINE_WITH_OWN_CONTROLLER(Title __VA_OPT__(, ) __VA_ARGS__)

// Like MACHINE, for a machine whose <Title>GameController is written by hand.
#define MACHINE_WITH_OWN_CONTROLLER(Title, ...)                                                                                            \
    [[maybe_unused]] static const bool is##Title##Registered =                                                                             \
        MachineDescription::Register(DescribeMachine<Title##GameController, Title##SlotDataSTO __VA_OPT__(, ) __VA_ARGS__>(#Title));
