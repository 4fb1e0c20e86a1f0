#include "backend/ServiceMethod.h"
#include "backend/players/Bots.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "framework/services/gateway/IGateway.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/features/blackjack/BlackjackGameModule.h"
#include "game/features/blackjack/BlackjackState.h"
#include "game/features/blackjack/cards/PlayingCardView.h"
#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"
#include "game/features/blackjack/table/BlackjackTableView.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/ScriptedFeatures.h"
#include "tests/support/Traces.h"

namespace Com::Velquor::Corvane {
namespace {

constexpr std::int64_t TableBet = 2000, BlackjackGain = TableBet * 6 / 5;

// Runs one call on the backend for the current player, without gateway and transaction. Throws if the backend refuses it.
std::string RunOnBackend(Server::BackendCore& core, const std::string& entry) {
    const List<std::string> parts = Text::Split(entry, '/');
    for (const Server::ServiceMethod* method : Server::ServiceMethod::All()) {
        if (method->name != parts[0] + "/" + parts[1]) continue;
        const std::vector<std::string> values(parts.begin() + 2 + int(method->options.lead), parts.end());
        Server::Call call = *Server::CallOf(core, CorvaneEngine::PlayerId());
        return method->run(call, values).json;
    }
    Throw("There is no method for " + entry);
}

// A gateway that keeps one call, so that the test can answer it when and how it likes, without stepping frames.
struct DirectGateway : Object, IGateway {
    // Returns the backend's reply to the call that `ask` makes.
    template <class Ask> static std::string Intercept(const Ptr<DirectGateway>& gateway, TestBackend& backend, Ask ask) {
        const Ptr<IGateway> real = GameEngine::Gateway();
        GameEngine::SetGateway(gateway);
        ask();
        GameEngine::SetGateway(real);
        return RunOnBackend(backend.Core(), gateway->asked->BuildURL(true));
    }
    void Reply(const std::string& reply) { std::exchange(asked, {})->ProcessResponse(reply); }

    void InvokeService(Ptr<IRemoteService> service) override { asked = service; }
    const std::string& GatewayRoot() const override { return root; }
    void OnBatchExecuted(IRemoteServiceBatch&, bool, Ptr<IServiceResponse>, bool, std::int64_t) override {}
    void OnServiceExecuted(IRemoteService&, bool, Ptr<IServiceResponse>, std::int64_t) override {}
    bool IsLatest(const IRemoteService& service) const override { return asked.Get() == &service; }
    void Outdate() override {}
    bool IsHandledBatchError(int) const override { return false; }
    std::string PlayerId() const override { return CorvaneEngine::PlayerId(); }
    std::string GameConfigVersion() const override { return "1"; }
    void Destroy() override {}

    Ptr<IRemoteService> asked;
    std::string root;
};

// Bets earn no XP here, so that only the cards change his coins.
struct BlackjackTest : StoreTest {
    BlackjackTest() { SetSetting("XPCoinsConversion", 0); }
    void SetUp() override {
        Start();
        before = Stats()->RegularCurrency();
    }

    void Bet(std::string_view cards) {
        backend.Command(Format("stack {0}", cards));
        Play("wait idle \n tap betButton");
    }
    static void Act(std::string_view actions) {
        for (const std::string& action : Text::Split(actions, ' ')) Play(Format("wait idle \n tap {0}Button", action));
    }
    // The ranks of a hand's cards, such as "K ?". The question mark is a card that lies face down.
    static std::string CardsOf(std::string_view hand) {
        const auto rankOf = [](const Ref<PlayingCardView>& card) -> std::string {
            const Ref<SceneObject> rank = card->OwnerSceneObject().Find("rank");
            return rank->IsActiveInHierarchy() ? rank->Get<Label>()->Text() : "?";
        };
        return Text::Join(ScriptPlayer::FindShown(hand)->GetAllInChildren<PlayingCardView>().Select(rankOf), " ");
    }
    static std::string Offered() {
        Play("wait idle");
        const List<std::string> actions = {"hit", "stand", "split", "double", "bet"};
        const auto isOn = [](const std::string& action) { return CanTap(action + "Button") && IsOn(action + "Button"); };
        return Text::Join(actions.Where(isOn), " ");
    }
    static void AwaitShown(std::string_view path) {
        ASSERT_TRUE(StepUntil([&] { return ScriptPlayer::FindShown(path); }, 20)) << path;
    }

