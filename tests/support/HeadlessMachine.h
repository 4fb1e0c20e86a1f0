#pragma once
#include "game/casino/controllers/BaseCasinoSlotController.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/slots/machine/BaseSlotsHomeView.h"

namespace Com::Velquor::Corvane {

// A machine's screen without any show: it has each result paid the moment it arrives.
class HeadlessScreen : public BaseSlotsHomeView {
public:
    bool IsValidComponent() override { return true; }
    void Populate(Ref<IBaseGameLogicController> base, Ref<IFreeGameLogicController> free, Ref<IBonusGameLogicController> bonus,
                  const Ptr<RequestResumeGameServiceResponse>& resume) override;

    // Asks for a spin and steps until it is paid; false when it isn't after two minutes.
    bool Spin(ISlotsLogicController& logic);
    bool Spin() { return Spin(*baseGame); }

    Ref<IBaseGameLogicController> baseGame;
    Ref<IFreeGameLogicController> freeGame;
    Ptr<RequestResumeGameServiceResponse> resumeReply;
    int paidSpins = 0;

protected:
    void OnComponentReady() override {}
    void OnComponentDestroyed() override {}

private:
    void OnSpinResultReady(const SlotsControllerEvent& event);

    FIELDS(HeadlessScreen, BaseSlotsHomeView)
};

// A machine's real controller, with that screen in place of its own.
class HeadlessMachine : public BaseCasinoSlotController {
public:
    using BaseCasinoSlotController::BaseCasinoSlotController;

    // Takes the machine's place in the running game, until that restarts.
    static void Install(CasinoGamesEnum game);
    // Installs it, and goes from the lobby to the machine at its lowest bet.
    static Ref<HeadlessScreen> Enter(CasinoGamesEnum game);
    static Ref<HeadlessScreen> Screen();

protected:
    void ShowScreen(const std::string& assetId, UIReadyDelegate onShown, UIFailureDelegate onFail) override;
};

}
