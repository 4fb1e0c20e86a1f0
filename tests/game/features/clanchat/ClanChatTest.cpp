#include "engine/animation/Animator.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/render/text/TextLayout.h"
#include "engine/scene/Scene.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GlobalConstants.h"
#include "framework/core/time/ServerTime.h"
#include "game/features/clanchat/ClanChatManager.h"
#include "game/features/clanchat/ClanTalkVO.h"
#include "game/features/clanchat/screen/ChatLine.h"
#include "game/features/clanchat/screen/ClansChatView.h"
#include "game/features/clanchat/server/ChatRooms.backend.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/emotes/EmotesRecords.h"
#include "tests/support/GameTest.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct ClanChatTest : GameTest {
    void SetUp() override {
        Start();
        SetLevel(3);
        Stats()->OnOneTimePopupDisplayed("ClansIntro");
        JoinClan("Night Owls");
    }

    void JoinClan(const std::string& name) {
        backend.Command("clan join " + name);
        Stats()->RequestFetchStateIfInLobby();
        ASSERT_TRUE(StepUntil([&] { return ClansManager::Get().ClanName() == name && Room().IsConnectedToRoom(); }, 5));
        Step(10);
    }
    void OpenDrawer() { Play("enter ScorchPepper \n wait idle \n wait for chatButton \n tap chatButton \n wait 500ms"); }

    // Waits for a chat message with the player's name.
    bool IsTalkedAbout() {
        const int known = Room().ChatLog().Count();
        return StepUntil(
            [&] {
                for (int i = known; i < Room().ChatLog().Count(); ++i)
                    if (const auto message = Cast<NewChatMessageSTO>(Room().ChatLog()[i]);
                        message && message->PID != CorvaneEngine::PlayerId() && Text::Contains(message->Msg, ServerStats().CallSign))
                        return true;
                return false;
            },
            20);
    }

    static ClanChatManager& Room() { return *ClanChatManager::Find(); }
    static Ref<SceneObject> Entries() { return Scene::Root().Find("entriesScroll/entries"); }
    static List<std::string> Said() {
        return Entries()->Children().Select([](SceneObject* entry) { return entry->Find("msgText")->Get<Label>()->Text(); });
    }
    static float ScrollPlace() { return Entries()->GetInParent<ScrollView>()->VerticalNormalizedPosition(); }
};

TEST_F(ClanChatTest, BesideAMachineHeReadsWritesAndSeesWhatIsUnread) {
    backend.Command("chat say <color=#FF0000>red 龍");
    Play("wait 200ms \n expect clansChatNotificationContainer");
    EXPECT_FALSE(IsShown("chatButton")) << "the lobby has the chat in the clans' window";

    Play("enter ScorchPepper \n wait idle \n wait for chatButton \n expect chatNotificationActiveTransform");
    EXPECT_EQ(Room().ConnectedPlayers()[CorvaneEngine::PlayerId()]->Meta, "ScorchPepperSlots");
    Play("tap chatButton \n wait 500ms \n expect chatNotificationInactiveTransform");
    EXPECT_EQ(Entries()->Find("msgText")->Get<Label>()->Geometry().characters.Count(), 20) << "no tag was taken as one";

    const Ref<InputField> input = Scene::Root().Find("msgInput")->Get<InputField>();
    input->SetText("   ");
    Play("tap sendMsgButton \n tap msgInput \n type Good luck \n key Enter \n wait 200ms \n expect entry1/senderNameText You");
    Play("tap emoteButton \n wait 500ms \n tap party \n wait 200ms \n expect entry2/EmoteParty");
    EXPECT_THAT(Said(), ElementsAre("<color=#FF0000>red 龍", "Good luck", ""));
    EXPECT_EQ(Entries()->Find("entry1/msgText")->Get<Label>()->GetColor(), GlobalConstants::CurrentPlayerHighlightColor);
    EXPECT_EQ(input->Text(), "");
    EXPECT_EQ(Room().UnreadMessages(), 0);

    Play("tap speechButton \n wait 1s \n tap primaryButton \n wait 1s \n type spoken \n key Enter \n wait 200ms \n tap actionButton");
    Play("wait 500ms \n expect entry3/msgText spoken");

    Play("tap chatCloseButton \n wait 500ms \n backend chat emote cry \n wait 200ms \n expect chatNotificationActiveTransform");
    Play("tap settingsButton \n wait 500ms");
    EXPECT_LT(Scene::Root().Find("rail")->LocalPosition().x, -800);
    Play("backend clan kick \n wait gone chatButton within 1s");
    EXPECT_FALSE(ClansManager::IsInClan() || Room().IsConnectedToServer());
    EXPECT_EQ(Room().UnreadMessages(), 0);
}

