/*
 * Plays scripted outcomes of the FalconDisc machine and compares what the scene shows with the
 * records of the replies. The helpers read stuck cells, stacked orbs and lit lamps from the scene,
 * and ListedWords turns a record's OrbsStack into the same words, so that both sides compare as
 * text. In the outcome fullFlight, replies 0 to 2 gather orbs, and from reply 3 on each reply
 * plays the last orb that the reply before it listed. A second fixture changes replies so that the
 * free game ends with its orbs unplayed.
 */
#include "engine/core/text/Text.h"
#include "game/machines/cash/FalconDisc/FalconDiscSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

struct FalconDiscTest : MachineFixture {
    static int Stacked() { return Child("orbsContainer")->ChildCount(); }
    static bool IsOrbHeld() { return Child("currentOrbTarget")->ChildCount() > 0; }
    static int Stuck() { return StickyMap(Machine()->Reels()).Cells().Count(); }
    // How many lamps of each jackpot are lit, in the form of the record's JackpotProgressStr: "Minor~2&Mini~1".
    static std::string LitLamps() {
        std::string text;
        // The parents are numbered against the order of FalconDiscJackpots: i = 0 reads
        // progressiveParents4 and i = 3 reads progressiveParents1. A jackpot with no lit lamp is
        // left out, so a dark row gives an empty string.
        for (int i = 0; i < 4; ++i) {
            int lit = 0;
            for (const SceneObject* lamp : Child(Format("jackpots/progressiveParents{0}/lamps", 4 - i))->Children())
                lit += lamp->Find("lit")->IsActive();
            if (lit > 0) text += Format("{0}{1}~{2}", text.empty() ? "" : "&", FalconDiscJackpots[std::size_t(i)], lit);
        }
        return text;
    }

    // The words on the stacked orbs. The last word is that of the orb which the next spin plays.
    static std::string StackedWords() {
        List<std::string> words;
        // An orb has three faces, and a face adds its word only while it is active in the
        // hierarchy.
        for (const SceneObject* orb : Child("orbsContainer")->Children())
            for (const char* face : {"creditText", "multiplierContainer/multiplierText", "jackpotText"})
                if (const auto label = orb->Find(face); label->IsActiveInHierarchy()) words.Add(label->Get<Label>()->Text());
        return Text::Join(words, " ");
    }
    // Gives a reply's stack in the words that the scene should show: a multiplier of 3 becomes
    // "x3", a credit orb "COINS", and other types "JACKPOT". The order of the record is kept, so
    // here too the last word is the orb played next.
    std::string ListedWords(int reply) const {
        return Text::Join(replies[reply].record["OrbsStack"].Items().Select([](const JsonValue& orb) -> std::string {
            if (orb["Type"] == ORB_TYPE_MULTIPLIER) return "x" + orb["Multiplier"].ToText();
            return orb["Type"] == ORB_TYPE_CREDIT ? "COINS" : "JACKPOT";
        }),
                          " ");
    }

    void Start(const char* outcome) { EnterAndSpin("FalconDisc", outcome); }
};

TEST_F(FalconDiscTest, OrbsThatStickAreStackedAndEachIsPlayedInASpinOfItsOwn) {
    Start("fullFlight");
    PlayUntil([&] { return replies.Count() == 3; });
    // The third reply has come, but its orbs count as stuck only once the machine is held for
    // them.
    EXPECT_EQ(Stuck(), 1);
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    EXPECT_EQ(Stuck(), 3);
    EXPECT_EQ(Stacked(), 0);
    // The checks fall 1.1, 2.6 and 4.1 seconds after the hold was seen. Each needs exactly one orb
    // more than the last, so an orb that flies too early fails as well as one that is late.
    for (int taken = 1; taken <= 3; ++taken) {
        StepSeconds(1.1);
        EXPECT_EQ(Stacked(), taken);
        StepSeconds(0.4);
    }
    EXPECT_EQ(StackedWords(), ListedWords(2));
    EXPECT_FALSE(Machine()->IsHeld());

    // After each spin, the stack is as its reply says.
    for (int reply = 3; reply < 7; ++reply) {
        PlayUntil([&] { return replies.Count() == reply + 1; });
        EXPECT_TRUE(IsOrbHeld());
        // The reply arrives while its orb is still held, so the stack can match the reply only
        // after that orb has gone.
        PlayUntil([&] { return !IsOrbHeld() && StackedWords() == ListedWords(reply); });
        EXPECT_EQ(LitLamps(), replies[reply].record["JackpotProgressStr"].AsText());
    }
    // The lamps outlast the final orb and go dark only by the time the machine is idle.
    EXPECT_EQ(LitLamps(), "Mini~2");
    WaitIdle();
    EXPECT_EQ(Stacked() + Stuck(), 0);
    EXPECT_EQ(LitLamps(), "");
    EXPECT_TRUE(IsInSync());
}

