#include "tests/support/MachineFixture.h"

#include "backend/slots/BattleReferee.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/assets/CookedContent.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "engine/core/text/Text.h"
#include "engine/ui/controls/AwakeControls.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/economy/PlayerLevelVO.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

namespace {

// The level of the test's player. The next one is millions of XP away, so no level-up interrupts a test.
constexpr int HighLevel = 150;
constexpr int FramesBetweenPresses = 8;

MachineFixture* current = nullptr;

void TapWhenPossible(const Ref<Button>& button, std::string_view what) {
    ScriptPlayer player;
    player.WaitUntil([&] { return button->CanBeUsed() && ScriptPlayer::CanTap(button->OwnerSceneObject()); }, what, 10);
    player.Tap(button->OwnerSceneObject());
}

Ref<Button> ButtonAt(std::string_view path) {
    const Ref<SceneObject> object = ScriptPlayer::FindShown(path);
    if (!object) throw ScriptFailure(Format("there is no {0}", path));
    return object->GetInChildren<Button>();
}

// The sibling indexes from the root down to the object. Sorted by them, objects are in the order in which a search of the scene finds them.
std::vector<int> SearchPath(const SceneObject& object) {
    const Ref<SceneObject> parent = object.Parent();
    std::vector<int> path = parent ? SearchPath(*parent) : std::vector<int>();
    path.push_back(object.SiblingIndex());
    return path;
}

}

struct ReplyRecorder {
    static void Hear(Server::Call&, const Server::Spin& spin, JsonValue&) {
        if (!current) return;
        const auto machine = spin.kind == Server::Spin::Kind::Purchase ? nullptr : MachineFixture::Machine();
        current->replies.Add({spin.cost, spin.record.AllWinnings(), spin.ToJsonValue(), machine ? machine->Reels().At(0) : nullptr});
    }
    static void HearOffer(Server::Call&, const Server::Round& round, std::int64_t coins) {
        JsonValue record = round.lastRecord;
        record.Set("DeductedBet", 0);
        record.Set("FeatureRewardAmount", coins);
        record.Set("AccumulatedWinnings", record["AccumulatedWinnings"].AsInt64() + coins);
        if (current) current->replies.Add({0, coins, record, {}});
    }
};
static const Server::SpinHook recorder({.answer = ReplyRecorder::Hear, .offerTaken = ReplyRecorder::HearOffer});

MachineFixture::MachineFixture() { current = this; }
MachineFixture::~MachineFixture() { current = nullptr; }

void MachineFixture::Enter(const std::string& title) {
    plan = &Server::Machine::OfTitle(CookedContent::Folder(), title).plan;
    ShareDownload(title);
    SetLevel(HighLevel);
    SetCoins(StartCoins);
    Play("enter " + title + "\n wait idle");
    furniture = UsableControls().Select([](const Ref<Selectable>& control) { return control->OwnerSceneObject().Path(); });
    LiveSession().seed = 1;
    backend.Core().Store().Commit();
}

void MachineFixture::RestartAndResume() {
    Restart();
    if (GameEngine::GetService<CorvaneGameModulesManger>()->IsInLobby()) Play("resume");
}

Ref<BaseSlotsMachineView> MachineFixture::Machine() {
    static Ref<BaseSlotsMachineView> last;
    if (!last || !last->OwnerSceneObject().IsActiveInHierarchy()) last = Scene::Root().GetInChildren<BaseSlotsMachineView>();
    return last;
}

Ref<SceneObject> MachineFixture::Child(std::string_view path) { return Machine()->OwnerSceneObject().Find(path); }

// Compares only the end of the sound's id, so "wildSound" also finds a machine's own recording, "MoonLamp_wildSound".
bool MachineFixture::IsHeard(std::string_view soundId) {
    return Scene::Root().GetAllInChildren<AudioSource>().Any(
        [&](const auto& source) { return source->IsPlaying() && source->GetSound()->Id().ends_with(soundId); });
}

int MachineFixture::PaidSpins() const {
    return replies.Count([](const Reply& reply) { return reply.cost > 0; });
}

// What the player does

void MachineFixture::Spin() {
    EXPECT_TRUE(StepUntil([] { return !Machine()->StillMeansStop(); }));
    TapWhenPossible(Machine()->SpinButton(), "the spin button");
    if (Machine()->IsAtRest()) throw ScriptFailure("the spin button started no spin");
}

void MachineFixture::Buy(int option) {
    TapWhenPossible(Machine()->HyperBonusButton(), "the button that offers the feature");
    const SceneObject& popup = Machine()->HyperBonusPopupView()->OwnerSceneObject();
    StepSeconds(0.5);
    TapWhenPossible(popup.GetAllInChildren<BaseHyperBonusButtonView>()[option]->OwnerSceneObject().GetInChildren<Button>(), "the option");
    TapWhenPossible(ButtonAt(popup.Name() + "/confirmButton"), "the button that confirms");
}

void MachineFixture::StartAutoSpins(int count) {
    ScriptPlayer().Hold(Machine()->SpinButton()->OwnerSceneObject().Name(), 1);
    const auto choice = Machine()->AutoSpinSelector()->OwnerSceneObject().GetInChildren<AutoSpinSelectorButton>();
    const int offered = choice->NumberOfSpins();
    choice->SetNumberOfSpins(count);
    TapWhenPossible(choice->OwnerSceneObject().GetInChildren<Button>(), "the auto-spin selector");
    choice->SetNumberOfSpins(offered);
}

void MachineFixture::ChangeBet(int direction) {
    TapWhenPossible(ButtonAt(direction > 0 ? "betUpButton" : "betDownButton"), "the bet button");
}

