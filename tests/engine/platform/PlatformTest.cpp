/*
 * Exercises what the engine keeps on the device and what it hears from it: preferences, keys, life
 * cycle, orientation and pointer input. Much of it is static state that a test changes through
 * setters and then observes after one or more steps, since changes are saved or announced with a
 * frame and not within the call. Storage tests work on real files in the data folder, damage them
 * or simulate a full disk, and read them back. Tests that set global switches put them back at
 * their end.
 */
#include "engine/core/files/Aside.h"
#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/KeyStore.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Screen.h"
#include "tests/support/EngineTest.h"

#include <filesystem>

namespace Com::Velquor {
namespace {

using PlatformTest = EngineTest;

TEST_F(PlatformTest, PreferencesKeepValueAndTypeOverARestart) {
    Preferences::SetString("name", "Zoë \"7\"");
    Preferences::SetInt("count", -7);
    Preferences::SetFloat("whole", 2);
    // The sum has no short decimal form, and the comparison below is exact, so the saved text must
    // carry enough digits to restore the same float.
    Preferences::SetFloat("volume", 0.1f + 0.2f);
    Preferences::SetBool("muted", true);
    Preferences::SetInt("gone", 1);
    Preferences::Remove("gone");
    Preferences::Reload();

    EXPECT_EQ(Preferences::GetString("name"), "Zoë \"7\"");
    EXPECT_EQ(Preferences::GetInt("count"), -7);
    EXPECT_EQ(Preferences::GetFloat("whole"), 2);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f + 0.2f);
    EXPECT_EQ(Preferences::GetInt("muted"), 1);
    // A value is not converted on reading: 2 was set as a float, so asking for an integer finds
    // nothing, although the number is whole. A bool, by contrast, reads as the integer 1.
    EXPECT_FALSE(Preferences::GetInt("whole"));
    EXPECT_FALSE(Preferences::GetString("count"));
    EXPECT_FALSE(Preferences::Has("gone"));
}

TEST_F(PlatformTest, PreferencesAreSavedWithTheirFrameWhileTheDiskWorksAside) {
    // The switch is static and would carry over into later tests, so it is turned off again at the
    // end.
    AsideThreads::areFree = true;
    const auto isSaved = [](std::string_view text) {
        return Files::Read(Device::DataFolder() + "/preferences.json").value_or("").find(text) != std::string::npos;
    };
    Preferences::SetInt("first", 1);
    Preferences::SetInt("second", 2);
    EXPECT_FALSE(isSaved("first"));
    EXPECT_TRUE(StepUntil([&] { return isSaved("first") && isSaved("second"); }, 36'000));
    Preferences::SetInt("third", 3);
    // No frame is stepped after the third change, so the reset itself has to bring what is still
    // unsaved to the disk before it returns.
    FrameLoop::Reset();
    EXPECT_TRUE(isSaved("third"));
    AsideThreads::areFree = false;
}

TEST_F(PlatformTest, PreferencesSurviveADamagedFileAndAFullDisk) {
    Files::Write(Device::DataFolder() + "/preferences.json", "{\"count\": 1");
    EXPECT_FALSE(Preferences::Has("count"));
    ExpectError("damaged", 1);
    {
        // The disk is full only within this block. The step belongs inside it, because the save
        // happens with the frame and not in SetInt.
        const Files::SimulatedFullDisk full;
        Preferences::SetInt("count", 2);
        Step();
    }
    ExpectError("could not be saved", 1);
    EXPECT_EQ(Preferences::GetInt("count"), 2);

    // The value is already 2 in memory, yet setting it again must write it, as the earlier save
    // failed. Reload drops the copy in memory and so proves that it reached the file.
    Preferences::SetInt("count", 2);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("count"), 2);
}

TEST_F(PlatformTest, AKeyOutlivesTheLossOfEitherFileAndADamagedOneIsNeverOverwritten) {
    const std::string key = KeyStore::Key("state"), folder = Device::DataFolder() + "/keys";
    const std::string files[] = {folder + "/state.key", folder + "/state.key.bak"};
    for (const std::string& file : files) {
        // Both files are whole again when a round ends, so the next round can read its good
        // content here.
        const std::string good = *Files::Read(file);
        // The damage is an empty file, one cut after 9 characters, and one with a single bit
        // flipped in its first character.
        for (const std::string& damage : {std::string(), good.substr(0, 9), char(good[0] ^ 1) + good.substr(1)}) {
            Files::Write(file, damage);
            EXPECT_EQ(KeyStore::Key("state"), key);
            // The damaged content must still exist under some name in the folder, so the repair
            // sets it aside and does not write over it.
            EXPECT_TRUE(Files::FilesIn(folder).Any([&](const std::string& name) { return Files::Read(folder + "/" + name) == damage; }));
        }
        Files::Delete(file);
        {
            // With the file gone and no room to restore it, the other copy alone must still give
            // the key.
            const Files::SimulatedFullDisk fullDisk;
            EXPECT_EQ(KeyStore::Key("state"), key);
        }
        KeyStore::Key("state");
        EXPECT_EQ(Files::Read(file), good);
    }

    // With both copies damaged there is nothing to restore from. The call throws and leaves the
    // files alone, as a newly made key would silently take the old one's place.
    for (const std::string& file : files) Files::Write(file, "worn");
    EXPECT_THROW(KeyStore::Key("state"), std::runtime_error);
    for (const std::string& file : files) EXPECT_EQ(Files::Read(file), "worn");
}

TEST_F(PlatformTest, KeysAndTheDeviceIdBelongToOneInstallation) {
    Device::Open(TemporaryFolder() + "/first");
    const std::string id = Device::Facts().id, key = KeyStore::Key("state");
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(Device::DataFolder() + "/keys/state.key").permissions(), perms::owner_read | perms::owner_write);
    EXPECT_THROW(KeyStore::Key("../state"), std::invalid_argument);

    Device::Open(TemporaryFolder() + "/second");
    EXPECT_NE(Device::Facts().id, id);
    EXPECT_NE(KeyStore::Key("state"), key);

    // Going back to the first folder brings back its id and key, so they are read from there and
    // not made anew at each opening.
    Device::Open(TemporaryFolder() + "/first");
    EXPECT_EQ(Device::Facts().id, id);
    EXPECT_EQ(KeyStore::Key("state"), key);
}

TEST_F(PlatformTest, OnlyWebAndMailAddressesAreOpened) {
    // The scheme counts in any case, but it must stand at the very start, so the address with a
    // leading space is refused.
    for (const char* address : {"HTTPS://a.test", "file:///etc/passwd", "--help", "mailto:a@b.test", " http://a.test", ""})
        Device::OpenAddress(address);
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre("HTTPS://a.test", "mailto:a@b.test"));
}

