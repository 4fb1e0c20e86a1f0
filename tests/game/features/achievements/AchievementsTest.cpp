#include "engine/scene/Template.h"
#include "framework/core/config/BaseGameConfigManager.h"
#include "framework/core/triggers/ITriggersManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/registry/CasinoGameManagerEvent.h"
#include "game/features/achievements/AchievementViews.h"
#include "game/features/achievements/AchievementsManager.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using enum AchievementStateEnum;

struct AchievementsTest : LobbyScreenTest {
    static Ref<IAchievementsManager> Manager() { return GameEngine::GetService<IAchievementsManager>(); }
    static std::string Unlocked() {
        return Text::Join(Manager()->UnlockedAchievements().Select([](const auto& row) { return row->VOId(); }), " ");
    }
    static AchievementStateEnum StateOf(std::string_view id) { return Manager()->GetAchievementTo(id)->AchievementState; }
    static void Bet(std::int64_t coins) { GameEngine::Dispatch<BaseCountEvent>(SlotsControllerEvent::OnBetDeducted, "Coins", coins); }

    template <class View> static Ref<View> Show(const std::string& assetId) {
        const auto assets = GameEngine::AssetsManager();
        assets->LoadAssetsBatch({assetId}, {}, {}, true);
        EXPECT_TRUE(StepUntil([&] { return assets->IsAssetLoaded(assetId); }, 3));
        const auto view = assets->InstantiateComponentFromAvailableSources<View>(assetId);
        view->OwnerSceneObject().SetParentAndResetTransform(Home()->LobbyProfileContainer()->Parent());
        return view;
    }

    // Starts the achievements with these rows of the configuration, and with these records of how far the player has come. If a row doesn't
    // say what it asks for, the player must bet 100 coins in all.
    void Run(std::string_view rowsJson, std::string_view recordsJson = "[]") {
        JsonValue table = JsonValue::Parse(rowsJson);
        List<Ptr<IValueObject>> rows;
        for (JsonValue& row : table.Items()) {
            JsonValue full =
                JsonValue::Parse(R"({"TriggerType": "Use", "TriggerSubtype": "Bet", "TriggerAmount": 100, "IsIncrementCount": true,
                                                  "Title": "Yes", "Description": "No", "ShowProgress": true})");
            full.Merge(row);
            rows.Add(FromJsonValue<AchievementVO>(row = full));
        }
        AddRows(JsonValue::Object({{"Achievements", table}}).ToText());
        const auto config = Create<AchievementsConfigController>();
        Cast<BaseGameConfigManager>(GameEngine::GetService<IGameConfigManager>())->RegisterConfigContoller(config);
        config->UpdateData(rows);

        const auto state = Create<AchievementsStateController>();
        GameEngine::GetService<PlayerStateManager>()->RegisterStateContoller(state);
        const JsonValue records = JsonValue::Parse(recordsJson);
        for (const JsonValue& record : records.Items()) state->UpdateData(FromJsonValue<AchievementTO>(record));
        GameEngine::RegisterService<IAchievementsManager>(Create<AchievementsManager>());
        Manager()->Start();
    }

    void SetUp() override { Start(); }
};

