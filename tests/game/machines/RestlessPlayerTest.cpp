#include "backend/slots/MachinePlanRecords.h"
#include "engine/core/values/Random.h"
#include "engine/ui/controls/Button.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/ReelWindow.h"
#include "tests/game/features/tournaments/WidgetCheck.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"
#include "tests/support/Weather.h"

namespace Com::Velquor::Corvane {
namespace {

// A random player, who presses whatever he can at a machine, also on a bad connection and a phone that dies. The game must not log an
// error, hang, or lose any of his coins.
class RestlessPlayerTest : public MachineFixture, public testing::WithParamInterface<std::string> {
protected:
    void StartMiniTournaments() {
        backend.Command("mini on");
        backend.Command("mini ends 470");
        Stats()->RequestFetchStateIfInLobby(), StepSeconds(0.5);
    }

    void ExpectRoomForTheWidget() {
        const bool isUpright = Machine()->ActiveSlotsConfigVO()->IsVertical;
        if (isUpright) WidgetCheck::AddTeamWidget(*Machine()), Step(4);
        ASSERT_TRUE(WidgetCheck::Widget());
        EXPECT_EQ(WidgetCheck::CoveredReelsAndButtons(), "") << "under the mini tournament's widget";
        if (isUpright) WidgetCheck::Widget()->Destroy();
    }

    template <class MayPress> void Fidget(MayPress mayPress) {
        if (whim.Chance(0.01)) weather.Pause(TimeSpan::FromSeconds(whim.Pick(List<int>{1, 20, 900})));
        if (whim.Chance(0.03)) FlickTurbo();
        if (const std::string way = whim.Pick(List<std::string>{"homeButton", "storeButton"}); mayPress(way) && whim.Chance(0.1))
            PressLocked(way);
        if (!Machine()) return;
        if (Session().asked.IsEmpty()) AskForAnyOutcome();

        List<Ref<Selectable>> controls = UsableControls();
        whim.Shuffle(controls);
        const int hand = whim.Index(10);
        // While auto-spins are left, he seldom presses the spin button, as that ends them. They are to last until one wins a feature.
        if (hand < (betsAhead > 1 ? 1 : 4)) controls.Insert(0, Machine()->SpinButton());
        if (hand == 9 && CanTap("spinButton")) Touch(Machine()->SpinButton()->OwnerSceneObject(), [] { Play("hold spinButton 1s"); });
        else if (CanTap("infiniteSpinsButton")) TouchShown("infiniteSpinsButton");
        else controls.Any([&](const Ref<Selectable>& control) { return mayPress(control->OwnerSceneObject().Name()) && Press(*control); });
        weather.Rest(whim.Index(whim.Chance(0.2) ? 90 : 8));
        if (!HasFailure() && Machine()) {
            // The mini tournament's widget must not cover the reels. Its rim may, as reels that shake can touch it.
            constexpr float AllButItsRim = 0.8f;
            EXPECT_EQ(WidgetCheck::Covered<ReelWindow>(AllButItsRim), "") << "a feature's reels, under the mini tournament's widget";
        }
    }

    // Closes what he opened and lets the machine finish.
    void CalmDown() {
        weather.SetFair(true);
        PlayUntil([&] {
            for (const char* closes : {"MainStoreView/closeButton", "PiggyBankView/closeButton", "MiniTournamentInfoView/continueButton"})
                if (CanTap(closes)) Tap(closes);
            if (CanTap("settingsView/closeButton")) Tap("settingsView/closeButton"); // the settings cover the button that ends auto spins
            if (Machine()->IsAutoSpin() && Machine()->IsSpinning()) TryTap(*Machine()->SpinButton());
            return Machine()->IsAtRest() && !IsFeatureOpen();
        });
        // The buttons that close windows. They are tried again and again, as one window may hide another, and bingo's only closes after the
        // celebration of a prize.
        const List<const char*> closers{"BingoFUEPopupView/continueButton",
                                        "BingoCelebrationView/closeButton",
                                        "BingoView/closeButton",
                                        "MainStoreView/closeButton",
                                        "PiggyBankView/closeButton",
                                        "LowCoinsPopup/closeButton",
                                        "hyperBonusPopupView/closeButton",
                                        "backButton"};
        for (int look = 0, quietLooks = 0; look < 20 && quietLooks < 3; ++look) {
            StepSeconds(2);
            quietLooks = closers.Any([&](const char* closes) { return CanTap(closes) && (Tap(closes), true); }) ? 0 : quietLooks + 1;
        }
        Machine()->ToggleAutoSpinSelector(false);
        StepSeconds(6);
        EXPECT_EQ(Machine()->WaitsFor(), "");
        EXPECT_TRUE(IsInSync());
    }