TEST_F(PlatformTest, EachChangeOfLifeIsHeardOnceInTheNextFrame) {
    std::string heard;
    Device::PauseChanged().Add({this, [&](bool isPaused) { heard += isPaused ? "pause " : "resume "; }});
    Device::Quitting().Add({this, [&] { heard += "quit"; }});
    // The game starts unpaused, so the first false and the second true change nothing. Two steps
    // show that the remaining events are not repeated in the frame after.
    for (const bool isPaused : {false, true, true, false}) Device::SetPaused(isPaused);
    Device::Quit();
    EXPECT_EQ(heard, "");
    Step(2);
    EXPECT_EQ(heard, "pause resume quit");
}

TEST_F(PlatformTest, AGameInTheBackgroundLetsTheScreenSleep) {
    // The lambda captures nothing, so what it writes must be static. A static keeps its value when
    // the test is repeated, hence the separate reset.
    static bool isAwake;
    isAwake = false;
    Device::Outlets().setNeverSleep = [](bool neverSleep) { isAwake = neverSleep; };
    Device::SetNeverSleep(true);
    EXPECT_TRUE(isAwake);
    // The wish to stay awake is set once and outlasts the pause: pausing lets the screen sleep,
    // and resuming wakes it without another call.
    for (const bool isPaused : {true, false}) {
        Device::SetPaused(isPaused);
        Step();
        EXPECT_EQ(isAwake, !isPaused);
    }
    Device::Outlets() = {};
}

TEST_F(PlatformTest, OnlyAnotherOrientationTurnsThePicture) {
    int turns = 0;
    Screen::OrientationChanged().Add({this, [&] { ++turns; }});
    Screen::SetSize({960, 540});
    Screen::SetOrientation(Orientation::Landscape);
    EXPECT_EQ(turns, 0);

    Screen::SetOrientation(Orientation::Portrait);
    EXPECT_EQ(turns, 1);
    EXPECT_EQ(Scene::Root().Size(), (Vec2{1080, 1920}));
    // The point is the far corner of the upright picture. Half of 1080 by 1920 is 540 by 960, and
    // at 100 units to one in the world that gives 5.4 and 9.6.
    EXPECT_EQ(Screen::ToWorld({540, 960}), (Vec2{5.4f, 9.6f}));
}

TEST_F(PlatformTest, ATapQuickerThanAFrameIsSeenAsPressThenRelease) {
    Input::PressPointer({10, 10}, true);
    Input::MovePointer({15, 10});
    Input::ReleasePointer({20, 10});
    Step();
    EXPECT_TRUE(Input::WasPointerPressed() && !Input::WasPointerReleased());
    // The move and the release were already reported, but the first frame shows the position of
    // the press alone. The touch still counts in the frame of its release and is gone in the next.
    EXPECT_EQ(Input::PointerPosition().x, 10);
    Step();
    EXPECT_TRUE(Input::WasPointerReleased() && !Input::IsPointerDown());
    EXPECT_EQ(Input::TouchCount(), 1);
    Step();
    EXPECT_FALSE(Input::WasPointerReleased());
    EXPECT_EQ(Input::TouchCount(), 0);
}

TEST_F(PlatformTest, TapsThatASlowDeviceCannotFollowAreNotAtWorkLongAfterwards) {
    Input::PressPointer({0, 10});
    Step();
    // Queues the release at 0 and nine whole taps, 19 events in all. At one event a frame, the 20
    // frames below would show each of them.
    for (float x = 1; x <= 9; ++x) Input::ReleasePointer({x - 1, 10}), Input::PressPointer({x, 10});
    Input::ReleasePointer({9, 10});
    List<float> heard;
    for (int frame = 0; frame < 20; ++frame) {
        Step();
        if (Input::WasPointerPressed() || Input::WasPointerReleased()) heard.Add(Input::PointerPosition().x);
    }
    // The release at 0 ends the press already seen. Taps 1 to 7 are dropped as whole pairs and the
    // last two remain, so no press is left without its release.
    EXPECT_EQ(heard, (List<float>{0, 8, 8, 9, 9}));
}

}
}
