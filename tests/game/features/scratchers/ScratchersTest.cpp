#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/scratchers/ScratchersManager.h"
#include "game/features/scratchers/window/ScratcherFieldView.h"
#include "game/features/scratchers/window/ScratcherView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/slots/machine/WaitingCoins.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using CardStep = ScratcherView::Step;

struct ScratchersTest : LobbyScreenTest {
    static Ref<ScratchersManager> Manager() { return GameEngine::GetService<ScratchersManager>(); }
    static Ref<ScratcherView> Card() { return Cast<ScratcherView>(Home()->Windows().ViewOf("Scratcher")); }
    static bool Reaches(CardStep step) {
        return StepUntil([&] { return Card() && Card()->CurrentStep() == step; }, 12);
    }
    static std::string SavedFields() { return GameEngine::LocalPlayerDataManager()->GetString("ScratcherView.ScratcherKeys"); }

    static std::int64_t PrizeOf(std::string_view rowId) { return GameEngine::GetVO<ScratcherVO>(rowId)->RewardAmount; }

    // The fields that show the ticket's prize, or those that don't.
    static List<int> Fields(bool withPrize) {
        const Ptr<ScratcherTO> ticket = Card()->ScratcherTo();
        const std::int64_t prize = PrizeOf(ticket->ScratcherVoId);
        List<int> fields;
        for (int i = 0; i < ticket->ScratcherGrid.Count(); ++i)
            if ((ticket->ScratcherGrid[i] == prize) == withPrize) fields.Add(i);
        return fields;
    }
    // Scratches each of these fields all over, in one stroke that comes from beside the ticket. The finger stays down until `Lift`.
    static void Rub(const List<int>& fields) {
        for (const int field : fields) {
            const Vec2 middle = ScriptPlayer::PlaceOf(Format("field{0}/scratcherImage", field));
            if (!Input::IsPointerDown()) Input::PressPointer({20, middle.y}), Step();
            for (const float y : {-40, 40})
                for (const float x : {-80, 0, 80}) Input::MovePointer(middle + Vec2{x, y} * Screen::Scale()), Step();
        }
    }
    static void Lift() { Input::ReleasePointer(Input::PointerPosition()), Step(); }
    static void StartScratching() {
        Play("wait for nextButton \n tap nextButton/ticketBack");
        ASSERT_TRUE(StepUntil([] { return Card()->IsScratchingEnabled(); }, 2));
    }
    static void Reveal() {
        StartScratching();
        Tap("revealButton");
    }

    void Deal(const List<std::string>& tickets) {
        for (const std::string& ticket : tickets) backend.Command("scratcher " + ticket);
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(1);
    }

    void SetUp() override { Start(); }
};

// The client fetches the player's data, and he collects a card before the reply is there. The reply's balance lacks the card's coins, so
// the client must not take it over.
TEST_F(ScratchersTest, AFetchUnderWayTakesNoCoinsBack) {
    Deal({"Gold2"});
    backend.Command("delay 1000");
    Stats()->RequestFetchStateIfInLobby();
    Step(10);
    const Ptr<ScratcherTO> ticket = Manager()->GetNextScratcher(true);
    std::optional<bool> isPaid;
    Manager()->CollectScratcher(ticket, GameEngine::GetVO<ScratcherVO>(ticket->ScratcherVoId), {this, [&](bool value) { isPaid = value; }});
    StepSeconds(5);
    EXPECT_EQ(isPaid, true);
    EXPECT_TRUE(IsInSync());
}

