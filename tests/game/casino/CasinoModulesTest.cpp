/*
 * Takes the game through its start, its lobby and its machines, and checks that the modules change
 * over in the right order and that failures end in a popup. The fixture puts a lobby in place that
 * only notes its calls, so that tests can see when it is set up, suspended and resumed. Launch
 * begins a start that AwaitStart waits out, Play runs short scripts of taps, waits and checks, and
 * backend.Command makes the server slow or faulty. Settings, rows and the lobby that a start
 * depends on must be in place before it.
 */
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Files.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "game/analytics/CasinoGameLoadSourceExtensions.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/modules/Lobby.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/registry/Machine.h"
#include "game/casino/services/BaseSlotDataSTO.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/AssetsManifest.h"
#include "tests/game/casino/TinyMachine.h"
#include "tests/support/GameTest.h"
#include "tests/support/HeadlessMachine.h"

#include <filesystem>

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
const CasinoGamesEnum ScorchPepper = GameOf("ScorchPepper");

// Notes the calls made to the lobby in their order. Init reports that it is ready at once and
// never calls its second delegate, so entering this lobby cannot fail.
struct NotingLobby : Object, IPlayerHomeController {
    void Init(Delegate<void()> onReady, Delegate<void()>) override { calls.Add("Init"), onReady(); }
    void Resume() override { calls.Add("Resume"); }
    void Suspend() override { calls.Add("Suspend"); }
    std::int64_t InitLoadTime() const override { return 0; }
    bool BlockAutoReload() const override { return false; }
    // The test of the machine's logo expects this title in lower case as the analytics name of a
    // load from a category.
    std::string CurrentCategoryTitle() const override { return "New Games"; }
    void Destroy() override {}

    List<std::string> calls;
};

// The least that a pool accepts: a component that does nothing when taken or returned.
struct PooledTicker : Component, IPoolObject {
    void OnTakenFromPool() override {}
    void OnReturnedToPool() override {}
    // Destroys the whole scene object, as destroying the component alone would leave the object
    // behind.
    void Destroy() override { OwnerSceneObject().Destroy(); }

    FIELDS(PooledTicker, Component)
};
COMPONENT(PooledTicker)

struct CasinoModulesTest : UnstartedGameTest {
    CasinoModulesTest() {
        // Registered before any start, so the first lobby that the game enters is already the
        // noting one.
        Lobby::Register({.createController = []() -> Ptr<IPlayerHomeController> { return Create<NotingLobby>(); }});
    }
    // The registration is shared by the whole process, so later tests would get the noting lobby
    // without this.
    ~CasinoModulesTest() override { Lobby::Register(realLobby); }

    static Ref<CorvaneGameModulesManger> Modules() { return GameEngine::GetService<CorvaneGameModulesManger>(); }
    static Ref<CasinoGamesManager> Games() { return GameEngine::GetService<CasinoGamesManager>(); }
    static void ExpectPopup(std::string_view titleKey) {
        // Waits for the button first, so that the title is read only once the popup is up.
        Play("wait for primaryButton \n expect window/title " + GameEngine::GetLocalizedString(titleKey));
    }
    void OnLoadProgress(const Ptr<BaseLoadingScreenEvent>& event) { progresses.Add(event->Progress()); }

    // Members are initialized before the constructor's body runs, so this keeps the lobby from
    // before the noting one was registered.
    const Lobby realLobby = Lobby::Registered();
    List<float> progresses;
};

TEST_F(CasinoModulesTest, TheFirstStartCreatesThePlayerTheNextFetchesAndOneAfterAnErrorSyncs) {
    Start();
    const std::string playerId = Stats()->PlayerId();
    EXPECT_TRUE(Modules()->IsInLobby());
    EXPECT_FALSE(GameEngine::AudioManager()->IsAudioSuspended());
    EXPECT_EQ(backend.CountRequests("fetchPlayer/"), 0);

    Restart();
    EXPECT_EQ(Stats()->PlayerId(), playerId);
    EXPECT_EQ(backend.CountRequests("fetchPlayer/"), 1);

    // Asks for the third way to start. The fetch count then stays at 1 and the create count too,
    // so this start neither fetched nor created the player.
    GameEngine::GetService<IPlayerStateManager>()->RequestStateSyncOnNextStartup();
    Restart();
    EXPECT_TRUE(WasLogged("A full player state sync was requested"));
    EXPECT_EQ(backend.CountRequests("fetchPlayer/"), 1);
    EXPECT_EQ(backend.CountRequests("requestCreateNewPlayer"), 1);
}

