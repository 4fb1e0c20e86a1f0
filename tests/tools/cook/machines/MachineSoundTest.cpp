/*
 * Checks how far the shared sounds are moved, in semitones, to fit the music of a machine.
 * Arranged cooks a machine with a few tunes and returns the sounds file that the cook adds for it;
 * the tests then compare the shifts there with the distance between the keys. A test that expects
 * a fault builds its kitchen itself, because Arranged demands a cook without faults.
 */
#include "tests/support/MachineKitchen.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Cook {
namespace {

// A loop in C. Sounds written in C need no shift to fit it, so the shift that a test finds is the
// music's distance from C.
constexpr const char* Triad = "loop\nvoice harp\nC4/4 E4 G4 C5 |";

// Cooks a small machine with these changes and tunes. Returns its own versions of the shared sounds, in the key of its music.
JsonValue Arranged(const std::string& changes, std::map<std::string, std::string> tunes) {
    // emplace keeps an entry that is already there, so a test could bring its own files under
    // these names.
    tunes.emplace("TripleIngot.machine.jsonc", SmallMachine(changes));
    tunes.emplace("TripleIngot.outcomes.jsonc", "{}");
    const MachineKitchen kitchen(std::move(tunes));
    // An ASSERT can't be used in a function that returns a value.
    EXPECT_EQ(kitchen.faults, "");
    return kitchen.Added("TripleIngotThemed.sounds.jsonc");
}

TEST(MachineSoundTest, CountingIsInTheKeyOfTheMusicBelowIt) {
    // The two parties are the same tune moved by 4 and by -3 semitones, so the sounds above them
    // must move as far.
    for (const auto& [music, key] : std::map<std::string, int>{{"TripleIngotMusic", 0}, {"HighParty", 4}, {"LowParty", -3}}) {
        const JsonValue sounds = Arranged(
            R"({ "theme": { "countsOver": "$modes.Free.audio.MusicLoopId" }, "symbols": { "Coin": { "sound": "countLoopSound" } },
                 "modes": { "Free": { "audio": { "MusicLoopId": ")" +
                music + R"(" } } } })",
            {{"TripleIngotMusic.tune", Triad},
             {"countLoopSound.tune", Triad},
             {"countedNote.tune", "voice harp\nC5/2"},
             {"TripleIngot.sounds.jsonc",
              R"({ "HighParty": { "tune": "TripleIngotMusic", "semitones": 4 }, "LowParty": { "tune": "TripleIngotMusic", "semitones": -3 } })"}});
        EXPECT_EQ(sounds["TripleIngot_countLoopSound"]["semitones"].AsInt(), key) << music;
        EXPECT_EQ(sounds["TripleIngot_countedNote"]["semitones"].AsInt(), key) << music;
    }
}

TEST(MachineSoundTest, AMachineThatDoesNotSayWhatItCountsOverDoesSoInTheKeyOfItsOwnMusic) {
    const JsonValue sounds = Arranged(R"({ "modes": { "Free": {} } })", {{"TripleIngotMusic.tune", "loop\nvoice harp\nE4/4 G#4 B4 E5 |"},
                                                                         {"countLoopSound.tune", Triad},
                                                                         {"countedNote.tune", "voice harp\nC5/2"}});
    // The loop is in E, four semitones above the C of the counted note.
    EXPECT_EQ(sounds["TripleIngot_countedNote"]["semitones"].AsInt(), 4);
}

TEST(MachineSoundTest, ALoopToCountOverMustBeATune) {
    const MachineKitchen kitchen(
        {{"TripleIngot.machine.jsonc", SmallMachine(R"({ "theme": { "countsOver": "Hum" }, "modes": { "Free": {} } })")},
         {"TripleIngot.outcomes.jsonc", "{}"},
         {"TripleIngotMusic.tune", Triad}});
    EXPECT_THAT(kitchen.faults, testing::HasSubstr("no tune \"Hum\""));
}

TEST(MachineSoundTest, AnEasternWinRestsOnTheNoteOfItsLoopEvenIfTheSignalsSoundAFifthAboveIt) {
    const JsonValue sounds =
        Arranged(R"({ "theme": { "winTunes": "eastern", "fifthAbove": ["music"] }, "symbols": { "Wild": { "sound": "wildSound" } } })",
                 {{"TripleIngotMusic.tune", "loop\nvoice sitar\nE4/4 F4 G#4 A4 | C5 B4 F4 D4 |"},
                  {"winTuneEast1.tune", "score\nvoice sitar\nF5/8 E5"},
                  {"wildSound.tune", "voice harp\nG4/4 C5"}});
    EXPECT_EQ(sounds["TripleIngot_winTune1"]["tune"], "winTuneEast1");
    EXPECT_EQ(sounds["TripleIngot_winTune1"]["semitones"].AsInt(), 0);
    // A fifth up is 7 semitones; 7 - 12 = -5 is the same note an octave lower.
    EXPECT_EQ(sounds["TripleIngot_wildSound"]["semitones"].AsInt(), -5);
}

}
}