TEST_F(AchievementsTest, SymbolsOfARealWinCompleteOneWhichIsCollectedInTheList) {
    Run(R"([{"Id": "bets", "TriggerAmount": 5000, "TimeLimitMinutes": 1560},
            {"Id": "symbols", "TriggerType": "Get", "TriggerSubtype": "SymbolCount", "TriggerAmount": 2, "Color": "#20A040",
             "RewardId1": "Coins", "RewardAmount1": 700, "RewardId2": "Gems", "RewardAmount2": 2, "RewardId3": "XP"},
            {"Id": "collector", "TriggerType": "Have", "TriggerSubtype": "Achieved", "TriggerAmount": 1}])");
    Play("enter SavannaHunt \n wait idle \n backend next win \n tap spinButton \n wait 1s \n wait idle \n leave");
    int closings = 0;
    const auto list = Show<AchievementsPopupView>("AchievementsPopup");
    list->Populate({list.Get(), [&] { ++closings; }});
    Play("wait 1s \n expect bets/progressText 1,000/5,000 \n tap groupButtons1 \n expect completedTabNoEntriesText \n tap groupButtons0");
    EXPECT_THAT(ScriptPlayer::FindShown("bets/remainingTimeText")->Get<Label>()->Text(), testing::StartsWith("1d:01h:59m:"));
    EXPECT_EQ(ScriptPlayer::FindShown("symbols")->SiblingIndex(), 0);

    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    const std::int64_t before = Stats()->RegularCurrency();
    Play("tap symbols/collectButton \n wait 1s \n expect collector/collectButton");
    EXPECT_EQ(Stats()->RegularCurrency(), before + 700);
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(
        analytics->Take(),
        "achievement_claim_event achievement_id='symbols' achievement_coin_reward=700L achievement_gem_reward=0L achievement_xp_reward=0L\n"
        "achievement_claim_event achievement_id='symbols' achievement_coin_reward=700L achievement_gem_reward=2L achievement_xp_reward=0L");
    EXPECT_FALSE(IsShown("symbols"));
    EXPECT_FALSE(Manager()->CollectAchievement(Manager()->GetAchievementVO("symbols")));
    Play("tap groupButtons1 \n expect symbols/progressText 2/2 \n tap AchievementsPopup/closeButton");
    EXPECT_EQ(closings, 1);

    Show<AchievementNotificationView>("AchievementNotification")->ShowNotification({BaseAchievementEvent::OnCompleted, "symbols"}, {});
    Play(Format("wait 1s \n expect AchievementNotification/title {0} \n wait gone AchievementNotification within 10s", Localized("Yes")));
}

TEST_F(AchievementsTest, StoredRecordsAndRequirementsDecideWhatRuns) {
    AddRows(R"({"Requirements": [{"Id": "second", "TriggerType": "Have", "TriggerSubtype": "PlayerLevel", "TriggerAmount": 2}]})");
    Run(R"([{"Id": "locked", "RequirementId": "second"}, {"Id": "expired"}, {"Id": "collected"}, {"Id": "completed"}, {"Id": "begun"},
            {"Id": "senseless", "TriggerSubtype": "Dance"}])",
        R"([{"AchievementId": "expired", "AchievementState": 5}, {"AchievementId": "collected", "AchievementState": 4},
            {"AchievementId": "completed", "AchievementState": 3}, {"AchievementId": "begun", "AchievementState": 2, "Progress": 60}])");
    ExpectError("Failed to create", 2);
    EXPECT_EQ(Unlocked(), "collected completed begun senseless");
    EXPECT_FALSE(Manager()->GetAchievementEntity("collected") || Manager()->GetAchievementEntity("senseless"));
    EXPECT_EQ(Manager()->GetAchievementEntity("completed")->Progress(), 100);
    EXPECT_FALSE(Manager()->CollectAchievement(Manager()->GetAchievementVO("begun")));

    Bet(40);
    EXPECT_EQ(StateOf("begun"), Completed);
    Stats()->UpdateXP(170);
    EXPECT_EQ(Unlocked(), "collected completed begun senseless locked");
    EXPECT_EQ(Manager()->GetAchievementEntity("locked")->Progress(), 0);

    // The backend hasn't counted this achievement as completed, so it refuses to pay for it.
    EXPECT_TRUE(Manager()->CollectAchievement(Manager()->GetAchievementVO("completed")));
    StepSeconds(1);
    ExpectError("That achievement is not ready to collect", 1);
    ExpectError("Failed to execute achievement service", 1);
    EXPECT_EQ(StateOf("completed"), Collected);
}

