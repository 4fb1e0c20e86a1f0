#include "tests/game/features/quests/QuestsTest.h"

#include "backend/slots/PlayTally.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/features/quests/QuestsSettings.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "tests/support/OtherDevice.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::HasSubstr;

// A new player, who has the quest FirstSteps.
struct QuestsTest : QuestingTest {
    static void Open() {
        Stats()->OnOneTimePopupDisplayed(GameSettings<QuestsSettings>().QuestsFUEKey());
        Play("wait for QuestHudIcon \n tap QuestHudIcon \n wait for QuestView/closeButton \n wait 500ms");
    }
    static float Bar() { return ScriptPlayer::FindShown("questProgressView/progressBar")->Get<BaseProgressBar>()->Progress(); }
    static bool Arrives(std::string_view questId) {
        return StepUntil([&] { return ActiveId() == questId; }, 15);
    }
    static std::int64_t PrizeOf(std::string_view taskId) { return GameEngine::GetVO<QuestItemVO>(taskId)->RewardAmount1; }
    void Deal(const std::string& questId) { Tell({"quest deal " + questId}), Tell({}); }

    void SetUp() override { Start(); }
};

TEST_F(QuestsTest, ASpinFinishesATaskWhichIsAnnouncedAndCollected) {
    backend.Command("quest do FirstStepsSpins 14");
    Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait 2s");
    EXPECT_FALSE(IsShown("QuestNotification")) << "it lets the reels stop first";
    Play("wait for QuestNotification/dismissButton within 3s \n wait idle \n leave \n wait 500ms");
    Play("expect QuestHudIcon/notificationContainer/label 1 \n expect QuestHudIcon/title Warm-Up");

    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Press("QuestHudIcon");
    Press("continueButton");
    Play("wait for QuestView/closeButton \n wait 500ms \n expect FirstStepsBet/progressText 1,000 \n expect FirstStepsBet/totalText "
         "100,000");
    const std::int64_t before = ShownCoins();
    Tap("FirstStepsSpins/collectButton");
    ASSERT_TRUE(StepUntil(AreCoinsFlying, 2));
    EXPECT_EQ(ShownCoins(), before);
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), before + PrizeOf("FirstStepsSpins"));
    EXPECT_EQ(Bar(), 0.25f);
    Play("expect FirstStepsSpins/claimedText COLLECTED \n tap QuestView/closeButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_FALSE(IsShown("QuestHudIcon/notificationContainer"));
    EXPECT_TRUE(IsInSync());

    const std::string events = analytics->Take();
    EXPECT_THAT(events, HasSubstr("quest_button_click hasActiveQuest=True"));
    EXPECT_THAT(events, HasSubstr(Format("questItemClaim questId='FirstSteps' questItemId='FirstStepsSpins' questItemRewardType='Coins' "
                                         "questItemRewardAmount={0}L",
                                         PrizeOf("FirstStepsSpins"))));
}

TEST_F(QuestsTest, TheLastTaskPaysThePrizeAndTheNextQuestFollows) {
    Tell({"quest do FirstStepsSpins", "quest do FirstStepsWins", "quest do FirstStepsCoins"});
    Open();
    EXPECT_EQ(Tiles(), "FirstStepsCoins FirstStepsWins FirstStepsSpins FirstStepsBet");
    for (const char* task : {"FirstStepsCoins", "FirstStepsWins", "FirstStepsSpins"})
        Tap(Format("{0}/collectButton", task)), StepSeconds(4);
    Tap("QuestView/closeButton");
    Tell({"quest do all"});
    Play("expect QuestHudIcon/title COLLECT!");

    Open();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Play("tap FirstStepsBet/collectButton \n wait for nextButton within 6s");
    EXPECT_THAT(analytics->Take(), testing::ContainsRegex("questClaim questId='FirstSteps' scratcherId='Gold.*vip_points_collected=15"));
    EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 15);
    EXPECT_EQ(Stats()->PremiumCurrency(), 1);
    EXPECT_TRUE(IsInSync());

    Tell({"clock +2m"});
    EXPECT_TRUE(Arrives("Safari"));
    EXPECT_EQ(Mail(InboxMessageCategoryEnum::Reward), "");
}

