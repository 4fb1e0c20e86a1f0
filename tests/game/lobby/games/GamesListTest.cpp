#include "backend/players/Account.h"
#include "engine/platform/Device.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/lobby/games/light/GamesListView.h"
#include "game/lobby/games/light/GenericGameTileLoaderView.h"
#include "tests/game/lobby/games/GamesTest.h"

namespace Com::Velquor::Corvane {

namespace {

using GamesListTest = GamesTest;

Rect BoxOf(const SceneObject& object) { return {object.WorldCorners()[0], object.WorldCorners()[2]}; }

TEST_F(GamesListTest, ShowsEveryMachineThatExistsAndKeepsOnlyThoseInViewAwake) {
    ASSERT_TRUE(StepUntil([] { return Games()->IsTilesLoadCompleted(); }, 15));
    for (const MachineDescription& machine : MachineDescription::All())
        EXPECT_TRUE(Scene::Root().Find(std::string(MachineDescription::TitleOf(machine.game)) + "Tile")) << NameOf(machine.game);

    const std::string first = Games()->OrderedGameTiles().First()->TileId() + "Tile",
                      last = Games()->OrderedGameTiles().Last()->TileId() + "Tile";
    EXPECT_TRUE(IsShown(first) && !IsShown(last));
    Scene::Root().Find("gamesListView/scrollView")->Get<ScrollView>()->SetNormalizedPosition({1, 0});
    Step(2);
    EXPECT_TRUE(!IsShown(first) && IsShown(last));
}

TEST_F(GamesListTest, TheBackendLeavesNoHalfTileAloneAndCallsFewGamesNew) {
    const auto& tiles = Config().GameTiles;
    int halves = 0, labelled = 0;
    for (const Ptr<LobbyTileInfoTO>& tile : tiles) {
        if (Config().LobbyExcludedGames.Contains(tile->GameName)) continue;
        if (tile->HalfSized) ++halves;
        else EXPECT_EQ(halves % 2, 0) << "before " << tile->GameName;
        labelled += tile->Label == "LobbyTileNew";
    }
    EXPECT_TRUE(halves > 50 && halves % 2 == 0) << halves;
    EXPECT_TRUE(labelled > 5 && labelled < 20) << labelled;
}

TEST_F(GamesListTest, EveryWeekBeginsWithOtherGamesBesideThoseThatHePlayedLast) {
    const auto namesOf = [] { return Config().GameTiles.Select([](const auto& tile) { return tile->GameName; }); };
    const List<std::string> newcomers = namesOf();
    for (const char* game : {"MoonLamp", "KittyCrown"}) {
        EXPECT_EQ(Config().GameTile(game + std::string("Slots"))->Label == "LobbyTileNew", game == std::string("MoonLamp"));
        Play(Format("enter {0} \n wait idle \n backend next lose \n tap spinButton \n wait idle \n leave", game));
    }
    Restart();
    EXPECT_EQ(Config().GameTile("MoonLampSlots")->Label, "") << "he knows it";

    List<std::string> topPicks{newcomers.First()};
    for (int week = 1; week < 4; ++week) {
        backend.Command("clock +7d");
        Restart();
        const List<std::string> names = namesOf();
        EXPECT_THAT(names, testing::UnorderedElementsAreArray(newcomers));
        EXPECT_FALSE(topPicks.Contains(names.First())) << names.First();
        topPicks.Add(names.First());
        EXPECT_TRUE(Config().GameTiles.First()->Label == "LobbyTileFeatured" && !Config().GameTiles.First()->HalfSized);
        EXPECT_EQ(names[1], "KittyCrownSlots");
        EXPECT_EQ(names[2] == "MoonLampSlots", names[0] != "MoonLampSlots");
    }
}

TEST_F(GamesListTest, WithinADayNoGameChangesItsPlace) {
    backend.Command("clock +15d");
    Restart();
    const auto names = [] { return Config().GameTiles.Select([](const auto& tile) { return tile->GameName; }); };
    const List<std::string> before = names();
    Play("enter StripeFang \n wait idle \n backend next lose \n tap spinButton \n wait idle \n leave \n wait 1s");
    EXPECT_EQ(names(), before);
    Restart();
    EXPECT_EQ(names(), before);
}

TEST_F(GamesListTest, WhoComesBackFindsTheStripWhereHeLeftIt) {
    ASSERT_TRUE(StepUntil([] { return Games()->IsTilesLoadCompleted(); }, 15));
    const auto strip = Scene::Root().Find("gamesListView/scrollView")->Get<ScrollView>();
    const auto place = [&] { return strip->ContentPosition().x; };
    Games()->OpenGameLauncher(GameOf("MoonLamp")); // he looks at a game's page, but doesn't play
    StepSeconds(1);
    Games()->ToggleLauncher(false);

    strip->SetContentPosition({-3000, strip->ContentPosition().y});
    Refill(); // as when he comes back from blackjack; after a machine, the strip would move to that machine's tile
    EXPECT_NEAR(place(), -3000, 5);
    SetLevel(10);
    Home()->OpenHighRollerLobby();
    Play("wait 3s");
    EXPECT_GT(place(), -100);
    Play("tap backButton \n wait 3s");
    EXPECT_NEAR(place(), -3000, 5);
    for (const char* taps : {"tap FavoritesTab \n wait 2s \n tap AllTab", "tap laterButton \n wait 200ms \n tap VideoTab"}) {
        Play(std::string(taps) + "\n wait 2s");
        EXPECT_NEAR(place(), 0, 5) << "another tab begins at its start: " << taps;
    }
}

TEST_F(GamesListTest, WithoutAReadableListTheLobbyHasTheUsualGames) {
    const Server::PlayerPayloadHook spoiled([](Server::Call&, FetchPlayerServiceResponse& payload) {
        payload.Slices.members.Ensure("LobbyGamesConfig").Ensure("GameTiles").Items()[3].Set("Order", "fourth");
    });
    Restart();
    ExpectError("a number is expected", 1);
    List<int> places;
    for (const Ptr<ITileInfo>& tile : Games()->OrderedGameTiles()) places.Add(Cast<GameLauncherVO>(tile)->DisplayOrder);
    EXPECT_EQ(places.Count(), GameEngine::GetVOList<GameLauncherVO>().Count());
    EXPECT_TRUE(std::ranges::is_sorted(places));
    EXPECT_TRUE(IsShown(Games()->OrderedGameTiles().First()->TileId() + "Tile"));
}

TEST_F(GamesListTest, ArrowsLeadToTheTilesThatAreOutOfViewAlsoBesideManyEvents) {
    EXPECT_FALSE(IsShown("earlierButton"));
    for (const char* event : {"chainSalesButton", "collectionsButton", "invitationalButton"}) Scene::Root().Find(event)->SetActive(true);
    Step(3);
    const std::string last = Games()->OrderedGameTiles().Last()->TileId() + "Tile";
    for (int turns = 0; turns < 50 && !IsShown(last); ++turns) Play("tap laterButton \n wait 600ms");
    for (int taps = 0; taps < 12; ++taps) Play("again \n wait 300ms");
    EXPECT_TRUE(IsShown(last)) << "whoever taps on doesn't want the game beneath the arrow";
    Play("wait 2s");
    EXPECT_TRUE(IsShown("earlierButton") && !IsShown("laterButton"));
    Play("drag earlierButton 600 0 \n wait 1s");
    EXPECT_TRUE(IsShown("laterButton")) << "a swipe that begins on an arrow moves the strip, too";
    Play("drag laterButton -30 0 \n wait 2s");
    EXPECT_FALSE(IsShown("laterButton")) << "a tap that slips is still one";
    Play("drag collectionsButton 600 0 \n wait 1s");
    EXPECT_TRUE(IsShown("laterButton")) << "a swipe may begin on the rail";

    Play("tap FavoritesTab \n wait 2s");
    EXPECT_FALSE(IsShown("earlierButton") || IsShown("laterButton"));
}

TEST_F(GamesListTest, TheGamesEndWhereTheRailBeginsAndItsButtonsHaveRoom) {
    const Ref<SceneObject> strip = Scene::Root().Find("gamesListView/scrollView"), rail = Home()->BottomBar()->Events();
    const List<Ref<LobbyBarButton>> buttons = rail->GetAllInChildren<LobbyBarButton>(Search::IncludeInactive);
    ASSERT_EQ(buttons.Count(), 5);
    for (int shown = 0; shown <= buttons.Count(); ++shown) {
        for (int i = 0; i < buttons.Count(); ++i) buttons[i]->OwnerSceneObject().SetActive(i < shown);
        Step(3);
        EXPECT_FLOAT_EQ(BoxOf(*strip).max.x, BoxOf(*rail).min.x) << shown;
        EXPECT_EQ(rail->Width() > 0, shown > 0);
        for (int i = 0; i < shown; ++i) EXPECT_GE(buttons[i]->OwnerSceneObject().Height(), 134) << shown;
    }
}

TEST_F(GamesListTest, NoArrowCoversAHeartOrAJackpotWhereverTheStripStands) {
    ASSERT_TRUE(StepUntil([] { return Games()->IsTilesLoadCompleted(); }, 15));
    const auto strip = Scene::Root().Find("gamesListView/scrollView")->Get<ScrollView>();
    int seen = 0;
    for (float x = 0; x > -5000; x -= 60) {
        strip->SetContentPosition({x, strip->ContentPosition().y});
        Step();
        List<const SceneObject*> parts;
        for (const Ref<Label>& label : strip->Content()->GetAllInChildren<Label>())
            if (Text::Contains(label->OwnerSceneObject().Name(), "ValueText")) parts.Add(&label->OwnerSceneObject());
        for (const Ref<Button>& button : strip->Content()->GetAllInChildren<Button>())
            if (button->OwnerSceneObject().Name() == "heartButton") parts.Add(&button->OwnerSceneObject());
        seen += parts.Count();
        for (const char* name : {"earlierButton", "laterButton"}) {
            const Ref<SceneObject> arrow = ScriptPlayer::FindShown(name);
            for (const SceneObject* part : parts)
                EXPECT_FALSE(arrow && BoxOf(*part).Overlaps(BoxOf(*arrow))) << part->Path() << " at " << x;
        }
    }
    EXPECT_GT(seen, 500);
}

TEST_F(GamesListTest, PairsHalfTilesOnlyWithANeighbourThatShows) {
    Config().LobbyExcludedGames = {"MintPressSlots"};
    for (const auto& [offer, strip] : {std::pair{"MoonLamp/2 PeakPrize/2 StripeFang/2", "MoonLamp+PeakPrize StripeFang"},
                                       {"MoonLamp/2 PeakPrize StripeFang/2 SavannaHunt/2", "MoonLamp PeakPrize StripeFang+SavannaHunt"},
                                       {"MoonLamp/2 MintPress/2 PeakPrize/2 StripeFang/2", "MoonLamp PeakPrize+StripeFang"},
                                       {"MoonLamp/2 Raid/2 peakprize", "MoonLamp PeakPrize"}}) {
        Offer(offer);
        Refill();
        EXPECT_EQ(Strip(), strip) << offer;
    }
}

TEST_F(GamesListTest, EachRoomKeepsItsOwnGames) {
    Offer("MoonLamp PeakPrize StripeFang SavannaHunt");
    Row("MoonLamp").BaseGameConfigVo()->IsHighRollerOnly = true;
    Row("PeakPrize").BaseGameConfigVo()->IsHighRoller = false;
    Config().HRRExcludedGames = {"StripeFangSlots"};
    const auto tournaments = ScriptedTournaments::Register();
    tournaments->games = {GameOf("SavannaHunt")};
    tournaments->active = ScriptedTournaments::Between("Cup", -1, 600);
    const auto stripIn = [](GameMode mode) { return CorvaneEngine::SetGameMode(mode), Refill(), Strip(); };

    EXPECT_EQ(stripIn(GameMode::Standard), "PeakPrize StripeFang SavannaHunt");
    EXPECT_EQ(stripIn(GameMode::HighRoller), "MoonLamp SavannaHunt");
    EXPECT_EQ(stripIn(GameMode::Invitational), "MoonLamp PeakPrize StripeFang SavannaHunt");
    EXPECT_EQ(stripIn(GameMode::Battle), "SavannaHunt");
    EXPECT_EQ(stripIn(GameMode::TeamMiniTournaments), "SavannaHunt");
    tournaments->active->CasinoGameList = {"PeakPrizeSlots"};
    EXPECT_EQ(stripIn(GameMode::Battle), "PeakPrize");
    EXPECT_EQ(stripIn(GameMode::Invitational), "PeakPrize");

    SetSetting("BlackjackMinBetsStr", "1&2");
    tournaments->active->IsBlackjack = true;
    EXPECT_EQ(stripIn(GameMode::Invitational), "Blackjack");
}

TEST_F(GamesListTest, ACategoryShowsItsGamesInFullSize) {
    Offer("ScorchPepper/2 SavannaHunt/2 PeakPrize/2 StripeFang/2");
    Refill();
    Play("tap ClassicTab \n wait 2s");
    EXPECT_EQ(Strip(), "ScorchPepper PeakPrize");
    EXPECT_TRUE(CanTap("ScorchPepperTile"));
    EXPECT_EQ(Games()->CurrentLoadSource(), CasinoGameLoadSource::Category);
}

TEST_F(GamesListTest, WhoLooksIntoATabAfterMidnightComesBackToTheNewDaysStrip) {
    Offer("MoonLamp PeakPrize/2 StripeFang/2");
    Refill();
    Offer("StripeFang PeakPrize/2 MoonLamp/2");
    Play("tap ClassicTab \n wait 2s \n tap AllTab \n wait 2s");
    EXPECT_EQ(Strip(), "StripeFang PeakPrize+MoonLamp");
}

TEST_F(GamesListTest, EveryRoomOpensWithAllItsGames) {
    Offer("ScorchPepper SavannaHunt");
    CorvaneEngine::SetGameMode(GameMode::HighRoller);
    Refill();
    Play("tap ClassicTab \n wait 2s");
    EXPECT_EQ(Strip(), "ScorchPepper");

    CorvaneEngine::SetGameMode(GameMode::Standard);
    Refill();
    EXPECT_EQ(Strip(), "ScorchPepper SavannaHunt");
    EXPECT_TRUE(IsShown("AllTab/activeGraphics0") && !IsShown("ClassicTab/activeGraphics0"));
}

TEST_F(GamesListTest, FavoritesKeepTheirOrderOverARestart) {
    Offer("PeakPrize MoonLamp");
    Refill();
    Play("tap FavoritesTab \n wait 2s \n expect favoritesTutorial \n tap AllTab \n wait 2s");
    Play("tap MoonLampTile/favoriteButton \n tap PeakPrizeTile/favoriteButton \n expect MoonLampTile/heartTransform");

    Restart();
    Play("wait 1s \n tap FavoritesTab \n wait 2s");
    EXPECT_EQ(Strip(), "MoonLamp PeakPrize");
    EXPECT_FALSE(IsShown("favoritesTutorial"));
    EXPECT_EQ(GameEngine::LocalPlayerDataManager()->GetString(FavoriteTiles::StorageKey), "MoonLampSlots&PeakPrizeSlots");

    Play("tap MoonLampTile/favoriteButton \n tap PeakPrizeTile/favoriteButton");
    EXPECT_FALSE(GameEngine::LocalPlayerDataManager()->HasEntry(FavoriteTiles::StorageKey));
}

TEST_F(GamesListTest, ComesBackWithThePlayedGameInViewWhateverTheLoadingSettings) {
    for (const int buffer : {0, 100}) {
        SetSetting("SlotsTilesAsyncBuffer", buffer);
        const auto last = Games()->OrderedGameTiles()[buffer ? 0 : Games()->OrderedGameTiles().Count() - 1];
        Games()->OpenGameLauncher(last->CasinoGameEnum());
        Refill();
        EXPECT_TRUE(CanTap(last->TileId() + "Tile")) << buffer;
        EXPECT_TRUE(StepUntil([] { return Games()->IsTilesLoadCompleted(); }, 15)) << buffer;
    }
}

TEST_F(GamesListTest, DownloadsFewTilesAtOnceSoThatThoseInViewComeFirst) {
    OutdateApp();
    Start();
    backend.Command("delay 3000");
    Refill();
    const int requested = backend.CountRequests("Cover/") + backend.CountRequests("Poster/");
    EXPECT_TRUE(requested > 10 && requested < 40) << requested;
    EXPECT_TRUE(StepUntil([] { return Games()->IsTilesLoadCompleted(); }, 100));
    ForgetErrors();
}

TEST_F(GamesListTest, ATileThatCouldNotBeDownloadedComesOnceTheLineIsBack) {
    OutdateApp();
    backend.Command("fail http Cover/ 1000");
    Start();
    StepSeconds(5);
    EXPECT_TRUE(IsShown("SavannaHuntTile") && !IsShown("ScorchPepperTile"));
    backend.Command("heal");
    StepSeconds(10);
    EXPECT_TRUE(CanTap("ScorchPepperTile"));
    ForgetErrors();
}

TEST_F(GamesListTest, TheBackendHoldsAGameBackUntilItsLevel) {
    AddRows(R"({"GamesLauncher": [{"Id": "MoonLamp", "CasinoGame": "MoonLampSlots", "BaseGameConfigId": "MoonLamp",
                                   "FullTileAssetId": "MoonLampFullTile", "UnlockLevel": 3}]})");
    const auto isOffered = [&] { return Restart(), StepSeconds(1), Text::Split(Strip(), ' ').Contains("MoonLamp"); };
    EXPECT_FALSE(isOffered());
    SetLevel(3);
    EXPECT_TRUE(isOffered());
}

