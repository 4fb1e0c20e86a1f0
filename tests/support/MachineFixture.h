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
// An action that isn't possible or doesn't end throws, and so fails the test.
class MachineFixture : public GameTest {
public:
    // A spin or a purchase, as the backend answered it.
    struct Reply {
        std::int64_t cost = 0, won = 0;
        JsonValue record;
        // The first reel of the grid that spun; empty for a purchase.
        Ref<BaseReelView> reel;
    };
    static constexpr std::int64_t StartCoins = 100'000'000;
    static constexpr double Patience = 600;

    MachineFixture();
    ~MachineFixture() override;

    // Enters at the lowest bet, with StartCoins and far from the next level.
    void Enter(const std::string& title);
    void RestartAndResume();
    static Ref<BaseSlotsMachineView> Machine();
    // The object at this path of the machine's screen, shown or hidden.
    static Ref<SceneObject> Child(std::string_view path);
    static bool IsHeard(std::string_view soundId);
    const Server::MachinePlan& Plan() const { return *plan; }

    // Sets the outcomes of the next spins: "lose lose freeGames".
    void Ask(std::string_view outcomes) { backend.Command(Format("next {0}", outcomes)); }
    // Taps the spin button, and returns while the reels turn.
    void Spin();
    void EnterAndSpin(const std::string& title, std::string_view outcomes) { Enter(title), Ask(outcomes), Spin(); }
    // Buys this option of the popup that sells features.
    void Buy(int option);
    // Starts auto-spins with the selector that the spin button opens.
    void StartAutoSpins(int count);
    // Presses the betting view's buttons, one level up (1) or down (-1).
    void ChangeBet(int direction);
    void SetSideBet(int level);
    // Sends the client's event for a new level. The player's level itself doesn't change.
    static void ReachLevel(int level);
    // Turns turbo mode on or off. It is on for a new player.
    void SetTurbo(bool isOn);

    // A robot presses whatever a feature offers, and starts the respins that wait for a tap, until the condition holds.
    void PlayUntil(const std::function<bool()>& holds);
    // Plays until an animation keeps the machine from going on (`IsHeld`). If `reply` is given, for example 2, this must be an animation
    // between the second reply and the third.
    void PlayUntilHeld(int reply = 0);
    // Plays until the machine is at rest and no feature is open.
    void WaitIdle();
    // Asks for these outcomes, and spins until all their steps have been played.
    void PlayOutcome(std::string_view outcomes);

    // The backend's session of the player, to read only.
    const Server::SlotSession& Session();
    int PaidSpins() const;
    // Whether the outcomes that were asked for need another spin.
    bool HasStepsLeft();
    // The symbols on screen, with or without the covers on them, written like a record's SlotFace.
    static std::string ShownFace(bool withCovers = true);

protected:
    Server::SlotSession& LiveSession();
    // Restarts the random numbers of the game, of the backend and of the robot, so that they don't depend on what was played before.
    void StartDrawsAnew() { Random::SeedAll(1), LiveSession().seed = 1, robot = Random(1); }
    void PressSomething();
    static bool TryTap(const Selectable& control);
    static List<Ref<Selectable>> UsableControls();
    bool IsFeatureOpen();

    List<Reply> replies;
    // The highest win that the win meter has shown during `PlayUntil`.
    std::int64_t highestWinShown = 0;

private:
    friend struct ReplyRecorder;

    const Server::MachinePlan* plan = nullptr;
    // The paths of the controls that can be used when the machine is at rest. The robot leaves them alone, and presses only what a feature
    // adds.
    List<std::string> furniture;
    Random robot{1};
};

}
