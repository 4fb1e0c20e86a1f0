#pragma once
#include "backend/slots/Machine.h"
#include "backend/slots/SlotSession.h"
#include "engine/core/values/Random.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor {
class Selectable;
}

namespace Com::Velquor::Corvane {

// A player at a machine of the real game:
//
//     Enter("SavannaHunt");
//     PlayOutcome("freeGames");
//     EXPECT_TRUE(IsInSync());
//
// What cannot be done, or does not end, throws and so fails the test.
class MachineFixture : public GameTest {
public:
    // A spin or a purchase, as the backend answered it.
    struct Reply {
        std::int64_t cost = 0, won = 0;
        JsonValue record;
        // The first of the reels that turned for it; empty for a purchase.
        Ref<IReelView> reel;
    };
    static constexpr std::int64_t StartCoins = 100'000'000;
    static constexpr double Patience = 600;

    MachineFixture();
    ~MachineFixture() override;

    // Enters at the lowest bet, with StartCoins and far from the next level.
    void Enter(const std::string& title);
    // Kills the client, starts it and goes back to the interrupted game.
    void RestartAndResume();
    static Ref<BaseSlotsMachineView> Machine();
    // What its screen has at this path, shown or not.
    static Ref<SceneObject> Child(std::string_view path);
    static bool IsHeard(std::string_view soundId);
    const Server::MachinePlan& Plan() const { return *plan; }

    // The next spins bring these: "lose lose freeGames".
    void Ask(std::string_view outcomes) { backend.Command(Format("next {0}", outcomes)); }
    // Taps the spin button, and returns while the reels turn.
    void Spin();
    void EnterAndSpin(const std::string& title, std::string_view outcomes) { Enter(title), Ask(outcomes), Spin(); }
    // Buys through the popup.
    void Buy(int option);
    // Starts them through the selector.
    void StartAutoSpins(int count);
    // Presses the betting view's buttons, one level up (1) or down (-1).
    void ChangeBet(int direction);
    void SetSideBet(int level);
    // Raises the level as the client hears of it.
    static void ReachLevel(int level);
    // It is on for a new player.
    void SetTurbo(bool isOn);

    // A robot presses whatever a feature offers, and starts the respins that wait for a tap, until the condition holds.
    void PlayUntil(const std::function<bool()>& holds);
    // Plays until a show of its own holds the machine; with a number, that of this reply.
    void PlayUntilHeld(int reply = 0);
    // Waits until the machine rests and the backend has nothing open.
    void WaitIdle();
    // Asks for them and spins until all their steps have been played.
    void PlayOutcome(std::string_view outcomes);

    // The backend's own, to look at.
    const Server::SlotSession& Session();
    int PaidSpins() const;
    // Whether what was asked for still needs a spin.
    bool HasStepsLeft();
    // The symbols on screen, with or without the covers on them, written like a record's SlotFace.
    static std::string ShownFace(bool withCovers = true);

protected:
    Server::SlotSession& LiveSession();
    // Restarts the draws of the game, of the backend and of the robot, so that none hangs on what has been played before.
    void StartDrawsAnew() { Random::SeedAll(1), LiveSession().seed = 1, robot = Random(1); }
    // One move of the robot.
    void PressSomething();
    static bool TryTap(const Selectable& control);
    static List<Ref<Selectable>> UsableControls();
    bool IsFeatureOpen();

    List<Reply> replies;
    // The most that the win meter has shown while the robot played.
    std::int64_t highestWinShown = 0;

private:
    friend struct ReplyRecorder;

    const Server::MachinePlan* plan = nullptr;
    // The paths of the controls of the resting machine, which the robot leaves alone.
    List<std::string> furniture;
    Random robot{1};
};

}
