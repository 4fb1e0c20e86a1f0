// What the configuration of a machine can change in the slot engine, tested on SavannaHunt.
#include "engine/assets/CookedContent.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/Json.h"
#include "engine/core/values/DateTime.h"
#include "engine/platform/Device.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/BaseAudioManager.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/Machine.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/AssetsManifest.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/SpinReports.h"

namespace Com::Velquor::Corvane {
namespace {

struct MachineModesTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SavannaHunt");
    }
    static SlotsConfigVO& Row() { return *Machine()->ActiveSlotsConfigVO(); }
    static Ref<AudioSource> Playing(std::string_view soundId) {
        return Scene::Root().GetAllInChildren<AudioSource>().Find(
            [&](const Ref<AudioSource>& source) { return source->IsPlaying() && source->GetSound()->Id().ends_with(soundId); });
    }

    void ExpectRest() {
        WaitIdle();
        StepSeconds(5);
        std::int64_t balance = StartCoins;
        for (const Reply& reply : replies) balance += reply.won - reply.cost;
        EXPECT_TRUE(IsInSync());
        EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), balance);
        EXPECT_EQ(ShownFace(), Machine()->Data()->SlotFace);
        EXPECT_TRUE(Machine()->BettingView()->IsBettingControlsActive());
        for (const char* button : {"spinButton", "homeButton", "hyperBonusButton"}) EXPECT_TRUE(IsOn(button)) << button;
    }
};

TEST_F(MachineModesTest, LinesAreShownAsTheModeAsksAndNeverInTurbo) {
    enum Pace { None, Slow, Quick };
    const struct {
        const char* mode;
        bool isTurbo, isAuto;
        Pace pace;
    } cases[] = {{"Standard", true, false, None}, {"Standard", false, true, Slow},    {"AllWinningsOnly", false, false, None},
                 {"Turbo", false, false, Quick},  {"HybridAuto", false, false, Slow}, {"HybridAuto", false, true, None}};
    const auto& settings = GameSettings();
    const auto caption = Machine()->ResultsRenderer()->OwnerSceneObject().Find("lineWinText")->Get<Label>();
    for (const auto& [mode, isTurbo, isAuto, pace] : cases) {
        SCOPED_TRACE(Format("{0} turbo {1} auto {2}", mode, isTurbo, isAuto));
        Row().LineDisplayMode = mode;
        SetTurbo(isTurbo);
        Ask(isAuto ? "win lose" : "win");
        isAuto ? StartAutoSpins(2) : Spin();
        int lines = 0, frames = 0;
        for (int waited = 0; !Machine()->IsAtRest() && waited < 3000; ++waited, Step()) {
            lines = std::max(lines, Machine()->CurrentPayResultsList().Count());
            frames += !caption->Text().empty();
        }
        const int lineMS = pace == None ? 0 : settings.LineDisplayTimeMS() / (pace == Quick ? settings.GlobalTurboMultiplier() : 1);
        ASSERT_GT(lines, 0);
        EXPECT_NEAR(frames, lines * lineMS * Clock::FramesPerSecond / 1000, pace == None ? 0 : 2 * lines);
    }
    ExpectRest();
}

TEST_F(MachineModesTest, ReelsLandOnTheResultInEverySpinMode) {
    SetTurbo(false);
    for (const char* mode : {"Random", "Sequential"}) {
        Row().ReelsSpinMode = mode;
        for (const char* outcome : {"lose", "nearMiss", "win", "nearMiss", "lose"}) {
            PlayOutcome(outcome);
            EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText()) << mode << " " << outcome;
        }
    }
    ExpectRest();
}