TEST_F(CasinoModulesTest, AStartOnASilentLineSaysThatItIsStillAtIt) {
    backend.Command("fail silence gateway");
    Launch();
    // The message must change between 9 and 11 seconds of silence, so it is checked on both sides
    // of that point.
    StepSeconds(9);
    EXPECT_EQ(TextOf("message"), GameEngine::GetLocalizedString("Loading"));
    StepSeconds(2);
    EXPECT_EQ(TextOf("message"), GameEngine::GetLocalizedString("LoadingSlowly"));
    // After the warning the start must still get through by itself; nobody taps anything.
    StepSeconds(20);
    AwaitStart();
    ForgetErrors();
}

TEST_F(CasinoModulesTest, TheLoadingScreenGoesOnWithEachBundleOfTheStart) {
    Launch();
    // Added before AwaitStart runs the frames, as later the first steps of the progress would be
    // missed.
    GameEngine::AddEventListener(BaseLoadingScreenEvent::LoadProgress, {this, &CasinoModulesTest::OnLoadProgress});
    AwaitStart();
    // The bar may stand still but never go back.
    EXPECT_TRUE(std::ranges::is_sorted(progresses));
    // More than 20 reports in the middle fifth show that the bar moves with single bundles and
    // does not jump over them.
    EXPECT_GT(progresses.Count([](float progress) { return progress > 0.4f && progress < 0.6f; }), 20);
}

TEST_F(CasinoModulesTest, ALineThatDiesWhileNewContentIsDownloadedIsNamedAsTheCause) {
    Start();
    // Makes the next launch download new content, which the failing bundle requests need to have
    // any effect.
    OutdateApp();
    Launch();
    backend.Command("fail silence AssetBundles 1000");
    // An assertion, since all that follows needs the button. The limit of 150 seconds leaves room
    // for the download to give up.
    ASSERT_TRUE(StepUntil([] { return IsShown("primaryButton"); }, 150));
    ExpectPopup("ConnectionErrorTitle");
    // The line must work again before the tap, which starts the game anew.
    backend.Command("heal");
    Tap("primaryButton");
    AwaitStart();
    ForgetErrors();
}

TEST_F(CasinoModulesTest, ANewcomersFirstMachinesAreDownloadedBeforeHeOpensThem) {
    std::filesystem::remove_all(DataFolder() + "/bundle_cache"); // without the downloads of other tests
    Start();
    const auto first = GameEngine::GetVOList<AssetBundleVO>().Where(
        [](const Ptr<AssetBundleVO>& row) { return row->LoadingTypeEnum() == AssetLoadingTypeEnum::LazyLoad; });
    // Without this, an empty list would let the loop below pass without checking anything.
    EXPECT_GE(first.Count(), 2);
    // No machine is opened here: the downloads have to finish while the player just stays in the
    // lobby.
    for (const Ptr<AssetBundleVO>& row : first) EXPECT_TRUE(StepUntil([&] { return BaseAssetBundle::IsBundleCached(row->Id); })) << row->Id;
}

TEST_F(CasinoModulesTest, AnUnreadableStateEndsTheStartUpInThePopup) {
    Start();
    const std::string path = AssetsManifest::PersistentPlayerStateFilePath();
    // The game is ended first, so that it cannot write a good state over the damaged files.
    Kill();
    // The backup is damaged too, or the game could recover from it and start as usual.
    for (const char* ending : {"", ".bak"}) Files::Write(path + ending, "damaged");
    Launch();
    Play("wait for primaryButton");
    ExpectPopup("GlobalErrorPopupTitle");
    ExpectError("Fatal Error.  Failed to transition to [GameInitModule] game module", 1);
    ForgetErrors();
}

