#include "backend/ServiceMethod.h"
#include "backend/players/Bots.h"
#include "engine/animation/Animator.h"
#include "engine/platform/Device.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/StoreManager.h"
#include "game/features/tournaments/TournamentsState.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/invitational/InvitationalTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::AllOf;
using testing::HasSubstr;

struct InvitationalEntryTest : InvitationalTest {
    bool OpensFor(const std::string& playerId, const std::string& code) {
        Server::Call call = *Server::CallOf(backend.Core(), playerId);
        const auto* link =
            Server::ServiceMethod::All().Find([](const auto* one) { return one->name.ends_with("saveInvitationalPlayerInfo"); });
        return JsonValue::Parse(link->run(call, {&code, 1}).json)["IsValidLink"].AsBool();
    }
    std::string Friend(int number = 0) { return Server::Bots(Server::Call(backend.Core())).Numbered(number).id; }
    static std::int64_t PaidSeats() { return GameEngine::GetStateController<TournamentsState>()->Records().InvitationalSeats; }
};

TEST_F(InvitationalEntryTest, HePaysWithGemsAndIsAMemberFourTapsLaterThoughBothAnswersAreLost) {
    StartAt("Royal");
    Give("Gems", 19);
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    FillGate();
    EXPECT_TRUE(IsOn("purchaseWithMoneyButton"));
    EXPECT_FALSE(IsOn("purchaseWithGemsButton")) << "one gem short";
    EXPECT_FALSE(IsShown("continueWithoutPurchaseButton"));
    Give("Gems", 6);
    Fill("emailConfirmInput", "sam@corvane.example");
    EXPECT_FALSE(IsOn("purchaseWithGemsButton") || IsOn("purchaseWithMoneyButton"));
    Press("emailConfirmInput");
    Play(Format("key SelectAll \n type {0}", Address));
    EXPECT_TRUE(IsOn("purchaseWithMoneyButton")) << "though he is still in the field";
    EXPECT_FALSE(ScriptPlayer::FindShown("verifyEmailTooltip")->Get<Animator>()->GetBool("IsVisible"));
    backend.Command("fail lose purchaseInvitationalCode");
    Press("purchaseWithGemsButton");
    Play("wait for splashButton \n wait 1s");
    EXPECT_EQ(Stats()->PremiumCurrency(), 5);
    EXPECT_EQ(Messages(InboxMessageTypeEnum::InvitationalCode).Count(), 1);

    Press("splashButton"), Press("formButton"); // the form is already filled in
    backend.Command("fail lose enrollInvitationalPlayer");
    Press("confirmButton"), Press("resultSuccessButton");
    Play("wait for playButton \n expect balanceText 200,000 \n expect activeParent");
    EXPECT_TRUE(IsOn("playButton"));
    EXPECT_NE(Stats()->PlayerStatsTO()->InvitationalNumber, "");
    EXPECT_THAT(analytics->Take(), AllOf(HasSubstr("'Gems'"), testing::Not(HasSubstr("'Close'"))));
    EXPECT_TRUE(IsInSync());
    ExpectError("Failed to execute service batch", 2), ExpectError("Retrying execution", 2);
}

TEST_F(InvitationalEntryTest, ANewPlayerReadsOneIntroductionOnHisWayIn) {
    backend.Command("tournament on"), backend.Command("invitational Open");
    Start();
    Home()->OpenInvitationalView();
    Press("OpenTournamentFUEPopup/continueButton"), Press("summaryModal/continueButton"), Press("skipButton");
    FillForm(backend.Command("invitational invite"));
    Press("confirmButton"), Press("resultSuccessButton"), Press("InvitationalView/playButton");
}

TEST_F(InvitationalEntryTest, WhoHasPaidIsSoldNoSecondCodeThoughHisGameNeverHeardOfTheFirst) {
    StartAt("Royal");
    Give("Gems", 25);
    FillGate();
    backend.Command("fail lose purchaseInvitationalCode");
    Press("purchaseWithGemsButton");
    ASSERT_TRUE(StepUntil([this] { return ServerStats().PremiumCurrency == 5; }, 10));
    Restart();
    ASSERT_EQ(Stats()->PremiumCurrency(), 5);
    Home()->OpenInvitationalView();
    Play("wait for splashButton \n tap splashButton \n wait for formButton");
}