TEST_F(ClanChatTest, TheClansWindowOpensOnWhatIsUnreadAndListsWhoIsThere) {
    const std::string mate = ClansManager::CurrentClanTO()->Members.First()->PlayerId;
    Play("backend chat say anybody here? \n tap clansButton \n wait for entry0");
    Play("expect clanMembersOnlineText 1 of 13 online \n expect members/nameText You \n expect members/statusText In the lobby");
    EXPECT_EQ(Room().UnreadMessages(), 0);

    Play("backend chat enter \n wait 200ms \n expect clanMembersOnlineText 2 of 13 online");
    const auto secondStatus = [] { return Scene::Root().Find("members/content")->Child(1)->Find("statusText"); };
    for (const auto& [status, meta, words] :
         {std::tuple(2, "ScorchPepperSlots", "At Scorch Pepper"), {2, "NoSuchSlots", ""}, {3, "", "In a battle"}}) {
        Server::Call call(backend.Core());
        Server::SetChatStatus(call, *Server::RoomOf(call, mate), mate, status, meta);
        Step(3);
        EXPECT_EQ(secondStatus()->Get<Label>()->Text(), words);
    }

    Server::Call call(backend.Core());
    const auto clan = Server::FindClan(call, ClansManager::CurrentClanTO()->ClanId);
    EXPECT_LE(call.Now() / 1000 - clan->Members.First()->LastSeenTimestamp, 3600) << "who sits in the room was seen hours ago";

    Play("backend chat leave \n backend clan apply \n wait 200ms \n expect clanMembersOnlineText 1 of 14 online");
    EXPECT_FALSE(secondStatus()->IsActive());
    EXPECT_THAT(Said(), ElementsAre("anybody here?"));
    const std::string farewell = Format("expect popupDescText You're no longer a member of {0}. Other clans would love to have you!",
                                        ClansManager::Get().ClanName());
    Play("backend clan kick \n wait for primaryButton within 2s \n " + farewell + " \n tap primaryButton \n wait for joinButton within 2s");
}

TEST_F(ClanChatTest, WhatWasSaidWhileTheGameWasClosedIsUnread) {
    const auto expectUnread = [&](int count) {
        Restart();
        EXPECT_TRUE(StepUntil([&] { return Room().IsConnectedToRoom(); }, 5));
        Step(10);
        EXPECT_EQ(Room().UnreadMessages(), count);
        EXPECT_EQ(IsShown("clansChatNotificationContainer"), count > 0);
    };
    expectUnread(0);
    Kill();
    backend.Command("chat say are you there?");
    expectUnread(1);
    expectUnread(1);
    Play("tap clansButton \n wait for entry0");
    expectUnread(0);
}

