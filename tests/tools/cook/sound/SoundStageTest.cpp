/*
 * Cooks small tunes and sound tables in a `StageKitchen` and judges the recordings by what can be
 * heard in them. A fixture test fills `kitchen.files`, calls `Run(".tune")` and then looks at the
 * faults, entries and rows. `Samples` decodes an entry's Ogg Vorbis bytes, and from these the
 * tests measure length, loudness or, through `Strength`, how much of a frequency is present. The
 * tests of the suite `TuneTest` need no kitchen, as they call the harmony and key functions
 * directly.
 */
#include "tests/support/StageKitchen.h"
#include "tools/cook/sound/Tune.h"

#include <cmath>
#include <gmock/gmock.h>
#include <vorbis/vorbisfile.h>

namespace Com::Velquor::Cook {
namespace {

// Samples per second. Nothing here resamples, so a recording with another rate would give wrong
// lengths and frequencies.
constexpr double Rate = 44100;

class SoundStageTest : public testing::Test {
protected:
    // The samples of the sound's first channel.
    std::vector<float> Samples(const std::string& id) {
        // Throws if there is no such entry, so a sound that was not recorded ends the test here.
        // An alias has no entry of its own.
        std::string& ogg = kitchen.entries.at("sound " + id);
        OggVorbis_File file;
        std::vector<float> samples;
        // The stream reads the entry's bytes in place. Once opened, it belongs to `file`, and
        // `ov_clear` closes it.
        if (ov_open(fmemopen(ogg.data(), ogg.size(), "rb"), &file, nullptr, 0) != 0) return samples;
        float** channels = nullptr;
        // The count is per channel. It is 0 at the end and negative after an error, and both end
        // the loop. The buffers belong to the library and change with the next call, so the
        // samples are copied at once.
        for (long count; (count = ov_read_float(&file, &channels, 4096, nullptr)) > 0;)
            samples.insert(samples.end(), channels[0], channels[0] + count);
        ov_clear(&file);
        return samples;
    }

    // How strong a frequency is in the tenth of a second from `start`.
    static double Strength(const std::vector<float>& samples, double start, double hertz) {
        // Correlates the sound with a cosine and a sine of the frequency. The length of the two
        // sums together doesn't depend on the phase in which the tone happens to be. The result is
        // not scaled, so it is only good for comparisons between stretches of the same length.
        double real = 0, imaginary = 0;
        for (int i = int(start * Rate); i < (start + 0.1) * Rate; ++i) {
            real += samples.at(i) * std::cos(2 * M_PI * hertz * i / Rate);
            imaginary += samples.at(i) * std::sin(2 * M_PI * hertz * i / Rate);
        }
        return std::hypot(real, imaginary);
    }

    // The framework creates a new fixture for each test, so no files or results carry over from
    // one test to the next.
    StageKitchen kitchen;
};

TEST_F(SoundStageTest, AnEffectHasItsLengthAndAnAliasSharesItsRecording) {
    // The two synths last 0.2 and 0.1 seconds, so the expected 0.5 can only come from "length".
    // "tap" leads over "softBeep" to "beep": its path is that of the recording, its volume that of
    // the nearer alias.
    kitchen.files["test.sounds.jsonc"] = R"({
        "beep": { "synth": ["synth 0.2 sine 440 vol 0.1", "synth 0.1 sine 880 vol 0.1"], "length": 0.5, "channel": "UI", "volume": 0.8 },
        "softBeep": { "as": "beep", "volume": 0.2 },
        "tap": "softBeep" })";
    kitchen.Run(".tune");
    ASSERT_EQ(kitchen.faults, "");
    EXPECT_NEAR(double(Samples("beep").size()) / Rate, 0.5, 0.001);
    EXPECT_EQ(kitchen.entries.size(), 1u);
    EXPECT_EQ(kitchen.rows["tap"], JsonValue::Parse(R"({"Id": "tap", "Path": "beep", "Channel": "UI", "Volume": 0.2, "Loops": false})"));
}