TEST_F(InvitationalEntryTest, WhoGetsTheGemsFirstFindsHisAddressAgain) {
    StartAt("Royal");
    FillGate();
    Press("storeButton");
    Play("wait 3s");
    EXPECT_FALSE(IsShown("InvitationalNewUserModal"));
    Press("MainStoreView/closeButton");
    Give("Gems", 20);
    Home()->OpenInvitationalView();
    Press("summaryModal/continueButton"), Press("gateModal/termsToggle");
    EXPECT_TRUE(IsOn("purchaseWithGemsButton"));
}

TEST_F(InvitationalEntryTest, NobodyPaysForACodeThatHisOtherDeviceHasBought) {
    StartAt("Royal");
    FillGate();
    backend.Command("invitational invite");
    Press("purchaseWithMoneyButton");
    Play("wait for splashButton");
    EXPECT_FALSE(Store().HasTransaction());
}

TEST_F(InvitationalEntryTest, OnASlowLineTooHisOwnCodeIsFilledInAndNoneOfALinkThatHeFollowedBefore) {
    for (const bool isFree : {true, false}) {
        SCOPED_TRACE(isFree);
        StartAt(isFree ? "Open" : "Royal");
        backend.Command("link corvane-vq://invitational/RAVEN-77");
        Play("wait for formButton \n expect invitationCodeInput RAVEN-77 \n tap InvitationalNewUserModal/closeButton");
        FillGate();
        if (!isFree) Press("purchaseWithMoneyButton"), Play("wait for payButton");
        backend.Command("fail lose fetchPlayer");
        Press(isFree ? "continueWithoutPurchaseButton" : "payButton");
        Press("splashButton"), Press("formButton"), Press("confirmButton");
        Play("wait for resultSuccessButton within 60s");
        Kill();
        ForgetErrors();
    }
}

TEST_F(InvitationalEntryTest, ALinkThatIsTappedTwiceLeadsToTheFormWithItsCode) {
    StartAt("Royal");
    for (int tap = 0; tap < 2; ++tap) backend.Command("link corvane-vq://invitational/RAVEN-77");
    Play("wait 1s \n wait for formButton \n expect invitationCodeInput RAVEN-77");
}

// After a night in the background the game usually restarts, but not if a link opens it. So it still knows only yesterday's invitational,
// and must find out that this is over.
TEST_F(InvitationalEntryTest, ALinkThatIsTappedTheNextMorningOpensTodaysInvitational) {
    StartAt("Royal");
    const Ref<PlayerHomeView> lobby = Home();
    PutAwayFor(TimeSpan::FromDays(1));
    Device::OpenLink("corvane-vq://invitational");
    StepSeconds(2);
    EXPECT_TRUE(lobby);
    EXPECT_TRUE(IsShown("InvitationalNewUserModal"));
}