TEST_F(MachineModesTest, InteractiveMusicTakesItsNextLayerWithEachSpinAndStartsOverAfterAFeature) {
    struct Listener : BaseAudioManager {
        using BaseAudioManager::BaseAudioManager;
        void ChangeMusicLoop(const std::string& id, float) override { layers += id + " "; }
        std::string layers;
    };
    const auto heard = Create<Listener>(AssetsManifest::AudioManagerAssetId);
    GameEngine::GameServicesManager()->UnregisterService<IAudioManager>(true);
    GameEngine::RegisterService<IAudioManager>(heard);
    SlotAudioConfigVO& audio = *Row().AudioConfigVO();
    audio.MusicType = "Interactive";
    audio.InteractiveMusicLoopsNamePrefix = "layer";
    audio.InteractiveMusicLoopsCount = 3;
    PlayOutcome("lose lose lose freeGames lose");
    EXPECT_EQ(heard->layers, "layer1 layer2 layer3 layer1 layer1 ");
}

// The step "leave" of a play script must wait until the feature is over. Before that, the screen may already show a prize as paid that the
// backend hasn't paid yet.
TEST_F(MachineModesTest, AScriptLeavesAFeatureAsAHandDoesAtItsEnd) {
    Play("leave");
    Enter("PrismPot");
    Ask("freeGames");
    Spin();
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    Play("leave");
    EXPECT_FALSE(Session().round);
    EXPECT_TRUE(IsInSync());
}

TEST_F(MachineModesTest, TheIncrementLoopIsHeardOnlyWhileAFreeSpinCountsUp) {
    Play("leave");
    Enter("MaskedRider");
    Ask("freeGames");
    Spin();
    int framesHeard = 0;
    PlayUntil([&] {
        if (!Machine()->IsInFreeGame()) return Machine()->IsAtRest();
        const auto source = Playing("countLoopSound");
        if (!source || source->Volume() == 0) return false;
        ++framesHeard;
        EXPECT_TRUE(Machine()->ResultsRenderer()->WinMeter().IsCounting());
        return HasFailure();
    });
    EXPECT_GT(framesHeard, 0);
    EXPECT_FALSE(Playing("countLoopSound"));
}

TEST_F(MachineModesTest, ReelsThatStandAreNotHeardThroughAShowThatDelaysTheWins) {
    Play("leave");
    Enter("FrostRealm");
    const std::string whirr = Row().AudioConfigVO()->SpinSound;
    Ask("fullReel");
    Spin();
    EXPECT_TRUE(Playing(whirr));
    WaitIdle();
    Spin();
    PlayUntil([] { return Machine()->IsHeld(); });
    StepSeconds(0.5);
    EXPECT_TRUE(Machine()->IsHeld());
    EXPECT_FALSE(Playing(whirr));
}

TEST_F(MachineModesTest, ASpinSurvivesTheAppGoingToTheBackgroundAtAnyMoment) {
    for (const int frame : {0, 1, 3, 20, 45, 70}) {
        Ask("niceWin");
        Spin();
        Step(frame);
        Device::SetPaused(true);
        Step();
        WallClock::Set(DateTime::UtcNow().AddSeconds(45));
        Device::SetPaused(false);
        WaitIdle();
    }
    EXPECT_EQ(replies.Count(), 6);
    ExpectRest();
}

TEST_F(MachineModesTest, ALongAbsenceInAFreeGameReloadsTheAppAndLosesNothing) {
    Ask("freeGames");
    Spin();
    PlayUntil([&] { return replies.Count() == 3; });
    Device::SetPaused(true);
    Step();
    WallClock::Set(DateTime::UtcNow().AddDays(1));
    Device::SetPaused(false);
    ASSERT_TRUE(StepUntil([] { return !Machine(); }, 5));
    AwaitStart();
    Play("resume");
    EXPECT_TRUE(Machine()->IsInFreeGame());
    ExpectRest();
}

TEST_F(MachineModesTest, LeavingDuringAWinKeepsItsCoinsAndItems) {
    Ask("niceWin");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }));
    backend.Command("give Gems 3");
    Machine()->ActiveController()->SetRewards({Create<StorageItemSTO>(StorageItemSTO{"Gems", 3})});
    Play("backend delay 500 \n tap homeButton");
    EXPECT_TRUE(IsInSync()) << "before the backend has answered";
    Play("wait lobby");
}