TEST_F(SoundStageTest, ALoopPlaysItsNotesInTimeAndLastsExactlyItsBars) {
    // At tempo 120 a beat lasts half a second and the bar two. The dotted A4 sounds until 0.75, a
    // rest follows until 1, and the C#5 fills the second half. So 0.5 lies within the first note
    // and 1.5 within the second.
    kitchen.files["song.tune"] = "tempo 120; loop; channel Music\nvoice flute\nA4/4. -/8 C#5/2 |\nvoice drums 20\nhat/4";
    kitchen.Run(".tune");
    ASSERT_EQ(kitchen.faults, "");
    std::vector<float> song = Samples("song");
    // Exactly 88200 samples, without tolerance, as any surplus or gap would be heard at each
    // repetition.
    EXPECT_EQ(song.size(), 2 * Rate);
    EXPECT_GT(Strength(song, 0.5, 440), 4 * Strength(song, 0.5, 554.4));
    EXPECT_GT(Strength(song, 1.5, 554.4), 4 * Strength(song, 1.5, 440));
    EXPECT_TRUE(kitchen.rows["song"]["Loops"].AsBool());
}

TEST_F(SoundStageTest, ATuneThatStaysKeepsItsOctaveWhoeverPlaysItAndInWhateverKey) {
    kitchen.files["song.tune"] = "stays; tempo 120\nvoice flute\nA4/1";
    kitchen.files["test.sounds.jsonc"] = R"({ "low": { "tune": "song", "instruments": ["cello"], "semitones": -2 } })";
    kitchen.Run(".tune");
    ASSERT_EQ(kitchen.faults, "");
    const std::vector<float> low = Samples("low");
    EXPECT_GT(Strength(low, 0.5, 784), 4 * Strength(low, 0.5, 392));
}

TEST_F(SoundStageTest, AnArrangementChangesKeyAndOctaveAndAReprisePlaysItAgainAFourthHigher) {
    kitchen.files["song.tune"] = "tempo 120; loop; reprise flute\nvoice cello\nG2/1 |";
    kitchen.files["test.sounds.jsonc"] = R"({ "bright": { "tune": "song", "instruments": ["flute"], "semitones": 2 } })";
    kitchen.Run(".tune");
    ASSERT_EQ(kitchen.faults, "");
    const std::vector<float> bright = Samples("bright");
    // G2 raised by two semitones is an A, which the flute is expected to play as A5. The bar lasts
    // two seconds, so second 3 lies in the reprise, where the A has become a D. Comparing with `a5
    // / 2` rules out that the tune sits an octave too low.
    const double a5 = 880, d6 = 1174.7;
    EXPECT_EQ(bright.size(), 4 * Rate);
    EXPECT_GT(Strength(bright, 1, a5), 4 * (Strength(bright, 1, d6) + Strength(bright, 1, a5 / 2)));
    EXPECT_GT(Strength(bright, 3, d6), 4 * Strength(bright, 3, a5));
}

TEST_F(SoundStageTest, ARepriseKeepsItsFloor) {
    kitchen.files["song.tune"] = "tempo 120; loop; reprise flute\nvoice flute\nC6/1 |\nvoice harp\nC3/1 |";
    kitchen.Run(".tune");
    const std::vector<float> song = Samples("song");
    // The harp's C3, a fourth higher. Second 2.5 is in the reprise, and `2 * f3` would dominate if
    // the low voice had moved up an octave as well.
    const double f3 = 174.6;
    EXPECT_GT(Strength(song, 2.5, f3), 4 * Strength(song, 2.5, 2 * f3));
}