TEST_F(AchievementsTest, ATimeLimitAlsoEndsOneThatIsCompletedButNotCollected) {
    Run(R"([{"Id": "quick", "TimeLimitMinutes": 1}, {"Id": "month", "TimeLimitMinutes": 43200, "TriggerAmount": 500}, {"Id": "ever"}])");
    EXPECT_NEAR(Manager()->GetAchievementRemainingTimeMS("quick"), 60'000, 100);
    EXPECT_EQ(Manager()->GetAchievementRemainingTimeMS("month"), std::numeric_limits<int>::max());
    EXPECT_EQ(Manager()->GetAchievementRemainingTimeMS("ever"), -1);
    backend.Command("clock +2m");
    Bet(100);
    EXPECT_EQ(StateOf("quick"), Completed);
    StepSeconds(1);
    EXPECT_EQ(StateOf("quick"), Expired);
    EXPECT_EQ(StateOf("month"), InProgress);
    EXPECT_EQ(Manager()->GetAchievementRemainingTimeMS("quick"), 0);
    EXPECT_FALSE(Manager()->CollectAchievement(Manager()->GetAchievementVO("quick")));
}

TEST_F(AchievementsTest, TheMachinesTriggersCountWinsWildsAndGames) {
    const auto start = [](const char* subtype, std::int64_t amount, const char* target, std::string_view data = {}) {
        const auto row = FromJsonValue<AchievementVO>(JsonValue::Object({{"Id", subtype},
                                                                         {"TriggerType", "Get"},
                                                                         {"TriggerSubtype", subtype},
                                                                         {"TriggerAmount", amount},
                                                                         {"TriggerTargetItemId", target}}));
        const Ptr<ITrigger> trigger = GameEngine::GetService<ITriggersManager>()->CreateTrigger(row, 0, data);
        return trigger->Start() ? trigger : nullptr;
    };
    Ref<BaseSlotsLogicController> logic;
    const auto listener = Create<Object>();
    GameEngine::AddEventListener(
        SlotsControllerEvent::OnSlotLoadingScreenHidden,
        {listener.Get(), [&](const Ptr<IGameEvent>& event) { logic = Cast<SlotsControllerEvent>(event)->SlotsController; }});
    Play("enter SavannaHunt \n wait idle");
    const auto symbols = GameEngine::GetVOList<SlotSymbolVO>();
    const auto symbol = [&](bool isWild) {
        return Create<BaseSlotSymbol>(symbols.Find([&](const auto& row) { return logic->IsWildSymbol(row, -1, -1) == isWild; }));
    };
    const auto win = [&](const char* symbolId, int count, int wilds) {
        const auto pay = Create<SlotPayResult>();
        for (int i = 0; i < count; ++i) pay->WinningSymbols.Add(symbol(i < wilds));
        GameEngine::Dispatch<SlotsCombinationEvent>(SlotsCombinationEvent::OnSlotCombination, logic, symbolId, count, pay);
    };

    const auto any = start("SymbolCount", 99, "ANY"), kings = start("SymbolCount", 99, "K"), wilds = start("WildSymbolCount", 99, "Q"),
               five = start("SlotsSymbolCombination", 5, "K");
    win("A", 5, 0), win("K", 4, 2);
    EXPECT_THAT(List({any, kings, wilds, five}).Select([](const auto& one) { return one->CurrentProgress(); }),
                testing::ElementsAre(9, 4, 2, 0));
    win("K", 5, 0);
    EXPECT_TRUE(five->IsSatisfied());

    const auto games = start("PlayDifferentSlots", 9, "ANY", "MoonLampSlots&SuperTaikoMaxSlots");
    for (const auto game : {GameOf("MoonLamp"), GameOf("TaikoMax")})
        GameEngine::Dispatch<CasinoGameManagerEvent>(CasinoGameManagerEvent::OnSessionSlotFirstSpin, game, 1);
    EXPECT_EQ(games->CurrentProgress(), 1);
    EXPECT_EQ(games->CurrentProgressData(), "MoonLampSlots&SuperTaikoMaxSlots&TaikoMaxSlots");
}

}
}