// When the player leaves a machine, its screen still exists until the end of the frame, but its logic doesn't. This frame is so long that
// all sounds and timers of the animations end in it. None of them may need the logic then.
TEST_F(MachineModesTest, WhatEndsInTheFrameOfLeavingDoesNothing) {
    for (const char* outcome : {"win", "jackpot"})
        for (const double seconds : {0.0, 0.7, 1.5, 3.0, 8.0}) {
            SCOPED_TRACE(Format("{0} after {1} s", outcome, seconds));
            Ask(outcome);
            Spin();
            ASSERT_TRUE(StepUntil([] { return !Machine()->IsSpinning(); }));
            StepSeconds(seconds);
            GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome();
            FrameLoop::Step(20);
            Play("wait lobby \n wait idle \n enter SavannaHunt \n wait machine");
            EXPECT_EQ(Errors(), List<std::string>());
            ForgetErrors();
            EXPECT_TRUE(IsInSync());
        }
}

TEST_F(MachineModesTest, AMessagesButtonComesOnceATapOnItCounts) {
    Ask("lastSpin");
    Spin();
    PlayUntil([] { return IsShown("featureCompleteSequenceView/nextButton"); });
    const auto sequence = Child("featureCompleteSequenceView")->Get<BaseSlotGameUISequenceView>();
    const auto alpha = [] { return Child("featureCompleteSequenceView/message/window/nextButton")->Get<CanvasGroup>()->Alpha(); };
    EXPECT_FALSE(sequence->IsNextButtonInteractionEnabled());
    EXPECT_EQ(alpha(), 0);
    ASSERT_TRUE(StepUntil([&] { return sequence->IsNextButtonInteractionEnabled(); }, 5));
    StepSeconds(0.3);
    EXPECT_EQ(alpha(), 1);
}

// A notification can take the player away at any time. If he leaves a feature unfinished, the lobby must ask him whether he resumes it.
TEST_F(MachineModesTest, ReelsAndShowsMayBeLeftInFullSwing) {
    const struct {
        const char *machine, *outcome;
        double seconds;
        bool isUnfinished;
    } visits[] = {{"SavannaHunt", "lose", 0.7, false},
                  {"ChimeraTrail", "credits", 9, false},
                  {"PepperFiesta", "allWindows", 12, true},
                  {"FalconDisc", "freeGames", 4.5, true}};
    for (const auto& [machine, outcome, seconds, isUnfinished] : visits) {
        SCOPED_TRACE(machine);
        Play(Format("enter {0} \n wait idle", machine));
        Ask(outcome);
        Tap("spinButton");
        StepSeconds(seconds);
        ASSERT_FALSE(Machine()->IsAtRest());
        GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome();
        StepSeconds(1);
        EXPECT_EQ(Errors(), List<std::string>());
        ForgetErrors();
        Play("wait lobby");
        EXPECT_EQ(SlotsState::Get().HasUnfinishedGame(), isUnfinished);
        if (isUnfinished) Play("wait for secondaryButton \n wait 1s \n tap secondaryButton \n wait 1s \n tap primaryButton \n wait 1s");
    }
}

TEST_F(MachineModesTest, LeavingWhileTheFeaturesCoinsFlyLeavesTheLobbysCounterAlive) {
    PlayOutcome("freeGames");
    Play("wait for homeButton \n expect DooberSequenceView \n tap homeButton \n wait lobby \n wait gone DooberSequenceView");
    Stats()->AppendRegularCurrency(5);
    StepSeconds(2);
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), ServerStats().RegularCurrency + 5);
}

// SavannaHunt, with a bonus game added that is played on the free game's reels.
struct BonusGameTest : MachineModesTest {
    struct Sequences : BaseSlotsMachineView {
        using BaseSlotsMachineView::additionalBonusSpinsSequenceView, BaseSlotsMachineView::bonusGamesSequenceView;
    };