TEST_F(SoundStageTest, ALouderInstrumentTakesOverWithoutDrowningTheOthers) {
    kitchen.files["song.tune"] = "tempo 120\nvoice xylophone\nC6/8 E6 G6 E6 C6 E6 G6 E6 |\nvoice organ 60\nA2/1 |";
    kitchen.files["test.sounds.jsonc"] = R"({ "rich": { "tune": "song", "instruments": ["harp"] } })";
    kitchen.Run(".tune");
    const double a2 = 110;
    // The A2 is the organ's note in both recordings, so a much weaker one in "rich" would mean
    // that the harp has pushed it back.
    EXPECT_GT(Strength(Samples("rich"), 1, a2), 0.6 * Strength(Samples("song"), 1, a2));
}

TEST_F(SoundStageTest, ASharedArrangementIsRecordedOnceInEachKey) {
    // "mine" and "yours" agree in tune and key and so have one recording, while "higher" needs a
    // second.
    kitchen.files["bell.tune"] = "score; voice bells; C5/4";
    kitchen.files["test.sounds.jsonc"] = R"({ "mine": { "tune": "bell", "semitones": -2, "isShared": true },
                                              "yours": { "tune": "bell", "semitones": -2, "isShared": true },
                                              "higher": { "tune": "bell", "semitones": 3, "isShared": true } })";
    kitchen.Run(".tune");
    EXPECT_EQ(kitchen.faults, "");
    EXPECT_EQ(kitchen.entries.size(), 2u) << "the two keys, and no score";
    EXPECT_EQ(kitchen.rows["mine"]["Path"], kitchen.rows["yours"]["Path"]);
    EXPECT_NE(kitchen.rows["mine"]["Path"], kitchen.rows["higher"]["Path"]);
}

TEST_F(SoundStageTest, ALoudnessIsReachedWhateverTheShapeOfTheSound) {
    // "hum" names no loudness and is expected at -20. "knock" sounds for an eighth of its length,
    // so its tone must be about 9 dB stronger than the average of -26, at about -17.
    kitchen.files["test.sounds.jsonc"] = R"({ "hum": { "synth": ["synth 0.4 sine 440"] },
                                              "knock": { "synth": ["synth 0.05 sine 440"], "length": 0.4, "loudness": -26 },
                                              "bell": { "notes": "voice glockenspiel; A5/4", "length": 0.4, "loudness": -13 } })";
    kitchen.Run(".tune");
    for (const auto& [id, loudness] : {std::pair("hum", -20), {"knock", -26}, {"bell", -13}}) {
        double sum = 0;
        for (const float sample : Samples(id)) sum += sample * sample;
        // The mean power over the whole 0.4 seconds, silence included, in decibels: -20 is a mean
        // square of 0.01.
        EXPECT_NEAR(10 * std::log10(sum / (0.4 * Rate)), loudness, 0.5) << id;
    }
}

TEST_F(SoundStageTest, TheEndsOfALoopMeet) {
    // After one second this tone is a quarter of the way through a cycle, so without further work
    // it would end at its peak and start again at zero.
    kitchen.files["test.sounds.jsonc"] = R"({ "hum": { "loop": true, "synth": ["synth 1 sine 440.25"] } })";
    kitchen.files["song.tune"] = "tempo 120; loop; channel Music\nvoice organ\nA4/1 C#5 |";
    kitchen.Run(".tune");
    for (const char* id : {"hum", "song"}) {
        const std::vector<float> loop = Samples(id);
        float steepest = 0;
        for (std::size_t i = 1; i < loop.size(); ++i) steepest = std::max(steepest, std::abs(loop[i] - loop[i - 1]));
        // The step from the last sample back to the first may hardly be larger than the steepest
        // one inside the loop. That makes the limit independent of the volume.
        EXPECT_LT(std::abs(loop.front() - loop.back()), 1.5 * steepest) << id;
    }
}