TEST_F(CasinoModulesTest, OnlyANewPlayerIsDroppedIntoAMachine) {
    SetSetting("NewUserDropIntoGame", true);
    // The name is given in lower case and must still lead to ScorchPepperSlots.
    SetSetting("NewUserDropOfGameEnum", "scorchpepperslots");
    Start();
    EXPECT_EQ(Modules()->CurrentCasinoGameEnum(), ScorchPepper);
    EXPECT_FALSE(GameEngine::AudioManager()->IsAudioSuspended());
    // The settings are the same, but the player is no longer new, so this start must end in the
    // lobby.
    Restart();
    EXPECT_TRUE(Modules()->IsInLobby());
}

TEST_F(CasinoModulesTest, AMachineLoadsBehindItsLogoAfterTenFramesAndTheLobbyRestsMeanwhile) {
    Start();
    const auto lobby = Cast<NotingLobby>(GameEngine::GetService<IPlayerHomeController>());
    HeadlessMachine::Install(ScorchPepper);
    // Slow answers keep the loading screen up long enough for the checks one second later.
    backend.Command("delay 1000");
    Modules()->LoadCasinoGame(ScorchPepper, 100, 10);
    // Ten frames must leave the lobby alone, and the eleventh suspends it.
    Step(10);
    EXPECT_THAT(lobby->calls, ElementsAre("Init"));
    Step();
    EXPECT_THAT(lobby->calls, ElementsAre("Init", "Suspend"));
    EXPECT_TRUE(Modules()->IsInLobby()) << "until the machine is in";
    Play("wait 1s \n expect GenericSlotsLoadingScreen/machineLogo \n expect GenericSlotsLoadingScreen/curtain \n wait machine \n leave");
    // The lobby is kept while the machine runs: coming back resumes it and does not call Init a
    // second time.
    EXPECT_THAT(lobby->calls, ElementsAre("Init", "Suspend", "Resume"));
    EXPECT_EQ(Games()->CurrentCasinoGame(), CasinoGamesEnum::None);
    EXPECT_EQ(CasinoGameLoadSourceExtensions::GetAnalyticsName(CasinoGameLoadSource::Category), "new games");
}

TEST_F(CasinoModulesTest, AMachinePlaysTheSharedSoundsInItsOwnWay) {
    Start();
    HeadlessMachine::Install(ScorchPepper);
    // Plays the tune, lets one frame pass and tells which recording the audio source really holds,
    // as the name asked for stays the same.
    const auto recording = [&] {
        GameEngine::AudioManager()->Play("winTune3");
        Step();
        return Scene::Root().Find("audioSource_winTune3")->Get<AudioSource>()->GetSound()->Id();
    };
    EXPECT_EQ(recording(), "winTune3");
    Play("wait 5s \n enter ScorchPepper");
    EXPECT_EQ(recording(), "ScorchPepper_winTune3");
    Play("leave");
    // The machine's own recording must go with it, so the lobby hears the shared one again.
    EXPECT_EQ(recording(), "winTune3");
}

TEST_F(CasinoModulesTest, ADeviceThatStaysSlowGetsTheLighterViews) {
    Start();
    EXPECT_FALSE(GameEngine::IsSdPerformance());
    // 400 frames of 0.1 seconds are 40 seconds at ten frames a second, so the slowness lasts and
    // is no short hitch.
    for (int frame = 0; frame < 400; ++frame) FrameLoop::Step(0.1);
    EXPECT_TRUE(GameEngine::IsSdPerformance());
}