TEST_F(QuestsTest, SeveralTasksAreCollectedInOneGoAndNobodyWaitsForTheirCoins) {
    const List<std::string> tasks{"FirstStepsCoins", "FirstStepsWins", "FirstStepsSpins"};
    Tell(tasks.Select([](const std::string& task) { return "quest do " + task; }));
    Open();
    std::int64_t expected = ShownCoins();
    for (const std::string& task : tasks) {
        Tap(task + "/collectButton"), StepSeconds(0.2);
        expected += PrizeOf(task);
    }
    EXPECT_TRUE(AreCoinsFlying());
    for (const std::string& task : tasks) EXPECT_TRUE(IsShown(task + "/claimedText")) << task;
    Tap("QuestView/closeButton");
    StepSeconds(6);
    EXPECT_EQ(ShownCoins(), expected);
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(QuestsTest, APrizesCardOpensAlsoForWhoHasClosedTheWindowBeforeTheCoinsLanded) {
    Tell({"quest do all"});
    Open();
    for (const char* task : {"FirstStepsCoins", "FirstStepsWins", "FirstStepsSpins", "FirstStepsBet"})
        Tap(Format("{0}/collectButton", task)), StepSeconds(0.1);
    Play("tap QuestView/closeButton \n wait for ScratcherView/nextButton within 6s");
    EXPECT_TRUE(IsInSync());
}

TEST_F(QuestsTest, ATasksCardLeadsBackToWhatElseIsToCollect) {
    Deal("LuckyStreak");
    Tell({"quest do LuckyStreakNiceWin", "quest do LuckyStreakSpins"});
    Open();
    Play("tap LuckyStreakNiceWin/collectButton \n wait for ScratcherView/nextButton within 6s \n wait 500ms \n tap "
         "ScratcherView/nextButton");
    Play("wait for revealButton \n wait 500ms \n tap revealButton \n wait for ScratcherView/nextButton \n wait 500ms");
    Play("tap ScratcherView/nextButton \n wait for LuckyStreakSpins/collectButton within 6s");
    EXPECT_TRUE(IsInSync());
}

TEST_F(QuestsTest, TheToastOfAQuestsLastChainSendsNobodyToTheInboxForItsLastReward) {
    Deal("Lanterns");
    for (const char* done : {"LanternsTaikoMax1", "LanternsTaikoMax2 19999"}) backend.Command(Format("quest do {0}", done));
    Play("enter TaikoMax \n wait idle \n backend next win \n tap spinButton \n wait for ChainedQuestNotification/dismissButton");
    Play(Format("expect ChainedQuestNotification/chainDone {0} \n wait idle \n leave", Localized("QuestToastMessage")));
    Open();
    EXPECT_TRUE(IsShown("LanternsTaikoMax2/collectButton"));
}

TEST_F(QuestsTest, PlayAloneWalksAChainWhoseRewardsGoToTheInbox) {
    AddRows(R"({"Quests": [{"Id": "Short", "Type": "Chained", "NextQuestId": "GoldRush", "Title": "Yes", "Description": "No",
                            "ScratcherType": "Gold", "QuestItems": ["spin"]}],
                "QuestsItems": [
        {"Id": "win", "GroupId": "g", "TriggerSubtype": "NiceWin", "TriggerAmount": 1, "SendRewardToInbox": true,
         "Title": "Yes", "Description": "Okay", "RewardId1": "Coins", "RewardAmount1": 700},
        {"Id": "spin", "GroupId": "g", "TriggerSubtype": "NumberOfSpins", "TriggerAmount": 1, "SendRewardToInbox": true, "NextQuestItemId": "win",
         "TargetGame": "MoonLampSlots", "Title": "Yes", "Description": "No", "RewardId1": "Coins", "RewardAmount1": 300}]})");
    Deal("Short");
    Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait 1s \n wait idle \n leave");
    Open();
    EXPECT_EQ(Tiles(), "chainedShortcutText spin") << "another machine counts nothing";

    Play("tap openGameButton \n wait machine \n wait idle \n backend next niceWin niceWin \n tap spinButton");
    Play(Format("wait for ChainedQuestNotification/dismissButton \n expect nextTaskDescription {0}", Localized("Okay")));
    Play("wait gone ChainedQuestNotification \n wait idle");
    backend.Command("clock +1m"); // within a minute, the next toast would wait to be shown with others
    Play("tap spinButton \n wait for ChainedQuestNotification/dismissButton \n wait 1200ms");
    Play("expect ChainedQuestNotification/chainDone \n expect segmentContainer/light");
    EXPECT_FALSE(IsShown("nextTaskTransform"));
    Play("wait idle \n leave");

    Open();
    EXPECT_EQ(Tiles(), "win");
    EXPECT_EQ(Bar(), 1);
    EXPECT_EQ(Mail(InboxMessageCategoryEnum::Reward), "Short") << "all that it pays comes together";
    const std::int64_t before = Stats()->RegularCurrency();
    Press("openInboxButton");
    Press("message0/actionButton");
    StepSeconds(1);
    EXPECT_EQ(Stats()->RegularCurrency(), before + 1000);
    EXPECT_TRUE(IsInSync());

    Tell({"clock +2m"});
    EXPECT_TRUE(Arrives("GoldRush"));
}

