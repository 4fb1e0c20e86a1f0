#pragma once
#include "framework/ui/screens/BaseUIScreen.h"
#include "game/casino/controllers/IMachineScreen.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor::Corvane {

class BaseBigWinPopupView;
class BaseSlotsMachineView;
class SlotsTopBarHostcomponent;

// The screen of a slot machine: top bar, machine and big-win popup. Most machines use it as it is.
class BaseSlotsHomeView : public BaseUIScreen, public IMachineScreen {
public:
    bool IsValidComponent() override;
    void Populate(Ref<IBaseGameLogicController> logicController, Ref<BaseFreeGameLogicController> freeGameSlotLogicController,
                  Ref<BaseBonusGameLogicController> bonusGameSlotLogicController,
                  const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse = {}) override;
    void OnLeaving(List<Ptr<BaseSlotsLogicController>> logic) override;
    bool IsSpinOnShow() const override;
    virtual void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse);
    // True only while Populate sets up a game that the player left unfinished.
    bool HasResumeDataOnInit() const { return hasResumeDataOnInit; }

    std::string ScreenName() const { return OwnerSceneObject().Name(); }
    const Ref<BaseSlotsMachineView>& SlotMachineView() const { return machineView; }
    const Ref<SlotsTopBarHostcomponent>& TopBarHostcomponent() const { return topBarHost; }
    Ref<Corvane::PlayerStatsView> PlayerStatsView() const override;
    Ref<BaseSlotsHomeView> HomeView() override { return this; }

    // The views that features have added to this screen: see GuestOf. Their parent is GuestLayer, which fills the screen and also holds the
    // bottom bar.
    ScreenGuests& Guests() { return guests; }
    Ref<SceneObject> GuestLayer() const;

    bool HasBigWinPopup() const { return bool(bigWinPopup); }
    void DisplayBigWinPopup();
    void HideBigWinPopup();
    void OnFatalErrorEvent();

protected:
    void OnComponentReady() override;

private:
    bool hasResumeDataOnInit = false;
    List<Ptr<BaseSlotsLogicController>> leftLogic;
    ScreenGuests guests;

    Ref<SlotsTopBarHostcomponent> topBarHost;
    Ref<BaseSlotsMachineView> machineView;
    Ref<BaseBigWinPopupView> bigWinPopup;

    OPTIONAL(bigWinPopup)
    FIELDS(BaseSlotsHomeView, BaseUIScreen, topBarHost, machineView, bigWinPopup)
};

}