    BonusGameTest() {
        Server::MachinePlan plan = usualPlan;
        Server::ModePlan& bonus = plan.modes.Add(*served.FindMode("Free"));
        bonus.name = "Bonus";
        bonus.id = "SavannaHuntBonus";
        List<Server::Outcome> added;
        ReadJson(R"([{ "name": "noBonus", "steps": [{ "free": 1, "win": true }, { "win": true }] },
                     { "name": "bonus", "steps": [{ "free": 2, "win": true }, { "bonus": 2, "win": false }, { "win": false },
                                                  { "win": true }, { "extraBonus": 1, "win": true }, { "win": true }] }])",
                 &added, TypeOf<List<Server::Outcome>>());
        plan.outcomes.AddRange(added);
        Serve(plan);

        JsonValue row = backend.Table("SlotsConfig").Items().Find([](const JsonValue& each) { return each["Id"] == "SavannaHuntFree"; });
        row.Set("Id", bonus.id);
        AddRows(JsonValue::Object({{"SlotsConfig", JsonValue::Array({row})}}).ToText());
        SetSetting("SavannaHuntBonusGameConfigId", "SavannaHuntBonus");
        SetSetting("AnalyticsSpinResultBatchSize", 1);
        description.createBonusGame =
            DescribeMachine<BaseCasinoSlotController, BaseSlotDataSTO, BaseBonusGameLogicController>("SavannaHunt").createBonusGame;
    }
    ~BonusGameTest() override {
        Serve(usualPlan);
        description.createBonusGame = nullptr;
    }
    void Serve(const Server::MachinePlan& plan) {
        std::destroy_at(&served);
        std::construct_at(&served, plan);
    }

    static void AddMessages() {
        const auto add = [](const char* id) {
            const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseSlotGameUISequenceView>(id);
            view->OwnerSceneObject().SetParent(&Machine()->OwnerSceneObject(), false);
            return view;
        };
        *Machine().*&Sequences::bonusGamesSequenceView = add("freeGamesMessage");
        *Machine().*&Sequences::additionalBonusSpinsSequenceView = add("extraGamesMessage");
    }
    void ExpectWholeBonusGame() {
        PlayUntil([&] { return replies.Count() == 6 && Machine()->IsNextButtonMode(); });
        EXPECT_EQ(Machine()->CurrentSpinText()->Text() + "/" + Machine()->TotalSpinsText()->Text(), "3/3");
        EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), replies.Last().record["AccumulatedWinnings"].AsInt64());
        EXPECT_FALSE(IsOn("homeButton"));
        ExpectRest();
        EXPECT_EQ(replies.Count([](const Reply& reply) { return reply.record["SlotConfigId"] == "SavannaHuntBonus"; }), 3);
    }

    Server::Machine& served = const_cast<Server::Machine&>(Server::Machine::OfTitle(CookedContent::Folder(), "SavannaHunt"));
    MachineDescription& description = const_cast<MachineDescription&>(*MachineDescription::Find(GameOf("SavannaHunt")));
    const Server::MachinePlan usualPlan = served.plan;
};

TEST_F(BonusGameTest, ItFollowsTheFreeGameAtTheSameBet) {
    AddMessages();
    ChangeBet(1);
    Ask("bonus");
    Spin();
    PlayUntil([] { return Machine()->IsInBonusGame(); });
    EXPECT_TRUE(Machine()->IsNextButtonMode());
    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_EQ(Machine()->ActiveController()->PlayerBet(), replies.First().cost);
    ExpectWholeBonusGame();
}

TEST_F(BonusGameTest, WithoutMessagesItStartsAtOnceAndWithoutSpinsNotAtAll) {
    Ask("bonus");
    Spin();
    ExpectWholeBonusGame();
    EXPECT_EQ(ReportedSpins("SavannaHuntFree"), 2) << "the second of which has won nothing but the bonus game";
    PlayOutcome("noBonus");
    EXPECT_EQ(replies.Count(), 8);
    ExpectRest();
}

TEST_F(BonusGameTest, ItIsResumedBeforeItsFirstSpinAndAfterAnExtraSpin) {
    Ask("bonus");
    Spin();
    for (const int played : {3, 5}) {
        PlayUntil([&] { return replies.Count() == played; });
        RestartAndResume();
        EXPECT_TRUE(Machine()->IsInBonusGame());
    }
    ExpectWholeBonusGame();
}

}
}
