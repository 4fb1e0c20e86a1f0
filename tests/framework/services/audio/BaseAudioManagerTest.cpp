/*
 * Runs the audio service against a handful of manifest rows and lets time pass step by step. The
 * fixture listens for starts and ends and writes them into one text, "+ding" for a start and
 * "-ding" for an end, so a test can compare order and number at once. Events returns that text and
 * clears it. Volumes, pitch and positions are read from the audio source in the scene that bears
 * the clip's id.
 */
#include "framework/services/audio/BaseAudioManager.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "framework/services/assets/BaseAssetEvent.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using enum AudioChannelTypeEnum;

// A sound whose data arrives when the test says so.
struct SlowClip : IAudioClip {
    const Ptr<Sound>& AudioClip() const override { return sound; }
    AudioChannelTypeEnum ChannelType() const override { return SFX; }
    bool Loop() const override { return false; }
    const std::string& Id() const override { return id; }
    float Volume() const override { return 1; }
    float AudioDuration() const override { return 1; }
    void Destroy() override {}
    void AddOnLoadListener(const OnAudioLoadedDelegate& listener) override { listeners.Add(listener); }

    // The sound has to be set before the listeners run, because they get the clip itself and can
    // ask it for AudioClip right away.
    void Arrive() {
        sound = Sound::Silence(id, 1);
        listeners(*this);
    }

    std::string id = "slow";
    // Null until Arrive, which is how a player can tell that the data is still on its way.
    Ptr<Sound> sound;
    Listeners<IAudioClip&> listeners;
};

struct AudioManagerTest : FrameworkTest {
    AudioManagerTest() {
        UseCookedContent(false);
        // Every row has the volume 0.5, the full level that later tests expect. Several ids share
        // "winTune1", so an id cannot be mistaken for its recording, and "lost" points to a file
        // that does not exist.
        const auto row = [&](const char* id, const char* path, const char* channel, bool loops) {
            AddRows(Format(
                R"({{"AudioManifest": [{{"Id": "{0}", "Path": "{1}", "Channel": "{2}", "Volume": 0.5, "Loops": {3}, "StorageType": "Local"}}]}})",
                id, path, channel, loops ? "true" : "false"));
        };
        row("ding", "winTune1", "SFX", false);
        row("line", "winTune1", "Narration", false);
        row("hum", "winTune1", "Ambience", true);
        row("calm", "winTune1", "Music", true);
        row("wild", "winTune2", "Music", true);
        row("lost", "noSuchFile", "SFX", false);
        audio = Create<BaseAudioManager>();
        GameEngine::RegisterService<IAudioManager>(audio);
        GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayStarted, {this, &AudioManagerTest::OnStarted});
        GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &AudioManagerTest::OnEnded});
    }

    void OnStarted(const BaseAudioEvent& event) { events += "+" + event.Clip()->Id(); }
    void OnEnded(const BaseAudioEvent& event) { events += "-" + event.AudioClipId(); }
    std::string Events() { return std::exchange(events, ""); }
    static Ref<AudioSource> Source(const std::string& id) { return Scene::Root().Find("audioSource_" + id)->Get<AudioSource>(); }

    Ptr<BaseAudioManager> audio;
    std::string events;
};

TEST_F(AudioManagerTest, ASoundReportsItsStartAndItsEndOnceEvenWhenMuted) {
    audio->ToggleChannelMute(true, SFX);
    EXPECT_TRUE(AudioUtils::PlayAudioClip("ding"));
    EXPECT_EQ(Events(), "+ding");
    // Stops 0.05 seconds before the end, so the sound must still count as playing; the four steps
    // further down carry it past the end.
    StepSeconds(Sound::Load("winTune1")->Length() - 0.05);
    EXPECT_TRUE(audio->IsClipPlaying(SFX, "ding"));
    EXPECT_THAT(
        audio->ServiceReport(),
        testing::HasSubstr("Channel [SFX] Idle[0] Playing[1] - Audio Sources State: \n------- [audioSource_ding - isPlaying: True]"));
    EXPECT_EQ(Events(), "");
    Step(4);
    EXPECT_EQ(Events(), "-ding");

    audio->Play("hum");
    audio->Play("hum");
    StepSeconds(5);
    AudioUtils::StopAudioClip("hum");
    StepSeconds(5);
    // Playing a loop that already runs reports another start, but stopping it reports a single
    // end.
    EXPECT_EQ(Events(), "+hum+hum-hum");
}