// He collects a tournament's prize while the reply about a card is on its way. The client counts the prize at once, so the balance in this
// reply differs from its own. This must not count as an error.
TEST_F(ScratchersTest, ATournamentsCoinsMeanwhileAreNoDispute) {
    backend.Command("tournament on");
    backend.Command("tournament win 1");
    Restart();
    Play("wait for collectButton");
    Deal({"Gold2"});
    backend.Command("delay 1000");
    const Ptr<ScratcherTO> ticket = Manager()->GetNextScratcher(true);
    Manager()->CollectScratcher(ticket, GameEngine::GetVO<ScratcherVO>(ticket->ScratcherVoId), {});
    Play("wait 500ms \n tap collectButton \n wait 5s");
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

// While the backend answers the claim for a card's prize, another reply may bring a newer record of the player, for example when he books a
// room. If he links an account, it may even be the record of another player.
TEST_F(ScratchersTest, APlayerWhoIsReplacedMeanwhileLosesNoPrizeAndTakesNobodyElses) {
    for (const bool isAnother : {false, true}) {
        backend.Command("delay 0");
        Deal({"Gold2"});
        const auto linked = Create<Backend::PlayerStatsTO>(*Stats()->PlayerStatsTO());
        if (isAnother) linked->PlayerId = "123456789";
        backend.Command("delay 1000");
        const Ptr<ScratcherTO> ticket = Manager()->GetNextScratcher(true);
        Manager()->CollectScratcher(ticket, GameEngine::GetVO<ScratcherVO>(ticket->ScratcherVoId), {});
        Step(10);
        const std::int64_t before = linked->RegularCurrency;
        Stats()->ChangePlayer(linked);
        StepSeconds(5);
        EXPECT_EQ(Stats()->RegularCurrency(), before + (isAnother ? 0 : PrizeOf("Gold2")));
        EXPECT_TRUE(IsUsable());
    }
}

TEST_F(ScratchersTest, OneTicketIsRubbedAcrossARestartOneRevealedAndTheirCoinsFlyOnce) {
    const std::int64_t before = ShownCoins();
    Deal({"Gold2 QuestComplete", "Bronze1"});
    ASSERT_TRUE(Home()->OpenWindow("Scratcher"));
    StartScratching();
    const List<int> winners = Fields(true);
    Rub({winners[2], winners[0]});
    Lift();
    Tap(Format("field{0}/scratcherImage", winners[1]));
    EXPECT_EQ(SavedFields(), Format("{0},{1},", winners[2], winners[0])) << "a touch frees no field";

    Restart();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    StartScratching();
    Rub({winners[0]});
    Lift();
    EXPECT_EQ(Card()->CurrentStep(), CardStep::Scratch) << "a restored field counts once";
    Rub({winners[1]});
    EXPECT_EQ(Card()->CurrentStep(), CardStep::Scratch) << "the finger is still down";
    Lift();
    Tap(Format("field{0}/scratcherImage", winners[1]));
    EXPECT_EQ(Card()->CurrentStep(), CardStep::Win) << "a later release is no step";

    ASSERT_TRUE(Reaches(CardStep::Outro));
    Play(Format("wait 2s \n expect winningsText {0} \n tap nextButton", FormatCount(PrizeOf("Gold2"))));
    EXPECT_THAT(analytics->Take(),
                testing::HasSubstr(Format("scratcher_claim scratcherType='Gold' scratcherWinType='MatchThree' scratcherId='Gold2' "
                                          "scratcherWinSource='QuestComplete' reward_amount={0}L",
                                          PrizeOf("Gold2"))));
    ASSERT_TRUE(Reaches(CardStep::Intro));
    EXPECT_FALSE(AreCoinsFlying());
    EXPECT_EQ(SavedFields(), "");

    Reveal();
    ASSERT_TRUE(StepUntil(AreCoinsFlying, 12));
    StepSeconds(0.5);
    EXPECT_EQ(ShownCoins(), before) << "the counter waits for the coins";
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), before + PrizeOf("Gold2") + PrizeOf("Bronze1"));
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(ScratchersTest, AStrokeLeavesNoGapsHoweverFastItIs) {
    Screen::SetSize({844, 475});
    Deal({"Gold2"});
    Home()->OpenWindow("Scratcher");
    StartScratching();
    const Vec2 first = ScriptPlayer::PlaceOf("field0/scratcherImage"), last = ScriptPlayer::PlaceOf("field2/scratcherImage");
    Input::PressPointer(first * 1.5f - last * 0.5f), Step();
    Input::MovePointer(last * 1.5f - first * 0.5f), Step();
    EXPECT_EQ(SavedFields(), "2,1,0,");
    Lift();
}

