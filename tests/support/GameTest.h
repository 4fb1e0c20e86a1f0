#pragma once
#include "engine/core/values/DateTime.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "tests/support/EngineTest.h"
#include "tests/support/Play.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor::Corvane {

// The real game on the cooked content, against the development backend inside the process. Nothing runs until `Start` or `Launch`.
class UnstartedGameTest : public EngineTest {
public:
    UnstartedGameTest();

    // Opens the game's scene, as after the splash. The backend has answered nothing yet.
    void Launch();
    // Launches, and steps until the start-up is over and its loading screen is gone. Throws if that doesn't happen.
    void Start();
    static bool HasStarted();
    // Waits as `Start` does, for a game that was launched or has reloaded itself.
    void AwaitStart();
    // Ends the client as the system would, without a chance to save. Its data folder stays, and the backend runs on.
    void Kill();
    void Restart() { Kill(), Start(); }
    // Kills the client. Later starts must download even the bundles that came with the app, as if new content had changed them all.
    void OutdateApp();

    // The phone sleeps for this long with the game open.
    static void PutAwayFor(TimeSpan time);

    // `AddRows` and `SetSetting` change the configuration of client and backend alike, now and for later starts.
    // A row replaces the one with its id: R"({"GemsConversion": [{"Id": "first", "MaxGem": 10}]})".
    void AddRows(std::string_view json);
    void SetSetting(std::string_view key, FormatArgument value);

    // These functions change the player on the client and in the backend alike, and refresh the numbers on screen. Taking coins away
    // doesn't count as spending them, which would earn XP.
    void Give(std::string_view itemId, std::int64_t amount);
    void GiveCoins(std::int64_t amount) { Give("Coins", amount); }
    void SetCoins(std::int64_t amount) { GiveCoins(amount - Stats()->RegularCurrency()); }
    void SetLevel(int level);

    static Ref<PlayerStatsStateController> Stats() { return CorvaneEngine::PlayerStats(); }
    // A copy of the backend's record of the player.
    PlayerStatsTO ServerStats();
    // Whether client and backend agree on the player's balances. If they don't, `EXPECT_TRUE(IsInSync())` prints both.
    testing::AssertionResult IsInSync();
    // Whether the coin counter on screen follows the player's balance.
    static bool IsCoinCounterLive();
    const std::string& DataFolder() const { return dataFolder; }

protected:
    // Lets all tests of this process share one download of the bundle.
    void ShareDownload(const std::string& bundle);

    TestBackend backend;

private:
    void PrepareDevice();
    void TakeServerBalances();

    std::string dataFolder;
    Ptr<std::string> configuration;
};

// The real game, already started with a new player in the lobby when the test's body begins. A derived fixture's constructor can change the
// configuration first.
class GameTest : public UnstartedGameTest {
protected:
    void SetUp() override { Start(); }
};

// Makes a reply writable, so that a test can put something into it that the backend never sends.
template <class T> T& Forge(const Ptr<const T>& reply) { return const_cast<T&>(*reply); }

}
