#include "engine/platform/Preferences.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/speech/NativeSpeechRecognitionManager.h"
#include "framework/services/speech/StandInSpeechRecognizer.h"
#include "tests/support/UITest.h"

namespace Com::Velquor::Pelmont {
namespace {

struct SpeechRecognitionTest : UITest {
    using enum SpeechRecognitionStatusEnum;

    SpeechRecognitionTest() {
        speech->Init();
        Step();
    }

    bool Record() {
        // Returns false when no recording starts, either because permission has to be asked for
        // first or because one is already running. The 10 is the limit in characters.
        return speech->RequestNewRecording(true, {{this, [this](const std::string& text) { sent.Add(text); }}, "SpeechRecUse", 10});
    }
    void RecordWithPermission() {
        // Grants the permission in advance, so that the request starts recording without a
        // question.
        Preferences::SetBool(StandInSpeechRecognizer::IsAllowedKey, true);
        ASSERT_TRUE(Record());
        StepSeconds(1);
    }
    static bool Says(const char* statusKey) { return TextOf("statusText") == GameEngine::GetLocalizedString(statusKey); }

    const Ptr<StandInSpeechRecognizer> device = Create<StandInSpeechRecognizer>();
    // Takes the recognizer declared above it, which therefore has to be created first.
    const Ptr<NativeSpeechRecognitionManager> speech = Create<NativeSpeechRecognitionManager>(device);
    List<std::string> sent;
};

TEST_F(SpeechRecognitionTest, ItAsksForTheMicrophoneThenListensAndHandsTheTextOver) {
    EXPECT_FALSE(Record());
    // Declining closes the question without starting anything, and the next request has to ask
    // again.
    Play("wait 1s \n tap secondaryButton \n wait 1s");
    EXPECT_FALSE(IsShown("statusText"));

    EXPECT_FALSE(Record());
    Play("wait 1s \n tap primaryButton \n wait 1s \n type hello \n expect resultText hello");
    EXPECT_TRUE(Says("SpeechRecStartTalking"));
    // Refused this time because a recording is running, not for want of permission.
    EXPECT_FALSE(Record());
    EXPECT_FALSE(IsShown("recordButton") || IsShown("actionButton"));

    // Recording again replaces "hello", and the <b> has to come through as plain text rather than
    // as markup.
    Play("key Enter \n wait 3 frames \n tap recordButton \n wait 1s \n type hi <b> \n key Enter \n wait 3 frames \n tap actionButton");
    EXPECT_THAT(sent, testing::ElementsAre("hi <b>"));
    EXPECT_FALSE(IsShown("statusText") || IsShown("speechInput"));
    EXPECT_EQ(speech->CurrentManagerState(), Idle);
}

TEST_F(SpeechRecognitionTest, TooManyCharactersStopTheRecordingAndAreCut) {
    RecordWithPermission();
    // Ten characters are just within the limit although they take 20 bytes in UTF-8, so bytes must
    // not be counted. The next result has 12 and is cut to 10.
    device->onPartialResult("ääääääääää");
    EXPECT_TRUE(device->IsRecording());
    device->onPartialResult("ääääääääääää");
    EXPECT_FALSE(device->IsRecording());
    EXPECT_EQ(TextOf("resultText"), "äääääääää");
    EXPECT_THAT(TextOf("errorMessageText"), testing::HasSubstr("10"));
    EXPECT_TRUE(Says("SpeechRecStartRecording"));
}

TEST_F(SpeechRecognitionTest, TroubleIsShownButSilenceIsNone) {
    RecordWithPermission();
    // Hearing nothing leads back to the invitation to record, with no error.
    Play("tap silenceButton \n wait 3 frames");
    EXPECT_TRUE(Says("SpeechRecStartRecording"));
    device->onAvailabilityChanged(false);
    EXPECT_TRUE(Says("SpeechRecNotAvailable"));

    // What was heard before the failure is dropped, so there is nothing to hand over.
    Play("tap recordButton \n wait 1s \n type lost \n tap failButton");
    ExpectError("told to fail", 1);
    EXPECT_TRUE(Says("SpeechRecError"));
    EXPECT_EQ(TextOf("resultText"), "");
    EXPECT_FALSE(IsShown("doneButton") || IsShown("actionButton"));

    Play("tap recordButton \n wait 1s");
    // Losing the recognizer during a recording is an error, and closing has to clear it.
    device->onAvailabilityChanged(false);
    EXPECT_EQ(speech->CurrentManagerState(), Error);
    Play("tap closeButton \n wait 3 frames");
    EXPECT_FALSE(IsShown("statusText") || device->IsRecording());
    EXPECT_EQ(speech->CurrentManagerState(), Idle);
}

}
}
