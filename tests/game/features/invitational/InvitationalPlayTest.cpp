#include "backend/slots/SlotSession.h"
#include "engine/platform/Preferences.h"
#include "game/casino/services/SlotsState.h"
#include "game/features/blackjack/BlackjackState.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/invitational/InvitationalTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::HasSubstr;

struct InvitationalPlayTest : InvitationalTest {
    static void EnterRoom() {
        Home()->OpenInvitationalView();
        Press("playButton");
        Play("wait for invitationalLobbyContainer/backButton \n wait 2s");
    }
    static std::int64_t Score() {
        auto board = TournamentLeaderBoardService(Tournaments().ActiveTournament(TournamentDataSource::Invitational)->Id(), -1, -1);
        StepSeconds(1);
        const auto mine = board->MyPage.Find([](const auto& row) { return row->IsDisplayingMyData(); });
        return mine ? mine->Score : 0;
    }
    std::string Purse() {
        const PlayerStatsTO stats = ServerStats();
        return Format("{0} coins, {1} XP, {2} fragments", stats.RegularCurrency, stats.XP, stats.LoyaltyFragments);
    }
};

TEST_F(InvitationalPlayTest, ChipsAloneArePlayedAndScoredUntilTheyRunOut) {
    StartAsMemberOf("Open");
    const std::string before = Purse();
    EnterRoom();
    Play("enter SavannaHunt \n wait idle \n tap statsView/chips \n wait 500ms \n expect balanceAmountText 100,000");
    Play("backend next win freeGames \n repeat 2 \n tap spinButton \n wait 1s \n wait idle within 300s \n end");
    EXPECT_FALSE(IsShown("balanceAmountText"));
    EXPECT_EQ(Chips(), ServerStats().InvitationalBalance);
    EXPECT_EQ(Score(), Chips() - 100'000 + 2 * 1000);

    Give("InvitationalChips", 1000 - Chips());
    Play("backend next lose \n tap spinButton \n wait 1s \n wait idle \n tap spinButton");
    EXPECT_EQ(PopupTitle(), "OUT OF CHIPS");
    Press("primaryButton"), Step(), AwaitStart();
    EXPECT_FALSE(CorvaneEngine::IsInvitational());
    Home()->OpenInvitationalView();
    Play("wait for tournamentTabButton \n wait 1s \n expect balanceText 0");
    EXPECT_FALSE(IsOn("playButton"));
    EXPECT_EQ(TextOf("playButton/label"), "OUT OF CHIPS");
    EXPECT_EQ(Purse(), before);
    EXPECT_TRUE(IsInSync());
}

TEST_F(InvitationalPlayTest, WhoFollowsALinkInTheRoomPlaysOnFromThere) {
    StartAsMemberOf("Open");
    EnterRoom();
    backend.Command("link corvane-vq://invitational");
    Press("playButton");
    Play("wait for SavannaHuntTile");
}

TEST_F(InvitationalPlayTest, WhoFollowsALinkFromHisAlbumStandsInTheRoom) {
    StartAsMemberOf("Open");
    Home()->OpenCardCollectionsView("GrandTour");
    Play("wait for claimChestButton \n backend link corvane-vq://invitational");
    Home()->CloseWindow("Collections");
    Press("playButton"), Press("SavannaHuntTile");
    Play("wait for betButton2");
}

TEST_F(InvitationalPlayTest, TheLauncherPromisesTheJackpotOfTheRoomsHighestBet) {
    StartAsMemberOf("Open");
    EnterRoom();
    Press("SavannaHuntTile");
    Play("wait for betButton2 \n wait 1s");
    EXPECT_EQ(TextOf("SavannaHuntLauncher/progressiveValueText2"), TextOf("betButton2/progressiveValueText"));
}

TEST_F(InvitationalPlayTest, TheHintOnAHigherBetPromisesNoGemsForChips) {
    StartAsMemberOf("Open");
    EnterRoom();
    Play("enter SavannaHunt \n wait idle \n tap betUpButton \n wait 500ms \n tap betDownButton \n wait 500ms");
    EXPECT_TRUE(IsShown("mysteryDisabledTooltip"));
    EXPECT_FALSE(IsShown("mysteryGemsDisabledTooltip"));
}

TEST_F(InvitationalPlayTest, WithTooFewChipsForOneMachineHeIsLedToTheOthers) {
    StartAsMemberOf("Open");
    EnterRoom();
    Give("InvitationalChips", 1250 - Chips());
    Play("enter SavannaHunt \n wait idle \n tap betUpButton \n tap spinButton \n wait 500ms");
    Play("expect lowCoinsTooltips0/message Not enough chips for this bet!");
    EXPECT_EQ(PopupTitle(), "") << "a lower bet is left";

    Give("InvitationalChips", 750 - Chips());
    Play("wait 1s \n tap betDownButton \n tap spinButton");
    EXPECT_EQ(PopupTitle(), "TOO FEW CHIPS HERE");
    Play("expect popupDescText You have 750 chips left. This machine takes 1,000 or more, but at Luck Dial you can play on with 500.");
    Press("primaryButton");
    Play("wait lobby \n wait 2s");
    EXPECT_TRUE(CorvaneEngine::IsInvitational());
    Play("enter LuckDial \n wait idle \n tap spinButton");
    EXPECT_EQ(PopupTitle(), "TOO FEW CHIPS HERE");
    Play("expect popupDescText You have 750 chips left. Switch off the extra bet, and you can play on with 500.");
    Press("primaryButton");
    Play("wait 1s \n tap doubleBetOnButton \n wait 1s \n backend next lose \n tap spinButton \n wait 1s \n wait idle");
    EXPECT_EQ(Chips(), 250);
    Play("leave \n wait 1s");

    Play("enter SavannaHunt \n wait idle \n tap spinButton");
    EXPECT_EQ(PopupTitle(), "OUT OF CHIPS");
}

TEST_F(InvitationalPlayTest, AJackpotPaysItsMeterInChipsAndAMysteryJackpotSaysThatItPaysCoins) {
    StartAsMemberOf("Open");
    EnterRoom();
    const auto machine = [] { return Scene::Root().GetInChildren<BaseSlotsMachineView>(); };
    Play("enter ScorchPepper \n wait idle \n wait 2s \n expect jackpots/progressiveValueText4 250,000");
    Play("backend next jackpot \n tap spinButton \n wait 1s \n wait idle within 60s");
    EXPECT_EQ(machine()->JackpotWinnings(), 250'000);
    EXPECT_EQ(Chips(), 100'000 - 1000 + machine()->ActiveController()->AllWinnings());

    const std::int64_t coins = Coins(), score = Score();
    Play("tap betUpButton \n backend jackpot next MysteryLobby \n backend next lose \n tap spinButton");
    ASSERT_TRUE(StepUntil([] { return IsShown("jackpotText"); }, 10));
    EXPECT_EQ(TextOf("jackpotText"), "IN COINS");
    Play("wait idle within 60s");
    EXPECT_EQ(Coins(), coins + machine()->MysteryJackpotWinnings());
    EXPECT_EQ(Score(), score);
}

TEST_F(InvitationalPlayTest, AMysteryJackpotThatTheGameDidNotLiveToShowIsCountedUpAtTheNextStart) {
    StartAsMemberOf("Open");
    EnterRoom();
    Play("enter SavannaHunt \n wait idle \n tap betUpButton \n backend jackpot next MysteryLobby \n backend next lose \n tap spinButton \n "
         "wait 500ms");
    EXPECT_EQ(CountedUpAtNextStartOf(*this), 500'000);
}

TEST_F(InvitationalPlayTest, CoinsThatAreWonBesideTheChipsAreCountedInSight) {
    StartAsMemberOf("Open");
    EnterRoom();
    backend.Command("tournament win 1");
    Play("fetch");
    Press("collectButton");
    Play("wait 1500ms \n expect statsView/coins \n wait 4s \n expect statsView/chips");
    EXPECT_FALSE(IsShown("statsView/coins"));
}

TEST_F(InvitationalPlayTest, WhileAGameOfChipsWaitsToBeResumedTheLobbyShowsAllCoins) {
    StartAsMemberOf("Open");
    EnterRoom();
    LeaveAGameUnfinished();
    Start();
    ASSERT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
    ASSERT_GT(SlotsState::Get().LastSpinSTO()->AccumulatedWinnings, 0);
    EXPECT_EQ(ShownCoins(), Coins());
}

TEST_F(InvitationalPlayTest, FreeSpinsThatAnotherDeviceHasLeftAreNotPlayedWithChipsThere) {
    StartAsMemberOf("Open");
    EnterRoom();
    OtherDevice(backend).WinFreeSpins();
    Play("fetch \n wait 1s");
    Press("SavannaHuntTile");
    Press("betButton2");
    Press("primaryButton");
    Play("wait machine \n leave");
    EXPECT_TRUE(IsInSync());
}

// On his other phone he has won free spins with the chips of a tournament. The lobby must ask about them, as the next machine that he opens
// would end them. His coins can't tell the game about these spins, as chips don't change them.
TEST_F(InvitationalPlayTest, FreeSpinsForChipsThatAnotherDeviceHasLeftAreAskedAboutAfterAMachine) {
    StartAsMemberOf("Open");
    Play("enter ScorchPepper \n wait idle");
    OtherDevice phone(backend);
    phone.Play("slotsService/requestNewGameV2", "SavannaHunt/null/10/CIVT");
    backend.Command("next freeGames");
    phone.Play("slotsService/spinV2", "SavannaHunt/10/null/0/null/0/CIVT");
    Play("leave \n wait 2s");
    EXPECT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
}

TEST_F(InvitationalPlayTest, TheRoomIsLeftWhenItsTournamentEndsThoughTheNextOneRuns) {
    StartAsMemberOf("Open");
    Home()->OpenInvitationalLobby();
    Play("wait idle \n wait 2s");
    ASSERT_TRUE(CorvaneEngine::IsInvitational());
    backend.Command("tournament rank 3 invitational");
    WallClock::Advance(TimeSpan::FromDays(1));
    EXPECT_TRUE(StepUntil([] { return CorvaneEngine::IsStandard(); }, 20));
    EXPECT_FALSE(IsShown("InvitationalWinnerView")) << "the next one's window would cover it";
    Press("InvitationalNewUserModal/closeButton");
    Play("wait for InvitationalWinnerView/closeButton");
}

TEST_F(InvitationalPlayTest, AFreeSpinThatIsOnItsWayAtTheEndLeadsToTheNewsOfIt) {
    StartAsMemberOf("Open");
    EnterRoom();
    Play("enter SavannaHunt \n wait idle \n backend next freeGames \n tap spinButton");
    backend.ForgetRequests();
    ASSERT_TRUE(StepUntil([this] { return backend.CountRequests("SavannaHuntFree") == 1; }, 30));
    backend.Command("delay 3000");
    ASSERT_TRUE(StepUntil([this] { return backend.CountRequests("SavannaHuntFree") == 2; }, 30));
    Skip("tournament ends 1 invitational");
    Play("wait for primaryButton within 30s \n wait 4s");
    EXPECT_EQ(PopupTitle(), "TOURNAMENT OVER");
}

// An invitational ranks the players by what they win in it. So nobody may bring free spins or filled meters from the last one.
TEST_F(InvitationalPlayTest, EachInvitationalBeginsWithEmptyMetersAndWithoutFreeSpins) {
    const auto hasGathered = [this](std::string_view key) {
        return !backend.Core().Store().Find(Stats()->PlayerId())->Peek<Server::BetStates>(key).entries.IsEmpty();
    };
    StartAsMemberOf("Open");
    Play("enter Ziggurat \n wait idle \n backend next column \n tap spinButton \n wait 1s \n wait idle \n leave \n wait idle");
    EnterRoom();
    Play("enter Ziggurat \n wait idle \n backend next column \n tap spinButton \n wait 1s \n wait idle");
    EXPECT_TRUE(hasGathered("ZigguratChips"));
    Play("leave \n wait idle");
    LeaveAGameUnfinished();
    WallClock::Advance(TimeSpan::FromDays(1));
    backend.Command("invitational join");
    Restart();
    EXPECT_FALSE(hasGathered("ZigguratChips"));
    EXPECT_TRUE(hasGathered("Ziggurat"));
    EXPECT_FALSE(backend.Core().Store().Find(Stats()->PlayerId())->Peek<Server::SlotSession>().round);
}

TEST_F(InvitationalPlayTest, AnOpenWindowGoesOnToTheNextInvitational) {
    StartAsMemberOf("Royal");
    Home()->OpenInvitationalView();
    Play("wait for playButton \n expect InvitationalView/title THE ROYAL");
    Skip("tournament starts 3 invitational");
    backend.Command("invitational join");
    Play("fetch");
    for (const char* tab : {"mainTabButton", "tournamentTabButton"})
        Play(Format("wait 4s \n expect InvitationalView/title SLOTS OPEN \n tap {0}", tab));

    Skip("tournament starts 3 invitational");
    // He hasn't joined this third tournament. So he must be asked to join, and not play on with the chips of the second.
    Play("wait for summaryModal/continueButton");
}

TEST_F(InvitationalPlayTest, ItRunsFromItsCountdownToAPrizeThatComesOnceThoughTheClaimIsKilled) {
    StartAt("Royal");
    backend.Command("tournament starts 100 invitational");
    backend.Command("invitational join");
    Restart();
    Home()->OpenInvitationalView();
    Play("wait for tournamentTabButton \n expect inactiveParent \n expect timeUntilParent \n tap closeButton");
    Skip("tournament starts 5 invitational");
    Play("wait for InvitationalSoonNotificationView/dismissButton \n wait for InvitationalLiveNotificationView/dismissButton");
    Play("expect InvitationalLiveNotificationView/value 100K");
    Home()->OpenInvitationalView();
    Play("wait for playButton \n expect balanceText 100,000 \n expect timeRemainingParent");

    backend.Command("tournament rank 3 invitational");
    Press("playButton");
    backend.Command("usualbet 5000000"); // this must not change the prize that he was told when he entered
    Play("wait for invitationalLobbyContainer/backButton \n wait 2s \n enter SavannaHunt \n wait idle");
    Play("backend next freeGames \n tap spinButton \n wait 2s");
    backend.Command("tournament rank 3 invitational");
    Skip("tournament ends 2 invitational");
    Play("wait for primaryButton");
    EXPECT_EQ(PopupTitle(), "TOURNAMENT OVER");
    Press("primaryButton"), Step(), AwaitStart();

    Play("wait for InvitationalWinnerView/closeButton \n expect rankText 3rd PLACE \n expect prizeText 250K Coins");
    backend.Command("fail silence claimTournamentReward");
    Press("InvitationalWinnerView/closeButton"), StepSeconds(1);
    Restart();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    backend.Command("fail lose claimTournamentReward");
    Press("InvitationalWinnerView/closeButton");
    Play("wait gone InvitationalWinnerView");
    EXPECT_THAT(analytics->Take(), HasSubstr("invitational_prize_key='InvitationalItemPrize' reward_amount=0 reward_type='N/A'"));
    ExpectError("Failed to execute service batch", 1), ExpectError("Retrying execution", 1);
    const auto prizes = Messages(InboxMessageTypeEnum::InvitationalReward);
    ASSERT_EQ(prizes.Count(), 1);
    EXPECT_EQ(prizes[0]->RewardAmount, 250'000);
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(InvitationalPlayTest, WhoHasBookedHisSeatBeforeIsToldAsHeStartsTheGame) {
    StartAt("Royal");
    backend.Command("tournament starts 100 invitational");
    backend.Command("invitational join");
    Restart();
    backend.Command("clock +1h");
    Restart();
    Play("wait for InvitationalLiveNotificationView/dismissButton");
}

TEST_F(InvitationalPlayTest, WhoHasEnteredOnlyTheNextOneIsToldAtHisMachineThatItBegins) {
    StartAt("Royal");
    backend.Command("invitational join");
    backend.Command("clock -1d");
    Restart();
    ASSERT_FALSE(Invitationals().IsInvitationalMember());
    Play("enter ScorchPepper \n wait idle");
    Skip("tournament starts 20 invitational");
    Play("wait for InvitationalSoonNotificationView/dismissButton \n wait 20s \n backend next lose \n tap spinButton");
    Play("wait for InvitationalLiveNotificationView/dismissButton");
}

TEST_F(InvitationalPlayTest, WhoBooksInThePauseAndWaitsInTheLobbyIsToldThatItBegins) {
    StartAt("Royal");
    Skip("tournament starts 100 invitational");
    Invitationals().RequestLinkInvitation(backend.Command("invitational invite"));
    Play("wait for InvitationalSoonNotificationView/dismissButton within 60s");
    Play("wait for InvitationalLiveNotificationView/dismissButton within 90s");
}

TEST_F(InvitationalPlayTest, ANewcomerWhomAFriendHasInvitedFindsTheWayBackInTheLobbyAtOnceAndLater) {
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    StartAt("Open");
    EXPECT_FALSE(IsShown("invitationalButton"));
    backend.Command(Format("link corvane-vq://invitational/{0}", backend.Command("invitational invite")));
    Play("wait for formButton");
    FillFormWithCode();
    Press("confirmButton"), Press("resultSuccessButton"), Press("InvitationalView/closeButton");
    Press("invitationalButton"), Press("InvitationalView/closeButton");
    Restart();
    Press("invitationalButton");
    Play("wait for InvitationalView/playButton");
}

TEST_F(InvitationalPlayTest, WhoRunsOutOfCoinsAfterItsEndIsToldThatItsPrizeWaits) {
    SetSetting("LowCoinsThreashold", 0); // otherwise the piggy bank's offer would come first
    StartAsMemberOf("Open");
    Play("enter ScorchPepper \n wait idle");
    backend.Command("tournament rank 3 invitational");
    Skip("tournament ends 0 invitational");
    // The game learns of the prize when it asks the backend what he has won. It does so at the end of each regular tournament, but the test
    // does it at once.
    Tournaments().CheckForWin(Cup()->Id());
    StepSeconds(1);
    SetCoins(1);
    Play("tap spinButton \n wait 1s \n tap LowCoinsPopup/Tournaments \n wait for InvitationalWinnerView/closeButton");
}

TEST_F(InvitationalPlayTest, TheStandingsShowWhatHeWonAndAskOnceAtTheEnd) {
    StartAsMemberOf("Open");
    backend.Command("tournament rank 5 invitational");
    backend.Command("tournament starts 1 invitational");
    backend.Command("invitational join");
    backend.Command("clock +1h");
    Restart();
    Press("InvitationalWinnerView/closeButton");
    Play("wait gone InvitationalWinnerView");
    const auto wonRow = [](std::string_view rank) {
        std::string& wins = Stats()->PlayerStatsTO()->InvitationalTournamentWins;
        wins = Format("{0}@{1},", Text::Split(wins, '@').First(), rank);
        Home()->OpenInvitationalView();
        Play("wait for playButton \n drag schedule 900 0 \n wait 1s"); // back to the invitational that is over
        List<std::string> won;
        for (const auto& row : ScriptPlayer::FindShown("prizesParent")->Children())
            if (row->FindChild("winnerTransforms0")->IsActiveInHierarchy())
                won.Add(AsWritten(row->FindChild("rankText")->Get<Label>()->Text()));
        return Text::Join(won, " and ");
    };
    EXPECT_EQ(wonRow("1"), "1<sup>st</sup>");
    EXPECT_EQ(wonRow("12"), "Below 10<sup>th</sup>");
    EXPECT_EQ(wonRow("5"), "4<sup>th</sup> – 10<sup>th</sup>");

    Press("tournamentTabButton"), Press("InvitationalTournamentRulesView/closeButton"), Press("quickInfoView/previousButton");
    Play("wait for currentButton \n expect rank5/chipImage");
    EXPECT_EQ(TextOf("rank5/nameText"), Stats()->CallSign());
    Press("currentButton");
    Skip("tournament ends 8 invitational");
    EXPECT_FALSE(IsShown("InvitationalTournamentRulesView"));
    backend.ForgetRequests();
    StepSeconds(15);
    EXPECT_EQ(backend.CountRequests("getTournamentLeaderBoard"), 1);
    Play("expect tournamentInfoTimerView/titleText ENDED");
}

TEST_F(InvitationalPlayTest, BlackjackForChipsScoresAndItsRoundWaitsOnlyForItsOwnTournament) {
    StartAsMemberOf("Aces");
    const std::string before = Purse();
    EnterRoom();
    EXPECT_TRUE(IsShown("BlackjackTile") && IsShown("BlackjackLauncher")) << "its only game opens by itself";
    EXPECT_FALSE(IsShown("SavannaHuntTile"));
    Play("sit \n backend stack KH 9 QH 8 \n tap betButton \n wait 1s \n wait idle \n tap standButton \n wait 1s \n wait idle");
    EXPECT_EQ(Chips(), 25'100);
    EXPECT_EQ(Score(), 200);
    Give("InvitationalChips", 1500 - Chips()); // fewer than the smallest bet for coins, but enough for one with chips
    Play("backend stack KH 9 QH 8 \n tap betButton \n wait 1s \n wait idle");
    Restart();
    EXPECT_TRUE(BlackjackState::Get().ResumableGame());
    backend.Command("invitational Aces");
    Restart();
    EXPECT_FALSE(BlackjackState::Get().ResumableGame());
    EXPECT_EQ(Purse(), before);
}

TEST_F(InvitationalPlayTest, WhoThinksAboutHisHandIsToldOfTheEnd) {
    StartAsMemberOf("Aces");
    EnterRoom();
    Play("sit \n backend stack KH 9 QH 8 \n tap betButton \n wait 1s \n wait idle");
    Skip("tournament ends 1 invitational");
    Play("wait for primaryButton");
    EXPECT_EQ(PopupTitle(), "TOURNAMENT OVER");
}

TEST_F(InvitationalPlayTest, AHandThatHeIsAskedAboutForTooLongIsGone) {
    StartAsMemberOf("Aces");
    EnterRoom();
    Play("sit \n backend stack KH 9 QH 8 \n tap betButton \n wait 1s \n wait idle");
    Start();
    ASSERT_EQ(PopupTitle(), Localized("BlackjackResumeTitle"));
    WallClock::Advance(TimeSpan::FromDays(1));
    StepSeconds(20);
    Press("primaryButton");
    StepSeconds(5);
    EXPECT_TRUE(CorvaneEngine::IsStandard());
    EXPECT_FALSE(IsShown("betButton"));
    EXPECT_TRUE(IsUsable());
}

TEST_F(InvitationalPlayTest, ChipsLeftOverScoreNothingForOneWhoIsNoMember) {
    StartAt("Open");
    Give("InvitationalChips", 5000);
    OtherDevice phone(backend);
    phone.Play("slotsService/requestNewGameV2", "ScorchPepper/null/10/CIVT");
    backend.Command("next win");
    phone.Play("slotsService/spinV2", "ScorchPepper/10/null/0/null/0/CIVT");
    EXPECT_EQ(Score(), 0);

    CorvaneEngine::SetGameMode(GameMode::Invitational);
    Play("enter ScorchPepper \n wait idle \n tap spinButton");
    EXPECT_EQ(PopupTitle(), "TOURNAMENT OVER");
}

}
}