TEST_F(QuestsTest, AMissEndsAStreakAndAMachineCountsOnce) {
    AddRows(R"({"Quests": [{"Id": "Look", "Type": "Regular", "Title": "Yes", "Description": "No", "QuestItems": ["row", "machines"]}],
                "QuestsItems": [{"Id": "row", "TriggerSubtype": "WinsInARow", "TriggerAmount": 3, "Title": "Yes", "Description": "No"},
                                {"Id": "machines", "TriggerSubtype": "DifferentMachines", "TriggerAmount": 3, "Title": "Yes", "Description": "No"}]})");
    Deal("Look");
    const auto play = [](const char* game, const char* outcomes, int spins) {
        Play(Format("enter {0} \n wait idle \n backend next {1} \n repeat {2} \n tap spinButton \n wait 1s \n wait idle \n end \n leave",
                    game, outcomes, spins));
        const List<Ptr<QuestItemTO>>& items = Quests().ActiveQuest()->QuestTo()->QuestItemsTOs;
        return Format("{0} {1}", items[0]->Progress, items[1]->Progress);
    };
    EXPECT_EQ(play("ScorchPepper", "niceWin niceWin", 2), "2 1");
    EXPECT_EQ(play("ScorchPepper", "lose niceWin", 2), "1 1");
    EXPECT_EQ(play("SavannaHunt", "niceWin", 1), "2 2");
}