TEST_F(FalconDiscTest, OrbsPayTheirCoinsMultiplyTheirSpinAndWinAJackpotWithItsLastLamp) {
    Start("fullFlight");
    WaitIdle();
    std::int64_t credits = 0;
    int multiplied = 0, jackpots = 0;
    // Reply 3 is the first to play an orb, the last one listed by reply 2.
    for (int reply = 3; reply < replies.Count(); ++reply) {
        const JsonValue& record = replies[reply].record;
        const JsonValue orb = replies[reply - 1].record["OrbsStack"].Items().Last();
        EXPECT_EQ(record["TotalAdditionalPay"], orb["Credit"]);
        credits += orb["Credit"].AsInt64();
        // The factor is at least 1, because a remainder by zero is undefined. With a factor of 3,
        // a win with the multiplier 6 passes and one with 4 fails.
        const std::int64_t factor = std::max<std::int64_t>(1, orb["Multiplier"].AsInt64());
        for (const JsonValue& win : record["SlotPayResultInfos"].Items()) EXPECT_EQ(win["Multiplier"].AsInt64() % factor, 0);
        multiplied += factor > 1 && record["MatchesWins"].AsInt64() > 0;
        jackpots += record["ProgressivesWins"].AsInt64() > 0;
    }
    EXPECT_EQ(credits, 5 * replies[0].cost);
    EXPECT_EQ(multiplied, 1);
    EXPECT_EQ(jackpots, 1);
}

TEST_F(FalconDiscTest, AResumeFindsTheStuckOrbsAndThenTheStackAndItsLamps) {
    Start("fullFlight");
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    // Without an orb on this face, finding no stuck orb after the restart would prove nothing.
    ASSERT_THAT(replies[0].record["SlotFace"].AsText(), testing::HasSubstr("FD_Orb")) << "beside the scatters";
    RestartAndResume();
    EXPECT_EQ(Stuck(), 0);

    PlayUntil([&] { return replies.Count() == 2; });
    RestartAndResume();
    EXPECT_EQ(Stuck(), 1);

    PlayUntil([&] { return replies.Count() == 6 && !IsOrbHeld(); });
    const std::string lamps = LitLamps(), words = ListedWords(5);
    RestartAndResume();
    EXPECT_EQ(LitLamps(), lamps);
    EXPECT_TRUE(IsOrbHeld());
    // The resumed spin has already taken the last orb off the stack, so "x2 COINS JACKPOT" must
    // show as "x2 COINS". A single word has no space before it, and then the stack must be empty.
    EXPECT_EQ(StackedWords(), words.substr(0, words.rfind(' ') == std::string::npos ? 0 : words.rfind(' ')));
    WaitIdle();
    EXPECT_EQ(replies.Count(), 7);
    EXPECT_TRUE(IsInSync());
}

TEST_F(FalconDiscTest, FiveOrbsInTheBaseGameNeedNoFreeSpins) {
    Start("fiveOrbs");
    // The counts are read at the moment the message appears, so all five orbs must be stacked by
    // then.
    PlayUntil([] { return Child("freeGamesSequenceView/message")->IsActiveInHierarchy(); });
    EXPECT_EQ(Stacked(), 5);
    EXPECT_TRUE(Child("featureSpinsText")->IsActive());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(FalconDiscTest, AfterAJackpotOnTheLastOrbTheMetersFollowTheBetAgain) {
    const auto mini = [] { return Child("jackpots/progressiveParents1/progressiveValueText1")->Get<Label>()->Text(); };
    Start("lastLamp");
    WaitIdle();
    // The meter is of interest only after a jackpot has been paid, so the test stops here if none
    // was.
    ASSERT_GT(replies.Last().record["ProgressivesWins"].AsInt64(), 0);
    const std::string before = mini();
    ChangeBet(1);
    StepSeconds(0.1);
    EXPECT_NE(mini(), before);
}

// Lets a test change the replies, to end the free spins without the feature that follows them.
struct FalconDiscMeddledTest : FalconDiscTest {
    void SetUp() override {
        // Comes before the base set-up, so that the meddler is in place when the fixture starts.
        meddler.StepIn();
        FalconDiscTest::SetUp();
    }
    // The base struct is constructed before this member, so its backend already exists here.
    Meddler meddler{backend};
};

TEST_F(FalconDiscMeddledTest, OrbsThatNobodyPlaysLeaveTheReelsWithTheFreeGame) {
    Start("fullFlight");
    PlayUntil([&] { return replies.Count() == 2; });
    // Set after the second reply, so the first two stay as they were. From the next one on, a
    // record says that no spins are left and no feature follows, while the mode remains that of
    // free spins. Answers without SlotData pass unchanged.
    meddler.spoil = [](JsonValue& answer) {
        if (JsonValue* record = answer.Find("SlotData")) {
            record->Set("IsFeatureTrigger", false);
            record->Set("FreeGameMode", FG_MODE_FREE_SPINS);
            record->Set("NumberOfFreeSpins", 0);
            record->Set("NumberOfExtraFreeSpins", 0);
        }
    };
    PlayUntil([] { return Stuck() == 3; });
    PlayUntil([] { return Machine()->IsInStandardGame(); });
    // The three orbs were seen to stick first, so a zero here means that they were removed on the
    // way back to the standard game.
    EXPECT_EQ(Stuck(), 0);
    meddler.spoil = nullptr;
}

}
}