TEST_F(CasinoModulesTest, TheLobbysTickersArePooledOnceTheirAssetIsLoaded) {
    Lobby lobby = Lobby::Registered();
    // Two tiles name the ticker and one names none. The pool is expected to hold two, one for each
    // tile that needs it, and the empty name must not ask for a pool.
    lobby.tiles = [] { return List<LobbyTileAssets>{{"", "ticker"}, {"", ""}, {"", "ticker"}}; };
    Lobby::Register(lobby);
    AddRows(R"({"AssetsManifest": [{"Id": "ticker", "Path": "ticker", "StorageType": "Local", "AssetType": "SceneObject"}]})");
    Start();
    // The asset is not loaded yet, so there is nothing to fill a pool with.
    EXPECT_FALSE(GameEngine::ObjectPoolManager()->HasPool("ticker"));

    AddTemplate("ticker", R"({"component": "PooledTicker"})");
    GameEngine::AssetsManager()->LoadAsset("ticker", {this, [] {}}, {});
    // The lobby is entered twice, yet the count below stays at 2 and not 4: the pool is filled
    // only once.
    for (int entry = 0; entry < 2; ++entry) Modules()->LoadPlayerHome();
    EXPECT_EQ(GameEngine::ObjectPoolManager()->NumberOfAvailableObjectsInPool("ticker"), 2);
}

TEST_F(CasinoModulesTest, EveryVisitAndAReloadInPlaceHaveAllOfAMachinesModes) {
    // The free and bonus games borrow the configuration of the base game, so the machine has all
    // three modes without further rows.
    SetSetting("ScorchPepperFreeGameConfigId", "ScorchPepper");
    SetSetting("ScorchPepperBonusGameConfigId", "ScorchPepper");
    Start();
    const auto machine = Create<HeadlessMachine>(
        DescribeMachine<HeadlessMachine, BaseSlotDataSTO, BaseBonusGameLogicController, BaseFreeGameLogicController>("ScorchPepper"));
    Games()->AddGame(machine);
    // In the lobby there is no machine to reload, so this has to end in an error and leave the
    // lobby as it is.
    Modules()->ReloadCompetitiveCasinoGame();
    ExpectError("Current game module [PlayerHomeModule] is not a casino game module", 1);

    Play("enter ScorchPepper \n enter ScorchPepper 25");
    // Held to see below that the reload really destroys the old screen; this reference is expected
    // to turn empty with it.
    const Ref<HeadlessScreen> before = HeadlessMachine::Screen();
    Modules()->ReloadCompetitiveCasinoGame();
    Play("wait machine");
    EXPECT_FALSE(before);
    const Ref<HeadlessScreen> screen = HeadlessMachine::Screen();
    // 25 from the second entry times 100 makes 2500, so the reload keeps the player's bet.
    EXPECT_EQ(screen->baseGame->PlayerBet(), 2500);
    // The modes must be linked to the controllers of the new screen, as those of the old one are
    // gone.
    EXPECT_EQ(screen->freeGame->BaseGameLogicController(), screen->baseGame);
    EXPECT_EQ(machine->BonusGameSlotLogicController()->FreeGameLogicController(), screen->freeGame);
    // One request for each of the two entries and one for the reload.
    EXPECT_EQ(backend.CountRequests("requestNewGameV2"), 3);
}

TEST_F(CasinoModulesTest, AGameThatCannotLoadEndsInThePopupWhichRestarts) {
    const struct {
        const char* error;
        CasinoGamesEnum game;
        void (*spoil)(TestBackend&);
    } cases[] = {
        {"[RaidSlots] game type is not registered.", CasinoGamesEnum::RaidSlots, [](TestBackend&) {}},
        {"Service [slotsService.v1.requestNewGameV2] failed.", ScorchPepper, [](TestBackend& b) { b.Command("fail 1 requestNewGameV2"); }},
        {"[HeadlessMachine] due to missing symbol", ScorchPepper,
         [](TestBackend&) { GameEngine::GetVO<SlotsConfigVO>("ScorchPepper")->UniqueSymbolsVOs().Last()->ReelSymbolAssetId = "none"; }},
        {"Casino game controller [ScorchPepperSlots] failed to load", ScorchPepper,
         [](TestBackend&) { GameEngine::GetVO<SlotsConfigVO>("ScorchPepper")->ReelSets = "unknown"; }},
    };
    Start();
    // Later tests in this process use the same records of symbols. So the record that a case changes gets its old value back at the end.
    const auto lastSymbol = [] { return GameEngine::GetVO<SlotsConfigVO>("ScorchPepper")->UniqueSymbolsVOs().Last(); };
    // A copy, taken before any case runs, as the third case overwrites the field.
    const std::string asset = lastSymbol()->ReelSymbolAssetId;
    for (const auto& [error, game, spoil] : cases) {
        SCOPED_TRACE(error);
        // Done anew for every case, since the popup of the case before restarted the game.
        HeadlessMachine::Install(ScorchPepper);
        spoil(backend);
        Modules()->LoadCasinoGame(game, 100, 10);
        Play("wait for primaryButton \n wait 1s \n tap primaryButton \n wait lobby");
        // Each failure must log its own cause and, once, the general error of the module change.
        ExpectError(error);
        ExpectError("Failed to transition to [CasinoGameModule] game module", 1);
        ForgetErrors();
    }
    lastSymbol()->ReelSymbolAssetId = asset;
}