TEST_F(ClanChatTest, ItIsShutBehindAMachinesDoorsAndOnlyWhatWasOpenComesBack) {
    Play("enter TaikoStack \n wait idle \n wait for chatButton");
    const Ref<SceneObject> drawer = Scene::Root().Find("ClanChatDrawer");
    const auto isOpen = [&] { return drawer->Get<Animator>()->GetBool("IsExtended"); };
    for (const bool wasOpen : {true, false}) {
        Play("tap chatButton \n wait 500ms");
        ASSERT_EQ(isOpen(), wasOpen);
        Play("backend next freeGames \n tap spinButton \n wait for modeCards0/button \n tap modeCards0/button");
        EXPECT_FALSE(isOpen());
        Play("tap continueButton \n wait 1s");
        EXPECT_EQ(isOpen(), wasOpen);
        Play("wait for respinCompleteSequence/nextButton within 90s");
        EXPECT_FALSE(isOpen());
        Play("tap respinCompleteSequence/nextButton \n wait idle");
        EXPECT_EQ(isOpen(), wasOpen);
    }
}

TEST_F(ClanChatTest, ItsHandleHidesNeitherAMachinesOfferNorTheTournamentsBoard) {
    const auto overlap = [](const char* one, const char* other) {
        return PlaceOf(*ScriptPlayer::FindShown(one)).Overlaps(PlaceOf(*ScriptPlayer::FindShown(other)));
    };
    backend.Command("mini on");
    Restart();
    Play("enter StripeFang \n wait idle \n wait for chatButton");
    EXPECT_FALSE(overlap("chatButton", "hyperBonusButton"));
    for (int visit = 0; visit < 2; ++visit) {
        Play("leave \n enter PepperFiesta \n wait idle \n wait for chatButton \n wait 1s");
        EXPECT_FALSE(overlap("chatButton", "reelWindow")) << visit;
    }
    Play("leave \n enter SavannaHunt \n wait idle \n wait for chatButton \n tap tabButton \n wait 1s");
    EXPECT_FALSE(overlap("chatButton", "MiniTournamentView/board"));
}

TEST_F(ClanChatTest, AfterACutLineHeGetsJustWhatHeHasMissedAndTellsHisOwnNews) {
    backend.Command("chat say before");
    OpenDrawer();
    Play("backend chat say seen \n backend chat cut \n wait for reconnectButton \n backend chat say missed");
    Play("tap reconnectButton \n expect reconnectLoader \n wait for reconnectButton within 2s");
    Play("backend next jackpot \n tap spinButton \n wait idle \n backend next lose \n tap spinButton \n wait 1s \n backend chat mend");
    Play("wait gone disconnectedContainer within 6s \n wait 200ms");
    EXPECT_THAT(Said(), ElementsAre("before", "seen", "missed", HasSubstr("on Scorch Pepper and won")));

    Device::SetPaused(true), Step(3);
    backend.Command("chat say while he was away");
    EXPECT_FALSE(Room().IsConnectedToServer());
    Device::SetPaused(false), StepSeconds(2);
    EXPECT_EQ(Said().Count(), 5);
}

TEST_F(ClanChatTest, HisJackpotIsToldOnceHeHasSeenItOrPutsHisPhoneAway) {
    OpenDrawer();
    Play("backend next jackpot \n tap spinButton \n wait 2s");
    EXPECT_THAT(Said(), ElementsAre());
    Play("wait idle \n wait 200ms");
    EXPECT_THAT(Said(), ElementsAre(HasSubstr("on Scorch Pepper and won")));
    Play("backend next jackpot \n tap spinButton \n wait 500ms");
    Device::SetPaused(true), Step(3);
    Device::SetPaused(false), StepSeconds(2);
    EXPECT_EQ(Said().Count(), 2);
    Play("wait idle \n leave \n wait 1s");
    EXPECT_EQ(Room().ChatLog().Count([](const auto& one) { return bool(Cast<ChatClanChatNotificationMsgSTO>(one)); }), 2);
}