    void TearDown() override {
        weather.JudgeErrors(*this);
        if (HasFailure()) weather.TellStory();
        MachineFixture::TearDown();
    }

    void Die() {
        weather.Note("is killed");
        weather.SetFair(true);
        Kill();
        Start();
        weather.SetFair(false);
    }

    // A fixed seed for each length of title, so that the machines don't all have the same.
    const std::uint64_t seed = Weather::Seed(GetParam().size());
    Weather weather{backend, seed};
    Random whim{seed};

    // Whether a button of this name leads to the lobby. Those that begin with "LobbyBar" are in the popup for a player with few coins. They
    // lead to the lobby, too, as more coins wait for him there.
    static bool LeadsToLobby(const std::string& name) {
        return name == "homeButton" || name == "lobbyButton" || name.starts_with("LobbyBar");
    }

private:
    bool Press(const Selectable& control) {
        const std::string path = control.OwnerSceneObject().Path(); // a tap may destroy it
        const bool leadsToLobby = LeadsToLobby(control.OwnerSceneObject().Name());
        const bool buys =
            path.find("StoreTile") != path.npos || (path.find("PiggyBankView") != path.npos && path.ends_with("collectButton"));
        if (buys || !control.CanBeUsed() || !ScriptPlayer::CanTap(control.OwnerSceneObject()))
            return false; // he buys no coins, as the test itself sets how many he has
        weather.Note(path);
        Touch(control.OwnerSceneObject(), [&] { weather.Tap(control.OwnerSceneObject()); });
        if (leadsToLobby) StepSeconds(10);
        return true;
    }

    void FlickTurbo() {
        for (int taps = whim.Range(2, 5); taps > 0 && CanTap("turboButton"); --taps) {
            weather.Note("turboButton");
            weather.Tap(*ScriptPlayer::FindShown("turboButton"));
            weather.Rest(whim.Index(10));
        }
    }

    // Counts the spins that this tap may cost: one for SPIN, as many as an auto-spin button says, and none for STOP. If a feature has
    // borrowed the button, a tap changes nothing: the auto spins go on afterwards. If he pays for any other spin, `CountBet` fails the
    // test.
    template <class Press> void Touch(const SceneObject& object, Press press) {
        const GameEventListener count{this, &RestlessPlayerTest::CountBet};
        // The listener is added for each tap, as a restart of the game removes it. If it is still there, it must not be added twice.
        GameEngine::RemoveEventListener(SlotsControllerEvent::OnBetDeducted, count);
        GameEngine::AddEventListener(SlotsControllerEvent::OnBetDeducted, count);
        const Ref<BaseSlotsMachineView> machine = Machine();
        if (const auto choice = object.GetInParent<AutoSpinSelectorButton>()) {
            betsAhead = choice->NumberOfSpins();
        } else if (machine && &object == &machine->SpinButton()->OwnerSceneObject()) {
            const SpinPress meaning = machine->Meaning();
            if (meaning == SpinPress::EndSpins || meaning == SpinPress::StopReels) betsAhead = 0;
            else if (meaning != SpinPress::Lent && machine->DoesNextSpinCost()) betsAhead = 1;
        }
        press();
    }
    void TouchShown(const std::string& name) {
        weather.Note(name);
        const SceneObject& object = *ScriptPlayer::FindShown(name);
        Touch(object, [&] { weather.Tap(object); });
    }
    void CountBet() {
        weather.Note("pays for a spin");
        EXPECT_GE(--betsAhead, 0) << "He has asked for no further spin.";
    }
    int betsAhead = 0;