TEST_F(InvitationalEntryTest, ALinkThatIsTappedOverHisOwnWindowOpensOnceHeHasClosedThatAndAToastSaysSo) {
    StartAt("Royal");
    Home()->OpenWindow("Inbox");
    Play("wait for InboxView/closeButton \n wait 1s \n backend link corvane-vq://invitational/RAVEN-77 \n wait 1s \n expect "
         "LinkToast/title " +
         Localized("InvitationWaitsTitle"));
    Press("InboxView/closeButton");
    Play("wait for formButton");
    Press("InvitationalNewUserModal/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(InvitationalEntryTest, ALinkThatIsTappedAtAMachineOpensInTheLobbyBeforeAnyNews) {
    StartAt("Royal");
    backend.Command("news a");
    Play("enter ScorchPepper \n wait idle");
    backend.Command("link corvane-vq://invitational/RAVEN-77");
    Play("leave \n wait lobby");
    Play("wait for formButton \n expect invitationCodeInput RAVEN-77 \n tap InvitationalNewUserModal/closeButton");
    ASSERT_EQ(PopupTitle(), Localized("WhatsNewGamesTitle"));
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(InvitationalEntryTest, ALinkThatIsTappedOverTheStoreAGiftOrAMessageOpensBehindIt) {
    StartAt("Royal");
    const std::pair<std::function<void()>, const char*> covers[] = {
        {[] { Press("storeButton"); }, "MainStoreView/closeButton"},
        {[this] { backend.Command("reward spring 5000"), Play("backend link corvane-vq://reward/spring"); }, "confirmationButton"},
        {[this] { backend.Command(R"(message a {"Title": "NEWS"})"), Restart(); }, "primaryButton"},
        {[this] {
             Play("enter ScorchPepper \n wait idle");
             backend.Command(R"(message b {"Title": "NEWS"})");
             Play("leave \n wait lobby");
         },
         "primaryButton"},
        {[this] {
             SetSetting("AllowDailyLoginBonusAutoCollect", true);
             backend.Command("clock +1d"), Restart();
         },
         "fullScreenButton"},
        {[] {
             Home()->OpenHighRollerLobby();
             Play("wait 3s \n enter ScorchPepper \n wait idle \n backend message c \n leave \n wait lobby");
         },
         "primaryButton"}};
    for (const auto& [cover, button] : covers) {
        cover();
        Play(Format("wait for {0} \n backend link corvane-vq://invitational/RAVEN-77 \n wait 1s", button));
        ASSERT_TRUE(StepUntil([&] { return IsOn(button); }));
        Press(button);
        Play("wait for formButton \n expect invitationCodeInput RAVEN-77 \n tap InvitationalNewUserModal/closeButton \n wait 6s");
        EXPECT_TRUE(IsUsable());
    }
}

TEST_F(InvitationalEntryTest, ALinkThatIsTappedOverNewsOpensAlsoOnceHeHasFollowedThose) {
    StartAt("Royal");
    backend.Command(R"(news a {"PrimaryAction": "PiggyBank"})");
    Play("enter ScorchPepper \n wait idle \n leave \n wait for cta \n backend link corvane-vq://invitational/RAVEN-77 \n wait 1s");
    Press("cta");
    Play("wait for formButton \n tap InvitationalNewUserModal/closeButton");
    Press("PiggyBankView/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(InvitationalEntryTest, WhoIsAboutToPayReadsHowLongHeCanPlay) {
    StartAt("Royal");
    backend.Command("tournament ends 1800 invitational");
    Restart();
    Home()->OpenInvitationalView();
    Play("wait for summaryModal/continueButton \n expect timeToPlay/label 30 minutes left to play");

    backend.Command("tournament ends 500 invitational");
    Restart();
    Home()->OpenInvitationalView();
    Play("wait for splashButton");
    EXPECT_EQ(TextOf("splashParent/note"), Localized("InvitationalSignupClosed"));
    Skip("tournament ends 1 invitational");
    Press("summaryModal/continueButton"), Press("skipButton"); // the entry window now shows the next invitational, from its summary on
    Play("wait for splashButton");
    EXPECT_EQ(TextOf("splashParent/note"), AsWritten(Localized("InvitationalSplashMessage")));
}

TEST_F(InvitationalEntryTest, AMemberOfManyIsToldOfTheLatestOnly) {
    StartAt("Open");
    for (int i = 0; i < 25; ++i) backend.Command("invitational Open"), backend.Command("invitational join");
    Restart();
    const auto& enrolled = GameEngine::GetStateController<TournamentsState>()->Records().InvitationalTournamentsEnrolled;
    EXPECT_EQ(enrolled.Count(), 20);
    EXPECT_TRUE(enrolled.Contains(InvitationalManager::TournamentForInvitationalTile()->Id()));
}

TEST_F(InvitationalEntryTest, HisOneCodeIsAlsoBoughtForMoneyOrTakenForNothing) {
    StartAt("Royal");
    FillGate();
    Press("purchaseWithMoneyButton"), Press("payButton");
    Play("wait for splashButton \n wait 1s");
    EXPECT_TRUE(InvitationalManager::ShouldSkipSummaryForTournament(*InvitationalManager::TournamentForInvitationalTile()->TournamentTO()));
    const std::string code = CodeInInbox();

    backend.Command("invitational Open");
    Restart();
    Home()->OpenInvitationalView();
    Press("summaryModal/continueButton"), Press("gateModal/termsToggle"); // he needn't type his e-mail address again
    EXPECT_FALSE(IsShown("purchaseWithMoneyButton") || IsShown("purchaseWithGemsButton"));
    Press("continueWithoutPurchaseButton");
    FillForm(Text::ToLower(code));
    Press("confirmButton");
    Play("wait for resultSuccessButton");
    EXPECT_EQ(Chips(), 100'000);
    EXPECT_EQ(PaidSeats(), 1) << "this one was free";
    EXPECT_TRUE(IsInSync());
}

TEST_F(InvitationalEntryTest, AMessageLeadsToTheFilledFormAndTheWindowToo) {
    StartAt("Open");
    FillGate();
    Press("continueWithoutPurchaseButton");
    Play("wait for splashButton \n wait 1s");
    const std::string code = CodeInInbox();
    const auto expectFilled = [&] {
        Press("formButton");
        Play(Format("expect confirmParent/address/value {0} \n expect confirmParent/code/value {1}", Address, code));
    };
    Press("InvitationalNewUserModal/closeButton");
    Press("inboxButton"), Press("message0/actionButton");
    expectFilled();
    Restart();
    EXPECT_TRUE(Messages(InboxMessageTypeEnum::InvitationalCode).IsEmpty());
    Home()->OpenInvitationalView();
    Press("splashButton");
    expectFilled();
}

// He already takes part in today's tournament, as it is free or a friend's code has let him in. So he doesn't need the seat that he buys
// now.
TEST_F(InvitationalEntryTest, ASeatThatWasPaidLateWaitsForTheNextThatHasAPriceHoweverLongHeIsAway) {
    for (const char* today : {"Open", "Royal"}) {
        SCOPED_TRACE(today);
        StartAsMemberOf(today);
        PurchaseFlow::Buy(GameEngine::GetVO<StoreProductVO>("InvitationalEntry"), {}, Address);
        Press("payButton");
        Play("wait 3s");
        Kill();
        for (const char* command : {"invitational Royal", "invitational Royal"}) backend.Command(command);
        Start();
        EXPECT_EQ(PaidSeats(), 1);
        ASSERT_EQ(Messages(InboxMessageTypeEnum::InvitationalCode).Count(), 1);
        Home()->OpenInvitationalView();
        FillForm(CodeInInbox());
        Press("confirmButton"), Press("resultSuccessButton");
        Play("wait for InvitationalView/playButton");
        EXPECT_EQ(Chips(), 200'000);
        Restart();
        EXPECT_EQ(PaidSeats(), 0);
    }
}

TEST_F(InvitationalEntryTest, KilledAfterPayingHeGetsOneCodeThatLetsHimIn) {
    StartAt("Royal");
    for (const bool isGranted : {false, true}) {
        SCOPED_TRACE(isGranted);
        const std::int64_t paidBefore = ServerStats().TotalPayments;
        FillGate();
        Press("purchaseWithMoneyButton");
        Play("wait for payButton");
        backend.Command(isGranted ? "delay 3000" : "heal");
        Press("payButton");
        if (isGranted) StepSeconds(1);
        EXPECT_EQ(ServerStats().TotalPayments > paidBefore, isGranted);
        backend.Command("heal");
        Restart();
        StepSeconds(3);
        if (IsShown("StorePurchasePopupView")) Press("StorePurchasePopupView/confirmButton");
        EXPECT_EQ(ServerStats().TotalPayments - paidBefore, 99);
        ASSERT_EQ(Messages(InboxMessageTypeEnum::InvitationalCode).Count(), 1);

        Home()->OpenInvitationalView();
        FillForm(CodeInInbox());
        Press("confirmButton");
        Play("wait for resultSuccessButton");
        EXPECT_EQ(Chips(), 200'000);
        EXPECT_TRUE(IsInSync());
        backend.Command("invitational Royal");
        Restart();
    }
    ExpectError("This receipt was honoured before", 1);
}

TEST_F(InvitationalEntryTest, ASeatThatHeTookBeforeTheStartIsHisAgainOnceHeHasMissedTheDay) {
    for (const bool isThere : {true, false}) {
        StartAt("Masters");
        backend.Command("tournament starts 100 invitational"); // the next one is a Royal, whose seats cost money
        Restart();
        Invitationals().RequestLinkInvitation(backend.Command("invitational invite"));
        StepSeconds(1);
        EXPECT_TRUE(Invitationals().IsInvitationalMember());
        backend.Command(isThere ? "clock +1h" : "clock +2d");
        Restart();
        if (isThere) {
            EXPECT_EQ(Chips(), 200'000);
        }
        backend.Command("clock +2d");
        Restart();
        EXPECT_EQ(PaidSeats(), isThere ? 0 : 1);
    }
}

TEST_F(InvitationalEntryTest, AnOpenPageDoesNotSellTheCodeOfATournamentThatHasEnded) {
    StartAt("Royal");
    FillGate();
    Skip("tournament ends 5 invitational");
    EXPECT_TRUE(IsOn("purchaseWithMoneyButton"));
    StepSeconds(6);
    EXPECT_FALSE(IsShown("purchaseWithMoneyButton"));
    Press("summaryModal/continueButton"); // the summary of the next invitational, which is free
    Play("wait for continueWithoutPurchaseButton");
}

TEST_F(InvitationalEntryTest, BetweenTwoInvitationalsAllSpeaksOfTheNext) {
    StartAt("Open");
    Play("drag gamesListView -1500 0 \n wait for InvitationalTile");
    Skip("tournament ends 1 invitational");
    Play("wait 2s \n expect InvitationalTile/tournamentTimerHeader Starts in");
    backend.Command("invitational join");
    Play("fetch \n wait 1s \n tap InvitationalTile \n wait for tournamentTabButton \n expect InvitationalView/title NIGHT OF ACES");
}

TEST_F(InvitationalEntryTest, WhoHasEnteredOnAnotherDeviceMeanwhileIsLedOnInside) {
    StartAt("Open");
    Home()->OpenInvitationalView();
    Press("summaryModal/continueButton");
    Press("skipButton");
    backend.Command("invitational join");
    Stats()->RequestFetchStateIfInLobby();
    StepSeconds(1);
    Press("splashButton");
    Play("wait for InvitationalView/playButton");
}

TEST_F(InvitationalEntryTest, ALinkBringsTheCodeOfAnInvitation) {
    StartAt("Masters");
    const std::string code = CodeInInbox();
    backend.Command(Format("link corvane-vq://invitational/{0}", code));
    Fill("formParent/emailInput", "robin");
    EXPECT_FALSE(IsOn("formButton"));
    Fill("formParent/emailInput", Address);
    Press("formButton");
    EXPECT_FALSE(IsOn("confirmButton"));
    Press("confirmParent/termsToggle"), Press("confirmButton");
    Play("wait for resultSuccessButton");

    for (const std::string& asked : {code, std::string("GUESS")}) Invitationals().RequestInvitationPlayerData(asked), StepSeconds(1);
    EXPECT_EQ(InvitationalManager::RetryCount(), 1);
}

TEST_F(InvitationalEntryTest, WhoHasGivenAFriendHisFreeCodeGetsInAsWell) {
    StartAt("Open");
    FillGate();
    Press("continueWithoutPurchaseButton");
    Play("wait for splashButton \n wait 1s");
    EXPECT_TRUE(OpensFor(Friend(), CodeInInbox()));
    Press("splashButton"), Press("formButton"), Press("confirmButton");
    Play("wait for resultSuccessButton");
}

TEST_F(InvitationalEntryTest, WhoHasReadHisInvitationOnHisPhoneFindsTheFormFilledOnHisTablet) {
    StartAt("Masters");
    const Ptr<InboxMessageTO> invitation = Messages(InboxMessageTypeEnum::InvitationalCode).First();
    OtherDevice(backend).Play("inboxService/collectMessage", ToText(invitation->Id));
    Restart();
    Home()->OpenInvitationalView();
    Press("summaryModal/continueButton"), Press("splashButton");
    Fill("formParent/emailInput", Address);
    Press("formButton");
    Play(Format("expect confirmParent/code/value {0}", invitation->InvitationalCode));
}

TEST_F(InvitationalEntryTest, WhoHasGivenAFriendHisPaidCodeIsSoldAnother) {
    StartAt("Royal");
    Give("Gems", 40);
    FillGate();
    Press("purchaseWithGemsButton");
    Play("wait for splashButton \n wait 1s \n tap InvitationalNewUserModal/closeButton");
    EXPECT_TRUE(OpensFor(Friend(), CodeInInbox()));
    Home()->OpenInvitationalView();
    Press("splashButton"), Press("formButton"), Press("confirmButton");
    Play("wait for resultFailedButton \n wait 1s \n tap InvitationalNewUserModal/closeButton");
    Home()->OpenInvitationalView();
    Press("summaryModal/continueButton"), Press("gateModal/termsToggle"), Press("purchaseWithGemsButton");
    Press("splashButton"), Press("formButton"), Press("confirmButton");
    Play("wait for resultSuccessButton");
}

TEST_F(InvitationalEntryTest, WhoHasEnteredOnHisPhoneMeanwhileKeepsTheSeatWhoseCodeHeSendsFromHisTablet) {
    StartAt("Royal");
    const std::string code = backend.Command("invitational invite");
    Restart();
    Home()->OpenInvitationalView();
    FillForm(code);
    backend.Command("invitational join");
    Press("confirmButton");
    Play("wait for resultSuccessButton");
    EXPECT_TRUE(OpensFor(Friend(), code));
    EXPECT_FALSE(OpensFor(Friend(1), code));
}

TEST_F(InvitationalEntryTest, TheLobbysButtonCountsDownOnceHeIsAMember) {
    StartAt("Masters");
    Press("invitationalButton"), Press("fueButton"), Press("OpenTournamentFUEPopup/continueButton"), Press("summaryModal/continueButton");
    FillForm(CodeInInbox());
    Press("confirmButton"), Press("resultSuccessButton"), Press("InvitationalView/closeButton");
    Play("wait for invitationalButton \n expect invitationalTournamentTimer 12 h");
}

TEST_F(InvitationalEntryTest, TheFourthWrongCodeShutsTheFormForFiveMinutes) {
    StartAt("Masters");
    Home()->OpenInvitationalView();
    Press("summaryModal/continueButton");
    FillForm("GUESS");
    for (int i = 0; i < 3; ++i) Press("confirmButton"), Press("resultFailedButton"), Press("formButton");
    Press("confirmButton"), Press("retryLimitButton");
    EXPECT_TRUE(IsUsable());

    backend.Command("clock +4m");
    Restart();
    Home()->OpenInvitationalView();
    Press("retryLimitButton");
    Skip("clock +1m");
    Home()->OpenInvitationalView();
    Play("wait for summaryModal/continueButton");
    EXPECT_EQ(InvitationalManager::RetryCount(), 0);
}

TEST_F(InvitationalEntryTest, TheTileShowsTheNearestTournamentAndWithoutOneTheWindowSaysSo) {
    SetSetting("InvitationalTileDisplayResultsHours", 2);
    SetSetting("InvitationalTileDisplayStartsInHours", 24);
    Start();
    struct Case {
        List<int> startsInMinutes; // of the tournaments, which last an hour each
        const char* onTile;
    };
    for (const Case& c :
         {Case{{-30, 40}, "0"}, {{-120, 60}, "1"}, {{-120, 1441}, "0"}, {{1439, 1500}, "0"}, {{60, 200}, "0"}, {{-181, 1441}, ""}}) {
        TournamentsConfigTO config;
        for (const int minutes : c.startsInMinutes)
            config.Tournaments.Add(
                Create<TournamentTO>(TournamentTO{.Id = ToText(config.Tournaments.Count()),
                                                  .StartEpochSecond = ServerTime::UtcNow().UnixMilliseconds() / 1000 + minutes * 60,
                                                  .TimeInMinutes = 60,
                                                  .IsInvitational = true}));
        TournamentsSlice& slice = GameEngine::GetStateController<TournamentsState>()->Records();
        slice.InvitationalTournamentsConfigTO = Create<TournamentsConfigTO>(config);
        slice.InvitationalTournamentsEnrolled = {"0"};
        Tournaments().RefreshTournaments();
        EXPECT_EQ(Invitationals().TournamentIdForTile(), c.onTile) << Text::Join(c.startsInMinutes, " ");
        EXPECT_EQ(Invitationals().IsInvitationalMember(), std::string_view(c.onTile) == "0");
    }
    Home()->OpenInvitationalView();
    Press("InvitationalInactiveModal/confirmButton");
    EXPECT_TRUE(IsUsable());
}

}
}
