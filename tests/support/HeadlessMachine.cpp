#include "tests/support/HeadlessMachine.h"

#include "engine/ui/graphics/Canvas.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "tests/support/EngineTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {

void HeadlessScreen::Populate(Ref<IBaseGameLogicController> base, Ref<BaseFreeGameLogicController> free, Ref<BaseBonusGameLogicController>,
                              const Ptr<RequestResumeGameServiceResponse>& resume) {
    baseGame = base;
    freeGame = free;
    resumeReply = resume;
    GameEngine::AddEventListener(SlotsControllerEvent::OnSpinResultReady, {this, &HeadlessScreen::OnSpinResultReady});
}

void HeadlessScreen::OnSpinResultReady(const SlotsControllerEvent& event) {
    event.SlotsController->ProcessResult();
    ++paidSpins;
}

bool HeadlessScreen::Spin(BaseSlotsLogicController& logic) {
    const int before = paidSpins;
    logic.RequestSpin();
    return EngineTest::StepUntil([&] { return paidSpins > before; }, 120);
}

void HeadlessMachine::Install(CasinoGamesEnum game) {
    const MachineDescription* machine = MachineDescription::Find(game);
    if (!machine) Throw(Format("There is no machine {0}", game));
    GameEngine::GetService<CasinoGamesManager>()->AddGame(Create<HeadlessMachine>(*machine));
}

Ref<HeadlessScreen> HeadlessMachine::Enter(CasinoGamesEnum game) {
    Play("leave");
    Install(game);
    Play(Format("enter {0}", MachineDescription::TitleOf(game)));
    return Screen();
}

Ref<HeadlessScreen> HeadlessMachine::Screen() {
    return Cast<HeadlessScreen>(GameEngine::GetService<CasinoGamesManager>()->CurrentSlotsHomeView());
}

void HeadlessMachine::ShowScreen(const std::string& assetId, UIReadyDelegate onShown, UIFailureDelegate onFail) {
    const Ref<SceneObject> screen = SceneObject::Create(assetId);
    screen->Add<Canvas>();
    screen->Add<HeadlessScreen>();
    GameEngine::UIManager()->ShowUIScreen(assetId, screen, std::move(onShown), std::move(onFail));
}

}