TEST_F(AudioManagerTest, ASoundKeepsItsIdWhateverRecordingItIsPlayedFrom) {
    struct Arranger : BaseAudioManager {
        std::string RecordingOf(const std::string& id) const override { return id == "calm" ? recording : id; }
        std::string recording = "calm";
    };
    // The fixture's own manager goes first, so that the events below come from the arranger alone.
    audio->Destroy();
    const auto arranger = Create<Arranger>();
    arranger->Play("calm");
    arranger->recording = "wild";
    // The recording behind "calm" has changed since it started, so Stop must find the playing
    // source by its id and not by asking RecordingOf again.
    arranger->Stop("calm");
    Step();
    EXPECT_EQ(Events(), "+calm-calm") << "it had started before the change";
    arranger->Play("calm");
    EXPECT_EQ(Source("calm")->GetSound()->Id(), "winTune2");
    arranger->Stop("calm");
    Step();
    EXPECT_EQ(Events(), "+calm-calm");
    arranger->Destroy();
}

TEST_F(AudioManagerTest, AFullChannelRefusesUntilAnEndHasBeenSeen) {
    // Fills the channel: 30 sounds at once are accepted and the next one is refused.
    for (int i = 0; i < 30; ++i) ASSERT_TRUE(audio->Play("ding"));
    Events();
    EXPECT_FALSE(audio->Play("ding"));
    EXPECT_TRUE(WasLogged("No available audio source for [SFX]"));
    audio->ChangeClipPitch("ding", 2);
    audio->Stop("ding");
    // Stop does not free the source by itself. It becomes available in the next step, when the end
    // is noticed and reported.
    EXPECT_FALSE(audio->Play("ding"));
    Step();
    EXPECT_TRUE(audio->Play("ding"));
    // One end for 30 playing sounds: Stop ends a single one of them.
    EXPECT_EQ(Events(), "-ding+ding");
    EXPECT_EQ(Source("ding")->Pitch(), 1) << "the source's last sound leaves nothing behind";
}

TEST_F(AudioManagerTest, ListenersMayPlayTheNextSound) {
    const auto once = [&](const char* id) {
        return GameEventListener(this, [this, id, isDone = false]() mutable {
            // The flag is set before Play is called. Play reports a start from within, which
            // reaches this listener again, and without the flag it would go on forever.
            if (!std::exchange(isDone, true)) audio->Play(id);
        });
    };
    GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayStarted, once("wild"), Priority::High);
    GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayEnded, once("line"));
    audio->Play("calm");
    audio->Play("line");
    StepSeconds(4);
    // "wild" is played by the listener with high priority while the start of "calm" is still being
    // reported, so the fixture hears of "wild" first. "line" is played again once, from its first
    // end.
    EXPECT_EQ(Events(), "+wild+calm+line-line+line-line");
}

TEST_F(AudioManagerTest, MusicCrossFades) {
    SetSetting("MainGameMusicId", "calm");
    AudioUtils::PlayMainGameMusic();
    StepSeconds(0.6);
    EXPECT_EQ(Source("calm")->Volume(), 0.5);
    audio->ChangeMusicLoop("wild", 2);
    StepSeconds(0.5);
    // A quarter of the two-second fade has passed: "calm" has fallen to 0.5 * 0.75 = 0.375 and
    // "wild" has risen to 0.5 * 0.25 = 0.125.
    EXPECT_NEAR(Source("calm")->Volume(), 0.375, 1e-4);
    EXPECT_NEAR(Source("wild")->Volume(), 0.125, 1e-4);
    StepSeconds(1.7);
    EXPECT_EQ(Source("wild")->Volume(), 0.5);
    // "ding" belongs to another channel, so it is refused with a log, and "wild" plays on without
    // any further event.
    audio->ChangeMusicLoop("ding");
    StepSeconds(1);
    EXPECT_TRUE(WasLogged("not a music loop"));
    EXPECT_EQ(Events(), "+calm+wild-calm");
}

