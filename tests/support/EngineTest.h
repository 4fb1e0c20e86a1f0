#pragma once
#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Com::Velquor {

// A fresh engine with a stepped clock and no window. The test fails on any logged error that it did not expect.
// The fixture is an Object, so it can own delegates and routines.
class EngineTest : public testing::Test, public Object {
public:
    EngineTest();
    ~EngineTest() override;

    static void Step(int frames = 1);
    // The nearest whole number of frames.
    static void StepSeconds(double seconds);
    // Steps until the condition holds; false when it still doesn't after so many seconds of frame time.
    template <class Condition> [[nodiscard]] static bool StepUntil(Condition holds, double seconds = 60) {
        for (double left = seconds; left > 0 && !holds(); left -= Clock::FrameSeconds) Step();
        return bool(holds());
    }

    // Errors with this text in them have been logged, exactly so many or at least one; they no longer fail the test.
    void ExpectError(std::string_view part, std::optional<int> times = {});
    // For tests that provoke errors at random.
    void ForgetErrors() { errors.Clear(); }
    const List<std::string>& Errors() const { return errors; }
    // Whether a message of any kind had this text in it.
    bool WasLogged(std::string_view part) const;

    // Makes a template known by id, or instantiates one on the spot.
    static void AddTemplate(std::string_view id, std::string text);
    static Ref<SceneObject> Instantiate(std::string_view templateText, Ref<SceneObject> parent = {});

    // An empty folder of this test's own, removed afterwards.
    const std::string& TemporaryFolder();

protected:
    // A folder in memory where there is room, since the game syncs every file that it writes.
    static std::string FolderOfTests();

    // Destroys the scene while the members of derived fixtures still live. An override calls it.
    void TearDown() override;

private:
    void OnLog(const LogMessage& message);

    List<std::string> errors, messages;
    std::string temporaryFolder;
};

}
