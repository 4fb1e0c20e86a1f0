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
    // Steps the nearest whole number of frames.
    static void StepSeconds(double seconds);
    // Steps until the condition holds. Returns false if it still doesn't after `seconds` of stepped time.
    template <class Condition> [[nodiscard]] static bool StepUntil(Condition holds, double seconds = 60) {
        for (double left = seconds; left > 0 && !holds(); left -= Clock::FrameSeconds) Step();
        return bool(holds());
    }

    // Checks that errors with this text were logged: as often as `times` says, or at least once. They no longer fail the test.
    void ExpectError(std::string_view part, std::optional<int> times = {});
    // Forgets all errors so far, for tests that provoke errors at random.
    void ForgetErrors() { errors.Clear(); }
    const List<std::string>& Errors() const { return errors; }
    // Whether a message of any kind had this text in it.
    bool WasLogged(std::string_view part) const;

    // `AddTemplate` makes a template known by its id; `Instantiate` makes an object from a template's text.
    static void AddTemplate(std::string_view id, std::string text);
    static Ref<SceneObject> Instantiate(std::string_view templateText, Ref<SceneObject> parent = {});

    // An empty folder of this test's own, removed afterwards.
    const std::string& TemporaryFolder();

protected:
    // The folder for the files of tests: in memory if there is room, since the game syncs every file that it writes.
    static std::string FolderOfTests();

    // Destroys the scene here and not in the destructor, as its objects may use members of derived fixtures. Each override must call this
    // one.
    void TearDown() override;

private:
    void OnLog(const LogMessage& message);

    List<std::string> errors, messages;
    std::string temporaryFolder;
};

}
