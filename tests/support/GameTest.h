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

    // Opens the game's scene, as after the splash; nothing has been answered yet.
    void Launch();
    // Launches, and steps until the start-up is over and its loading screen is gone. Throws when that does not happen.
    void Start();
    static bool HasStarted();
    // The same wait, for a game that was launched or has reloaded itself.
    void AwaitStart();
    // Ends the client as the system would, without a chance to save. Its data folder stays, and the backend runs on.
    void Kill();
    void Restart() { Kill(), Start(); }
    // Ends it, too. Later starts must download each bundle that came with the app, as after new content that has changed them all.
    void OutdateApp();

    // The phone sleeps that long with the game open.
    static void PutAwayFor(TimeSpan time);

    // Both change the configuration of client and backend alike, now and for later starts. A row replaces the one of its id:
    // R"({"GemsConversion": [{"Id": "first", "MaxGem": 10}]})".
    void AddRows(std::string_view json);
    void SetSetting(std::string_view key, FormatArgument value);

    // These change the player on both sides, so he stays in sync, and make the bars show it. Taken coins earn no XP.
    void Give(std::string_view itemId, std::int64_t amount);
    void GiveCoins(std::int64_t amount) { Give("Coins", amount); }
    void SetCoins(std::int64_t amount) { GiveCoins(amount - Stats()->RegularCurrency()); }
    void SetLevel(int level);

    static Ref<PlayerStatsStateController> Stats() { return CorvaneEngine::PlayerStats(); }
    // A copy of the backend's record of the player.
    PlayerStatsTO ServerStats();
    // `EXPECT_TRUE(IsInSync())` shows the balances of both sides when they differ.
    testing::AssertionResult IsInSync();
    // Whether the coin counter follows the balance.
    static bool IsCoinCounterLive();
    const std::string& DataFolder() const { return dataFolder; }

protected:
    // Only the first player of this process who needs the bundle downloads it.
    void ShareDownload(const std::string& bundle);

    TestBackend backend;

private:
    void PrepareDevice();
    void TakeServerBalances();

    std::string dataFolder;
    Ptr<std::string> configuration;
};

// The same, started with a new player in the lobby before the test's body. A derived fixture's constructor can change the configuration
// first.
class GameTest : public UnstartedGameTest {
protected:
    void SetUp() override { Start(); }
};

// To let a reply say what the backend never would.
template <class T> T& Forge(const Ptr<const T>& reply) { return const_cast<T&>(*reply); }

}
