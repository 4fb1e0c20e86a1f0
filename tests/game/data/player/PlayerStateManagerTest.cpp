#include "game/data/player/PlayerStateManager.h"
#include "backend/players/Account.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Device.h"
#include "game/data/AssetsManifest.h"
#include "game/data/player/PlayerServices.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct PlayerStateManagerTest : UnstartedGameTest {
    static Ref<PlayerStateManager> State() { return GameEngine::GetService<PlayerStateManager>(); }
    static std::string File() { return AssetsManifest::PersistentPlayerStateFilePath(); }

    // Client and backend each count the bet and the win for themselves, as in a spin.
    void Bet(std::int64_t coins, std::int64_t win = 0, bool earnsFragments = true) {
        Stats()->AppendRegularCurrency(-coins);
        Stats()->CoinsSpendingToLoyaltyFragments(coins, earnsFragments);
        Stats()->AppendRegularCurrency(win);

        Server::Call call(backend.Core(), backend.Core().Store().Find(Stats()->PlayerId()));
        Server::Account(call).Bet(coins, earnsFragments);
        Server::Account(call).Win(win);
        backend.Core().Store().Commit();
    }

    // Whether the backend agrees with the client's balances; empty if it has not answered.
    std::optional<bool> Validate(bool syncStats = true) {
        answer.reset();
        State()->ValidateStateWithServer({this, [this](bool isInSync) { answer = isInSync; }}, CasinoGamesEnum::None, syncStats);
        Step(10);
        return answer;
    }

    void Damage(const std::string& file) {
        std::string bytes = *Files::Read(file);
        bytes[bytes.size() / 2] ^= 1;
        Files::Write(file, bytes);
    }

    std::optional<bool> answer;
};

TEST_F(PlayerStateManagerTest, ANewPlayerKeepsHisBalancesThroughFiveHundredBetsAndAKill) {
    Start();
    EXPECT_EQ(Stats()->RegularCurrency(), 1'000'000);
    EXPECT_TRUE(Stats()->IsFirstLogin());

    Random dice(7);
    for (int i = 0; i < 500; ++i) {
        const std::int64_t bet = dice.RangeLong(1'000, 90'000);
        Bet(bet, dice.Chance(0.3) ? bet * dice.Range(1, 6) : 0, dice.Chance(0.8));
        if (i % 50 == 0) StepSeconds(1);
    }
    EXPECT_EQ(Validate(), true);
    const PlayerStatsTO before = *Stats()->PlayerStatsTO();
    EXPECT_GT(before.Level, 20);
    EXPECT_GT(before.LifeTimePremiumCurrency, 25);

    Kill();
    backend.Kill();
    backend.Start();
    Start();
    EXPECT_TRUE(Stats()->PlayerStatsTO()->IsEqualTO(before));
    EXPECT_FALSE(Stats()->IsFirstLogin());
    EXPECT_EQ(Validate(), true);
    EXPECT_EQ(backend.CountRequests("requestCreateNewPlayer"), 1);
}

TEST_F(PlayerStateManagerTest, AKillOrPauseAtAnyMomentOfTheCreationEndsWithOneAccount) {
    for (int frames = 1; frames <= 7; ++frames) {
        SCOPED_TRACE(frames);
        Kill();
        Files::Delete(File());
        Files::Delete(File() + ".bak");
        const std::string earlier = backend.Core().LatestPlayerId();

        Launch();
        Step(frames);
        const std::string made = backend.Core().LatestPlayerId();
        Restart();
        if (made != earlier) {
            EXPECT_EQ(Stats()->PlayerId(), made);
        }
        EXPECT_NE(Stats()->PlayerId(), earlier);
        Validate(); // makes the client fetch its player, as the backend gives the device no other one before that
    }
}

TEST_F(PlayerStateManagerTest, APauseBeforeThePlayerExistsDoesNotEndTheSaving) {
    Launch();
    backend.Command("delay 1000");
    ASSERT_TRUE(StepUntil([&] { return backend.CountRequests("requestCreateNewPlayer") > 0; }));
    ASSERT_TRUE(Stats()->IsNewPlayer());
    Device::SetPaused(true);
    Step();
    Device::SetPaused(false);
    AwaitStart();

    const std::string id = Stats()->PlayerId();
    Kill();
    EXPECT_EQ(PlayerStateManager::TryToGetPlayerIdFromAvailableSources(), id);
}

TEST_F(PlayerStateManagerTest, TheFileIsSealedAndAChangedOneIsReplacedByAFullSync) {
    Start();
    const std::string id = Stats()->PlayerId(), secret = std::to_string(Stats()->PlayerSecret());
    Bet(5'000, 20'000);
    State()->CommitState(true);
    const std::int64_t coins = Stats()->RegularCurrency();
    EXPECT_FALSE(Text::Contains(*Files::Read(File()), secret));

    Kill();
    Damage(File());
    Start();
    EXPECT_EQ(backend.CountRequests("fetchPlayerState"), 1);
    EXPECT_EQ(Stats()->PlayerId(), id);
    EXPECT_EQ(Stats()->RegularCurrency(), coins);
    EXPECT_FALSE(State()->IsStateSyncWithServerRequired());
    EXPECT_FALSE(WasLogged(secret));

    Kill();
    Damage(File());
    Damage(File() + ".bak");
    Launch();
    StepSeconds(1);
    ExpectError("[GameInitModule]");
    EXPECT_EQ(backend.CountRequests("requestCreateNewPlayer"), 1) << "an account that can't be read must not be replaced unasked";
}

