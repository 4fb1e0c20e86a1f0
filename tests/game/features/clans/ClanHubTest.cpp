#include "backend/players/Bots.h"
#include "engine/platform/Input.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/features/clans/Clans.backend.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/hub/ClansView.h"
#include "game/features/clans/hub/rank/ClansRankPopupView.h"
#include "game/features/clans/logo/ClanLogo.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/inbox/InboxManager.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct ClanHubTest : StoreTest {
    void SetUp() override {
        StartAsPayer();
        Stats()->OnOneTimePopupDisplayed("ClanPiggyBankIntro");
    }

    static void OpenHub() {
        const bool isFirstUse = !Stats()->WasOneTimePopupDisplayed("ClansIntro");
        Press("clansButton");
        if (isFirstUse) Press("ClansFUEPopup/continueButton"), Press("primaryButton");
        Play("wait for ClansView/closeButton \n wait 500ms");
    }
    static void CloseHub() { Press("ClansView/closeButton"), Play("wait for clansButton"); }
    static void Type(std::string_view field, std::string_view text) { Play(Format("tap {0} \n key SelectAll \n type {1}", field, text)); }
    static void Search(std::string_view text) { Type("searchInput", text), Play("key Enter \n wait 500ms"); }
    static void Use(std::string_view button) { Press(button), Play("wait 600ms"); }
    static ClanViewEnum Shown() { return ScriptPlayer::FindShown("ClansView")->Get<ClansView>()->CurrentView(); }
    static List<Ptr<InboxMessageTO>> ClanMessages() {
        return GameEngine::GetService<InboxManager>()->MessagesOf(InboxMessageCategoryEnum::Clan);
    }
};