TEST_F(QuestsTest, AMysteryJackpotIsAmongTheCoinsThatATaskCounts) {
    Play(
        "enter ScorchPepper \n wait idle \n tap betUpButton \n backend jackpot next MysteryLobby \n backend next lose \n tap spinButton \n "
        "wait 2s");
    EXPECT_EQ(Quests().ActiveQuest()->QuestTo()->FindItem("FirstStepsCoins")->Progress, 100'000);
}

TEST_F(QuestsTest, AQuestThatRunsOutLeavesWhatWasEarnedInTheInbox) {
    Tell({"quest do FirstStepsWins", "quest end 2"});
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    backend.ForgetRequests();
    Play("wait 3s \n expect QuestHudIcon/questCompleteText OVER \n tap QuestHudIcon");
    EXPECT_EQ(analytics->Take(), "questTimeExpired questId='FirstSteps' questState='InProgress' questNumberOfCompletedItems=1 "
                                 "questMinutesSinceStart=0L\nquest_button_click hasActiveQuest=False");

    for (int redraws = 0; redraws < 10; ++redraws) GameEngine::DispatchEvent(QuestEvents::OnNextQuestDataUpdated), StepSeconds(0.5);
    EXPECT_EQ(backend.CountRequests("checkForNewQuest"), 1);
    EXPECT_EQ(ActiveId(), "none");
    ASSERT_TRUE(Arrives("Safari"));
    Play("wait 14s \n expect QuestHudIcon/title Safari");
    EXPECT_EQ(Mail(InboxMessageCategoryEnum::Reward), "FirstSteps");
}

TEST_F(QuestsTest, WhatHeWantsToCollectAfterTheEndComesByTheInbox) {
    Tell({"quest do FirstStepsWins", "quest end 3"});
    Open();
    const std::int64_t before = ShownCoins();
    Play("wait 3s \n tap FirstStepsWins/collectButton");
    ASSERT_TRUE(StepUntil([] { return IsOn("QuestView/closeButton"); }, 5));
    EXPECT_TRUE(Arrives("Safari"));
    EXPECT_EQ(Mail(InboxMessageCategoryEnum::Reward), "FirstSteps");
    EXPECT_EQ(ShownCoins(), before);
    EXPECT_TRUE(IsInSync());
}

TEST_F(QuestsTest, WhoBetsMoreGetsTheSameQuestsWithLargerTasks) {
    Tell({"level 10"});
    Play("enter ScorchPepper 250 \n wait idle \n backend next lose \n tap spinButton \n wait 1s \n wait idle \n leave");
    Tell({"quest end 1"});
    ASSERT_TRUE(Arrives("SafariFrom20000")) << "FirstSteps has come already";
    Open();
    Play("expect SafariSavannaHunt1From20000/totalText 25");
    Play("expect SafariSavannaHunt1From20000/descriptionText Spin 25 times in <color=#FFE24A>Savanna\u00A0Hunt</color>");
}

TEST_F(QuestsTest, TheNextQuestAlsoComesWhenTheReplyBetweenTheTwoIsLost) {
    Tell({"quest end 1", "fail cut checkForNewQuest"});
    EXPECT_TRUE(Arrives("Safari"));
    ExpectError("Failed to execute service batch", 1);
    ExpectError("Retrying execution", 1);
}

TEST_F(QuestsTest, ADayHasOnlyThreeQuestsAndThoseOfTheNextBeginInItsEvening) {
    Deal("Safari"), Deal("FirstSteps");
    Tell({"quest do all"});
    for (const auto& item : Quests().ActiveQuest()->QuestTo()->QuestItemsTOs) Quests().CollectQuestItem(item->AchievementId, {});
    StepSeconds(1);
    EXPECT_EQ(Quests().ActiveQuest()->QuestTo()->QuestStateEnum(), AchievementStateEnum::Collected);
    Tell({"clock +8h"}), Tell({});
    EXPECT_EQ(TextOf("QuestHudIcon/title"), "Next quest in");
    Tell({"clock +2h"}), Tell({});
    EXPECT_EQ(ActiveId(), "Safari");
}

TEST_F(QuestsTest, ATaskIsPaidOnceWhateverHappensToItsClaim) {
    const std::int64_t before = Stats()->RegularCurrency();
    Tell({"quest do all"});
    for (const auto& [task, frames] : {std::pair("FirstStepsSpins", 0), {"FirstStepsWins", 3}}) {
        Quests().CollectQuestItem(task, {});
        Step(frames);
        Restart();
        Quests().CollectQuestItem(task, {});
        StepSeconds(1);
    }
    const std::int64_t paid = before + PrizeOf("FirstStepsSpins") + PrizeOf("FirstStepsWins");
    EXPECT_EQ(Stats()->RegularCurrency(), paid);

    backend.Command("quest end -1"); // the rewards that he hasn't claimed go to the inbox
    for (const char* task : {"FirstStepsBet", "FirstStepsCoins"}) Quests().CollectQuestItem(task, {}), StepSeconds(1);
    Tell({});
    EXPECT_EQ(Stats()->RegularCurrency(), paid);
    EXPECT_EQ(Mail(InboxMessageCategoryEnum::Reward), "FirstSteps");
    EXPECT_TRUE(IsInSync());
}

TEST_F(QuestsTest, WhatHisOtherDeviceHasCollectedIsInHisBalance) {
    Tell({"quest do FirstStepsSpins"});
    Open();
    const std::int64_t before = ShownCoins();
    OtherDevice(backend).Play("questService/collectQuestItem", "FirstStepsSpins");
    Tap("FirstStepsSpins/collectButton"), StepSeconds(3);
    EXPECT_EQ(ShownCoins(), before + PrizeOf("FirstStepsSpins"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(QuestsTest, TheOpenWindowFollowsAChainThatGoesOnWithoutIt) {
    Deal("Safari");
    Open();
    Tell({"quest do SafariSavannaHunt1"});
    EXPECT_EQ(Tiles(), "chainedShortcutText SafariSavannaHunt2 SafariStripeFang1");
}

TEST_F(QuestsTest, TheNextQuestAlsoComesWhereHeHasNotFinishedTheLast) {
    OtherDevice tablet(backend);
    backend.Command("quest do all");
    for (const auto& item : Quests().ActiveQuest()->QuestTo()->QuestItemsTOs)
        tablet.Play("questService/collectQuestItem", item->AchievementId);
    backend.Command("clock +2m");
    tablet.Fetch(), tablet.Fetch();
    Tell({}), Tell({});
    EXPECT_EQ(ActiveId(), "Safari");
}

TEST_F(QuestsTest, AClaimThatIsNotEarnedIsRefusedAndGivesTheControlsBack) {
    Tell({"quest do FirstStepsSpins"});
    Open();
    backend.Command("quest deal FirstSteps");
    Tap("FirstStepsSpins/collectButton");
    StepSeconds(1);
    for (const char* button : {"QuestView/closeButton", "settingsButton"}) EXPECT_TRUE(IsOn(button)) << button;
    EXPECT_FALSE(IsShown("FirstStepsSpins/collectButton"));
    ExpectError("That task is not done");
    EXPECT_TRUE(IsInSync());
}

TEST_F(QuestsTest, AClansQuestInTheReplyToAClaimDoesNotBecomeHisOwn) {
    AddRows(R"({"Quests": [{"Id": "Shared", "IsClanQuest": true, "QuestItems": ["FirstStepsSpins"]}]})");
    for (const char* command : {"quest deal Shared", "quest do all", "quest off"}) backend.Command(command);
    // He claims the reward of a task, and the reply has a clan's quest. `held` notes his own quest and the clan's as soon as the game has
    // read this reply, as the rest of the batch would correct a mistake.
    std::string held;
    GameEngine::AddEventListener(QuestEvents::OnClanQuestInitialized,
                                 {&Quests(), [&] { held = ActiveId() + " " + Quests().ActiveClanQuestId().value_or("none"); }});
    Quests().CollectQuestItem("FirstStepsSpins", {});
    StepSeconds(1);
    EXPECT_EQ(held, "FirstSteps Shared");
}

TEST_F(QuestsTest, ATaskWithATimeOfItsOwnBeginsAnewWhenThatIsOver) {
    Deal("GoldRush");
    Tell({"quest do GoldRushSpins 30", "clock +119m"});
    Open();
    Play("expect GoldRushSpins/progressText 30");
    StepSeconds(75);
    Play("expect GoldRushSpins/progressText 0 \n expect GoldRushSpins/remainingTime/label 2 hours \n tap QuestView/closeButton");

    SCOPED_TRACE("a backend that gives it up");
    const auto quest = FromJson<QuestTO>(ToJson(*Quests().ActiveQuest()->QuestTo()));
    quest->FindItem("GoldRushSpins")->AchievementState = AchievementStateEnum::Expired;
    quest->FindItem("GoldRushSpins")->StartTime = quest->StartTime;
    GameEngine::GetStateController<QuestsState>()->UpdateActiveQuestTO(quest);
    Open();
    Play("expect GoldRushSpins/remainingTime/label Expired");
    EXPECT_FALSE(IsShown("prizePlate"));
}

TEST_F(QuestsTest, RecordsAreFollowedAndAnnouncedByTheirRules) {
    AddRows(R"({"Quests": [{"Id": "ClanA", "IsClanQuest": true}, {"Id": "ClanB", "IsClanQuest": true}]})");
    using Q = QuestEvents;
    List<std::string> heard;
    const auto listener = Create<Object>();
    for (const char* name :
         {Q::OnQuestInitialized, Q::OnQuestUpdate, Q::OnQuestDestroyed, Q::OnQuestItemCompleted, Q::OnClanQuestInitialized,
          Q::OnClanQuestUpdate, Q::OnClanQuestDestroyed, Q::OnClanQuestItemCompleted, Q::OnClanQuestDataReceived})
        GameEngine::AddEventListener(name, {listener.Get(), [&heard, name] { heard.Add(Text::Split(name, '.').Last()); }});

    // `first` and `second` are the states of a quest's two tasks: 2 is in progress, 3 is completed, and 4 is collected. He collects the
    // reward of the first himself. That of the second goes to his inbox as soon as the task is done.
    const struct {
        bool isClan;
        const char* questId;
        int first, second;
        const char* events;
    } steps[] = {{false, "Unknown", 2, 2, "OnQuestDestroyed"},
                 {false, "Safari", 2, 2, "Initialized"},
                 {false, "Safari", 2, 2, ""},
                 {false, "GoldRush", 3, 3, ""},
                 {false, "Safari", 3, 2, "OnQuestItemCompleted OnQuestUpdate"},
                 {false, "Safari", 4, 2, "OnQuestUpdate"},
                 {false, "Safari", 4, 4, "OnQuestItemCompleted OnQuestUpdate"},
                 {false, "", 0, 0, "OnQuestDestroyed"},
                 {true, "ClanA", 2, 2, "OnClanQuestInitialized OnClanQuestDataReceived"},
                 {true, "ClanB", 2, 2, "OnClanQuestInitialized OnClanQuestDataReceived"},
                 {true, "ClanB", 3, 2, "OnClanQuestUpdate OnClanQuestDataReceived"},
                 {true, "ClanB", 4, 4, "OnClanQuestItemCompleted OnClanQuestItemCompleted OnClanQuestUpdate OnClanQuestDataReceived"}};
    const auto state = GameEngine::GetStateController<QuestsState>();
    for (const auto& step : steps) {
        const auto record = FromJson<QuestTO>(Format(R"({{"QuestId": "{0}", "QuestItemsTOs": [
            {{"AchievementId": "FirstStepsSpins", "AchievementState": {1}}}, {{"AchievementId": "SafariStripeFang1", "AchievementState": {2}}}]}})",
                                                     step.questId, step.first, step.second));
        step.isClan ? state->UpdateActiveClanQuestTO(record) : state->UpdateActiveQuestTO(record);
        EXPECT_EQ(Text::Join(std::exchange(heard, {}), " "), step.events) << step.questId << " " << step.first << step.second;
    }
    EXPECT_EQ(Quests().NewlyCompletedClanTasks(), 2);
}

