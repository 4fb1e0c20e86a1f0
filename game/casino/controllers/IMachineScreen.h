#pragma once
#include "game/casino/logic/ISlotsLogicController.h"
#include "game/casino/services/SlotsServiceResponse.h"

namespace Com::Velquor::Corvane {

class BaseSlotsHomeView;
class PlayerStatsView;

// A machine's screen, as its controller sees it.
class IMachineScreen {
public:
    virtual ~IMachineScreen() = default;

    // With the reply of an interrupted game, or none.
    virtual void Populate(Ref<IBaseGameLogicController> logicController, Ref<IFreeGameLogicController> freeGameSlotLogicController,
                          Ref<IBonusGameLogicController> bonusGameSlotLogicController,
                          const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse = {}) = 0;
    // `logic` is destroyed next, but the screen keeps it until the frame's end, as it works on until then.
    virtual void OnLeaving(List<Ptr<ISlotsLogicController>> logic) = 0;

    // True from the request for a spin until the next can begin: he has yet to see what it has won.
    virtual bool IsSpinOnShow() const = 0;

    // The screen as the classes that the game's machines have, for callers that know them.
    virtual Ref<BaseSlotsHomeView> HomeView() = 0;
    virtual Ref<Corvane::PlayerStatsView> PlayerStatsView() const = 0;
};

}