TEST_F(ClanChatTest, WhatADeadLineHasSwallowedIsSaidOnceThereIsAnother) {
    Meddler line(backend);
    line.StepIn();
    Restart();
    ASSERT_TRUE(StepUntil([] { return Room().IsConnectedToRoom(); }, 5));
    OpenDrawer();
    Play("tap msgInput \n type heard \n key Enter \n wait 200ms");
    line.KillSockets();
    for (const char* text : {"lost", "lost too", "heard"}) Play(Format("tap msgInput \n type {0} \n key Enter \n wait 200ms", text));
    EXPECT_THAT(Said(), ElementsAre("heard"));
    StepSeconds(45);
    EXPECT_THAT(Said(), ElementsAre("heard", "lost", "lost too", "heard"));
}

TEST_F(ClanChatTest, WhoWasKickedWhileHeWasAwayLearnsOfItAndHearsOfHisNextAcceptance) {
    Play("tap clansButton \n wait for chatTabButton");
    Device::SetPaused(true), Step(3);
    backend.Command("clan kick");
    Device::SetPaused(false);
    Play("wait for primaryButton within 3s");
    EXPECT_THAT(TextOf("popupDescText"), HasSubstr("no longer a member of Night Owls"));
    StepSeconds(2); // until the sockets are connected again
    EXPECT_FALSE(ClansManager::IsInClan());

    Server::Call call(backend.Core());
    const auto next = Server::AllClans(call).Find([](const auto& clan) { return clan->ClanName == "Lucky Llamas"; });
    ClansManager::Get().RequestJoinClan(next->ClanId), Step(10);
    backend.Command("clan accept");
    EXPECT_TRUE(StepUntil([] { return Room().IsConnectedToRoom(); }, 3));
}

TEST_F(ClanChatTest, ItFollowsTheNewestEntryUnlessHeReadsOlderOnes) {
    for (int i = 0; i < 20; ++i) backend.Command(Format("chat say line {0}", i));
    OpenDrawer();
    EXPECT_TRUE(CanTap("entry19"));
    Play("backend chat say newest \n wait 200ms");
    EXPECT_TRUE(CanTap("entry20"));

    Play("drag entriesScroll 0 -300 \n wait 500ms \n backend chat say later \n wait 200ms");
    EXPECT_FALSE(CanTap("entry21"));
    for (int i = 0; i < ClansChatView::MostEntries; ++i) backend.Command("chat say more");
    Play("wait 200ms");
    EXPECT_EQ(Said().First(), "line 0");
    Play("tap msgInput \n type mine \n key Enter \n wait 200ms");
    EXPECT_NEAR(ScrollPlace(), 0, 0.001);
    EXPECT_EQ(Said().Count(), ClansChatView::MostEntries);
}

TEST_F(ClanChatTest, AClansUpdateIsAppliedAnnouncedAndFetchedAsItsKindDemands) {
    const std::string me = CorvaneEngine::PlayerId();
    int announced = 0;
    GameEngine::AddEventListener(ClansChatEvents::OnClanUpdateRequestViaSocket, {&Room(), [&] { ++announced; }});
    const struct {
        std::string type, sender, to;
        bool loadsInbox;
        const char* effects;
    } cases[] = {{"MemberRequest", "x", "", false, ""},
                 {"AutoAcceptChanged", "x", "", true, "fetched"},
                 {"clanlevelup", "x", "", false, "applied"},
                 {"QuestUpdate", "x", "", false, "announced applied"},
                 {"MemberKicked", "x", "y", false, "applied"},
                 {"MemberLeft", "x", "x", false, "announced applied"},
                 {"MemberLeft", me, me, false, "announced"},
                 {"Demoted", "x", "y", false, "announced applied"},
                 {"Promoted", "x", me, false, "announced applied fetched"}};
    for (const auto& [type, sender, to, loadsInbox, effects] : cases) {
        ChatClanUpdateMsgSTO update;
        update.ChangeType = type, update.SenderId = sender, update.ToPlayerId = to, update.LoadInbox = loadsInbox;
        update.ClanTo = Create<ClanTO>(*ClansManager::CurrentClanTO());
        const std::int64_t xp = ++update.ClanTo->XP;
        backend.ForgetRequests();
        backend.Core().Sockets(Server::ChatSocket).Push(CorvaneEngine::PlayerId(), 512, JsonValueOf(update));
        const bool isApplied = StepUntil([&] { return ClansManager::CurrentClanTO()->XP == xp; }, 0.1);
        Step(8);
        EXPECT_EQ(Text::Trim(std::string(std::exchange(announced, 0) ? "announced " : "") + (isApplied ? "applied " : "") +
                             (backend.CountRequests("fetchPlayer") ? "fetched" : "")),
                  effects)
            << type;
    }

    backend.Command("chat say for the owls");
    Step(3);
    JoinClan("Golden Geese");
    EXPECT_TRUE(Room().ChatLog().IsEmpty());
    EXPECT_EQ(Room().UnreadMessages(), 0);
}