TEST_F(QuestsTest, EveryQuestCanBePlayedAndShown) {
    const auto launchers = GameEngine::GetConfigController<GamesLauncherConfigController>();
    for (const Ptr<QuestVO>& quest : GameEngine::GetVOList<QuestVO>()) {
        SCOPED_TRACE(quest->Id);
        List<std::string> texts{quest->Title, quest->Description}, sprites{quest->ThumbId, quest->BannerId};
        for (const Ptr<QuestItemVO>& task : quest->OrderedQuestItemVOs(GameEngine::GetVO<QuestItemVO>)) {
            SCOPED_TRACE(task->Id);
            texts.AddRange(List<std::string>{task->Title(), task->Description()});
            sprites.Add(task->ThumbId);
            EXPECT_TRUE(NamesOf(Server::PlayGoal()).Find(task->TriggerSubtype()));
            EXPECT_TRUE(task->TargetGame.empty() || launchers->GetByCasinoGame(task->TargetGameEnum()));
            EXPECT_TRUE(task->IsLastOfChain() || task->SendRewardToInbox) << "it would have no tile to be collected on";
        }
        for (const std::string& key : texts) EXPECT_TRUE(BaseViewComponent::HasLocalizedString(key)) << key;
        for (const std::string& id : sprites) EXPECT_TRUE(GameEngine::GetVO<AssetManifestVO>(id)) << id;
    }

    AddRows(R"({"QuestsItems": [{"Id": "c", "GroupId": "g"}, {"Id": "a", "GroupId": "g", "NextQuestItemId": "b"},
        {"Id": "b", "GroupId": "g", "NextQuestItemId": "c"}, {"Id": "x", "GroupId": "ring", "NextQuestItemId": "x"}]})");
    const auto ids = [](const List<Ptr<QuestItemVO>>& rows) {
        return Text::Join(rows.Select([](const auto& row) { return row->Id; }), "");
    };
    EXPECT_EQ(ids(FromJson<QuestVO>(R"({"QuestItems": ["x", "b"]})")->OrderedQuestItemVOs(GameEngine::GetVO<QuestItemVO>)), "xbc");
}

}
}