TEST_F(AudioManagerTest, ALoopThatIsStoppedWithAFadeAlwaysEnds) {
    // Each way disturbs the fade differently: muted before it, unmuted during it, begun while the
    // sound still fades in, or interrupted by a new play. The loop has no end of its own, so a
    // lost fade would leave it playing.
    const std::function<void()> ways[] = {
        [&] { audio->Play("hum"), audio->ToggleMute("hum", true), audio->Stop("hum", 0.5); },
        [&] { audio->Play("hum"), audio->Stop("hum", 0.5), audio->ToggleMute("hum", false); },
        [&] { audio->Play("hum", 0.2f), Step(3), audio->Stop("hum", 0.5); },
        [&] { audio->Play("hum"), audio->Stop("hum", 0.5), audio->Play("hum"), audio->Stop("hum", 0.5); },
    };
    for (const auto& way : ways) {
        way();
        StepSeconds(0.6);
        EXPECT_FALSE(audio->IsClipPlaying(Ambience, "hum")) << "way " << &way - ways;
    }
}

TEST_F(AudioManagerTest, OneSoundCanBeMutedChangedAndRewound) {
    // Rewinding a sound that does not play starts it. The second Rewind only moves it back to 0,
    // hence the single "+hum" at the end.
    audio->Rewind("hum");
    audio->ToggleMute("hum", true);
    EXPECT_EQ(Source("hum")->Volume(), 0);
    audio->ToggleMute("hum", false);
    EXPECT_EQ(Source("hum")->Volume(), 0.5);
    // Moves from 0.5 to 0.25 over half a second.
    audio->ChangeClipVolume("hum", 0.25, 0.5);
    StepSeconds(0.5);
    EXPECT_EQ(Source("hum")->Volume(), 0.25);
    audio->Rewind("hum");
    EXPECT_EQ(Source("hum")->Time(), 0);
    Step(2);
    EXPECT_EQ(Events(), "+hum");
}

TEST_F(AudioManagerTest, PlaysWaitForTheirDataUnlessStopped) {
    const auto wanted = Create<SlowClip>(), stopped = Create<SlowClip>();
    // False means that it does not play yet, but the request is kept until the data arrives.
    EXPECT_FALSE(audio->Play(stopped));
    // Also withdraws plays that still wait for their data. `wanted` uses the same channel, so it
    // is asked for only afterwards.
    audio->StopAllChannelAudio(SFX);
    EXPECT_FALSE(audio->Play(wanted, 1));
    GameEngine::Dispatch<BaseAudioEvent>(BaseAudioEvent::RequestPlayAudio, wanted);
    stopped->Arrive();
    EXPECT_EQ(Events(), "");
    wanted->Arrive();
    // Both requests for `wanted`, the direct one and the one by event, are carried out when it
    // arrives.
    EXPECT_EQ(Events(), "+slow+slow");
    // The direct request asked for a fade of one second, so its source begins silent.
    EXPECT_EQ(Source("slow")->Volume(), 0);
}

TEST_F(AudioManagerTest, UnknownAndBrokenSoundsLogAndStillEnd) {
    audio->Play("unheardOf");
    ExpectError("Could not find the audio [unheardOf] in the assets manifest.", 1);
    ExpectError("audio group for audio type [None] aborting playing", 1);
    audio->Play("lost");
    ExpectError("Failed to load audio clip [lost].", 1);
    StepSeconds(0.6);
    // Sounds that cannot be heard still report a start and an end, so whoever waits for the end is
    // not left waiting.
    EXPECT_EQ(Events(), "+unheardOf+lost-lost-unheardOf");
    ForgetErrors();

    EXPECT_FALSE(AudioUtils::PlayAudioClip(""));
    audio->SuspendAudio();
    // A play during suspension is refused and not put off: nothing starts in the two seconds after
    // the audio resumes.
    EXPECT_FALSE(audio->Play("ding"));
    audio->ResumeAudio();
    StepSeconds(2);
    EXPECT_EQ(Events(), "");
}