TEST_F(PlayerStateManagerTest, ThePlayerOutlivesAMissingFileAndADamagedKey) {
    Start();
    const std::string id = Stats()->PlayerId();
    Bet(5'000, 20'000);
    State()->CommitState(true);
    const std::int64_t coins = Stats()->RegularCurrency();

    Kill();
    Files::Delete(File());
    Damage(Device::DataFolder() + "/keys/player_state.key");
    Start();
    EXPECT_EQ(Stats()->PlayerId(), id);
    EXPECT_EQ(Stats()->RegularCurrency(), coins);
    EXPECT_EQ(backend.CountRequests("requestCreateNewPlayer"), 1);
}

TEST_F(PlayerStateManagerTest, APlainFileOfAnEarlierVersionIsReadAndThenSealed) {
    backend.AddPlayer("veteran", 77);
    Files::Write(File(), R"({"PlayerStats": [{"PlayerId": "veteran", "PlayerSecret": 77, "Level": 1, "RegularCurrency": 1000001}]})");
    Start();
    EXPECT_EQ(Stats()->PlayerId(), "veteran");
    EXPECT_EQ(Stats()->RegularCurrency(), 1'000'000);
    State()->CommitState(true);
    EXPECT_FALSE(Text::Contains(*Files::Read(File()), "veteran"));
}

TEST_F(PlayerStateManagerTest, OneCoinTooManyShowsThePopupAndSyncsAtTheNextStart) {
    Start();
    const std::string secret = std::to_string(Stats()->PlayerSecret());
    Stats()->AppendRegularCurrency(1);
    EXPECT_EQ(Validate(false), true);
    EXPECT_EQ(Validate(), false);
    ExpectError("Server and client player stats state are out of sync.");
    ExpectError("Failed to validate player state.");
    StepSeconds(1);
    EXPECT_EQ(TextOf("window/title"), GameEngine::GetLocalizedString("MultipleDeviceDetectedTitle"));
    EXPECT_EQ(Stats()->RegularCurrency(), 1'000'001);
    EXPECT_FALSE(WasLogged(secret));

    backend.ForgetRequests();
    Restart();
    EXPECT_EQ(backend.CountRequests("fetchPlayerState"), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(PlayerStateManagerTest, CoinsThatAreKnownToDifferComeAsHeLeavesAMachine) {
    Start();
    Play("enter SavannaHunt \n wait idle");
    backend.ForgetRequests();
    backend.Command("give Coins 5"); // he wins them on his other device
    Stats()->OnCoinsDiffer();
    Play("leave \n wait lobby");
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(Stats()->RegularCurrency(), 1'000'005);
    StepSeconds(2);
    EXPECT_EQ(backend.CountRequests("fetchPlayer/"), 0);
}

TEST_F(PlayerStateManagerTest, WithoutThePopupAMismatchReloadsAtOnce) {
    SetSetting("AllowSlotsStateOosPopup", "false");
    Start();
    Stats()->AppendPremiumCurrency(1);
    EXPECT_EQ(Validate(), std::nullopt);
    ExpectError("out of sync");
    AwaitStart();
    EXPECT_EQ(backend.CountRequests("fetchPlayerState"), 2);
    EXPECT_TRUE(IsInSync());
}

TEST_F(PlayerStateManagerTest, NoReplyToAFetchMakesHimAnotherPlayer) {
    Start();
    const std::string id = Stats()->PlayerId();
    {
        const Server::PlayerPayloadHook mixUp(
            [](Server::Call&, FetchPlayerServiceResponse& payload) { payload.PlayerTO->PlayerId = "stranger"; });
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(1);
        EXPECT_EQ(Stats()->PlayerId(), id);
        for (int start = 0; start < 2; ++start) {
            Kill();
            Launch();
            StepSeconds(3);
            EXPECT_FALSE(HasStarted());
        }
        ExpectError("It is about player [stranger]");
        ForgetErrors();
    }
    Restart();
    EXPECT_EQ(Stats()->PlayerId(), id);
}

TEST_F(PlayerStateManagerTest, ALinkedAccountReplacesThePlayerAndIsSavedAtOnce) {
    Start();
    const auto same = Create<PlayerStatsTO>(*Stats()->PlayerStatsTO()), other = Create<PlayerStatsTO>(*same);
    other->PlayerId = "other";
    other->RegularCurrency = 400;
    List<std::int64_t> changes;
    GameEngine::AddEventListener("PlayerStatsEvent.OnRegularCurrencyChange",
                                 {this, [&](const Ptr<IGameEvent>& event) { changes.Add(Cast<ICountEvent>(event)->Count()); }});
    const auto link = FetchPlayerService({});
    ASSERT_TRUE(StepUntil([&] { return link.IsOver(); }));
    EXPECT_FALSE(State()->OnPlayerAccountLinked(link, same));
    EXPECT_TRUE(State()->OnPlayerAccountLinked(link, other));
    EXPECT_THAT(changes, testing::ElementsAre(-999'600));
    Kill();
    EXPECT_EQ(PlayerStateManager::TryToGetPlayerIdFromAvailableSources(), "other");
}

}
}