void MachineFixture::SetTurbo(bool isOn) {
    if (Machine()->IsInTurboMode() != isOn) TapWhenPossible(ButtonAt("turboButton"), "the turbo button");
}

// Each machine has its own selector for side bets. All selectors send this event.
void MachineFixture::SetSideBet(int level) {
    GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnAdditionalBetIndexChanged, level);
}

void MachineFixture::ReachLevel(int level) {
    const auto reached = Create<PlayerLevelVO>();
    reached->PlayerLevel = level;
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnLevelUp, 1, reached);
}

// The robot, which presses whatever a feature offers

List<Ref<Selectable>> MachineFixture::UsableControls() {
    return Scene::Root().GetAllInChildren<Selectable>().Where([](const Ref<Selectable>& control) { return control->CanBeUsed(); });
}

bool MachineFixture::TryTap(const Selectable& control) {
    if (!control.CanBeUsed() || !ScriptPlayer::CanTap(control.OwnerSceneObject())) return false;
    Tap(control.OwnerSceneObject());
    return true;
}

void MachineFixture::PressSomething() {
    const Ref<BaseSlotsMachineView> machine = Machine();
    List<Ref<Selectable>> offered = AwakeControls().Where([&](const Ref<Selectable>& control) {
        const SceneObject& object = control->OwnerSceneObject();
        return control->CanBeUsed() && !object.GetInParent<BottomBarView>() && !object.GetInParent<SlotsTopBarHostcomponent>() &&
               !furniture.Contains(object.Path());
    });
    // The robot presses controls at random, but must make the same choice whenever the same controls are offered. So they are sorted first,
    // as `AwakeControls` lists them in the order in which they became active.
    std::ranges::stable_sort(offered, {}, [](const Ref<Selectable>& control) { return SearchPath(control->OwnerSceneObject()); });
    robot.Shuffle(offered);
    if (machine->Meaning() == SpinPress::Next || (machine->IsAtRest() && IsFeatureOpen())) offered.Add(machine->SpinButton());
    for (const Ref<Selectable>& control : offered)
        if (TryTap(*control)) return;
}

void MachineFixture::PlayUntilHeld(int reply) {
    PlayUntil([&] { return (reply == 0 || replies.Count() == reply) && Machine()->IsHeld(); });
}

void MachineFixture::PlayUntil(const std::function<bool()>& holds) {
    const Ref<BaseSlotsMachineView> machine = Machine();
    for (int frame = 1; !holds(); ++frame) {
        if (frame > Patience * Clock::FramesPerSecond || machine->ActiveController()->IsFatalGameError())
            throw ScriptFailure(Format("After {0} replies the machine waits for \"{1}\".\n{2}", replies.Count(), machine->WaitsFor(),
                                       Text::Join(FrameLoop::Report(), "\n")));
        if (frame % FramesBetweenPresses == 0) PressSomething();
        else Step();
        highestWinShown = std::max(highestWinShown, machine->ResultsRenderer()->WinMeter().Shown());
    }
}

void MachineFixture::WaitIdle() {
    PlayUntil([&, machine = Machine()] { return machine->IsAtRest() && !machine->IsModalPopupDisplayed() && !IsFeatureOpen(); });
    Step(); // the selectors of side bets can be used a frame later
}

void MachineFixture::PlayOutcome(std::string_view outcomes) {
    Ask(outcomes);
    do {
        Spin();
        WaitIdle();
    } while (HasStepsLeft());
}

// The state of the backend and of the screen

Server::SlotSession& MachineFixture::LiveSession() {
    Server::Call call(backend.Core(), backend.Core().Store().Find(Stats()->PlayerId()));
    return *Server::LatestSession(call);
}
const Server::SlotSession& MachineFixture::Session() {
    if (Machine() && Machine()->IsInCompetitiveGame()) return LiveSession();
    return backend.Core().Store().Find(Stats()->PlayerId())->Peek<Server::SlotSession>();
}

// When the player has chosen a feature, the backend begins its `round` only with the feature's first spin. Until then, only the client
// knows that the feature is open.
bool MachineFixture::IsFeatureOpen() { return Session().round || Machine()->ActiveController()->IsFreeOfCharge(); }

bool MachineFixture::HasStepsLeft() {
    const Server::SlotSession& session = Session();
    const Server::Machine& machine = Server::Machine::OfTitle(CookedContent::Folder(), plan->title);
    // Steps with a `hold` are respins. They don't count, as the next spin skips those that were not played.
    const auto hasSpinsLeft = [&](const Server::Script& script) {
        const List<Server::Step>& steps = machine.OutcomeNamed(script.outcome).steps;
        return std::any_of(steps.begin() + script.step, steps.end(), [](const Server::Step& step) { return step.hold.IsNull(); });
    };
    if (session.round || session.scripts.Any(hasSpinsLeft)) return true;
    if (session.asked.IsEmpty()) return false;
    const Server::Outcome& next = machine.OutcomeNamed(session.asked.First());
    if (!next.in.empty()) throw ScriptFailure(Format("\"{0}\" comes only in the mode {1}", next.name, next.in));
    return true;
}

std::string MachineFixture::ShownFace(bool withCovers) {
    List<std::string> reels;
    for (const Ref<BaseReelView>& reel : Machine()->Reels()) {
        List<std::string> ids;
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) {
            const Ref<BaseReelSymbolComponent> cover = withCovers ? reel->Covers().At(row) : nullptr;
            ids.Add((cover ? cover : reel->CurrentDisplayedSymbolsList()[row + reel->BufferSize() / 2])->SymbolId());
        }
        reels.Add(Text::Join(ids, "~"));
    }
    return Text::Join(reels, "&");
}

}
