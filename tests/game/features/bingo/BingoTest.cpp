#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/bingo/BingoManager.h"
#include "game/features/bingo/BingoState.h"
#include "game/features/inbox/InboxManager.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct BingoTest : MachineFixture {
    static Ref<BingoManager> Bingo() { return GameEngine::GetService<BingoManager>(); }
    static BingoCardTO Card() { return *Bingo()->CurrentBingoCardTo(); }
    static void Receive(const BingoCardTO& card) {
        GameEngine::GetStateController<BingoState>()->SetBingoCardTO(Create<BingoCardTO>(card));
    }
    static bool Says(std::string_view path, const char* key) { return TextOf(path) == GameEngine::GetLocalizedString(key); }
    static bool ButtonLooks(const char* look) { return ScriptPlayer::FindShown("bingoButton")->Get<Animator>()->GetBool(look); }
    static void Open() { Play("tap bingoButton \n wait for BingoView/closeButton \n wait 400ms"); }
    static void Close() { Play("tap BingoView/closeButton \n wait gone BingoView"); }

    // The indices of the tiles in this panel whose `part` is shown.
    static List<int> Tiles(const char* panel, const char* part) {
        const Ref<SceneObject> tiles = ScriptPlayer::FindShown(Format("{0}/tilesContainer", panel));
        List<int> shown;
        for (int i = 0; i < tiles->ChildCount(); ++i)
            if (tiles->Child(i)->Find(part)->IsActive()) shown.Add(i);
        return shown;
    }
    static void ExpectAllMarked() {
        EXPECT_EQ(Tiles("cardView", "mark"), ParseBingoNumbers(Card().HitIndices));
        EXPECT_THAT(Tiles("callSheetView", "mark").Select([](int tile) { return tile + 1; }),
                    testing::UnorderedElementsAreArray(ParseBingoNumbers(Card().DroppedNumbers)));
    }

    // Changes the round of bingo on the backend. Then spins once, as the client learns of the change with the reply to a spin. The bet is
    // too small to earn a ball itself.
    void After(std::string_view change) {
        if (!change.empty()) backend.Command(Format("bingo {0}", change));
        Ask("lose");
        Play("tap spinButton \n wait idle");
    }
    static int Prizes() { return GameEngine::GetService<InboxManager>()->CurrentInboxTO()->BingoMessageCount(); }
    static int PrizesInInbox() {
        Play("leave \n wait lobby");
        return Prizes();
    }

    void SetUp() override {
        Start();
        Enter("ScorchPepper");
    }
};

TEST_F(BingoTest, SevenBallsAreCalledOneByOneAndOnlyOnce) {
    After("balls 7");
    Play("expect bingoButton/badge/label 7");
    Open();
    EXPECT_FALSE(ButtonLooks("HasBalls"));
    Tap("skipButton"); // too early to skip anything
    EXPECT_EQ(Tiles("cardView", "mark"), List<int>{12}) << "only the free cell";

    const List<int> dropped = ParseBingoNumbers(Card().DroppedNumbers);
    for (int called = 1; called <= 7; ++called) {
        ASSERT_TRUE(StepUntil([&] { return Tiles("callSheetView", "mark").Count() == called; }, 2));
        EXPECT_EQ(TextOf("called/numberText"), std::to_string(dropped[called - 1]));
        EXPECT_EQ(TextOf("called/letterText"), std::string(1, "BINGO"[(dropped[called - 1] - 1) / 15]));
        EXPECT_EQ(IsShown("ballsRemaningText") ? TextOf("ballsRemaningText") : "", called < 7 ? Format("Balls left: {0}", 7 - called) : "");
        EXPECT_FALSE(IsShown("noBallsText"));
    }
    StepSeconds(1);
    EXPECT_TRUE(IsShown("noBallsText") && Says("noBallsText", "BingoNoBalls"));
    ExpectAllMarked();
    EXPECT_EQ(GameEngine::LocalPlayerDataManager()->GetString("SEEN_DROPPED_NUMBERS_" + CorvaneEngine::PlayerId()), Card().DroppedNumbers);
    Close();

    Restart();
    Enter("ScorchPepper");
    EXPECT_FALSE(ButtonLooks("HasBalls"));
    After("balls 10");
    Play("expect bingoButton/badge/label 10");
    Open();
    EXPECT_EQ(Tiles("callSheetView", "mark").Count(), 7);
    Play("wait 2s \n tap skipButton \n wait 500ms");
    ExpectAllMarked();
    EXPECT_EQ(Bingo()->NewNumbersCount(), 0);

    backend.Command("clock +2h");
    Restart();
    Enter("ScorchPepper");
    After("balls 3");
    Play("expect bingoButton/badge/label 3");
}