TEST_F(ClanHubTest, AFounderDesignsHisClanRunsItAndLeavesIt) {
    SetSetting("JoinClanMinPlayerLevel", 3);
    OpenHub();
    Play("expect joinLocks0 \n tap createButton \n tap createButton \n wait 500ms");
    Play("expect createLockTooltip/message Reach VIP tier 1 to found a clan."); // a second tap doesn't hide it
    CloseHub();
    SetLevel(30); // paying for the clan earns XP, which is not enough for a level-up here
    SetCoins(99'999);
    Arrange({"vip 1"});
    OpenHub();
    Play("tap createButton \n expect createLockTooltip/message You need 100,000 coins to found a clan.");
    GiveCoins(1);

    SCOPED_TRACE("founding the clan");
    for (const char* step : {"createButton", "joinButton"}) Use(step), Use("ClansView/backButton");
    EXPECT_FALSE(IsShown("ClansView/backButton"));
    Use("createButton"), Type("nameInput", "_4Oéx");
    Play("tap confirmButton \n expect nameInput/label Ox \n expect errorText The name needs at least 3 characters.");
    Type("nameInput", "night owls");
    Play("tap autoAcceptToggle \n tap customizeButton \n tap bannerCrest \n tap symbolFox \n tap patternRays");
    for (const char* picker : {"bannerColorPickerButton", "patternColorPickerButton"}) Use(picker), Use("swatch2");
    Use("outlineColorPickerButton"), Use(IsOn("swatch0") ? "swatch0" : "swatch1");
    Use("symbolColorPickerButton");
    EXPECT_NE(IsOn("swatch0"), IsOn("swatch1")) << "the outline's colour is not on offer";
    Use("swatch3");
    Play("tap doneButton \n expect nameInput/label night owls"), Use("confirmButton");
    Play("expect errorText That name isn't available.");
    // Opens the designer again and closes it, which must not change his design.
    Use("customizeButton"), Use("doneButton");
    // He deletes the first letter of "X_Men". A name can't begin with "_".
    ScriptPlayer::FindShown("nameInput")->Get<InputField>()->SetText("_Men"), Use("confirmButton");
    Play("expect errorText That name isn't available.");
    // He may have deleted the first word of a name. The space that is left over doesn't count.
    ScriptPlayer::FindShown("nameInput")->Get<InputField>()->SetText(" Fox Hole"), Use("confirmButton");
    Play("wait for ClansCongratulateView/confirmButton \n expect clanNameText Fox Hole \n tap confirmButton \n expect membersView");
    EXPECT_THAT(ClansManager::Get().ClanLogo(), testing::MatchesRegex("bannerCrest&#FF8A1F&symbolFox&#EE3440&#FF.{4}&patternRays&#FF8A1F"));
    EXPECT_TRUE(IsInSync());

    SCOPED_TRACE("answering requests");
    Arrange({"clan apply", "clan apply", "clan apply"});
    Play("expect mainTabButton/requests/label 3");
    Use("request0/rejectButton"), Use("request0/acceptButton");
    Server::Call call = Server::CallOf(backend.Core(), Stats()->PlayerId()).value();
    Server::ClanOf(call)->PendingMembers.Clear();
    Use("request0/acceptButton");
    Play("expect popupDescText This player is no longer waiting for an answer.");
    Use("primaryButton");
    EXPECT_FALSE(IsShown("request0") || IsShown("mainTabButton/requests"));

    SCOPED_TRACE("promoting and kicking");
    const std::string mate = ClansManager::CurrentClanTO()->Members[1]->PlayerId;
    Use("member0/profileButton");
    EXPECT_FALSE(IsShown("buttonsContainer")) << "his own profile";
    Use("ProfilePopup_v2/closeButton");
    for (const bool becomesAdmin : {true, false}) {
        Use("member1/profileButton"), Use("buttons1");
        Play(becomesAdmin ? "expect popupDescText This player will be removed from your clan."
                          : "expect popupDescText An admin must be demoted first.");
        Use(becomesAdmin ? "secondaryButton" : "primaryButton"), Use("buttons0"), Use("primaryButton");
        EXPECT_EQ(ClansManager::IsPlayerAnAdmin(mate), becomesAdmin);
    }
    SetSetting("IsClanMultiAdminEnabled", false);
    Play("tap leaveButton \n expect leaveTooltip");
    Use("member1/profileButton"), Use("buttons1"), Use("secondaryButton");
    EXPECT_EQ(ClansManager::MembersCount(), 2);
    Use("buttons1"), Use("primaryButton");
    Play("expect memberText MEMBERS 1/30");

    SCOPED_TRACE("leaving the clan");
    Use("autoAcceptToggle");
    EXPECT_TRUE(ClansManager::CurrentClanTO()->AutoAccept);
    Use("leaveButton"), Use("primaryButton");
    EXPECT_EQ(Shown(), ClanViewEnum::NoClan);
}

TEST_F(ClanHubTest, WhoHasFoundedAClanOnHisOtherDeviceDoesNotLeaveItInPlaceOfTheFormer) {
    Arrange({"clan join"});
    OpenHub();
    backend.Command("clan found Foxes"), StepSeconds(1);
    Use("leaveButton"), Use("primaryButton");
    EXPECT_EQ(ClansManager::Get().ClanName(), "Foxes");
}

TEST_F(ClanHubTest, WhoseTapsEndASearchJoinsNoClanThatItFinds) {
    SetLevel(3);
    OpenHub(), Use("joinButton"), Type("searchInput", "night");
    const std::string before = TextOf("item0/clanName");
    const Vec2 place = ScriptPlayer::PlaceOf("item0/actionButton");
    for (int taps = 0; taps < 2; ++taps) Input::PressPointer(place), Step(2), Input::ReleasePointer(place), Step(8);
    EXPECT_NE(TextOf("item0/clanName"), before);
    EXPECT_FALSE(ClansManager::IsInClan());
    EXPECT_EQ(ClansManager::CurrentMemberTO()->PendingClans.Count(), 1) << "he has asked the one that he saw";
    Use("item0/actionButton");
    EXPECT_TRUE(ClansManager::IsInClan());
}

TEST_F(ClanHubTest, TheListPagesSearchesAndSaysWhyAClanCannotBeJoined) {
    SetLevel(3);
    OpenHub(), Use("joinButton");
    const Ref<SceneObject> list = ScriptPlayer::FindShown("infiniteScroll");
    const auto scrollToEnd = [&] { list->Get<ScrollView>()->SetVerticalNormalizedPosition(0), Step(6); };
    for (int i = 0; i < 4; ++i) scrollToEnd();
    EXPECT_TRUE(CanTap("item47/tileButton"));
    EXPECT_EQ(backend.CountRequests("requestClansPage"), 3);
    EXPECT_LE(list->Get<ScrollView>()->Content()->ChildCount(), 9);

    Search("Ve  ");
    Play("expect popupDescText Enter at least 3 characters to search.");
    Use("primaryButton"), Search("zebra"), Play("expect emptyNote");
    Search("ravens"), Play("expect item0/actionButton/label FULL");
    Search("velvet "), Use("item0/actionButton");
    Play("expect item0/actionButton/label TOO BUSY \n expect visibleAfterJoinFailed");
    EXPECT_FALSE(IsShown("item1") || IsShown("emptyNote"));
    Search("llamas"), Use("item0/tileButton"), Use("sendRequestButton");
    Play("expect sendRequestButton/label REQUEST SENT \n expect item0/actionButton/label REQUEST SENT");
    EXPECT_NE(ScriptPlayer::FindShown("owner/value")->Get<Label>()->Text(), "");
    Use("ClansProfilePopupView/closeButton");

    for (const char* name : {"jackals", "wild cards", "sisters", "cherry"}) Search(name), Use("item0/actionButton");
    Search("clover"), Use("item0/tileButton"), Use("sendRequestButton"), Use("primaryButton"), Use("ClansProfilePopupView/closeButton");
    Play("expect item0/actionButton/label LIMIT REACHED \n expect visibleAfterRequestTimeout");
    EXPECT_FALSE(IsOn("item0/actionButton"));
    Use("refreshButton"), scrollToEnd();
    EXPECT_EQ(backend.CountRequests("requestClansPage"), 5);

    Search("owls"), Use("item0/tileButton"), Play("expect sendRequestButton/label JOIN"), Use("ClansProfilePopupView/closeButton");
    Type("searchInput", "ow"); // he doesn't finish this search, so the list stays
    Play("expect item0/actionButton/label JOIN \n tap item0/actionButton \n wait for leaveButton \n expect clanNameText Night Owls");
    EXPECT_FALSE(IsShown("autoAcceptToggle") || IsShown("searchBar"));
    CloseHub();
    EXPECT_FALSE(IsShown("clansToolTip")) << "he needs no welcome";
    OpenHub();
    backend.Command("clan kick");
    ClansManager::Get().OnPlayerKickedFromClan();
    Play("wait for primaryButton \n tap primaryButton \n wait for joinButton \n tap joinButton \n wait 500ms");
    Search("jackals"), backend.Command("clock +2d"), Arrange({}), Search("jackals"), Use("item0/actionButton");
    Type("searchInput", "a");
    Play("backend clan accept \n wait for leaveButton within 2s \n expect clanNameText Jackpot Jackals");
}

TEST_F(ClanHubTest, WhoComesTooLateForAPlaceOrAClanSeesIt) {
    SetLevel(3);
    Server::Call call(backend.Core());
    const auto found = [&](const char* name) {
        const Ptr<Server::Clan> clan = Server::FoundClan(call, name, ClanLogo::CreateRandomLogo().LogoString(), call.Now());
        Server::Admit(call, *clan, "bot1");
        return clan;
    };
    const Ptr<Server::Clan> full = found("Fox Hole"), gone = found("Fox Trot");
    OpenHub(), Use("joinButton"), Search("hole");
    for (int bot = 2; !Server::IsFull(call, *full); ++bot) Server::Admit(call, *full, Format("bot{0}", bot));
    Play("expect item0/actionButton/label ASK TO JOIN");
    Use("item0/actionButton"), Play("expect item0/actionButton/label FULL");

    Search("trot"), Use("item0/tileButton");
    Server::Dismiss(call, *gone, "bot1");
    Use("sendRequestButton");
    EXPECT_FALSE(IsShown("sendRequestButton"));
    Play("expect item1"); // the list shows all clans again

    Type("searchInput", "fox");
    Restart(); // while he is still typing, as the end of the game must not start the search
}

TEST_F(ClanHubTest, ARankIsCelebratedOnceAndExplained) {
    Arrange({"clan found"});
    OpenHub();
    Arrange({"clan cycle 29"});
    Arrange({"clan xp 3600"});
    Play("expect ClanRankUpView/infoText Your clan is now <color=#FFE24A>Silver</color>! \n wait 3s \n expect ClanRankUpView \n wait 2s");
    CloseHub(), OpenHub();
    EXPECT_FALSE(IsShown("ClanRankUpView"));
    Play("expect nextLevelProgressBar/label 3,600/8,000");

    Use("rankButton");
    Play("expect currentPointsText 3,600 \n tap nextButton \n expect rankTooltip/progressBar/label 3,600 / 8,000");
    Play("tap benefitsTabButton \n expect Share/rankText1 3% \n expect Coins/rankText3 2,500,000 \n expect Gems/rankMarks2");
    EXPECT_FALSE(IsShown("Gems/rankMarks1") || IsShown("Gems/rankText2") || IsShown("statusText"));
    Play("tap statusTabButton \n wait 40s \n expect currentPointsText 0");
    EXPECT_THAT(ScriptPlayer::FindShown("statusText")->Get<Label>()->Text(), testing::StartsWith("No points yet"));
}

TEST(ClanStatusTest, PointsAreHeldAgainstThoseOfTheClansLevel) {
    const struct {
        std::int64_t level, points;
        const char* key;
    } cases[] = {{1, 0, "ClansStatusPoints0Level0"},
                 {1, 1, "ClansStatusLevel0"},
                 {3, 0, "ClansStatusPoints0"},
                 {3, 99, "ClansStatusNoMaintain"},
                 {3, 100, "ClansStatusMaintain"}};
    for (const auto& [level, points, key] : cases) EXPECT_STREQ(ClansRankPopupView::StatusKeyOf({.XP = points, .Level = level}, 100), key);
}

TEST_F(ClanHubTest, ABreakBeginsAFrenzyWhoseChestIsPaidOnce) {
    Arrange({"clan found", "clan apply"});
    OpenHub(), Use("request0/acceptButton");
    Arrange({"clan full"});
    const std::int64_t before = Coins();
    Play("expect fullBackground \n expect piggyBankAmountText 20M");
    Use("ClansView/piggyBankButton"), Press("PiggyBankView/collectButton"), Pay();
    Play("wait for nextButton within 20s \n tap nextButton \n wait for PiggyBankView/collectButton \n expect chestText 500K");
    EXPECT_EQ(Coins(), before + 20'000'000);
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(ClansManager::CurrentClanTO()->XP, 50);

    Play("backend clan break \n wait 200ms \n expect chestText 1M");
    EXPECT_EQ(ClansManager::CurrentClanTO()->XP, 100);
    Use("PiggyBankView/closeButton");
    Arrange({"clan frenzy 3"});
    Play("expect frenzyBackground \n wait 3s \n expect defaultBackground \n expect piggyBankAmountText 6M");
    EXPECT_TRUE(StepUntil([] { return !ClanMessages().IsEmpty(); }, 20)) << "while he stays in the lobby";
    Arrange({});
    ASSERT_EQ(ClanMessages().Count(), 1);
    EXPECT_EQ(ClanMessages().First()->RewardAmount, 1'000'000);
}

TEST_F(ClanHubTest, AnInterruptedBreakIsFinishedAtTheNextStartAlsoWhenHeHasLostOrChangedHisClan) {
    Stats()->OnOneTimePopupDisplayed("ClansIntro");
    for (const std::string meanwhile : {"", "clan kick", "clan found"}) {
        SCOPED_TRACE(meanwhile);
        Arrange({"clan join", "clan xp 15000", "clan full"});
        const std::int64_t expected = Coins() + 40'000'000;
        OpenHub(), Play("wait 6s"); // until the celebration of the clan's new rank is over
        Use("mainTabButton"), Use("ClansView/piggyBankButton");
        Press("PiggyBankView/collectButton"), Press("pendingButton"), Step(3);
        ExpectError("PaymentPending", 1);
        if (!meanwhile.empty()) StepSeconds(1), backend.Command(meanwhile);
        Restart();
        if (meanwhile != "clan kick") Play("wait for nextButton within 20s \n tap nextButton"), Use("PiggyBankView/closeButton");
        else Play("wait for StorePurchasePopupView/confirmButton \n expect purchasedAmountText 40,000,000 \n tap confirmButton");
        ASSERT_TRUE(StepUntil([] { return !IsAnyPurchaseUnfinished(); }, 20));
        Play("wait 2s");
        EXPECT_EQ(Coins(), expected);
        EXPECT_TRUE(IsInSync());
        EXPECT_TRUE(CanTap("clansButton"));
    }
    EXPECT_FALSE(ClansManager::Get().IsPiggyBankBroken()) << "the new clan's";
}

TEST_F(ClanHubTest, WhoOrdersTheBankBeforeTheClockLowersItGetsWhatHeWasShown) {
    Stats()->OnOneTimePopupDisplayed("ClansIntro");
    const struct {
        List<std::string> before;
        const char* end;
        std::int64_t shown, left;
    } cases[] = {{{"clan apply", "clan full", "clan break"}, "clan frenzy 1", 20'000'000, 6'000'000},
                 {{"clan xp 1000", "clan cycle 0", "clan full"}, "clan cycle 1", 24'000'000, 20'000'000}};
    Arrange({"clan found"});
    ClansManager::Get().RequestUpdateClanAutoAccept(true), Step(10);
    for (const auto& [before, end, shown, left] : cases) {
        SCOPED_TRACE(end);
        for (const std::string& command : before) Arrange({command});
        const std::int64_t coins = Coins();
        OpenHub(), Play("wait 6s"); // until the celebration of the clan's new rank is over
        Use("mainTabButton"), Use("ClansView/piggyBankButton");
        Press("PiggyBankView/collectButton"), Press("pendingButton"), Step(3);
        ExpectError("PaymentPending", 1);
        backend.Command(end), StepSeconds(2);
        Restart();
        Play("wait for nextButton within 20s \n tap nextButton"), Use("PiggyBankView/closeButton");
        ASSERT_TRUE(StepUntil([] { return !IsAnyPurchaseUnfinished(); }, 20));
        Play("wait 2s");
        EXPECT_EQ(Coins(), coins + shown);
        EXPECT_TRUE(IsInSync());
        const int chests = ClanMessages().Count([](const auto& one) { return one->TemplateId == "ClanPiggyBankBreakBonus"; });
        EXPECT_EQ(chests, 1) << "of the frenzy in which he ordered the first";
        EXPECT_EQ(ClansManager::Get().PiggyBankAmount(), left);
        EXPECT_FALSE(ClansManager::CurrentClanTO()->IsPiggyBankBroken);
    }
}

TEST_F(ClanHubTest, APurchaseIsSharedOnceWithEachOfTheOthers) {
    Arrange({"clan join"});
    backend.AddPlayer("mate", 1);
    backend.Core().Command("clan join", "mate");
    const std::int64_t points = ClansManager::CurrentClanTO()->XP;
    const std::int64_t share = std::lround(14'000'000 * double(ClansManager::Get().PurchaseShareConversionRate()));
    OpenStore(), Choose("CoinsSack"), Pay();
    backend.Command("fail cut redeemClanPurchaseShare");
    Press("clanShareButton");
    Play(Format("wait for StorePurchasePopupView/confirmButton \n expect clanCoins/label {0} \n expect clanXP/label 100",
                FormatCount(share)));
    ForgetErrors();

    EXPECT_EQ(ClansManager::CurrentClanTO()->XP, points + 100);
    Server::Call mate = Server::CallOf(backend.Core(), "mate").value();
    EXPECT_THAT(Server::InboxOf(mate)->Messages.Select([](const auto& one) { return one->RewardAmount; }), testing::ElementsAre(share));
    Arrange({});
    EXPECT_TRUE(ClanMessages().IsEmpty());
}

struct UnreadChat : Object, IClanChat {
    bool IsConnectedToServer() const override { return true; }
    bool IsConnectedToRoom() const override { return true; }
    bool IsConnecteingToRoom() const override { return false; }
    void ConnectToChatRoom() override {}
    void ConnectToNewChatServer() override {}
    void DisconnectFromServer() override {}
    int UnreadMessages() const override { return unread; }
    void ClearUnreadMessages() override { unread = 0; }
    void Destroy() override {}

    int unread = 1;
};

TEST_F(ClanHubTest, ItOpensOnWhatIsNewAndElseWhereItWasLeft) {
    SetSetting("ClansChatViewId", "clanRank");
    const ClanHubTab chatTab(ClanViewEnum::Chat, {.fill = [](Ref<BaseViewComponent>, Ref<ClansView>) {}});
    const auto chat = Impersonate<UnreadChat, IClanChat>();
    Arrange({"clan found", "clan apply"});
    OpenHub();
    EXPECT_EQ(Shown(), ClanViewEnum::Info) << "a request comes before the chat";
    Play("expect chatTabButton/unread");
    Use("request0/rejectButton"), CloseHub(), OpenHub();
    EXPECT_EQ(Shown(), ClanViewEnum::Chat);

    const Ref<SceneObject> page = ScriptPlayer::FindShown("contentContainer")->Child(0);
    GameEngine::DispatchEvent(ClansChatEvents::OnNewChatMessage);
    Arrange({"clan xp 5"});
    EXPECT_EQ(chat->unread, 0);
    EXPECT_TRUE(page) << "a change of the clan keeps what was typed";
    CloseHub(), OpenHub();
    EXPECT_EQ(Shown(), ClanViewEnum::Chat);
}

}
}
