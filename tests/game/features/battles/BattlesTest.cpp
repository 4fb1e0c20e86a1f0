#include "backend/ServiceMethod.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/hud/stats/Withheld.h"
#include "game/slots/reels/BaseReelView.h"
#include "tests/game/features/battles/BattleFixture.h"
#include "tests/support/Meddler.h"
#include "tests/support/OtherDevice.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::HasSubstr;

class BattlesTest : public BattleFixture {
protected:
    // Opens the socket of another device of his.
    void OpenSocket(const Ptr<ISocketPeer>& peer) {
        const PlayerStatsTO& own = *Stats()->PlayerStatsTO();
        backend.Core().OnSocketOpened(peer, Format("/socket/?pid={0}&secret={1}", own.PlayerId, own.PlayerSecret));
    }
    static std::string PopupTitle() { return LobbyScreenTest::PopupTitle(); }
    static std::string Localized(std::string_view key) { return GameEngine::GetLocalizedString(key); }
};

TEST_F(BattlesTest, ANewPlayerFindsHisWayFromTheTileToAWinAndOntoTheBoard) {
    SetSetting("CompetitiveGameGemCost", "0&2&0&0");
    Give("Gems", 5);
    Restart();
    backend.Command("battle bot lose");
    Press("BattleTile/tileButton");
    Press("createButton");
    Press("BattleModeFUEPopup/continueButton");
    Play("wait for gamesButton \n wait 2s");
    Home()->GamesListView()->OpenGameLauncher(GameOf("SavannaHunt"));

    SCOPED_TRACE("choosing a stake");
    Press("BattleBetButton3/button");
    EXPECT_EQ(TextOf("BattleBetButton3/tooltip/message"), "Reach level 4 to unlock this bet!");
    EXPECT_FALSE(IsOn("findMatchButton"));
    Press("BattleBetButton2/button");
    EXPECT_THAT(TextOf("matchCostDetailsTextField"), testing::AllOf(HasSubstr("2,500 a spin × 2 spins"), HasSubstr("5,000")));
    Play("tap findMatchButton \n wait 1s \n expect opponentBattleBanner/nameTextField Searching... \n wait machine \n wait idle");
    EXPECT_TRUE(IsInSync()) << "stake, gems, XP and fragments";
    EXPECT_FALSE(IsShown("standardBarTransform") || IsShown("turboButton"));
    EXPECT_TRUE(IsShown("playerStatsView/playerImage/playerImage") && !IsShown("loaderContainer")) << "he has kept the guest's picture";

    SCOPED_TRACE("looking at the opponent");
    Play("tap emotesButton \n wait 500ms \n tap emotesPanel/laugh \n wait 500ms \n expect playerEmoteView/imageTooltip");
    Play("tap opponentProfileButton \n wait 500ms");
    EXPECT_EQ(TextOf("InBattlePlayerProfile/callSignText"), Battles().OpponentInfo()->Callsign);
    Play("tap rightCloseButton \n wait 500ms \n tap emotesButton \n wait 500ms \n tap playerProfileButton \n wait gone emotesPanel \n "
         "wait 500ms \n tap emotesButton \n wait gone InBattlePlayerProfile \n tap opponentProfileButton \n expect emotesPanel");

    SCOPED_TRACE("his spins and their result");
    const std::int64_t before = Coins();
    const auto levelsGift = Create<Withheld>("Coins", 10'000); // coins for a new level, which he sees only after the battle
    StepSeconds(1);
    EXPECT_EQ(TextOf("playerStatsView/coins/label"), "0");
    Ask("bigWin lose");
    Spin();
    WaitIdle();
    StepSeconds(1.2);
    EXPECT_FALSE(IsShown("emotesPanel") || IsShown("InBattlePlayerProfile")) << "over the reels";
    EXPECT_EQ(TextOf("playerStatsView/coins/label"), FormatCount(Winnings()));
    EXPECT_EQ(TextOf("numOfSpinsText"), "1 / 2");
    EXPECT_EQ(ScriptPlayer::FindShown("tug/shield")->AnchorMin().x, 1);
    EXPECT_EQ(Coins(), before) << "a battle's win is not his yet";

    // He doesn't press SPIN again, so the machine plays the second spin by itself when his time is up.
    ScriptPlayer().WaitUntil([] { return IsShown("tapToContinueButton"); }, "the result", 60);
    EXPECT_EQ(TextOf("playerBattleBanner/shieldsRewarded"), "+10");
    LeaveResult();
    EXPECT_EQ(Coins(), before + Winnings());
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(std::tuple(Stats()->PlayerStatsTO()->Shields, Stats()->PlayerStatsTO()->BattlesWon), std::tuple(10, 1));

    SCOPED_TRACE("back in the battle room");
    ASSERT_EQ(CorvaneEngine::GameMode(), GameMode::Battle);
    Press("leaderboardButton");
    Play("wait 2s \n expect leaderboard/board");
    EXPECT_FALSE(IsShown("battleLobby") || IsShown("tilesContainer"));
    Play("tap leaderboard/backToGames \n wait for battleLobby/backButton \n tap battleLobby/backButton \n wait 3s");
    EXPECT_TRUE(IsShown("tilesContainer") && !IsShown("gamesButton"));
    Restart();
    EXPECT_TRUE(LobbyScreenTest::IsUsable()) << "the result is not shown again";
}

// Turns on the popup that welcomes new players, which other tests do without.
struct FirstBattleTest : BattlesTest {
    FirstBattleTest() { SetSetting("FirstTimeFUEPopupAssetId", "FirstTimeFUEPopup"); }
};

TEST_F(FirstBattleTest, HisWelcomeWaitsForAMachineWithoutAClock) {
    Begin();
    StepSeconds(1);
    EXPECT_FALSE(IsShown("letsGoButton"));
    PlayToTheEnd();
    LeaveResult();
    Play("tap battleLobby/backButton \n wait 3s \n enter ScorchPepper \n wait for letsGoButton");
    EXPECT_EQ(TextOf("FirstTimeFUEPopup/coins/amount"), FormatCount(Coins()));
}

TEST_F(BattlesTest, ALossPaysNothingAndATieHisOwnWinnings) {
    std::int64_t expected = StartCoins;
    for (const auto& [fate, keepsHisOwn] : {std::pair{"win", false}, {"tie", true}}) {
        backend.Command(Format("battle bot {0}", fate));
        replies.Clear();
        Begin();
        Ask("bigWin lose");
        PlayToTheEnd();
        StepSeconds(3.2);
        EXPECT_EQ(IsShown("tieTransform"), keepsHisOwn);
        if (keepsHisOwn) {
            EXPECT_EQ(TextOf("tieHint"), Format("You both keep {0} coins", FormatCount(Winnings())));
        }
        EXPECT_FALSE(IsShown("playerBattleBanner/shieldsRewarded"));
        StepSeconds(4);
        EXPECT_EQ(IsShown("playerBattleBanner/paidOut"), keepsHisOwn);
        LeaveResult();
        EXPECT_EQ(Coins(), expected += (keepsHisOwn ? Winnings() : 0) - Stake) << fate;
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(BattlesTest, WhoTapsOnAtSpinDoesNotSendTheResultAway) {
    Begin();
    const Vec2 place = ScriptPlayer::PlaceOf("spinButton");
    const auto tapTwice = [&] {
        for (const double pause : {0.1, 1.1}) {
            Input::PressPointer(place), Step(2);
            Input::ReleasePointer(place), StepSeconds(pause);
        }
    };
    for (int taps = 0; taps < 60 && !IsShown("tapToContinueButton"); ++taps) tapTwice();
    for (int taps = 0; taps < 10; ++taps) tapTwice();
    ASSERT_TRUE(BattleMatchView::Current());
    LeaveResult();
}

TEST_F(BattlesTest, AResultGoesAwayAlsoWhenItsMachineHasBeenLeft) {
    Begin();
    PlayToTheEnd();
    Play("leave");
    ScriptPlayer().WaitUntil([] { return IsShown("tapToContinueButton"); }, "the result's end", 30);
    Play("tap tapToContinueButton \n wait 1s");
    EXPECT_FALSE(BattleMatchView::Current());
    EXPECT_TRUE(CanTap("settingsButton") && Home()->GamesListView()->IsVisible());
}

TEST_F(BattlesTest, TheRoomsMysteryJackpotGoesIntoTheBattle) {
    backend.Command("battle bot lose");
    backend.Command("jackpot next MysteryBattle");
    Search();
    Play("wait machine \n wait idle \n backend next lose lose");
    PlayToTheEnd();
    EXPECT_GE(Battles().CurrentPlayerBalance(), 250'000);
    EXPECT_EQ(Coins(), StartCoins - Stake + Battles().CurrentPlayerBalance());
    EXPECT_TRUE(IsInSync());
}

TEST_F(BattlesTest, AutoSpinsGoOnWhenTheConnectionIsBack) {
    Begin();
    Play("backend next lose lose \n hold spinButton 1s \n backend refuse socket \n backend kill socket \n wait 6s");
    EXPECT_TRUE(IsShown("poorConnectionIndicator/notice"));
    EXPECT_EQ(replies.Count(), 1);
    Play("backend heal \n wait gone poorConnectionIndicator \n wait 1s");
    EXPECT_EQ(replies.Count(), 2);
    ForgetErrors();
}

TEST_F(BattlesTest, TheMachineSpinsForAPlayerWhoForgetsTo) {
    Begin();
    Ask("lose lose");
    StepSeconds(4);
    EXPECT_FALSE(IsShown("spinTimeout"));
    StepSeconds(2);
    EXPECT_TRUE(IsShown("spinTimeout"));
    StepSeconds(8);
    EXPECT_TRUE(replies.IsEmpty());
    StepSeconds(2);
    EXPECT_EQ(replies.Count(), 1);
    EXPECT_FALSE(IsShown("spinTimeout"));

    // If he spins himself, the countdown disappears, and the machine makes no spin of its own.
    ASSERT_TRUE(StepUntil([] { return IsShown("spinTimeout"); }, 30));
    Spin();
    EXPECT_FALSE(IsShown("spinTimeout"));
    StepSeconds(16);
    EXPECT_EQ(replies.Count(), 2);
}

TEST_F(BattlesTest, WhoHasSpunFirstSeesWhomHeWaitsFor) {
    backend.Command("battle bot stall");
    Begin();
    Ask("lose lose");
    Spin(), Play("wait idle");
    EXPECT_FALSE(IsShown("opponentWait"));
    Spin(), StepSeconds(8);
    Play("expect opponentWait/infoText 0 / 2 \n expect opponentWait/playerNameText " + Battles().OpponentInfo()->Callsign);
    CompetitivePlayerInfo rival = *Battles().OpponentInfo();
    std::tie(rival.CurrentSpin, rival.TotalFreeSpins) = std::tuple(2, 7);
    backend.Core().Sockets().Push(Stats()->PlayerId(), 125, JsonValueOf(rival));
    Play("wait 300ms \n expect opponentWait/infoText 2 / 2 \n expect opponentWait/deed " + Localized("BattleStillSpinning"));
    ScriptPlayer().WaitUntil([] { return bool(BattleMatchView::Current()); }, "the result", 400);
    EXPECT_FALSE(IsShown("opponentWait"));
}

TEST_F(BattlesTest, TheOpponentsLuckIsAnnouncedOnceForEachSpin) {
    backend.Command("battle bot stall");
    Begin();
    CompetitivePlayerInfo rival = *Battles().OpponentInfo();
    const auto alertAfter = [&](int stampStep, std::int64_t lineWin, std::int64_t jackpot, bool freeGames) -> std::string {
        StepSeconds(5.6);
        rival.LastUpdate += stampStep;
        std::tie(rival.LastMatchesWin, rival.LastJackpotWin, rival.WonFreeGame) = std::tuple(lineWin, jackpot, freeGames);
        backend.Core().Sockets().Push(Stats()->PlayerId(), 125, JsonValueOf(rival));
        StepSeconds(0.3);
        return IsShown("infoText") ? TextOf("infoText") : "";
    };
    EXPECT_EQ(alertAfter(1, 4'999, 0, false), "");
    EXPECT_EQ(alertAfter(1, 5'000, 0, false), "5,000");
    EXPECT_EQ(alertAfter(0, 5'000, 0, false), "");
    EXPECT_EQ(alertAfter(1, 5'000, 70'000, false), "70,000");
    EXPECT_EQ(alertAfter(1, 5'000, 70'000, true), "FREE SPINS!");
}

TEST_F(BattlesTest, APickDoesNotKeepTheOpponentWaiting) {
    Begin("ThroneHeart");
    Ask("freeGames");
    Spin();
    Play("wait for scatterButton \n wait 1s \n expect scatterButton \n wait gone scatterButton within 10s \n wait 500ms");
    EXPECT_TRUE(Machine()->Reels()[2]->GetSymbolView(1)->OwnerSceneObject().Find("chosenSymbolImage")->IsActiveInHierarchy());
    ScriptPlayer().WaitUntil([&] { return replies.Count() > 1; }, "the first free spin", 20);
}

TEST_F(BattlesTest, TheClansChatMakesWayForTheOpponentsCardAndTheEmotes) {
    Prepare();
    backend.Command("clan join");
    Play("fetch \n wait 2s");
    Begin();
    Play("wait for chatButton \n tap chatButton \n wait 500ms \n tap chatCloseButton \n wait 500ms \n"
         "tap opponentProfileButton \n wait 1s");
    EXPECT_FALSE(CanTap("chatButton"));
    Play("tap playerProfileButton \n wait 1s \n tap leftCloseButton \n wait for chatButton within 2s \n tap emotesButton \n wait 500ms");
    EXPECT_FALSE(CanTap("chatButton"));
    Play("tap emotesPanel/goodLuck \n wait for chatButton within 2s");
}

TEST_F(BattlesTest, ASpinThatOnlyTheBackendKnowsReloadsTheMachine) {
    Begin();
    Ask("bigWin lose");
    backend.Command("fail lose spinV2 9");
    Spin();
    Play("wait 500ms \n backend kill socket \n wait for reloadButton \n expect counterText \n backend heal \n wait gone reloadButton \n"
         "wait 1s \n wait machine \n wait 2s \n expect numOfSpinsText 1 / 2");
    EXPECT_EQ(Battles().CurrentPlayerBalance(), replies.First().won);
    PlayToTheEnd();
    LeaveResult();
    EXPECT_TRUE(IsInSync());
    ForgetErrors();
}

// The backend has heard nothing of him for a minute and has played his spins. He doesn't know it yet, and spins.
TEST_F(BattlesTest, WhoSpinsWhenTheBackendHasDoneSoForHimSeesHowTheBattleGoesOn) {
    struct Absence {
        std::string outcome;
        bool outlastsBattle;
    };
    for (const auto& [outcome, outlastsBattle] : {Absence{"lose", true}, {"lose", false}, {"freeGames", false}}) {
        SCOPED_TRACE(Format("{0} {1}", outcome, outlastsBattle));
        backend.Command("battle bot stall");
        replies.Clear();
        Begin();
        Ask(outcome);
        Spin();
        PlayUntil([&] { return replies.Count() == 2 || Machine()->IsAtRest(); });
        backend.Command("battle bot usual");
        do backend.Command("clock +61s"), backend.Core().OnTick();
        while (outlastsBattle && !Hall().Battles.IsEmpty());

        const int ownSpins = replies.Count();
        if (Machine()->DoesNextSpinCost()) Machine()->OrderSpins(1); // a free spin follows by itself
        if (!outlastsBattle) {
            backend.Command("battle bot stall");
            ScriptPlayer().WaitUntil([] { return IsShown("opponentWait"); }, "the sight of his opponent", 30);
            backend.Command("battle bot usual");
        }
        LeaveResult();
        EXPECT_EQ(replies.Count(), ownSpins);
        EXPECT_THAT(Errors(), testing::ElementsAre(HasSubstr("The battle has no spin left")));
        ForgetErrors();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(BattlesTest, AResultThatTheGameDidNotLiveToShowComesAtTheNextStartAndOnlyThen) {
    Begin();
    Play("backend refuse socket \n backend kill socket \n wait 1s");
    LetItEnd();
    backend.Command("heal");
    for (int start = 0; start < 3; ++start) {
        ScriptPlayer().WaitUntil([] { return bool(BattleMatchView::Current()); }, "the result", 60);
        Restart();
    }
    LeaveResult();
    EXPECT_TRUE(IsInSync());
    Restart();
    EXPECT_TRUE(LobbyScreenTest::IsUsable());
    ForgetErrors();
}

TEST_F(BattlesTest, ASearchThatFailsCostsNothingAndSaysWhy) {
    const auto expectRefusal = [&](const char* title) {
        StepSeconds(0.5);
        EXPECT_EQ(PopupTitle(), Localized(title));
        Press("primaryButton");
        EXPECT_TRUE(LobbyScreenTest::IsUsable());
        EXPECT_TRUE(Hall().Searches.IsEmpty() && IsInSync() && Coins() == StartCoins);
    };
    backend.Command("battle suspend");
    Search();
    expectRefusal("CompetitiveSuspendedTitle");
    backend.Command("battle open");

    Search("SwiftPotMaxStack");
    expectRefusal("CompetitiveNotConnectedPopupTitle");

    const auto locked = GameEngine::GetVO<CompetitiveGameInfoVO>("ScorchPepper");
    locked->UnlockLevel = 151;
    Battles().OpenBattleBetPopup(locked->CasinoGameEnum());
    expectRefusal("BattleGameLockedTitle");

    Search();
    Play("wait 1s \n backend refuse socket \n backend kill socket");
    expectRefusal("CompetitiveNotConnectedPopupTitle");
    Search();
    expectRefusal("CompetitiveNotConnectedPopupTitle");
    ForgetErrors();
}

TEST_F(BattlesTest, ARefusedSearchTellsWhatHeHasSpentOnAnotherDevice) {
    Prepare();
    Home()->OpenBattleLobby();
    Play("wait for gamesButton");
    backend.Command("set PlayerStatsTO.RegularCurrency 500");
    Search();
    Press("primaryButton");
    StepSeconds(1);
    EXPECT_EQ(Coins(), 500);
}

TEST_F(BattlesTest, ASearchGoesOnWhenItsDeadSocketIsReplaced) {
    Meddler line(backend);
    line.StepIn();
    Restart();
    Search();
    StepSeconds(1);
    line.KillSockets();
    ASSERT_TRUE(StepUntil([] { return bool(Battles().OpponentInfo()); }, 30));
    EXPECT_TRUE(IsInSync());
}

TEST_F(BattlesTest, WhileItsServerIsOutOfReachHePlaysOnAndTheBattleEndsWithoutHim) {
    LoseServerAfterASpin();
    Play("wait for primaryButton within 20s");
    EXPECT_EQ(PopupTitle(), Localized("BattleOutOfReachTitle"));
    Press("primaryButton");
    EXPECT_TRUE(LobbyScreenTest::IsUsable());
    for (const bool isPaused : {true, false}) Device::SetPaused(isPaused), StepSeconds(1);

    Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait idle");
    LetItEnd();
    Play("leave");
    LeaveResult();
    EXPECT_EQ(ServerStats().BattlesPlayed, 1);
    EXPECT_TRUE(IsInSync());
    ForgetErrors();
}

TEST_F(BattlesTest, InTheLobbyHeSeesHowABattleOutOfReachHasEndedAsSoonAsTheLineIsBack) {
    for (const char* meanwhile : {"wait 1s", "fetch \n wait 1s"}) {
        SCOPED_TRACE(meanwhile);
        LoseServerAfterASpin();
        Play("wait for primaryButton within 20s"), Press("primaryButton");
        LetItEnd();
        Play(meanwhile);
        backend.Command("heal");
        LeaveResult();
        EXPECT_TRUE(IsInSync());
    }
    ForgetErrors();
}

TEST_F(BattlesTest, ABattleThatEndedOutOfReachIsShownBeforeTheNextIsSought) {
    LoseServerAfterASpin();
    Play("wait for primaryButton within 20s"), Press("primaryButton");
    Home()->OpenBattleLobby();
    Play("wait for gamesButton \n wait 2s");
    Home()->GamesListView()->OpenGameLauncher(GameOf("SavannaHunt"));
    Press("BattleBetButton1/button");
    LetItEnd();
    backend.Command("heal");
    ASSERT_TRUE(StepUntil([] { return Battles().IsConnected(); }, 60));
    StepSeconds(2);
    EXPECT_TRUE(IsInSync()) << "what he buys in an open window needs the true balance";

    Tap("findMatchButton");
    LeaveResult();
    EXPECT_EQ(ServerStats().BattlesPlayed, 1);
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(Coins(), StartCoins - Stake + ServerStats().TotalBattleWins);
    ForgetErrors();
}

TEST_F(BattlesTest, TheBackendAllowsNoSpinThatWasNotPaidFor) {
    Begin();
    const std::string id = Battles().CurrentGameId();
    Server::Call call(backend.Core(), backend.Core().Store().Find(Stats()->PlayerId()));
    const auto spin = [&](const char* game, const char* multiplier, const std::string& battleId) {
        const auto* method = Server::ServiceMethod::All().Find([](const auto* each) { return each->name == "slotsService/spinV2"; });
        const std::string fields[] = {game, multiplier, battleId, "0", "null", "0", "Battle"};
        bool isAllowed = true;
        try {
            method->run(call, fields);
        } catch (const std::exception&) {
            isAllowed = false;
            backend.Core().Store().Undo();
        }
        backend.Core().Store().Commit();
        return isAllowed;
    };
    backend.Command("next lose lose");
    EXPECT_FALSE(spin("SavannaHunt", "250", id));
    EXPECT_FALSE(spin("ScorchPepper", "10", id));
    EXPECT_FALSE(spin("SavannaHunt", "10", "another"));
    EXPECT_TRUE(spin("SavannaHunt", "10", id) && spin("SavannaHunt", "10", id));
    EXPECT_FALSE(spin("SavannaHunt", "10", id));
}

// A second player, who only sends socket messages and never opens a machine.
struct SilentRival : Object, ISocketPeer {
    void Send(std::string data, bool) override { heard.Add(JsonValue::Parse(data)); }
    void Close(std::string) override {}
    JsonValue Last(int event) const {
        const auto all = heard.Where([&](const JsonValue& message) { return message["Event"] == event; });
        return all.IsEmpty() ? JsonValue() : all.Last();
    }
    List<JsonValue> heard;
};

TEST_F(BattlesTest, TwoPlayersMeetAndOneWhoLeavesHasHisSpinsPlayed) {
    Server::BackendCore& core = backend.Core();
    const auto rivalsCoins = [&] { return core.Store().Find("4711")->Peek<PlayerStatsTO>().RegularCurrency; };
    backend.AddPlayer("4711", 1);
    core.Command("level 150", "4711");
    const std::int64_t rivalsStart = rivalsCoins();
    const auto rival = Create<SilentRival>();
    core.OnSocketOpened(rival, "/socket/?pid=4711&secret=1");
    const auto say = [&](const char* message) { core.OnSocketMessage(*rival, message, true); };

    Search();
    StepSeconds(1);
    say(R"({"Event": 110, "Data": {"Multiplier": 10, "BaseGameId": "ScorchPepper", "Spins": 2}})");
    StepSeconds(1);
    EXPECT_TRUE(Battles().IsSearching() && !rival->Last(122).IsNull()) << "nothing begins before both are ready";
    say(R"({"Event": 123, "Data": {"IsReady": true}})");
    Play("wait machine \n wait idle");
    EXPECT_EQ(Battles().OpponentInfo()->PlayerId, "4711");
    say(R"({"Event": 160, "Data": {"EmoteVoId": "goodLuck"}})");
    Play("wait 500ms \n expect opponentEmoteView/textTooltip");
    core.OnSocketClosed(*rival);

    Ask("bigWin lose");
    PlayToTheEnd();
    const auto battle = Battles().CurrentCompetitiveGameSTO();
    EXPECT_EQ(battle->GetOpponentInfo()->CurrentSpin, 2);
    LeaveResult();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(Coins() + rivalsCoins(), StartCoins + rivalsStart - 2 * Stake + Winnings() + battle->GetOpponentInfo()->CurrentBalance);
}

TEST_F(BattlesTest, ABattleThatIsCalledOffIsPaidBackOnceAndToldUntilHeHasSeenIt) {
    Begin();
    for (const char* command : {"battle void", "fail cut fetchPlayer"}) backend.Command(command);
    StepSeconds(0.5);
    EXPECT_EQ(PopupTitle(), Localized("ConnectionErrorTitle"));
    StepSeconds(10);
    AwaitStart();
    for (int start = 0; start < 2; ++start) {
        StepSeconds(2);
        EXPECT_EQ(PopupTitle(), Localized("CompetitiveServerErrorTitle"));
        if (start == 0) Restart();
    }
    Press("primaryButton");
    Restart();
    EXPECT_TRUE(LobbyScreenTest::IsUsable());
    EXPECT_EQ(Coins(), StartCoins);
    ForgetErrors();
}

TEST_F(BattlesTest, ALineThatIsBackBeforeTheMachineLetsHimSpin) {
    Meet();
    backend.Command("kill socket");
    for (const bool isThere : {false, true}) ASSERT_TRUE(StepUntil([&] { return Battles().IsConnected() == isThere; }, 5));
    Battles().LoadPlayerGame();
    Play("wait machine \n wait idle \n wait 2s");
    EXPECT_TRUE(Battles().CanSpin());
    ForgetErrors();
}

// The backend deducts the stake when both players are ready, the client only when it is told so.
TEST_F(BattlesTest, AFetchAroundTheStartCountsTheStakeOnce) {
    const auto tellBackend = [&](std::int64_t coins) { backend.Command(Format("give Coins {0}", coins)); };
    Search();
    StepSeconds(1);
    SCOPED_TRACE("the answer has the stake, and overtakes the word of the start");
    tellBackend(-Stake);
    Stats()->RequestFetchStateIfInLobby();
    StepSeconds(0.5);
    EXPECT_EQ(Coins(), StartCoins);
    tellBackend(Stake);

    SCOPED_TRACE("the answer lacks the stake, and comes after the start");
    backend.Command("delay 500");
    Stats()->RequestFetchStateIfInLobby();
    Step(5);
    backend.Command("clock +5s");
    ASSERT_TRUE(StepUntil([] { return bool(Battles().OpponentInfo()); }, 0.4));
    backend.Command("delay 0");
    Play("wait machine \n wait idle");
    EXPECT_EQ(Coins(), StartCoins - Stake);
    EXPECT_TRUE(IsInSync());
}

// He has closed the game during a battle. At the next start he first reads a message, and meanwhile the client fetches his data again, as
// it does for news of his clan. The battle's result must still come after the message.
TEST_F(BattlesTest, HowALeftBattleHasEndedIsToldHoweverOftenHeIsFetchedBefore) {
    const auto fetch = [] { Stats()->RequestFetchStateIfInLobby(), StepSeconds(1); };
    backend.Command("battle bot lose");
    for (const std::string ending : {"early", "late", "void"}) {
        SCOPED_TRACE(ending);
        Begin();
        Ask("bigWin");
        Spin();
        WaitIdle();
        Kill();
        if (ending == "early") LetItEnd();
        if (ending == "void") backend.Command("battle void");
        backend.Command("message " + ending);
        Start();
        fetch();
        if (ending == "late") LetItEnd();
        fetch();
        Press("primaryButton");
        if (ending != "void") {
            LeaveResult();
        } else {
            EXPECT_EQ(PopupTitle(), Localized("CompetitiveServerErrorTitle"));
            Press("primaryButton");
        }
        StepSeconds(2);
        EXPECT_TRUE(IsInSync());
    }
}

// He begins a battle on his tablet and goes on with it here, where he has played another battle before. The game must not take the new
// battle for the finished one.
TEST_F(BattlesTest, ABattleThatHeTakesOverFromAnotherDeviceIsRejoinedAfterACut) {
    Begin();
    PlayToTheEnd();
    LeaveResult();

    const auto tablet = Create<SilentRival>();
    Server::BackendCore& core = backend.Core();
    OpenSocket(tablet);
    core.OnSocketMessage(*tablet, R"({"Event": 110, "Data": {"Multiplier": 10, "BaseGameId": "SavannaHunt", "Spins": 2}})", true);
    backend.Command("clock +5s");
    ASSERT_TRUE(StepUntil([&] { return !tablet->Last(122).IsNull(); }));
    core.OnSocketMessage(*tablet, R"({"Event": 123, "Data": {"IsReady": true}})", true);
    core.OnSocketClosed(*tablet);
    Stats()->RequestFetchStateIfInLobby();
    StepSeconds(1);

    CorvaneEngine::SetGameMode(GameMode::HighRoller);
    Play("enter ScorchPepper \n wait idle \n tap homeButton \n wait 1s \n wait machine \n wait idle \n backend kill socket \n wait 1s");
    EXPECT_FALSE(Battles().IsConnectedToGame());
    EXPECT_EQ(CorvaneEngine::GameMode(), GameMode::Battle) << "whichever room he comes from";
    EXPECT_TRUE(StepUntil([] { return Battles().IsConnectedToGame(); }, 10));
    PlayToTheEnd();
    LeaveResult();
    EXPECT_TRUE(IsInSync());
    ForgetErrors();
}

// He opens his tablet while he waits for his rival's last spins.
TEST_F(BattlesTest, EachOfHisDevicesShowsHowTheBattleHasEnded) {
    backend.Command("battle bot stall");
    Begin();
    Ask("lose lose");
    Spin(), WaitIdle(), Spin();
    ASSERT_TRUE(StepUntil([] { return IsShown("opponentWait"); }, 20));
    const auto tablet = Create<SilentRival>();
    OpenSocket(tablet);
    backend.Command("battle bot usual");
    while (tablet->Last(140).IsNull()) {
        backend.Core().OnSocketMessage(*tablet, R"({"Event": 100, "Data": {}})", true);
        Step();
    }
    LeaveResult();
    EXPECT_TRUE(IsInSync());
}

TEST(BattleTiersTest, FollowTheSettingsInTheirOrder) {
    const auto tiers = CompetitiveGameCostInfo::Tiers({"5&2&1", "0&5", "1&10&20", "10&5~20&10~50", 1000});
    EXPECT_THAT(tiers, testing::ElementsAre(CompetitiveGameCostInfo{5, 0, 1000, 10, 5, 1}, CompetitiveGameCostInfo{2, 5, 1000, 20, 10, 10},
                                            CompetitiveGameCostInfo{1, 0, 1000, 50, 0, 20}));
    EXPECT_TRUE(CompetitiveGameCostInfo::Tiers({}).IsEmpty());
}

TEST_F(BattlesTest, FreeSpinsThatHeHasWonOnAnotherDeviceOutlastABattle) {
    for (const bool isBefore : {true, false}) {
        SCOPED_TRACE(isBefore);
        if (isBefore) Prepare(), OtherDevice(backend).WinFreeSpins();
        Begin();
        if (!isBefore) OtherDevice(backend).WinFreeSpins(), Restart(), Play("wait machine \n wait idle");
        PlayToTheEnd();
        EXPECT_EQ(Battles().PlayerInfo()->CurrentSpin, 2);
        LeaveResult();
        EXPECT_TRUE(IsInSync());
        EXPECT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
        Press("primaryButton");
        Play("wait machine \n leave");
        EXPECT_TRUE(IsInSync());
    }
}

}
}
