#pragma once
#include "game/casino/logic/ISlotsLogicController.h"
#include "game/casino/services/SlotsServiceResponse.h"

namespace Com::Velquor::Corvane {

class BaseSlotsHomeView;
class PlayerStatsView;

// The functions of a machine's screen that its controller needs.
class IMachineScreen {
public:
    virtual ~IMachineScreen() = default;

    // Gives the screen the machine's logic for each game mode. `resumeGameServiceResponse` is null unless an unfinished game is resumed.
    virtual void Populate(Ref<IBaseGameLogicController> logicController, Ref<BaseFreeGameLogicController> freeGameSlotLogicController,
                          Ref<BaseBonusGameLogicController> bonusGameSlotLogicController,
                          const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse = {}) = 0;
    // Called before `logic` is destroyed. The screen keeps it, as its components may still use it until the end of the frame.
    virtual void OnLeaving(List<Ptr<BaseSlotsLogicController>> logic) = 0;

    // Whether a spin still runs or its result is still being shown, so that the next spin can't start yet.
    virtual bool IsSpinOnShow() const = 0;

    // The screen itself, for code that needs more than the functions above.
    virtual Ref<BaseSlotsHomeView> HomeView() = 0;
    virtual Ref<Corvane::PlayerStatsView> PlayerStatsView() const = 0;
};

}