TEST_F(ScratchersTest, ATapOnThePrizeFinishesItsCountAndOnlyTheNextOneTakesIt) {
    Deal({"Gold2"});
    Home()->OpenWindow("Scratcher");
    Reveal();
    ASSERT_TRUE(Reaches(CardStep::Win));
    Tap("nextButton");
    ASSERT_TRUE(Reaches(CardStep::Outro));
    Play("wait 400ms");
    ScriptPlayer().TapAgain();
    EXPECT_EQ(Card()->CurrentStep(), CardStep::Outro);
    Play(Format("expect winningsText {0} \n tap nextButton", FormatCount(PrizeOf("Gold2"))));
    EXPECT_EQ(Card()->CurrentStep(), CardStep::Finish);
}

TEST_F(ScratchersTest, WhoGoesOnBeforeTheAnswerSeesThatItIsAwaitedAndNeedNotAskAgain) {
    Deal({"Gold2"});
    Home()->OpenWindow("Scratcher");
    backend.Command("delay 4000");
    Reveal();
    ASSERT_TRUE(Reaches(CardStep::Outro));
    Play("wait 2s \n tap nextButton \n wait 200ms");
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
    ASSERT_TRUE(StepUntil([] { return !GameEngine::UIManager()->HasBlockerSpinner(); }, 4));
    EXPECT_TRUE(!Card() || Card()->CurrentStep() == CardStep::Finish);
    EXPECT_EQ(Stats()->RegularCurrency(), ServerStats().RegularCurrency);
}

TEST_F(ScratchersTest, ATicketThatComesBackWithItsMatchWinsByItself) {
    Deal({"Silver"});
    Home()->OpenWindow("Scratcher");
    Reveal();
    Restart();
    EXPECT_TRUE(Reaches(CardStep::Win));
}

TEST_F(ScratchersTest, RevealingCountsNoFieldTwice) {
    Deal({"Silver"});
    Home()->OpenWindow("Scratcher");
    StartScratching();
    Rub(Fields(false));
    Lift();
    Play("tap revealButton \n wait 300ms");
    for (const bool withPrize : {true, false})
        for (const int field : Fields(withPrize)) EXPECT_EQ(bool(ScriptPlayer::FindShown(Format("field{0}/light", field))), withPrize);
}

TEST_F(ScratchersTest, ACardWaitsInTheLobbyWhileAMachineIsPlayed) {
    Deal({"Silver"});
    Home()->OpenWindow("Scratcher");
    ASSERT_TRUE(Reaches(CardStep::Intro));
    Play("enter SavannaHunt \n wait 1s");
    EXPECT_FALSE(IsShown("ScratcherVFX"));
    Play("leave");
    EXPECT_TRUE(Reaches(CardStep::Intro));
}

TEST_F(ScratchersTest, TheTicketsBackMakesWayForTheSettings) {
    Deal({"Silver"});
    Home()->OpenWindow("Scratcher");
    ASSERT_TRUE(Reaches(CardStep::Intro));
    Play("wait 1s \n tap settingsButton \n wait 1s");
    EXPECT_FALSE(IsShown("ScratcherVFX"));
    Play("tap settingsView/closeButton \n wait 200ms");
    EXPECT_TRUE(IsShown("ScratcherVFX"));
    Play("tap settingsButton");
    EXPECT_TRUE(Reaches(CardStep::Scratch));
    EXPECT_TRUE(StepUntil([] { return Card()->IsScratchingEnabled(); }, 2));
}

TEST_F(ScratchersTest, TheOpenerHearsOnceWhenTheLastCardHasClosed) {
    for (const JsonValue& parameters : {IScratchers::ProcessAll(), JsonValue()}) {
        EXPECT_FALSE(Home()->OpenWindow("Scratcher", parameters)) << "there is no card";
        Deal({"Bronze", "Diamond"});
        int told = 0;
        Home()->OpenWindow("Scratcher", parameters, {this, [&] { ++told; }});
        Reveal();
        ASSERT_TRUE(Reaches(CardStep::Intro));
        EXPECT_EQ(told, 0);
        Reveal();
        ASSERT_TRUE(StepUntil([] { return !Card(); }, 12));
        EXPECT_EQ(told, 1);
    }
    EXPECT_TRUE(IsInSync());
}

