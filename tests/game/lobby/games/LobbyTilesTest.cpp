#include "engine/platform/Device.h"
#include "game/casino/jackpots/ProgressivesState.h"
#include "game/lobby/tiles/GameTile.h"
#include "game/lobby/tiles/SlotGameTileMysteryAddonView.h"
#include "game/lobby/tiles/menu/MenuTileView.h"
#include "tests/game/lobby/games/GamesTest.h"

namespace Com::Velquor::Corvane {

namespace {

using LobbyTilesTest = GamesTest;

TEST_F(LobbyTilesTest, AGameTileShowsWhatItsRowAndEntrySay) {
    Offer("MoonLamp/2 PeakPrize/2 StripeFang/2 SavannaHunt/2");
    Row("MoonLamp").ComingSoon = true;
    Config().GameTiles[1]->UpdateToPlay = true;
    Config().GameTiles[1]->Label = Config().GameTiles[2]->Label = "LobbyTileHot";
    Config().GameTiles[2]->ExpireAt = std::int64_t((ServerTime::UtcNow() - DateTime::UnixEpoch()).TotalSeconds()) + 3600;
    Config().GameTiles[3]->Label = "NoSuchText";
    Refill();

    const auto partsOf = [](const std::string& title) {
        const List<std::string> parts{"comingSoonTransform", "updateTransform", "labelTransform", "favoriteButton", "RetiringHeader"};
        return Text::Join(parts.Where([&](const std::string& part) { return IsShown(title + "Tile/" + part); }), " ");
    };
    EXPECT_EQ(partsOf("MoonLamp"), "comingSoonTransform");
    EXPECT_EQ(partsOf("PeakPrize"), "updateTransform favoriteButton");
    EXPECT_EQ(partsOf("StripeFang"), "labelTransform favoriteButton RetiringHeader");
    EXPECT_EQ(partsOf("SavannaHunt"), "favoriteButton");

    Play("tap PeakPrizeTile \n tap MoonLampTile");
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(Device::OpenedAddresses(), List{CorvaneEngine::UpdateGameLink()});
}

TEST_F(LobbyTilesTest, CommandsBringTheRareStatesOfTiles) {
    backend.Command(R"(tile SavannaHunt {"UpdateToPlay": true, "ExpireAt": 1900000000})");
    backend.Command("menutiles NewVersion");
    Restart();
    StepSeconds(2);
    EXPECT_TRUE(IsShown("SavannaHuntTile/updateTransform") && IsShown("SavannaHuntTile/RetiringHeader") && IsShown("NewVersionTile"));
}

TEST_F(LobbyTilesTest, AHolderMakesOnlyTheTilesOfItsLatestFillInTheirOrder) {
    const auto holder = Games()->SharedTileHolders().First();
    const auto rowOf = [](const char* title) -> Ptr<ITileInfo> { return GameEngine::GetVO<GameLauncherVO>(title); };
    const auto tiles = [&] {
        StepSeconds(0.5);
        return holder->OwnerSceneObject().GetAllInChildren<GameTile>().Select(
            [](const auto& tile) { return tile->OwnerSceneObject().Name(); });
    };

    holder->Populate(Games(), {rowOf("SavannaHunt")}, false);
    holder->Unload();
    EXPECT_TRUE(tiles().IsEmpty());

    Row("MoonLamp").HalfTileAssetId = "MoonLampFullTile"; // not loaded yet, so this tile is made last, but must still stand first
    holder->Populate(Games(), {rowOf("StripeFang")}, false);
    holder->Populate(Games(), {rowOf("MoonLamp"), rowOf("PeakPrize")}, false);
    EXPECT_EQ(tiles(), (List<std::string>{"MoonLampTile", "PeakPrizeTile"}));
}

TEST_F(LobbyTilesTest, MenuTilesComeFromThePlayerElseFromTheSetting) {
    SetSetting("MenuTileOrder", " Loyalty~highroller & Battle & Nonsense~NewVersion");
    SetSetting("AllowLoyaltyRewards", false);
    Offer("SavannaHunt");
    Refill();
    EXPECT_EQ(Strip(), "Loyalty+HighRoller NewVersion SavannaHunt");
    EXPECT_EQ(TextOf("LoyaltyTile/messageText"), "Closed for now");
    EXPECT_EQ(TextOf("HighRollerTile/headerContainer/label"), "LEVEL 10") << "where its lowest bet opens";
    Press("HighRollerTile");
    EXPECT_TRUE(StepUntil(CorvaneEngine::IsHighRoller, 5));
    Play("wait for SavannaHuntTile \n expect SavannaHuntTile/levelNeeded LEVEL 10");
    EXPECT_FALSE(IsShown("SavannaHuntTile/play/open"));
    Press("highRollerLobbyContainer/backButton");
    ASSERT_TRUE(StepUntil(CorvaneEngine::IsStandard, 5));

    Config().MenuTiles = {Create<MenuTileConfigTO>(MenuTileConfigTO{.Id = "NewVersion", .Title = "Fresh"})};
    Refill();
    EXPECT_EQ(Strip(), "NewVersion SavannaHunt");
    EXPECT_EQ(TextOf("NewVersionTile/titleText"), "Fresh");
    EXPECT_FALSE(IsShown("NewVersionTile/descriptionText"));
}

TEST_F(LobbyTilesTest, MessagesTakeTurnsAndTheLastDimmerFreesTheTile) {
    SetSetting("MenuTileOrder", "NewVersion");
    Refill();
    const auto in = [](int seconds) { return ServerTime::UtcNow() + TimeSpan::FromSeconds(seconds); };
    const auto takesTap = [] {
        const int before = Device::OpenedAddresses().Count();
        Tap("NewVersionTile");
        return Device::OpenedAddresses().Count() > before;
    };
    ScriptPlayer::FindShown("NewVersionTile")
        ->Get<MenuTileView>()
        ->RefreshTileMessageInfo({{"StartsIn", false, in(2), {}, in(2)}, {"ClosedTemporarily", true, {}, {}, in(4)}});

    EXPECT_EQ(TextOf("NewVersionTile/messageText"), "Starts in");
    EXPECT_TRUE(IsShown("NewVersionTile/timer") && takesTap());
    StepSeconds(2.2);
    EXPECT_EQ(TextOf("NewVersionTile/messageText"), "Closed for now");
    EXPECT_FALSE(IsShown("NewVersionTile/timer") || takesTap());
    StepSeconds(2);
    EXPECT_TRUE(!IsShown("NewVersionTile/messageText") && takesTap());
}

TEST_F(LobbyTilesTest, TheInvitationalTileFollowsItsTournament) {
    const auto tournaments = ScriptedTournaments::Register();
    tournaments->active = ScriptedTournaments::Between("Cup", 3, 5);
    SetSetting("IsInvitationalEnabled", true);
    SetSetting("MenuTileOrder", "Invitational");
    Refill();
    Play("expect tournamentTimerHeader Starts in \n wait 2s \n expect tournamentTimerHeader Ends in \n wait 2s");
    Play("expect tournamentTimerHeader Ended \n expect tapForResultsText Tap for results");
}

TEST_F(LobbyTilesTest, TheMysteryLabelCountsDownOnlyWhileTheJackpotFallsByTime) {
    const auto changeTo = [](const char* rowId) {
        const auto config = Create<MysteryProgressiveConfigTO>();
        config->ProgressiveId = rowId;
        config->MustHitByAmount = 5'000'000;
        config->MustHitByTimeTimestampStr = (ServerTime::UtcNow() + TimeSpan::FromSeconds(2)).ToString("o");
        const CurrentMysteryProgressiveTO rooms{.HighRoller = *rowId ? MysteryConfigs{config} : MysteryConfigs()};
        ProgressivesState::Get()->UpdateProgressivesValues({.CurrentMysteryProgressivesTO = Create<CurrentMysteryProgressiveTO>(rooms)});
        Step(3);
    };
    Template::Load("mysteryLabel")
        ->Instantiate<SlotGameTileMysteryAddonView>()
        ->Populate(nullptr, MysteryProgressiveDataSource::HighRoller);

    changeTo("MysteryHourly");
    StepSeconds(2.1);
    EXPECT_EQ(TextOf("mysteryLabel/mustHitBy"), "Must hit: NOW");
    changeTo("MysteryHighRoller");
    EXPECT_EQ(TextOf("mysteryLabel/mustHitBy"), "Must hit by 5,000,000");
    changeTo("");
    EXPECT_EQ(TextOf("mysteryLabel/jackpotText"), "JACKPOT");
    EXPECT_FALSE(IsShown("mysteryLabel/mustHitBy"));
}

}

}
