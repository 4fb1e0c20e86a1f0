#pragma once
#include "game/casino/controllers/BaseCasinoSlotController.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/slots/machine/BaseSlotsHomeView.h"

namespace Com::Velquor::Corvane {

// A machine's screen without reels or animations. It pays each result as soon as it arrives.
class HeadlessScreen : public BaseSlotsHomeView {
public:
    bool IsValidComponent() override { return true; }
    void Populate(Ref<IBaseGameLogicController> base, Ref<BaseFreeGameLogicController> free, Ref<BaseBonusGameLogicController> bonus,
                  const Ptr<RequestResumeGameServiceResponse>& resume) override;

    // Spins once, and steps until the result is paid. Returns false if that takes more than two minutes.
    bool Spin(BaseSlotsLogicController& logic);
    bool Spin() { return Spin(*baseGame); }

    Ref<IBaseGameLogicController> baseGame;
    Ref<BaseFreeGameLogicController> freeGame;
    Ptr<RequestResumeGameServiceResponse> resumeReply;
    int paidSpins = 0;

protected:
    void OnComponentReady() override {}
    void OnComponentDestroyed() override {}

private:
    void OnSpinResultReady(const SlotsControllerEvent& event);

    FIELDS(HeadlessScreen, BaseSlotsHomeView)
};

// A machine's real controller, with a `HeadlessScreen` in place of the machine's own screen.
class HeadlessMachine : public BaseCasinoSlotController {
public:
    using BaseCasinoSlotController::BaseCasinoSlotController;

    // Puts a headless machine in place of the real one, until the game restarts.
    static void Install(CasinoGamesEnum game);
    // Installs the headless machine, and enters it from the lobby at its lowest bet.
    static Ref<HeadlessScreen> Enter(CasinoGamesEnum game);
    static Ref<HeadlessScreen> Screen();

protected:
    void ShowScreen(const std::string& assetId, UIReadyDelegate onShown, UIFailureDelegate onFail) override;
};

}