TEST_F(CasinoModulesTest, AResumeRestoresTheRoom) {
    AddRows(TinyMachineRows);
    const struct {
        const char* spin;
        // The cases go from the strongest sign to the weakest. IsFromCIVT wins over the lobby
        // type, the lobby type over the bet, and only without both does the multiplier decide: 50
        // is high roller and 5 is standard. The lobby type counts in capitals and in small
        // letters.
        GameMode mode;
    } cases[] = {{R"("BetMultiplier": 50, "IsFromCIVT": true, "LobbyType": "TEAM_MT")", GameMode::Invitational},
                 {R"("BetMultiplier": 50, "LobbyType": "team_mt")", GameMode::TeamMiniTournaments},
                 {R"("BetMultiplier": 50)", GameMode::HighRoller},
                 {R"("BetMultiplier": 5)", GameMode::Standard}};
    Start();
    // No interrupted spin is stored yet, so there is nothing to resume and the attempt ends in the
    // popup.
    Modules()->ResumeCasinoGame();
    ExpectPopup("GlobalErrorPopupTitle");
    ExpectError("Failed to transition to [CasinoGameModule]", 1);

    for (const auto& [spin, mode] : cases) {
        CorvaneEngine::SetGameMode(GameMode::Battle); // the mode that the player is in when he is told of the interrupted game
        // Doubled braces come out of Format as single ones, and {0} takes the fields of the case,
        // which gives one complete JSON object.
        SlotsState::Get().SetLastSpinSTO(FromJson<BaseSlotDataSTO>(Format(R"({{"SlotConfigId": "Tiny", {0}}})", spin)));
        Modules()->ResumeCasinoGame();
        // Checked without letting a frame pass: the mode must be right as soon as the call
        // returns, before the machine has loaded.
        EXPECT_EQ(CorvaneEngine::GameMode(), mode) << spin;
        EXPECT_EQ(Modules()->TragetLoadingCasinoGameEnum, GameOf("CaravanTrove"));
    }
}

TEST_F(CasinoModulesTest, OnlyAGamesFirstSpinIsAnnounced) {
    Start();
    List<std::string> firsts;
    GameEngine::AddEventListener(CasinoGameManagerEvent::OnSessionSlotFirstSpin,
                                 {this, [&](const Ptr<IGameEvent>& event) { firsts.Add(Cast<ICountEvent>(event)->ItemId()); }});
    // ScorchPepper spins twice and RaidSlots once. That makes two announcements, a count of 2 for
    // ScorchPepper and two different slots. No machine has to be open for it.
    for (const auto game : {ScorchPepper, ScorchPepper, CasinoGamesEnum::RaidSlots}) Games()->LogGameSpin(game);
    EXPECT_THAT(firsts, ElementsAre("ScorchPepperSlots", "RaidSlots"));
    EXPECT_EQ(Games()->GetNumberOfSpinsPlayed(ScorchPepper), 2);
    EXPECT_EQ(Games()->GetNumberOfUniqueSlotsPlayed(), 2);
}

}
}