TEST_F(BingoTest, AWonCardIsClaimedCelebratedAndPaidOnceAndTheNextRoundStarts) {
    backend.Command("bingo card Gold");
    After("win");
    EXPECT_TRUE(ButtonLooks("IsExpiredSoon")) << "a bingo calls for him";
    const BingoCardTO won = Card();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Open();
    EXPECT_TRUE(IsShown("goldPrizeText") && !IsShown("bronzePrizeText"));
    Play("wait for BingoCelebrationView/closeButton \n wait 500ms");
    EXPECT_EQ(Tiles("cardView", "light"), won.WinningPattern);
    EXPECT_EQ(backend.CountRequests(Format("bingoService/claimReward/{0}/{0}", CorvaneEngine::PlayerId())), 1);
    Tap("BingoCelebrationView/closeButton");
    EXPECT_THAT(analytics->Take(),
                testing::HasSubstr(Format("bingo_reward_claim_event bingo_id='{0}_{1}' bingo_won_line_indices='{2}'",
                                          CorvaneEngine::PlayerId(), won.BingoRoundId, Text::Join(won.WinningPattern, ""))));
    EXPECT_TRUE(Says("messageText", "BingoCardWon") && Says("timerStatusText", "BingoNextRound") && Says("noBallsText", "BingoBreak"));
    Close();
    EXPECT_TRUE(ButtonLooks("IsExpired"));

    EXPECT_EQ(Prizes(), 1) << "who runs out of coins at the machine is told of it";

    Bingo()->RequestBingoCardReward();
    Play("wait for BingoCelebrationView/closeButton \n wait 500ms \n tap BingoCelebrationView/closeButton");
    After("");
    EXPECT_EQ(Card().BingoRoundId, won.BingoRoundId) << "the pause is not over";
    Open();
    WallClock::Advance(TimeSpan::FromMinutes(1));
    Step(2);
    EXPECT_TRUE(Says("noBallsText", "BingoNoBalls")) << "the new card comes with a spin";
    Close();
    After("");
    EXPECT_EQ(Card().BingoRoundId, won.BingoRoundId + 1);
    EXPECT_FALSE(ButtonLooks("IsExpired"));
    EXPECT_EQ(PrizesInInbox(), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(BingoTest, ClosingAWonCardClaimsItFirstAndARestartCelebratesNothingTwice) {
    After("win");
    Open();
    backend.Command("delay 1000");
    Play("repeat 3 \n tap BingoView/closeButton \n wait 200ms \n end \n wait for BingoCelebrationView/closeButton \n wait 500ms");
    EXPECT_EQ(backend.CountRequests("bingoService/claimReward"), 1);
    backend.Command("heal");
    Play("tap BingoCelebrationView/closeButton \n wait 500ms");
    ExpectAllMarked();

    Restart();
    Enter("ScorchPepper");
    Open();
    ExpectAllMarked(); // the device has stored the numbers that he has seen
    Close();
    StepSeconds(2);
    EXPECT_FALSE(IsShown("BingoCelebrationView"));
    EXPECT_EQ(PrizesInInbox(), 1);
}

TEST_F(BingoTest, AClaimThatIsNotEarnedIsRefusedAndTheWindowThenCloses) {
    BingoCardTO forged = Card();
    forged.IsWon = true;
    Receive(forged);
    Open();
    Play("tap BingoView/closeButton \n wait for primaryButton");
    ExpectError("has not won");
    EXPECT_TRUE(WasLogged("Failed to claim Bingo reward."));
    ScriptPlayer::FindShown("BingoView/closeButton")->Get<Button>()->OnClick()();
    Step();
    EXPECT_FALSE(IsShown("BingoView"));
    ForgetErrors();
    Restart();
    EXPECT_EQ(Prizes(), 0);
}

TEST_F(BingoTest, ABingoThatWasNeverLookedAtIsPaidWithTheNextCard) {
    After("win");
    backend.Command("clock +2h");
    After("");
    EXPECT_FALSE(Card().IsWon);
    EXPECT_EQ(PrizesInInbox(), 1);
}

TEST_F(BingoTest, ABingoThatWasNeverLookedAtIsInTheInboxWhenHeComesBackAfterItsRound) {
    After("win");
    Restart();
    EXPECT_EQ(Prizes(), 0) << "he can still look at it";
    backend.Command("clock +2h");
    Restart();
    EXPECT_EQ(Prizes(), 1);
    Enter("ScorchPepper");
    After("");
    EXPECT_FALSE(Card().IsWon);
    EXPECT_EQ(PrizesInInbox(), 1);
}

TEST_F(BingoTest, CardsThatHeWinsOnTwoDevicesAreEachPaidWhicheverIsClaimed) {
    backend.Command("bingo card Gold");
    After("win");
    for (const char* onTheOther : {"card Silver", "win"}) backend.Command(Format("bingo {0}", onTheOther));
    Open();
    Play("wait for BingoCelebrationView/closeButton \n wait 500ms");
    EXPECT_THAT(TextOf("BingoCelebrationView/bodyText"), testing::HasSubstr("Gold"));
    Tap("BingoCelebrationView/closeButton"), Close();
    EXPECT_EQ(PrizesInInbox(), 2);
    EXPECT_TRUE(IsInSync());
}

TEST_F(BingoTest, TheFirstBetChoosesTheTierAndEachThresholdDropsABall) {
    After("");
    const std::int64_t bet = Card().CurrentSpend;
    AddRows(
        Format(R"({{"BingoTiers": [{{"Id": "Silver", "MinBet": {0}, "SpendThreshold": {1}, "TimeInMinutes": 5}}]}})", bet, bet * 3 / 2));
    backend.Command("clock +2h");
    for (const int balls : {0, 1, 2, 2}) {
        After("");
        EXPECT_EQ(Card().CardType, "Silver");
        EXPECT_EQ(Bingo()->NewNumbersCount(), balls);
    }
    EXPECT_EQ(Bingo()->AnalyticsId(), CorvaneEngine::PlayerId() + "_2");
    After("end");
    EXPECT_EQ(Card().CurrentSpend, 4 * bet) << "a spin in the pause counts for nothing";
    EXPECT_FALSE(Bingo()->AnalyticsId());
}

TEST_F(BingoTest, ACardThatWaitsForItsFirstBetIsOfTheTierOfTheUsualOne) {
    Play("leave \n wait lobby");
    for (const char* change : {"usualbet 100000", "clock +2h"}) backend.Command(change);
    Enter("ScorchPepper");
    EXPECT_EQ(Card().CardType, "Platinum");
    After("");
    EXPECT_EQ(Card().CardType, "Bronze");
}

TEST_F(BingoTest, ACardHasItsFullTimeFromTheFirstBet) {
    Play("leave \n wait lobby");
    backend.Command("clock +25m");
    Enter("ScorchPepper");
    EXPECT_GT((Card().EndTime() - ServerTime::UtcNow()).TotalMinutes(), 29);
    After("");
    const std::int64_t bet = Card().CurrentSpend;
    backend.Command("clock +10m");
    After("");
    EXPECT_EQ(Card().CurrentSpend, 2 * bet);
    EXPECT_TRUE(Card().IsRoundRunning && !Bingo()->IsRoundExpired());
}

TEST_F(BingoTest, ARoundEndsSixSecondsEarlyAndInvitesToSpinAfterThePause) {
    BingoCardTO card = Card();
    card.StartEpochMillisecond = ServerTime::UtcNow().AddMinutes(-card.TimeInMinutes).AddSeconds(10).UnixMilliseconds();
    card.DroppedNumbers = "5";
    Receive(card);
    EXPECT_TRUE(ButtonLooks("IsExpiredSoon"));
    Open();
    Play("wait 2600ms \n expect timeRemaining/label 00:00:06");
    EXPECT_FALSE(Bingo()->IsRoundExpired());
    StepSeconds(1.5);
    EXPECT_TRUE(Says("messageText", "BingoExpired") && Says("timerStatusText", "BingoNextRound"));
    Close();
    card.DroppedNumbers = "5,6";
    Receive(card);
    EXPECT_FALSE(ButtonLooks("HasBalls")) << "it would count all balls of the round";

    Open();
    EXPECT_EQ(Tiles("callSheetView", "mark"), (List<int>{4, 5}));
    EXPECT_FALSE(IsShown("ballsRemaningText"));
    WallClock::Advance(TimeSpan::FromMinutes(1));
    Step(2);
    EXPECT_TRUE(Says("messageText", "BingoSpin"));
    Play("leave \n wait lobby \n wait gone BingoView");
}

TEST_F(BingoTest, WhoOpensHisCardOnlyInThePauseSeesAllThatHasDropped) {
    for (const char* balls : {"balls 25", "balls 20"}) {
        After(balls);
        WallClock::Advance(Card().EndTime() - ServerTime::UtcNow());
        StepSeconds(1);
        After("");
        EXPECT_FALSE(Card().IsRoundRunning);
        Open();
        ExpectAllMarked();
        Close();
        WallClock::Advance(TimeSpan::FromMinutes(2));
    }
}

TEST_F(BingoTest, AWonCardThatIsLookedAtAnHourLaterIsCelebratedAllTheSame) {
    After("win");
    WallClock::Advance(TimeSpan::FromHours(1));
    Open();
    EXPECT_TRUE(Says("messageText", "BingoCardWon"));
    Play("wait for BingoCelebrationView/closeButton \n wait 500ms \n tap BingoCelebrationView/closeButton");
    Close();
    After("");
    EXPECT_FALSE(Card().IsWon);
    EXPECT_EQ(PrizesInInbox(), 1);
}

TEST_F(BingoTest, ARoundGoesOnToItsEndThoughTheMachineHurries) {
    BingoCardTO card = Card();
    card.StartEpochMillisecond = ServerTime::UtcNow().AddMinutes(-card.TimeInMinutes).AddSeconds(30).UnixMilliseconds();
    Receive(card);
    Clock::SetTimeScale(8);
    StepSeconds(10);
    Clock::SetTimeScale(1);
    EXPECT_FALSE(Bingo()->IsRoundExpired());
    StepSeconds(16);
    EXPECT_TRUE(Bingo()->IsRoundExpired());
}

TEST_F(BingoTest, ARoundThatEndsWhileThePhoneSleepsHasGivenWayToThePauseWhenItWakes) {
    Open();
    WallClock::Advance(Card().EndTime() - ServerTime::UtcNow() + TimeSpan::FromSeconds(20));
    Play("wait 1100ms \n expect timeRemaining/label 00:00:32");
    EXPECT_TRUE(Says("timerStatusText", "BingoNextRound"));
}

TEST_F(BingoTest, AWonCardInItsLastMinuteSkipsTheCalling) {
    After("win");
    BingoCardTO card = Card();
    card.StartEpochMillisecond = ServerTime::UtcNow().AddMinutes(-card.TimeInMinutes).AddSeconds(50).UnixMilliseconds();
    Receive(card);
    Open();
    EXPECT_TRUE(StepUntil([] { return Bingo()->IsPrizeAwarded(); }, 2));
}

TEST_F(BingoTest, ANewCardAnnouncesWhatHasChanged) {
    std::string heard;
    const std::pair<const char*, const char*> events[] = {
        {BingoEvents::OnRoundStarted, "started "}, {BingoEvents::OnRoundEnded, "ended "}, {BingoEvents::OnNewNumberDropped, "dropped "}};
    for (const auto& [event, word] : events) GameEngine::AddEventListener(event, {this, [&heard, word] { heard += word; }});

    const BingoCardTO usual = Card();
    const std::pair<const char*, const char*> cases[] = {
        {R"({"IsRoundRunning": false, "IsFirstSpinInRound": true, "CardType": "Gold", "SpendThreshold": 1})", ""},
        {R"({"HitIndices": "3", "IsWon": true})", ""},
        {R"({"DroppedNumbers": "5"})", "dropped "},
        {R"({"DroppedNumbers": null})", "dropped "},
        {R"({"BingoRoundId": 9})", "started "},
        {R"({"BingoRoundId": 9, "IsRoundRunning": false})", "ended "},
        {R"({"BingoRoundId": 9, "IsFirstSpinInRound": true, "DroppedNumbers": "5"})", "started started dropped "}};
    for (const auto& [change, expected] : cases) {
        Receive(usual);
        heard.clear();
        JsonValue card = JsonValueOf(usual);
        for (const JsonValue changes = JsonValue::Parse(change); const auto& [key, value] : changes.Members()) card.Set(key, value);
        Receive(*FromJsonValue<BingoCardTO>(card));
        EXPECT_EQ(heard, expected) << change;
    }
}

TEST_F(BingoTest, ASenselessCardStillLetsTheWindowOpenAndClose) {
    GameEngine::GetStateController<BingoState>()->Records().BingoConfigTO->Size = 0;
    BingoCardTO card = Card();
    card.DroppedNumbers = "900,x,-4";
    Receive(card);
    Open();
    StepSeconds(4);
    ExpectError("has no columns", 2);
    ExpectError("has no tile", 2);
    Close();
}

}
}