    // Taps a disabled button. If it becomes enabled just before the tap, the tap counts and may lead to the lobby.
    void PressLocked(const std::string& way) {
        if (!CanTap(way) || IsOn(way)) return;
        weather.Note("locked:");
        TouchShown(way);
        if (GameEngine::GetService<CorvaneGameModulesManger>()->IsLoading()) StepSeconds(10);
    }

    void AskForAnyOutcome() {
        // Leaves out outcomes whose first spin prepares the next one: that only works if he keeps his bet.
        const auto outcomes = Plan().outcomes.Where([](const Server::Outcome& outcome) {
            return outcome.in.empty() && outcome.sideBet == 0 && !outcome.name.starts_with("buy") &&
                   (outcome.steps.Count() == 1 || outcome.steps[0].state.IsNull());
        });
        const std::string name = whim.Pick(outcomes).name;
        weather.Note("next " + name);
        Ask(name);
    }
};

TEST_P(RestlessPlayerTest, WhoRunsOutOfCoinsLosesNoneAndFindsNoButtonDead) {
    const auto paths = [] { return UsableControls().Select([](const Ref<Selectable>& each) { return each->OwnerSceneObject().Path(); }); };
    Enter(GetParam());
    const List<std::string> atRest = paths();
    const int sideBetAtRest = Machine()->ActiveController()->AdditionalBetIndex();
    SetLevel(1);
    for (int press = 0; press < 300; ++press) {
        if (press % 20 == 0 && Machine()->IsAtRest()) SetCoins(whim.Chance(0.5) ? 60'000 : 1500);
        Fidget([](const std::string& name) { return !LeadsToLobby(name) && name != "settingsButton"; });
    }
    CalmDown();
    // The coins of his new levels are counted up one level after the other.
    const auto shownCoins = [] { return Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    EXPECT_TRUE(StepUntil([&] { return shownCoins() == Stats()->RegularCurrency(); })) << "The counter shows " << shownCoins();
    while (Machine()->ActiveController()->PendingPlayerBetMultiplier() > Plan().multipliers.First()) ChangeBet(-1);
    if (Machine()->ActiveController()->AdditionalBetIndex() != sideBetAtRest) SetSideBet(sideBetAtRest);
    Step(), WaitIdle(); // a machine may show the new bet before it enables its buttons again
    for (const std::string& path : atRest) EXPECT_TRUE(paths().Contains(path)) << path << " is dead";
    EXPECT_GT(replies.Count(), 0);
}

TEST_P(RestlessPlayerTest, WhoComesAndGoesStaysInSync) {
    StartMiniTournaments();
    Enter(GetParam());
    ExpectRoomForTheWidget();
    for (int press = 0; press < 120; ++press) {
        Fidget([&](const std::string& name) { return name != "homeButton" || whim.Chance(0.4); });
        if (whim.Chance(0.02)) Die();
        if (!Machine()) Play("wait lobby \n wait idle \n " + (Session().round ? "resume" : "enter " + GetParam() + "\n wait machine"));
    }
    CalmDown();
    EXPECT_GT(replies.Count(), 0);
}

std::vector<std::string> AllTitles() {
    std::vector<std::string> titles;
    for (const MachineDescription& machine : MachineDescription::All()) titles.emplace_back(MachineDescription::TitleOf(machine.game));
    return titles;
}

INSTANTIATE_TEST_SUITE_P(, RestlessPlayerTest, testing::ValuesIn(AllTitles()), [](const auto& test) { return test.param; });

}
}