TEST_F(ClanChatTest, NewsIsWordedByItsKind) {
    AddRows(R"({"SlotsProgressivesData": [{"Id": "only", "Title": "GameTileProgressiveTileJackpot", "JackpotType": "Jackpot"}]})");
    const auto wordsOf = [](const Ptr<ChatLogRecord>& record) {
        const std::optional<ChatLine> line = ChatLine::Of(record);
        return line ? line->text : "not drawn";
    };
    const std::pair<const char*, const char*> cases[] = {
        {R"("JackpotWin", "ProgressivesVoId": "MysteryLobby", "GameId": "ScorchPepper")",
         "Hit the MYSTERY JACKPOT on Scorch Pepper and won 5,060,000 coins!"},
        {R"("JackpotWin", "ProgressivesVoId": "MysteryLobby", "GameId": "Gone")", "Hit the MYSTERY JACKPOT and won 5,060,000 coins!"},
        {R"("JackpotWin", "ProgressivesVoId": "only", "GameId": "ScorchPepper")",
         "Hit the jackpot on Scorch Pepper and won 5,060,000 coins!"},
        {R"("JackpotWin", "GameId": "ScorchPepper")", "Hit a jackpot and won 5,060,000 coins!"},
        {R"("QuestItemComplete")", "not drawn"},
        {R"("QuestComplete")", "not drawn"},
        {R"("BrokenPiggyBank")", ""}};
    for (const auto& [fields, words] : cases)
        EXPECT_EQ(wordsOf(FromJson<ChatClanChatNotificationMsgSTO>(Format(R"({{"Amount": 5060000, "NotificationType": {0}}})", fields))),
                  words);
    EXPECT_EQ(wordsOf(FromJson<NewChatEmoteMessageSTO>(R"({"EmoteId": "gone"})")), "not drawn");
    EXPECT_EQ(wordsOf(FromJson<NewChatEmoteMessageSTO>(R"({"EmoteId": "thanks"})")), "Thanks!");
    const DateTime today = ServerTime::Now().Date();
    EXPECT_EQ(ChatMessageTimeString(today), "12:00 AM");
    EXPECT_EQ(ChatMessageTimeString(today.AddMinutes(-1)), "Yesterday 11:59 PM");
    EXPECT_EQ(ChatMessageTimeString(today.AddDays(-1).AddMinutes(-1)), "2 days ago");

    for (const char* command : {"clan share", "clan break", "clan frenzy 0", "quest on", "clanquest all"})
        backend.Command(command), Step(8);
    const auto news = Room().ChatLog().Where([](const Ptr<ChatLogRecord>& record) { return ChatLine::Of(record).has_value(); });
    const List<std::string> words = news.Select(wordsOf);
    EXPECT_THAT(words[0], testing::StartsWith("Shared a purchase"));
    EXPECT_TRUE(Room().ConnectedPlayers().Contains(Cast<ChatClanChatNotificationMsgSTO>(news[0])->SenderId));
    EXPECT_THAT(words[1], testing::StartsWith("Broke the clan bank")) << "also after its frenzy";
    EXPECT_THAT(wordsOf(FromJson<ChatClanChatNotificationMsgSTO>(R"({"NotificationType": "BrokenPiggyBank", "NumberOfUsers": 11})")),
                testing::EndsWith("the bonus chest of 7M."))
        << "it is full after ten";
    EXPECT_THAT(words[2], HasSubstr("clan points"));
    EXPECT_THAT(words.Last(), testing::StartsWith("We've finished"));
}