TEST_F(ScratchersTest, CardsFromTheInboxOpenAtOnceAndTheLastOneLeadsBack) {
    backend.Command(R"(inbox BingoCardRewardCollection {"Rewards": [{"StorageItemId": "PlatinumScratcher", "AmountToStore": 6}]})");
    Deal({});
    Press("inboxButton");
    Press("message0/actionButton");
    for (int card = 0; card < 6; ++card) {
        ASSERT_TRUE(Reaches(CardStep::Intro)) << card;
        Play("expect descriptionText " + Localized("ScratcherWinSouceBingoWin"));
        EXPECT_EQ(Card()->ScratcherTo()->ScratcherTypeEnum(), ScratcherTypeEnum::Platinum);
        Reveal();
    }
    Play("wait for InboxView/closeButton \n wait 5s");
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
}

TEST_F(ScratchersTest, ACardThatIsCollectedWhileTheCoinsOfTheLastOneFlyOpensOnceTheyHaveLanded) {
    for (int card = 0; card < 2; ++card) backend.Command("inbox ScratcherCollection");
    Deal({});
    Press("inboxButton");
    Press("message0/actionButton");
    ASSERT_TRUE(Reaches(CardStep::Intro));
    Reveal();
    Play("wait for message0/actionButton");
    EXPECT_TRUE(AreCoinsFlying());
    Tap("message0/actionButton");
    EXPECT_TRUE(Reaches(CardStep::Intro));
}

TEST_F(ScratchersTest, ACardComesBackFromBehindTheStoreAndLeadsBackAllTheSame) {
    backend.Command("inbox ScratcherCollection");
    Deal({});
    Press("inboxButton");
    Press("message0/actionButton");
    StartScratching();
    Press("storeButton");
    Press("MainStoreView/closeButton");
    ASSERT_TRUE(Reaches(CardStep::Intro));
    Reveal();
    Play("wait for InboxView/closeButton");
}

// All scratch cards that wait for him must come one after another: when the game starts, and when he returns from a machine.
TEST_F(ScratchersTest, AllCardsComeHoweverFewPopupsTheLobbyMayShow) {
    const auto reveal = [](int cards) {
        for (int card = 0; card < cards; ++card) {
            ASSERT_TRUE(Reaches(CardStep::Intro)) << card;
            Reveal();
        }
        EXPECT_TRUE(StepUntil([] { return IsUsable() && !Card(); }, 12));
    };
    for (int card = 0; card < 5; ++card) backend.Command("scratcher Bronze");
    Restart();
    reveal(5);
    Play("enter SavannaHunt");
    for (int card = 0; card < 2; ++card) backend.Command("scratcher Diamond");
    Play("backend next lose \n tap spinButton \n wait idle \n leave");
    reveal(2);
}

TEST_F(ScratchersTest, WhoRunsOutOfCoinsIsToldOfCardsThatWait) {
    const auto coinsIn = [](const char* item) { return WaitingCoins::In({Create<StorageItemSTO>(StorageItemSTO{item, 2})}); };
    EXPECT_EQ(coinsIn("BronzeScratcher"), 0);
    EXPECT_EQ(coinsIn("Gems"), std::nullopt);
}