TEST_F(GamesListTest, AWeakDeviceCanHaveTheLightListWhichLoadsItsTilesInTurnAndStartsAGame) {
    SetSetting("SlotsTilesAsyncBuffer", 1);
    SetSetting("LowEndDevicePlayerHomeScreenAssetId", "LowEndPlayerHomeScreen");
    Kill();
    Device::Facts().graphicsMemoryMb = 256;
    Start();
    Offer("PeakPrize/2 MoonLamp/2 StripeFang ScorchPepper");
    Row("PeakPrize").New = Row("PeakPrize").Featured = true;
    const auto list = Cast<GamesListView>(Home()->GamesListView());
    list->Suspend(), list->Resume(), list->Populate(Home());
    const auto loaders = list->OwnerSceneObject().GetAllInChildren<GenericGameTileLoaderView>();
    EXPECT_EQ(loaders.Select([](const auto& loader) { return loader->LoadStarted(); }), (List{true, true, true, false}));

    StepSeconds(1);
    EXPECT_TRUE(list->IsTilesLoadCompleted());
    EXPECT_EQ(TextOf("PeakPrizeSlotsTileLoader/tabContainer/label"), "NEW");
    Press("PeakPrizeSlotsTileLoader");
    Press("betButton0");
    Play("wait machine \n expect PeakPrizeScene \n leave \n wait 1s");

    const auto strip = Scene::Root().Find("gamesListView/scrollView")->Get<ScrollView>();
    strip->SetContentPosition({-300, strip->ContentPosition().y});
    Play("enter StripeFang \n wait idle \n leave \n wait 1s");
    EXPECT_NEAR(strip->ContentPosition().x, -300, 5);
}

}

}