TEST_F(ClanChatTest, BotsAreThereHaveTalkedAndAnswerAGreeting) {
    backend.Command("clan live");
    JoinClan("Golden Geese");
    EXPECT_GE(Room().ConnectedPlayers().Count(), 3);
    EXPECT_GE(Room().ChatLog().Count(), 8);
    EXPECT_TRUE(IsTalkedAbout()) << "he is new here";
    StepSeconds(20);
    Room().SendChatMsgToRoom("Hello, all!");
    EXPECT_TRUE(IsTalkedAbout());
}

TEST_F(ClanChatTest, AnAnswerThatTheClockHasOvertakenIsAsOldAsHisGreeting) {
    backend.Command("clan live");
    JoinClan("Golden Geese");
    StepSeconds(20);
    const int known = Room().ChatLog().Count();
    Room().SendChatMsgToRoom("Hello!");
    ASSERT_TRUE(StepUntil([&] { return Room().ChatLog().Count() > known; }, 1));
    backend.Command("clock +14d");
    ASSERT_TRUE(StepUntil([&] { return Room().ChatLog().Count() > known + 1; }, 1));
    EXPECT_LT(Room().ChatLog()[known + 1]->MsgTime - Room().ChatLog()[known]->MsgTime, 10'000);
}

TEST_F(ClanChatTest, BotsNoticeWhatHappensAndThatHeWasAway) {
    backend.Command("clan live");
    JoinClan("Golden Geese");
    const auto waitForSilence = [] { StepSeconds(20); };
    waitForSilence();
    const int known = Room().ChatLog().Count();
    backend.Command("clan break");
    EXPECT_TRUE(StepUntil([&] { return Room().ChatLog().Count() > known + 1; }, 7)) << "nobody has a word for who did it";
    waitForSilence();
    Kill();
    backend.Command("clock +3d");
    Start();
    EXPECT_TRUE(IsTalkedAbout());
}

TEST_F(ClanChatTest, ANamesFullStopEndsTheBotsSentences) {
    backend.Command("clan live");
    JoinClan("Golden Geese");
    Server::Call call(backend.Core());
    const Ptr<Server::ChatRoom> room = Server::RoomOf(call, CorvaneEngine::PlayerId());
    for (int i = 0; i < 40; ++i) {
        room->Remarks.Clear();
        Server::LetBotsRemark(call, room->Id, "BrokenPiggyBank", "", "Mei A.");
        for (const Server::PlannedRemark& remark : room->Remarks) EXPECT_THAT(remark.Text, testing::Not(HasSubstr("..")));
    }
}

TEST_F(ClanChatTest, EveryLineOfTheBotsHasASpeakerAndEveryEmoteExists) {
    List<std::string> speakers;
    for (const auto& [id, talk] : backend.Core().Config().Rows<ClanTalkVO>("ClanTalks"))
        for (const std::string& line : talk->Lines) {
            const List<std::string> parts = Text::Split(line, ": ");
            if (!speakers.Contains(parts[0])) speakers.Add(parts[0]);
            EXPECT_TRUE(parts.Count() > 1 && (!parts[1].starts_with(':') || GameEngine::GetVO<EmoteInfoVO>(parts[1].substr(1)))) << line;
        }
    EXPECT_EQ(speakers.Count(), 8) << Text::Join(speakers, " ");
}

}
}