TEST_F(ScratchersTest, AKillAtAnyMomentPaysATicketOnceOrLeavesIt) {
    for (const int frames : {0, 1, 2, 4, 30}) {
        SCOPED_TRACE(frames);
        const std::int64_t before = Stats()->RegularCurrency();
        if (!Card()) Deal({"Gold1"}), Home()->OpenWindow("Scratcher");
        Reveal();
        ASSERT_TRUE(Reaches(CardStep::Outro));
        Step(frames);
        Restart();
        StepSeconds(2);
        EXPECT_EQ(Stats()->RegularCurrency(), before + (Card() ? 0 : PrizeOf("Gold1")));
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(ScratchersTest, ALostReplyAndAWindowThatIsSweptAwayPayOnceAndFreeTheCounter) {
    const std::int64_t before = ShownCoins();
    Deal({"Gold1"});
    Home()->OpenWindow("Scratcher");
    backend.Command("fail lose collectScratcher");
    Reveal();
    ASSERT_TRUE(Reaches(CardStep::Outro));
    Home()->ContinueQueueOrShowContent();
    ASSERT_TRUE(StepUntil([&] { return backend.CountRequests("collectScratcher") == 2; }, 60));
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    StepSeconds(3);
    EXPECT_EQ(ShownCoins(), before + PrizeOf("Gold1"));
    EXPECT_FALSE(Manager()->HasScratchers());
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(IsUsable());
}

TEST_F(ScratchersTest, ACardWhoseCollectIsUnderWayDoesNotComeBack) {
    Deal({"Gold1"});
    Home()->OpenWindow("Scratcher");
    backend.Command("delay 1000");
    Stats()->RequestFetchStateIfInLobby(); // its reply still lists the card
    Reveal();
    ASSERT_TRUE(Reaches(CardStep::Outro));
    Home()->ContinueQueueOrShowContent();
    EXPECT_FALSE(Manager()->HasScratchers());
    Home()->ContinueQueueOrShowContent();
    StepSeconds(6);
    EXPECT_FALSE(Card());
    EXPECT_TRUE(IsInSync());
}

TEST_F(ScratchersTest, AFailedOrDisputedCollectEndsInARestartWithTheBackendsBalance) {
    Deal({"Gold1"});
    Home()->OpenWindow("Scratcher");
    for (const auto& [trouble, error] : {std::pair("fail 1 collectScratcher", "Forced failure"), {"give Coins 7", "does not match"}}) {
        SCOPED_TRACE(trouble);
        backend.Command(trouble);
        Reveal();
        Play("wait for primaryButton");
        EXPECT_EQ(PopupTitle() == Localized("MultipleDeviceDetectedTitle"), error == std::string("does not match"));
        ASSERT_TRUE(StepUntil([] { return !Card() || Card()->CurrentStep() == CardStep::Finish; }, 8));
        ExpectError(error);
        ForgetErrors();
        Play("tap primaryButton \n wait 1s");
        AwaitStart();
        EXPECT_TRUE(IsInSync());
    }
    EXPECT_FALSE(Manager()->HasScratchers());
}

TEST_F(ScratchersTest, TheBackendPaysNoTicketThatItHasNotDealt) {
    Deal({"Bronze1"});
    const std::int64_t before = ServerStats().RegularCurrency;
    const Ptr<ScratcherTO> forged = Manager()->GetNextScratcher(false);
    forged->ScratcherVoId = "Diamond5";
    Manager()->CollectScratcher(forged, GameEngine::GetVO<ScratcherVO>("Diamond5"), {});
    StepSeconds(2);
    ExpectError("no such scratch card");
    ForgetErrors();
    EXPECT_EQ(ServerStats().RegularCurrency, before);
}

TEST_F(ScratchersTest, APlayersFirstCardsWinNoSmallChange) {
    Deal({"Bronze", "Bronze", "Bronze"});
    ASSERT_EQ(Manager()->Scratchers().Count(), 3);
    for (const Ptr<ScratcherTO>& ticket : Manager()->Scratchers()) EXPECT_GE(PrizeOf(ticket->ScratcherVoId), 25'000);
}

TEST_F(ScratchersTest, EveryGridHoldsItsPrizeThreeTimesAndNoOtherMatch) {
    AddRows(R"({"Scratchers": [{"Id": "Large", "ScratcherType": "Gold", "RewardAmount": 50000, "GridSize": 20}]})");
    for (const char* type : {"Bronze", "Silver", "Gold", "Platinum", "Diamond"}) backend.Command(Format("give {0}Scratcher 8", type));
    Deal({"Large"});
    ASSERT_EQ(Manager()->Scratchers().Count(), 41);
    for (const Ptr<ScratcherTO>& ticket : Manager()->Scratchers()) {
        const Ptr<ScratcherVO> row = GameEngine::GetVO<ScratcherVO>(ticket->ScratcherVoId);
        EXPECT_EQ(ticket->ScratcherGrid.Count(), row->GridSize);
        EXPECT_EQ(Manager()->GetScratcherEconomyItemVo(ticket->ScratcherTypeEnum())->Id, row->ScratcherType + "Scratcher");
        for (const std::int64_t value : ticket->ScratcherGrid)
            EXPECT_EQ(std::ranges::count(ticket->ScratcherGrid, value) >= 3, value == row->RewardAmount);
    }
}

}
}
