/*
 * Opens the launcher page of a game, from its tile or directly through Games(), and checks which
 * bets it offers, which game comes next and what is left on the screen when a page is replaced,
 * dropped or can't load. ShownGame and Bets turn the page into short texts to compare. The tests
 * change the rows, settings and tiles first and open the page afterwards; those that change the
 * tiles also call Refill before.
 */
#include "game/data/economy/PlayerLevelVO.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/hud/levelup/LevelNews.h"
#include "game/lobby/launcher/GameLauncherView.h"
#include "game/lobby/launcher/LauncherBetLevelButton.h"
#include "tests/game/lobby/games/GamesTest.h"

namespace Com::Velquor::Corvane {

namespace {

class GameLauncherTest : public GamesTest {
public:
    // Skips the tile. The 0.6 seconds let the page appear; a test that needs the moment before
    // that calls OpenGameLauncher itself.
    static void Open(CasinoGamesEnum game) { Games()->OpenGameLauncher(game), StepSeconds(0.6); }

    // Empty while no page is there, also while one is still loading.
    static std::string ShownGame() {
        const auto page = Scene::Root().GetInChildren<GameLauncherView>();
        return page ? page->GameLauncherVO()->Id : "";
    }

    // The bets that the launcher offers, with the locked ones in brackets.
    static std::string Bets() {
        const auto describe = [](const Ref<BaseBetButton>& bet) {
            const std::string text = bet->OwnerSceneObject().Find("betText")->Get<Label>()->Text();
            return bet->IsUnlocked() ? text : "[" + text + "]";
        };
        return Text::Join(Scene::Root().GetAllInChildren<BaseBetButton>().Select(describe), " ");
    }
};

TEST_F(GameLauncherTest, ALockedBetExplainsItselfAndOpensWithTheLevel) {
    Press("SavannaHuntTile");
    Press("betButton3");
    StepSeconds(0.5);
    EXPECT_EQ(Bets(), "1,000 2,500 5,000 [25,000]");
    EXPECT_EQ(TextOf("betButton3/tooltip/message"), "Reach level 8 to unlock this bet!");

    // The level alone doesn't reach the open page, so the event is sent as well. The page must
    // then unlock the bet without being opened again.
    SetLevel(8);
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnLevelUp, 0, GameEngine::GetVO<PlayerLevelVO>("8"));
    EXPECT_EQ(Bets(), "1,000 2,500 5,000 25,000");
}

TEST_F(GameLauncherTest, LevelsOpenOneThingAtATimeUpToLevel80) {
    List<std::string> opened;
    for (int level = 2; level <= 100; ++level) {
        int news = 0;
        // Counts the news that have something to say at this level. More than one would mean that
        // two things open at once.
        for (const LevelNews* one : LevelNews::All()) news += !one->tell(level).empty();
        EXPECT_LE(news, 1) << level;
        if (news > 0) opened.Add(Format("{0} {1}", level, LevelNews::Of(level)));
    }
    EXPECT_THAT(opened, testing::IsSupersetOf({"8 NEW BET: 25K", "10 HIGH ROLLER BET: 50K", "40 BLACKJACK BET: 2M"}));
    // The loop runs on to 100, so this also proves that nothing opens after level 80.
    EXPECT_EQ(opened.Last(), "80 HIGH ROLLER BET: 5M");
}

TEST_F(GameLauncherTest, StartsTheGameAtTheChosenBet) {
    Press("SavannaHuntTile");
    Play("drag betButton2 40 0 \n wait machine"); // a tap counts even if the thumb slips a little
    Play("expect SavannaHuntScene \n expect betNumberText 5,000");
}

TEST_F(GameLauncherTest, OffersTheLevelsOfItsRowAndRoom) {
    // The numbers stand for bets: 1 is 1,000, 3 is 5,000 and 5 is 25,000, as the first case shows.
    // The second lists five, but the page stops at four, so 25,000 is missing. In the high roller
    // room the 1 of the lobby's levels is left out. An invitational game needs no levels in its
    // row, and its 10,000 is open although the standard lobby locks it.
    const struct {
        GameMode mode;
        const char *lobbyLevels, *highRollerLevels, *bets;
    } cases[] = {{GameMode::Standard, "1&3&5", "6", "1,000 5,000 [25,000]"},
                 {GameMode::Standard, "1&2&3&4&5", "", "1,000 2,500 5,000 [10,000]"},
                 {GameMode::HighRoller, "1&8", "6&7", "[50,000] [100,000] [250,000]"},
                 {GameMode::Invitational, "", "", "1,000 2,500 5,000 10,000"}};
    for (const auto& [mode, lobbyLevels, highRollerLevels, bets] : cases) {
        CorvaneEngine::SetGameMode(mode);
        Row("SavannaHunt").LobbyLauncherBetLevels = lobbyLevels;
        Row("SavannaHunt").HighRollerLauncherBetLevels = highRollerLevels;
        Open(GameOf("SavannaHunt"));
        EXPECT_EQ(Bets(), bets);
    }
}

TEST_F(GameLauncherTest, StepsAndSwipesPastWhatCannotBePlayed) {
    Offer("SavannaHunt Raid MoonLamp PeakPrize MintPress StripeFang ScorchPepper");
    // MoonLamp, PeakPrize and MintPress are each ruled out in a different way, and Raid is passed
    // over too. From SavannaHunt the next game is therefore StripeFang.
    Row("MoonLamp").ComingSoon = true;
    Config().GameTile("PeakPrizeSlots")->UpdateToPlay = true;
    Config().LobbyExcludedGames = {"MintPressSlots"};
    Refill();
    Open(GameOf("SavannaHunt"));

    // A swipe to the left leads on, one to the right leads back, and a mostly vertical one does
    // nothing. Both ends are joined: after ScorchPepper comes SavannaHunt, and back again.
    for (const auto& [step, game] : {std::pair{"tap nextButton", "StripeFang"},
                                     {"drag poster -300 0", "ScorchPepper"},
                                     {"drag poster 100 300", "ScorchPepper"},
                                     {"tap nextButton", "SavannaHunt"},
                                     {"drag poster 300 0", "ScorchPepper"}}) {
        Play(std::string(step) + "\n wait 600ms");
        EXPECT_EQ(ShownGame(), game) << step;
    }

    // Now there is no other game to go to, so the arrow must leave the page as it is.
    for (const auto& tile : Config().GameTiles) tile->UpdateToPlay = true;
    Play("tap previousButton \n wait 600ms");
    EXPECT_EQ(ShownGame(), "ScorchPepper");
    Press("launcherListView/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(GameLauncherTest, EveryQuickTapOnAnArrowLeadsToTheNextGame) {
    Offer("SavannaHunt MoonLamp StripeFang ScorchPepper PeakPrize");
    Refill();
    Open(GameOf("SavannaHunt"));
    // The taps come faster than a page turns, and none may be lost: MoonLamp, StripeFang,
    // ScorchPepper.
    Play("tap nextButton \n wait 100ms \n again \n wait 100ms \n again \n wait 1s");
    EXPECT_EQ(ShownGame(), "ScorchPepper");
}

TEST_F(GameLauncherTest, OnlyTheLatestRequestShowsItsPage) {
    Games()->OpenGameLauncher(GameOf("MoonLamp"));
    // No time has passed since the request, so the page is still to come when the next request
    // overtakes it.
    ASSERT_EQ(ShownGame(), "");
    Open(GameOf("SavannaHunt"));
    EXPECT_EQ(ShownGame(), "SavannaHunt");

    Games()->OpenGameLauncher(GameOf("PeakPrize"));
    // Hides the lobby's content while PeakPrize is on its way. Neither its page nor the loading
    // indicator may turn up afterwards.
    Home()->ToggleMainContent(false);
    StepSeconds(1);
    EXPECT_EQ(ShownGame(), "");
    EXPECT_FALSE(IsShown("launcherLoadingIndicator"));
}

TEST_F(GameLauncherTest, APageThatCannotLoadSaysSoAndGivesTheListBack) {
    Row("SavannaHunt").LauncherAssetId = "MissingLauncher";
    Press("SavannaHuntTile");
    EXPECT_EQ(PopupTitle(), "OOPS!");
    ExpectError("MissingLauncher");
    Press("primaryButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(GameLauncherTest, AFavoriteThatWasJustRemovedStillOpensWhileItsTileShows) {
    Press("SavannaHuntTile/favoriteButton");
    Press("FavoritesTab");
    StepSeconds(1.5);
    // Takes the favorite away again while its tile is still in the list, and taps that tile at
    // once, before the list has caught up.
    Press("SavannaHuntTile/favoriteButton");
    Press("SavannaHuntTile");
    StepSeconds(1);
    EXPECT_TRUE(IsShown("SavannaHuntLauncher"));
    EXPECT_FALSE(IsShown("nextButton")) << "no other favorite is left";
}

TEST_F(GameLauncherTest, BackInTheHighRollerRoomTheStripShowsTheGameJustPlayed) {
    // SavannaHunt is the last of eight, so its tile can be tapped only if the strip has moved to
    // it.
    Offer("ScorchPepper MoonLamp StripeFang PepperFiesta TripleIngotMax GlintTowerFour PeakPrize SavannaHunt");
    Refill();
    // Level 10 opens the 50K bet, which betButton0 needs below.
    SetLevel(10);
    Home()->OpenHighRollerLobby();
    StepSeconds(3);
    Games()->OpenGameLauncher(GameOf("SavannaHunt"));
    Press("betButton0");
    Play("wait machine \n wait idle \n leave \n wait 3s");
    EXPECT_TRUE(CorvaneEngine::IsHighRoller());
    EXPECT_TRUE(CanTap("SavannaHuntTile"));
}

TEST_F(GameLauncherTest, BlackjackOffersItsTables) {
    // Takes the place of the real tables and merely notes which one was asked for.
    struct Tables : Object, IBlackjack {
        void LoadBlackjackTable(int index, bool) override { opened.Add(index); }
        void Destroy() override {}
        List<int> opened;
    };
    const auto tables = Provide<IBlackjack, Tables>();
    SetSetting("AllowBlackjack", true);
    // Bets and unlock levels belong together by position: 5,000 is the third, so it needs level 9
    // and stays locked here.
    SetSetting("BlackjackMinBetsStr", "500&1000&5000");
    SetSetting("BlackjackBetLevelUnlockLevels", "1&1&9");
    SetSetting("MenuTileOrder", "Blackjack");
    Refill();

    Press("BlackjackTile");
    EXPECT_EQ(Bets(), "500 1,000 [5,000]");
    Press("tableButton2");
    Press("tableButton1");
    // The locked tableButton2 was pressed first and must have opened nothing. Tables count from 0,
    // so 1 is the one for 1,000.
    EXPECT_EQ(tables->opened, List{1});
    EXPECT_TRUE(IsUsable());
}

}

}