TEST_F(SoundStageTest, ADrumPatternOfOneBarEndsTheSectionWithARoll) {
    // The harp makes the section four bars, or eight seconds, long, while the drums have a pattern
    // of one bar with nothing after its first beat. The last beats of bars three and four begin at
    // 5.5 and 7.5.
    kitchen.files["beat.tune"] = "tempo 120; loop\nvoice harp 1\nC4/1 - - - |\nvoice drums\nkick/4 - - - |";
    kitchen.Run(".tune");
    const std::vector<float> beat = Samples("beat");
    const auto power = [&](double second) {
        double sum = 0;
        for (int i = int(second * Rate); i < (second + 0.3) * Rate; ++i) sum += beat.at(i) * beat.at(i);
        return sum;
    };
    EXPECT_GT(power(7.5), 20 * power(5.5)) << "on the last beat of the last bar, and of the one before";
}

TEST(TuneTest, ASoundClashesWithALoopThatPlaysItsNeighbours) {
    const Harmony chord = HarmonyOf("voice harp; C4+E4+G4/1"), halfTheTime = HarmonyOf("voice harp; C4/2 -");
    EXPECT_DOUBLE_EQ(ClashOf(chord, chord), 0);
    EXPECT_DOUBLE_EQ(ClashOf(chord, chord, -1), 1);
    // The B is half of the sound, and the C, its neighbour in whatever octave, sounds for half of
    // the time: 0.5 * 0.5 = 0.25. The D is two semitones away and doesn't clash.
    EXPECT_NEAR(ClashOf(HarmonyOf("voice flute; B5/4 D6/4"), halfTheTime), 0.25, 1e-9) << "the B, and only while the C sounds";
}

TEST(TuneTest, ItsKeyIsThatOfItsScale) {
    // A key is given as the semitones from C up to its major tonic: D is 2, F is 5, B flat is 10.
    const std::pair<const char*, int> cases[] = {
        {"voice harp; D4 E4 F#4 G4 A4 B4 C#5 D5", 2},
        {"voice harp; G3 A3 Bb3 C4 D4 Eb4 F4 G4", 10},                 // G minor, which has the notes of B flat major
        {"voice harp; F4 G4 A4 C5 D5; voice drums; hat/1 hat hat", 5}, // these notes fit three keys, but F major best
    };
    for (const auto& [tune, key] : cases) EXPECT_EQ(KeyOfTune(tune), key) << tune;
}

TEST_F(SoundStageTest, AMistakeIsNamedWithItsLine) {
    // Each text has its mistake on the second line, as the check below expects the prefix ":2:".
    const std::array<std::string, 3> cases[] = {
        {"a.tune", "voice harp\nC4 H4", R"("H4" is not a note)"},
        {"a.tune", "voice harp\nC4/4 D4 E4 |", "bar 1 does not hold four beats"},
        {"a.tune", "voice harp\nC4/0", "is not a number"},
        {"a.tune", "tempo 90\nvoice kazoo", R"(unknown instrument "kazoo")"},
        {"a.sounds.jsonc", "{\n\"a\": \"b\" }", R"(unknown sound "b")"},
        {"a.sounds.jsonc", "{\n\"a\": { \"tune\": \"b\" } }", R"(unknown tune "b")"},
        {"a.sounds.jsonc", "{\n\"a\": \"a\" }", "alias of itself"},
        {"a.sounds.jsonc", "{\n\"a\": { \"synt\": [] } }", "synt"},
        {"a.sounds.jsonc", "{\n\"a\": { \"synth\": [\"synth 0.1 wobble\"] } }", "sox FAIL"},
        {"a.sounds.jsonc", "{\n\"a\": { \"synth\": [\"synth 0.1 sine 440\"], \"channel\": \"Sfx\" } }", R"(unknown channel "Sfx")"},
    };
    for (const auto& [name, text, fault] : cases) {
        // Replaces all files, so that the faulty one of the previous case isn't cooked again.
        kitchen.files = {{name, text}};
        kitchen.Run(".tune");
        EXPECT_THAT(kitchen.faults, testing::AllOf(testing::StartsWith(name + ":2:"), testing::HasSubstr(fault)));
        EXPECT_TRUE(kitchen.rows.empty());
    }
}

}
}
