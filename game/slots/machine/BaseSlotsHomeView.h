#pragma once
#include "framework/ui/screens/BaseUIScreen.h"
#include "game/casino/logic/ISlotsLogicController.h"
#include "game/casino/services/SlotsServiceResponse.h"

namespace Com::Velquor::Corvane {

class BaseBigWinPopupView;
class BaseSlotsMachineView;
class PlayerStatsView;
class SlotsTopBarHostcomponent;

// The screen of a slot machine: top bar, machine and big-win popup. Most machines use it as it is.
class BaseSlotsHomeView : public BaseUIScreen {
public:
    bool IsValidComponent() override;
    // With the reply of an interrupted game, or none.
    virtual void Populate(Ref<IBaseGameLogicController> logicController, Ref<IFreeGameLogicController> freeGameSlotLogicController,
                          Ref<IBonusGameLogicController> bonusGameSlotLogicController,
                          const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse = {});
    virtual void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse);
    // True only while Populate runs with a reply.
    bool HasResumeDataOnInit() const { return hasResumeDataOnInit; }

    std::string ScreenName() const { return OwnerSceneObject().Name(); }
    const Ref<BaseSlotsMachineView>& SlotMachineView() const { return machineView; }
    const Ref<SlotsTopBarHostcomponent>& TopBarHostcomponent() const { return topBarHost; }
    Ref<Corvane::PlayerStatsView> PlayerStatsView() const;

    bool HasBigWinPopup() const { return bool(bigWinPopup); }
    void DisplayBigWinPopup();
    void HideBigWinPopup();
    virtual void OnFatalErrorEvent();

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    bool hasResumeDataOnInit = false;

    Ref<SlotsTopBarHostcomponent> topBarHost;
    Ref<BaseSlotsMachineView> machineView;
    Ref<BaseBigWinPopupView> bigWinPopup;

    OPTIONAL(bigWinPopup)
    FIELDS(BaseSlotsHomeView, BaseUIScreen, topBarHost, machineView, bigWinPopup)
};

}
