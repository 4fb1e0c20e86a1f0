/*
 * Checks sounds from their headers up to what the device plays. The first tests open no device,
 * because a source counts its playing time by frames and ends on time without one. The others open
 * a recorder in place of a real output, and Listen() steps the frames, takes the recorded samples
 * and returns their loudness, which is mostly compared as a ratio to a reference. The device is
 * shared by the whole program, so the fixture closes it and ends its silence after a test.
 */
#include "engine/audio/AudioSource.h"
#include "engine/assets/CookedContent.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/Sound.h"
#include "engine/audio/VorbisReader.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

struct AudioSourceTest : EngineTest {
    AudioSourceTest() { CookedContent::MountAll(); }
    ~AudioSourceTest() override {
        AudioDevice::Close();
        AudioDevice::SetSilent(false);
    }

    void Play(const char* id, bool loops = false) {
        source->SetSound(Sound::Load(id));
        source->SetLoops(loops);
        source->Play();
    }

    // The root mean square of the sound that the device plays in this time.
    static double Listen(double seconds) {
        // The time must be above zero, or there would be no samples to divide by.
        double sum = 0, count = 0;
        for (; seconds > 0; seconds -= Clock::FrameSeconds) {
            // Frame and recording advance together, so that sources and streams are served as
            // often as in a running game.
            Step();
            for (const float sample : AudioDevice::Record(Clock::FrameSeconds)) sum += sample * sample, ++count;
        }
        return std::sqrt(sum / count);
    }

    Ref<AudioSource> source = SceneObject::Create("speaker")->Add<AudioSource>();
};

TEST_F(AudioSourceTest, TheLengthInTheHeadersIsThatOfTheSamples) {
    for (const char* id : {"buttonSound", "winTune3"}) {
        const Ptr<Sound> sound = Sound::Load(id);
        VorbisReader reader(sound->Bytes());
        // Must have room for the whole sound, or the count would come out too small.
        std::vector<std::int16_t> samples(1 << 20);
        EXPECT_DOUBLE_EQ(sound->Length(), double(reader.Read(samples, false)) / reader.Channels() / reader.Rate());
    }
}

TEST_F(AudioSourceTest, AMissingOrBrokenSoundIsHalfASecondOfSilence) {
    const std::string whole(Sound::Load("buttonSound")->Bytes());
    // A negative length means that the headers or the end are not all there. No cut may pass for a
    // shorter sound.
    for (std::size_t size = 0; size < whole.size(); ++size) ASSERT_LT(VorbisReader::LengthOf(whole.substr(0, size)), 0) << size;
    Resources::Add("sound", "cutShort", whole.substr(0, whole.size() - 9));
    for (const char* id : {"cutShort", "absent"}) {
        Play(id);
        ExpectError(id, 1);
        // Half a second is 15 frames: it still plays after 14 and has ended with the next. The
        // error is logged once for a sound, with its id.
        Step(14);
        EXPECT_TRUE(source->IsPlaying());
        Step();
        EXPECT_FALSE(source->IsPlaying());
    }
}

TEST_F(AudioSourceTest, ItIsCountedInRealTimeAndByItsPitchAlsoWhenHidden) {
    source->SetSound(Sound::Silence("hush", 2));
    // 2 seconds at double pitch last 1 second, or 30 frames, and neither the hidden object nor the
    // time scale of zero stretches that.
    source->SetPitch(2);
    source->Play();
    source->OwnerSceneObject().SetActive(false);
    Clock::SetTimeScale(0);
    Step(29);
    EXPECT_TRUE(source->IsPlaying());
    Step();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, TheDevicePlaysShortAndStreamedSoundsAtTheirLevel) {
    ASSERT_TRUE(AudioDevice::OpenRecorder());
    const auto group = Create<AudioMixerGroup>();
    source->SetGroup(group);
    for (const char* id : {"winTune1", "winTune3"}) {
        const double length = Sound::Load(id)->Length();
        const auto heard = [&](float volume, float decibels, bool loops = false) {
            source->SetVolume(volume);
            group->decibels = decibels;
            Play(id, loops);
            // The first pass is played but not measured, so the level is that of the second.
            if (loops) Listen(length);
            const double level = Listen(length);
            source->Stop();
            // Lets what is left of the stopped sound run out, so that it isn't counted into the
            // next measurement.
            Listen(0.2);
            return level;
        };
        const double full = heard(0.5, 0);
        EXPECT_GT(full, 0.01) << id;
        EXPECT_NEAR(heard(0.25, 0) / full, 0.5, 0.01) << id;
        // -20 decibels are a factor of 10^(-20/20) = 0.1.
        EXPECT_NEAR(heard(0.5, -20) / full, 0.1, 0.01) << id;
        EXPECT_NEAR(heard(0.5, 0, true) / full, 1, 0.15) << id << " in its second pass";
        // -80 decibels would be a factor of 0.0001 and leave more than 0.000001 of these sounds.
        // So it has to count as fully silent.
        EXPECT_LT(heard(1, -80), 1e-6) << id;
    }
}

TEST_F(AudioSourceTest, CopiesThatStartTogetherAreAsLoudAsSoManyDifferentSounds) {
    ASSERT_TRUE(AudioDevice::OpenRecorder());
    const Ptr<Sound> sound = Sound::Load("winTune1");
    const auto heard = [&](int copies) {
        for (int i = 0; i < copies; ++i) AudioDevice::Start(sound, false, 0.2f, 1);
        const double level = Listen(sound->Length());
        Listen(0.2);
        return level;
    };
    const double one = heard(1);
    // Equal copies in step would add up to 4 times the level. Different sounds add their power
    // instead, which gives the square root of 4, so the copies have to be lowered to 2.
    EXPECT_NEAR(heard(4) / one, 2, 0.05);
    EXPECT_NEAR(heard(1) / one, 1, 0.01) << "a later one is as loud as ever";
}

TEST_F(AudioSourceTest, WhatPlaysInTheBackgroundIsNeverHeard) {
    AudioDevice::SetSilent(true);
    // Silence is set before the device exists, so opening one must take it over.
    ASSERT_TRUE(AudioDevice::OpenRecorder()) << "a device that comes meanwhile is silent, too";
    Play("winTune1");
    EXPECT_LT(Listen(source->GetSound()->Length()), 1e-6);
    AudioDevice::SetSilent(false);
    EXPECT_LT(Listen(1), 1e-6) << "what has ended there isn't made up for";

    Play("lobbyMusic", true);
    EXPECT_GT(Listen(2), 0.01);
    AudioDevice::SetSilent(true);
    // Gives the change time to take effect before the level is measured. The loop goes on unheard
    // and is audible again afterwards.
    Listen(0.1);
    EXPECT_LT(Listen(1), 1e-6);
    AudioDevice::SetSilent(false);
    EXPECT_GT(Listen(2), 0.01);
}

TEST_F(AudioSourceTest, AStreamOutlastsALongFrameAndEndsWithItsSource) {
    ASSERT_TRUE(AudioDevice::OpenRecorder());
    Play("lobbyMusic", true);
    Step();
    // Takes 3 seconds of sound without a frame in between, as a long frame would. The stream may
    // run dry during that but must recover.
    AudioDevice::Record(3);
    EXPECT_GT(Listen(2), 0.01);
    source->OwnerSceneObject().Destroy();
    Listen(0.2);
    EXPECT_LT(Listen(0.2), 1e-6);
}

}
}