TEST_F(AudioManagerTest, ADestroyedAssetLeavesTheCacheAndItsSoundPlaysOut) {
    audio->Play("ding");
    GameEngine::Dispatch<BaseAssetEvent>(BaseAssetEvent::OnAssetDestroyed, "ding");
    // Only the cache entry goes. The sound that is playing runs to its normal end, and the next
    // Play loads the clip anew.
    EXPECT_THAT(audio->ServiceReport(), testing::Not(testing::HasSubstr("--> ding")));
    StepSeconds(2);
    EXPECT_TRUE(audio->Play("ding"));
    EXPECT_EQ(Events(), "+ding-ding+ding");
}

TEST_F(AudioManagerTest, MutingAllAndRecallingLosesNoLevel) {
    Step();
    audio->SetChannelVolume(Music, -12);
    audio->SetChannelVolume(UI, 4);
    audio->ToggleChannelMute(true, Music);
    // Music was muted before this call, so it is not among the channels that the call reports, and
    // recalling must leave it muted. UI is exempt, which is why not all channels count as muted
    // below.
    EXPECT_FALSE(audio->ToggleMuteAllChannels(true, true, {UI}).Contains(Music));
    EXPECT_EQ(Scene::Root().GetInChildren<AudioMixer>()->GetFloat("Volume_SFX"), -80);
    EXPECT_FALSE(audio->AreAllAudioChannelsMuted());
    audio->RecallLastMixerState();
    EXPECT_FALSE(audio->IsChannelMuted(SFX));
    EXPECT_TRUE(audio->IsChannelMuted(Music));
    EXPECT_EQ(audio->GetChannelVolume(UI), 4);
    audio->ToggleChannelMute(false, Music);
    // The level set before the muting comes back, although -80 stood in for it in the meantime.
    EXPECT_EQ(audio->GetChannelVolume(Music), -12);
}

TEST_F(AudioManagerTest, SavedChoicesSurviveARestart) {
    audio->SetChannelVolume(Music, -12);
    audio->ToggleChannelMute(true, Music);
    // With `false` the choice is not saved, so the next manager finds UI unmuted.
    audio->ToggleChannelMute(true, UI, false);
    audio->SetChannelVolume(SFX, -6);
    audio->Destroy();
    EXPECT_FALSE(Scene::Root().FindChild("AudioManager"));
    const auto next = Create<BaseAudioManager>();
    Step();
    // A muted channel reads as -80. The chosen level is saved separately, as the -12 after
    // unmuting shows.
    EXPECT_EQ(next->GetChannelVolume(Music), -80);
    EXPECT_FALSE(next->IsChannelMuted(UI));
    EXPECT_EQ(next->GetChannelVolume(SFX), -6);
    next->ToggleChannelMute(false, Music);
    EXPECT_EQ(next->GetChannelVolume(Music), -12);
}

TEST_F(AudioManagerTest, AServiceThatCouldNotBeBuiltLogsAndStaysSilent) {
    // Room for zero sounds and an empty template id both make the setup fail. The constructor logs
    // that instead of throwing, and Play then has to return false on the half-built service.
    const auto withoutRoom = Create<BaseAudioManager>("AudioManager", BaseAudioManager::Concurrency{{SFX, 0}});
    ExpectError("minimum of one clip capacity", 1);
    EXPECT_FALSE(withoutRoom->Play("ding"));
    const auto withoutTemplate = Create<BaseAudioManager>("");
    ExpectError("audioManagerAssetId", 1);
    EXPECT_FALSE(withoutTemplate->Play("ding"));
    ExpectError("audio type [SFX]", 1);
    withoutTemplate->Destroy();
}

TEST_F(AudioManagerTest, ClipsAndSkeletonsPlaySounds) {
    // The raw text needs the delimiter x because it contains a closing parenthesis followed by a
    // quote, which would otherwise end it.
    Instantiate(R"x({"AnimatedAudio": {}, "Animator": {"start": "PlayAudioClip(ding)"}, "children": {"lion": {
        "SkeletonAnimationControllerComponent": {}, "Skeleton": {"animation": "Roar", "clips": {"Roar": "0.1 > PlayAudio(line) > 9"}}}}})x");
    Step(4);
    EXPECT_EQ(Events(), "+ding+line");
}

}
}