    // Expects that he can bet again, and that client, backend and coin counter have this gain.
    void ExpectNextBet(std::int64_t gain) {
        EXPECT_EQ(Offered(), "bet");
        EXPECT_EQ(Stats()->RegularCurrency(), before + gain);
        EXPECT_EQ(ShownCoins(), before + gain);
        EXPECT_TRUE(IsInSync());
    }

    std::int64_t before = 0;
};

TEST_F(BlackjackTest, FromTheTileToAWinAgainstADealerWhoDrawsThreeAndBackToTheLobby) {
    Press("BlackjackTile");
    Press("tableButton1");
    Play("wait for betButton \n wait idle \n tap betUpButton \n tap betUpButton \n tap betDownButton \n expect betNumberText 20,000");
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Bet("K 2 5 3 4 2 4 7");
    EXPECT_EQ(Offered(), "hit stand double");
    EXPECT_EQ(CardsOf("dealerLocator"), "2 ?");
    EXPECT_EQ(ShownCoins(), before - 20'000);
    Play("expect dealerLocator/handTotalText 2 \n expect hand0/handTotalText 15 \n expect totalBet/label 20,000");
    EXPECT_EQ(BlackjackGameModule::Get()->CurrentBlackjackController()->CurrentGameSto()->GetCard("", 0, 1)->Rank, "None");

    Act("hit");
    EXPECT_EQ(Offered(), "hit stand");
    Act("stand");
    AwaitShown("hand0/winContainer");
    EXPECT_EQ(CardsOf("dealerLocator"), "2 3 2 4 7");
    EXPECT_EQ(ShownCoins(), before - 20'000) << "the counter waits for the coins";
    EXPECT_TRUE(StepUntil([] { return CanTap("betButton"); }, 4)) << "a win holds up the next bet";
    ExpectNextBet(20'000);

    Play("tap exitButton \n wait lobby");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("blackjack_dealer_hand='2,3,2,4,7(18)' blackjack_player_hands='K,5,4(19 - Won)'"));
    EXPECT_TRUE(IsUsable());
}

// A player who goes on tapping at the same place must not hit a button of the next phase.
TEST_F(BlackjackTest, NoButtonOfTheHandLiesWhereTheBetsHaveOne) {
    Play("sit \n wait idle");
    const auto placesOf = [](const List<const char*>& buttons) {
        return buttons.Select([](const char* button) { return PlaceOf(*ScriptPlayer::FindShown(button)); });
    };
    const Rect deal = placesOf({"betButton"})[0];
    const List<Rect> bets = placesOf({"betButton", "exitButton", "betDownButton", "betUpButton"});
    Bet("8 6 8 K 8 8 3 10");
    ASSERT_EQ(Offered(), "hit stand split double");
    for (const Rect& action : placesOf({"splitButton", "doubleButton"})) EXPECT_FALSE(deal.Overlaps(action));
    for (const Rect& action : placesOf({"hitButton", "standButton"}))
        for (const Rect& bet : bets) EXPECT_FALSE(bet.Overlaps(action));
}

TEST_F(BlackjackTest, EachOutcomeHasItsCardsItsMarkAndOneSound) {
    const struct {
        const char *cards, *actions, *dealer, *mark, *sounds;
        std::int64_t gain;
    } rounds[] = {{"A 9 K 7", "", "9 7", "winBlackjackContainer", "blackjackNatural", BlackjackGain},
                  {"A K K 7", "", "K 7", "winBlackjackContainer", "blackjackNatural", BlackjackGain},
                  {"A A K K", "", "A K", "pushContainer", "blackjackNatural blackjackPush", 0},
                  {"9 K 9 A", "", "K A", "lostContainer", "blackjackLose", -TableBet},
                  {"K A 6 5 Q", "hit", "A 5", "bustContainer", "blackjackBust", -TableBet},
                  {"5 6 6 K 9 Q", "double", "6 K Q", "winContainer", "blackjackWin", 2 * TableBet}};
    List<std::string> sounds;
    const auto listen = [&](const Ptr<IGameEvent>& event) {
        const std::string id = Cast<BaseAudioEvent>(event)->AudioClipId();
        if (id.starts_with("blackjack") && !id.starts_with("blackjackCard") && id != "blackjackShuffle") sounds.Add(id);
    };
    Play("sit");
    Object ear;
    GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayStarted, {&ear, listen});
    for (const auto& round : rounds) {
        SCOPED_TRACE(round.cards);
        Bet(round.cards);
        if (*round.actions) Act(round.actions);
        ExpectNextBet(round.gain);
        before += round.gain;
        EXPECT_EQ(CardsOf("dealerLocator"), round.dealer);
        EXPECT_TRUE(ScriptPlayer::FindShown(Format("hand0/{0}", round.mark)));
        EXPECT_EQ(ScriptPlayer::FindShown("gainSum") ? TextOf("gainSum") : "", round.gain > 0 ? "+" + FormatCount(round.gain) : "");
        EXPECT_EQ(Text::Join(std::exchange(sounds, {}), " "), round.sounds);
    }
}

TEST_F(BlackjackTest, SplitAcesResumeAfterAKillAndMayOnlyStandOrSplitAgain) {
    Play("sit 1 \n tap betUpButton");
    Bet("A 6 A K A 9 K 5 2");
    Act("split");
    EXPECT_EQ(Offered(), "stand split");
    Restart();
    EXPECT_EQ(PopupTitle(), Localized("BlackjackResumeTitle"));
    Press("primaryButton");
    Play("wait for standButton \n expect hand0/turnMark \n expect totalBet/label 40,000");
    EXPECT_EQ(Offered(), "stand split");
    EXPECT_EQ(CardsOf("hand0") + " | " + CardsOf("hand1") + " | " + CardsOf("dealerLocator"), "A A | A 9 | 6 ?");

    Act("split");
    ExpectNextBet(24'000 + 20'000 - 20'000);
    EXPECT_EQ(CardsOf("hand0") + " | " + CardsOf("hand2") + " | " + CardsOf("dealerLocator"), "A K | A 5 | 6 K 2");
    Play("expect betNumberText 20,000");
}

TEST_F(BlackjackTest, FourHandsArePlayedInTurn) {
    Play("sit");
    Bet("8 K 8 8 8 3 8 10 8 J K 9");
    Act("split split split");
    EXPECT_EQ(Offered(), "hit stand double");
    Act("hit");
    Play("wait idle \n expect hand0/bustContainer \n expect hand1/turnMark");
    EXPECT_FALSE(ScriptPlayer::FindShown("hand0/turnMark"));
    Act("double stand");
    Play("wait idle \n expect secondaryHandsParent/hand3/turnMark \n expect totalBet/label 10,000");
    Act("stand");
    ExpectNextBet(-TableBet + 2 * TableBet);
}

TEST_F(BlackjackTest, ADoubleTapOnStandEndsOnlyOneOfTwoHands) {
    Play("sit");
    for (const int pause : {1, 7, 15}) {
        Bet("8 7 8 K K 3 9 9 9");
        Act("split");
        Play("wait idle \n wait 1s");
        Tap("standButton"), Step(pause), ScriptPlayer().TapAgain();
        EXPECT_EQ(Offered(), "hit stand double") << pause;
        Act("stand");
        EXPECT_EQ(Offered(), "bet");
    }
}

TEST_F(BlackjackTest, WhoPlaysQuicklyIsHeard) {
    Play("sit");
    Bet("8 7 2 K 3 9 9");
    Act("hit");
    ASSERT_TRUE(StepUntil([] { return IsOn("standButton"); }, 5));
    const std::int64_t frame = Clock::Frame();
    Tap("standButton");
    EXPECT_LE(Clock::Frame() - frame, 12) << "0.4 s after his card";
}

TEST_F(BlackjackTest, AHandThatIsLeftIsOfferedAgainUntilItIsGivenUp) {
    Play("sit \n leave");
    const List<std::string> traces = Traces();
    Play("sit");
    Bet("K 9 6 9");
    Play("leave"); // before the reply with his cards has come
    Press("primaryButton");
    Play("wait for standButton \n wait idle \n tap homeButton \n wait lobby");
    Press("secondaryButton"), Press("primaryButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_THAT(TracesSince(traces), testing::Not(testing::Contains(testing::ContainsRegex("Blackjack|Card"))));
    EXPECT_EQ(backend.CountRequests(Format("requestCancelResume/{0}/blackjack", CorvaneEngine::PlayerId())), 1);

    Restart();
    EXPECT_TRUE(IsUsable());
    Play("sit");
    ExpectNextBet(-TableBet);
}

// He leaves the table in the middle of a hand while a gift waits in the lobby. The lobby shows the gift first, and must then still ask
// whether he wants to play the hand to its end.
TEST_F(BlackjackTest, AHandThatIsLeftForAGiftIsOfferedOnceHeHasIt) {
    Play("sit");
    Bet("K 9 6 9");
    Play("wait idle");
    backend.Command("reward gift 5000");
    Device::OpenLink("corvane-vq://reward/gift");
    Play("leave");
    Press("confirmationButton");
    EXPECT_TRUE(StepUntil([] { return PopupTitle() == Localized("BlackjackResumeTitle"); }, 5));
}

TEST_F(BlackjackTest, AWinThatHeHasNotSeenIsCountedUpAtTheNextStart) {
    const struct {
        const char *cards, *end;
        int unseen;
    } rounds[] = {{"K 6 A K", "wait 1s", 4400},
                  {"K 6 9 K Q", "wait idle \n wait 1s \n tap standButton \n wait 500ms", 4000},
                  {"K 6 9 K Q", "wait idle \n wait 1s \n backend fail lose requestPlayerAction \n tap standButton \n wait 3s", 4000},
                  {"K 6 9 K Q", "wait idle \n wait 1s \n tap standButton \n wait idle", 0},
                  {"K 6 9 K 5", "wait idle \n wait 1s \n tap standButton \n wait 500ms", 0}};
    for (const auto& round : rounds) {
        SCOPED_TRACE(round.end);
        Play("sit");
        Bet(round.cards);
        Play(round.end);
        EXPECT_EQ(CountedUpAtNextStartOf(*this), round.unseen);
        EXPECT_TRUE(IsUsable());
    }

    Play("sit");
    Bet("K 6 9 K Q");
    Act("stand");
    Backend::BackendGatewayErrorHandler::ShowServiceErrorPopup(nullptr);
    StepSeconds(10);
    EXPECT_EQ(CountedUpAtNextStartOf(*this), 4000) << "the message has covered it";
}

TEST_F(BlackjackTest, ALostReplyAndADoubleTapEachPlayOnce) {
    Play("sit");
    Bet("2 K 3 7 4 K");
    Play("wait idle");
    backend.Command("fail lose requestPlayerAction");
    const auto hit = ScriptPlayer::FindShown("hitButton")->Get<Button>();
    hit->Click(), hit->Click();
    Play("wait idle within 120s");
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    EXPECT_EQ(CardsOf("hand0"), "2 3 4");
    Act("hit stand");
    ExpectNextBet(TableBet);
}

TEST_F(BlackjackTest, ADoubleTapOnHitTakesOneCardAndACalmHandIsHeard) {
    Play("sit");
    Bet("2 K 2 8 2 2 3 3 4 9");
    Play("wait idle \n wait 1s");
    Tap("hitButton");
    for (int cards = 1; cards < 4; ++cards) Step(8), ScriptPlayer().TapAgain(), StepSeconds(0.7), ScriptPlayer().TapAgain();
    Play("wait idle");
    EXPECT_EQ(CardsOf("hand0"), "2 2 2 2 3 3");
}

TEST_F(BlackjackTest, WhoGoesOnTappingAtDealSeesItBeforeHeBetsAgain) {
    Play("sit");
    Bet("A 7 K 10");
    Play("wait gone betButton");
    while (!CanTap("betButton")) ScriptPlayer().TapAgain(), Step(8);
    int frames = 0;
    for (; CanTap("betButton") && frames < 300; frames += 11) ScriptPlayer().TapAgain(), Step(8);
    EXPECT_GE(frames, 20);
    EXPECT_LE(frames, 45) << "a green button that answers nobody looks dead";
}

// If he has a blackjack, the reply to his bet already has the dealer's whole turn. He must see each of the dealer's cards. The development
// backend's dealer draws none against a blackjack, so the test adds two to the reply.
TEST_F(BlackjackTest, ADealersTurnThatComesWithTheDealShowsEveryCard) {
    Play("sit");
    for (const char* upCard : {"4", "K"}) {
        backend.Command(Format("stack A {0} K 2", upCard));
        const auto gateway = Create<DirectGateway>();
        const auto reply = FromJson<BaseBlackjackServiceResponse>(DirectGateway::Intercept(gateway, backend, [] { Tap("betButton"); }));
        for (const CardRankEnum rank : {CardRankEnum::Three, CardRankEnum::Nine})
            reply->GameSTO->GetHand("", 0)->Cards.Add(BlackjackCardSTO::Of(CardSuitEnum::Hearts, rank, CardStateEnum::FaceUp));
        gateway->Reply(ToJson(*reply));

        ASSERT_TRUE(StepUntil([] { return CardsOf("dealerLocator").ends_with(" ?"); }));
        EXPECT_EQ(CardsOf("dealerLocator"), Format("{0} ?", upCard)) << "the hole card lands face down";
        AwaitShown("hand0/winBlackjackContainer");
        EXPECT_EQ(CardsOf("dealerLocator"), Format("{0} 2 3 9", upCard));
        ExpectNextBet(BlackjackGain);
        before = Stats()->RegularCurrency();
    }
}

TEST_F(BlackjackTest, AFailedCallEndsInTheErrorPopupAndTheHandGoesOnAfterTheRestart) {
    Play("sit");
    Bet("K 9 K 9");
    backend.Command("fail 1 requestPlayerAction");
    Act("stand");
    Press("primaryButton");
    ExpectError("BlackjackSinglePlayerController.OnServiceFailed");
    ForgetErrors();
    Step(2);
    AwaitStart();
    Press("primaryButton");
    Play("wait for standButton");
    Act("stand");
    ExpectNextBet(TableBet);
}

TEST_F(BlackjackTest, ATableThatDoesNotExistFailsToLoad) {
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(6);
    Play("wait for primaryButton");
    EXPECT_EQ(PopupTitle(), Localized("CasinoLoadFailedPopupTitle"));
    ExpectError("no blackjack table");
    ForgetErrors();
}

TEST_F(BlackjackTest, AFailedEntryLeavesNoSecondTable) {
    backend.Command("fail 1 requestNewGame");
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(0);
    Play("wait for primaryButton \n wait 1s");
    ExpectError("requestNewGame");
    ForgetErrors();
    const auto leftOver = BlackjackGameModule::Get()->CurrentBlackjackController()->TableView();
    ASSERT_TRUE(leftOver);
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(0);
    EXPECT_TRUE(StepUntil([&] { return !leftOver; }));

    Press("primaryButton");
    Step(2);
    AwaitStart();
    EXPECT_FALSE(IsShown("dealerLocator"));
    Play("sit");
    ExpectNextBet(0);
}

TEST_F(BlackjackTest, APendingHandGoesOnAtItsOwnTableWhicheverIsChosen) {
    Play("sit 1");
    Bet("5 9 6 9 K");
    Play("wait idle \n leave \n wait for primaryButton");
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(0, true);
    Play("wait for doubleButton");
    EXPECT_FALSE(IsShown("primaryButton")) << "the lobby has taken its question back";
    EXPECT_TRUE(CorvaneEngine::IsStandard());
    Act("double");
    ExpectNextBet(20'000);
    Play("expect betNumberText 10,000");
}

TEST_F(BlackjackTest, CoinsBoughtInMidHandPayForTheDouble) {
    Arrange({"paid 100", "sale none"});
    SetCoins(TableBet * 3 / 2);
    Play("sit");
    Bet("5 9 6 9 K");
    Act("double");
    Press("primaryButton");
    Choose("CoinsHandful");
    Pay();
    Confirm();
    Press("MainStoreView/closeButton");
    Play("wait for doubleButton \n wait 3s");
    before = Coins();
    EXPECT_GT(before, TableBet);
    EXPECT_EQ(ShownCoins(), before);

    Act("double");
    AwaitShown("hand0/winContainer");
    EXPECT_EQ(ShownCoins(), before - TableBet) << "the counter still waits for the coins";
    ExpectNextBet(3 * TableBet);
}

struct LevellingBlackjackTest : BlackjackTest {
    LevellingBlackjackTest() { SetSetting("XPCoinsConversion", 20); }
};

TEST_F(LevellingBlackjackTest, ALevelsCoinsShowAtOnceButTheWinStillWaitsForTheCards) {
    Play("sit");
    Bet("A 9 K 7");
    AwaitShown("hand0/winBlackjackContainer");
    EXPECT_GT(Coins(), before + BlackjackGain);
    EXPECT_EQ(ShownCoins(), Coins() - TableBet - BlackjackGain);
    ExpectNextBet(Coins() - before);
}

TEST_F(BlackjackTest, WithoutTheCoinsNothingIsSent) {
    SetCoins(before = TableBet * 3 / 2);
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Play("sit");
    Bet("5 K 6 9");
    Act("double");
    EXPECT_EQ(PopupTitle(), Localized("SlotNotEnoughRegularCurrencyTitle"));
    Press("closeButton");
    Play("wait 1s");
    Act("stand bet");
    Play("expect lowCoinsTooltips0");
    Press("primaryButton");
    EXPECT_THAT(analytics->Take(), testing::ContainsRegex("blackjack_close_not_enough.*blackjack_open_store"));
    EXPECT_EQ(backend.CountRequests("requestStartRound"), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(BlackjackTest, WhoHasCoinsForALowerBetIsOfferedItAlsoIfItIsACheaperTables) {
    for (const char* toTenThousand : {"sit \n wait idle \n repeat 3 \n tap betUpButton \n end", "sit 1"}) {
        SCOPED_TRACE(toTenThousand);
        Play(Format("{0} \n expect betNumberText 10,000", toTenThousand));
        SetCoins(before = TableBet * 2);
        Act("bet");
        Play("wait 1s \n expect LowCoinsPopup/secondaryButton/label BET 2,000 \n tap LowCoinsPopup/secondaryButton");
        Play("wait gone LowCoinsPopup \n expect betNumberText 2,000");
        Bet("K 9 K 9");
        Play("wait for standButton");
        EXPECT_EQ(Coins(), before - TableBet);
        Act("stand");
        ExpectNextBet(TableBet);
        Play("leave \n wait lobby");
    }
}

struct Invitation : ScriptedTournaments {
    std::optional<Invitational> RunningInvitational() const override { return running; }
    std::optional<Invitational> running = Invitational{.lowestBet = 100};
};

TEST_F(BlackjackTest, WhoHasChipsForACheaperTablePlaysOnThere) {
    const auto tournaments = Impersonate<Invitation, ITournaments>();
    Give("InvitationalChips", 600);
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(2, true);
    Play("wait for betButton \n wait idle \n expect betNumberText 2,500 \n tap betButton \n expect lowCoinsTooltips0 \n "
         "expect betNumberText 500 \n wait 2s");
    Bet("K 9 K 9");
    Act("stand");
    Play("wait idle \n expect statsView/chips/label 1,100");
    EXPECT_TRUE(IsInSync());
}

TEST_F(BlackjackTest, AnInvitationalIsPlayedForChipsUntilItEnds) {
    const auto tournaments = Impersonate<Invitation, ITournaments>();
    Give("InvitationalChips", 150);
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(0, true);
    Play("wait for betButton");
    Bet("K 9 K 9");
    Act("split");
    EXPECT_EQ(PopupTitle(), Localized("InvitationalTournamentCannotAfford"));
    Press("primaryButton");
    Play("wait 1s");
    Act("stand");
    Play("wait idle \n expect statsView/chips/label 250");
    EXPECT_EQ(Stats()->RegularCurrency(), before);
    EXPECT_TRUE(IsInSync());

    Bet("K 9 K 9");
    tournaments->running.reset();
    Act("stand");
    EXPECT_EQ(PopupTitle(), Localized("InvitationalTournamentEndedTitle"));
    Press("primaryButton");
    Step(2);
    AwaitStart();
    EXPECT_TRUE(CorvaneEngine::IsStandard());
    EXPECT_TRUE(IsUsable()) << "its hand is not offered";

    Play("sit"); // he can play for coins, though he has not finished his hand for chips
    ExpectNextBet(0);
}

TEST_F(BlackjackTest, TheBackendRefusesWhatTheTableDoesNotOffer) {
    const auto ask = [&](const char* method, const char* fields) {
        return RunOnBackend(backend.Core(), Format("BlackjackService/{0}/player/version/{1}", method, fields));
    };
    ask("requestNewGame", "false");
    for (const char* round :
         {"blackjack/2001/0/0/false/1", "blackjack/2000/0/7/false/1", "blackjack/200000/3/0/false/1", "blackjack/100/0/0/true/1"})
        EXPECT_THROW(ask("requestStartRound", round), Server::Refusal) << round;
    EXPECT_THROW(ask("requestPlayerAction", "blackjack/1/false/1"), Server::Refusal) << "before the deal";

    backend.Command("stack 5 9 6 Q");
    EXPECT_THAT(ask("requestStartRound", "blackjack/2000/0/0/false/1"), testing::Not(testing::HasSubstr("Queen")));
    EXPECT_THROW(ask("requestStartRound", "blackjack/2000/0/0/false/2"), Server::Refusal) << "in mid-hand";
    EXPECT_THROW(ask("requestPlayerAction", "blackjack/3/false/2"), Server::Refusal) << "no pair";
    backend.Command("set PlayerStatsTO.RegularCurrency 1999");
    EXPECT_THROW(ask("requestPlayerAction", "blackjack/4/false/2"), Server::Refusal) << "no coins to double";
}

// Plays through the table's controller, without a screen.
struct HeadlessBlackjackTest : GameTest {
    void SetUp() override {
        Start();
        table->GameId = JsonValue::Parse(RunOnBackend(backend.Core(), "BlackjackService/requestNewGame/player/1/false"))["GameId"].AsText();
        table->StartGame();
    }

    std::string Request(const char* request, std::int64_t bet = 0, int multiplierIndex = 0) {
        table->SittingPlayer()->BetMultiplierIndex = multiplierIndex;
        const auto ask = [&] { GameEngine::Dispatch<BlackjackPlayerEvent>(request, table->SittingPlayer(), bet, multiplierIndex); };
        return DirectGateway::Intercept(gateway, backend, ask);
    }
    void Reply(const std::string& reply) { gateway->Reply(reply); }

    Ptr<DirectGateway> gateway = Create<DirectGateway>();
    Ptr<BlackjackSinglePlayerController> table = Create<BlackjackSinglePlayerController>();
};

TEST_F(HeadlessBlackjackTest, TenThousandRoundsOfRandomPlayLeaveBothSidesWithTheSameBalances) {
    GiveCoins(200'000'000);
    Random random(7);
    const BlackjackPlayer& player = *table->SittingPlayer();
    for (int round = 0; round < 10'000; ++round) {
        const int multiplierIndex = random.Index(3);
        Reply(Request(BlackjackPlayerEvent::OnPlayerDealRequest, TableBet * (multiplierIndex + 1), multiplierIndex));
        while (player.ActiveHand->IsInAction()) {
            List<const char*> legal = {BlackjackPlayerEvent::OnStandRequest};
            if (player.ActiveHand->CanHit()) legal.Add(BlackjackPlayerEvent::OnHitRequest);
            if (player.ActiveHand->CanDouble()) legal.Add(BlackjackPlayerEvent::OnDoubleRequest);
            if (player.CanSplit()) legal.Add(BlackjackPlayerEvent::OnSplitRequest);
            Reply(Request(random.Pick(legal)));
        }
        if (round % 100 == 0) Step();
    }
    EXPECT_TRUE(IsInSync());
    EXPECT_GT(Stats()->PlayerLevel(), 10);
    EXPECT_GT(Stats()->PremiumCurrency(), 0);
}

TEST_F(HeadlessBlackjackTest, AReplyThatDoesNotFitTheTableEndsInTheErrorPopup) {
    backend.Command("stack K 9 6 9");
    std::string reply = Request(BlackjackPlayerEvent::OnPlayerDealRequest, TableBet);
    Reply(reply.replace(reply.find("InAction"), 8, "Stands"));
    Play("wait for primaryButton");
    ExpectError("nobody's turn");
    ForgetErrors();
}

}
}
