/*
 * Puts the engine into a known state for each test and turns logged errors into failures. The
 * constructor fixes the clock, the zone and the random seed, so that runs repeat, and subscribes
 * `OnLog`, which collects the messages. `ExpectError` takes out the errors that a test provokes,
 * and `TearDown` reports those that are left.
 */
#include "tests/support/EngineTest.h"

#include "engine/core/values/DateTime.h"
#include "engine/core/values/Random.h"
#include "engine/scene/Template.h"

#include <cstdlib>
#include <filesystem>

namespace Com::Velquor {

EngineTest::EngineTest() {
    FrameLoop::Restore();
    FrameLoop::TrapArithmeticFaults();
    WallClock::Set(DateTime(2026, 1, 15, 12, 0, 0));
    WallClock::SetZone({});
    Random::SeedAll(1);
    if (std::getenv("CORVANE_LOG")) Log::SetConsoleLevel(LogKind::Plain);
    else Log::SilenceConsole();
    Log::Written().Add({this, &EngineTest::OnLog});
}

EngineTest::~EngineTest() {
    FrameLoop::Restore();
    std::error_code ignored;
    if (!temporaryFolder.empty()) std::filesystem::remove_all(temporaryFolder, ignored);
}

void EngineTest::TearDown() {
    // The reset comes first, so that errors logged while the scene is destroyed are still reported
    // below.
    FrameLoop::Reset();
    for (int i = 0; i < std::min(errors.Count(), 12); ++i) ADD_FAILURE() << "Unexpected error in the log: " << errors[i];
    errors.Clear();
}

void EngineTest::Step(int frames) {
    for (int i = 0; i < frames; ++i) FrameLoop::Step();
}

void EngineTest::StepSeconds(double seconds) { Step(int(std::lround(seconds * Clock::FramesPerSecond))); }

void EngineTest::ExpectError(std::string_view part, std::optional<int> times) {
    // Matches leave `errors` even if their number is wrong, but `WasLogged` still finds them in
    // `messages`. With `times` 0, the text must not occur at all.
    const int found = errors.RemoveAll([&](const std::string& error) { return error.find(part) != error.npos; });
    if (times ? found != *times : found == 0) ADD_FAILURE() << found << " errors were logged with: " << part;
}

bool EngineTest::WasLogged(std::string_view part) const {
    return messages.Any([&](const std::string& message) { return message.find(part) != message.npos; });
}

void EngineTest::AddTemplate(std::string_view id, std::string text) { Resources::Add(Template::ResourceKind, id, std::move(text)); }

Ref<SceneObject> EngineTest::Instantiate(std::string_view templateText, Ref<SceneObject> parent) {
    return Template::Parse("test", templateText)->Instantiate(parent);
}

std::string EngineTest::FolderOfTests() {
    const char* memory = "/dev/shm";
    std::error_code none;
    const auto space = std::filesystem::space(memory, none);
    // On failure `space` gives the largest possible number as available, so the error has to be
    // checked as well.
    return !none && space.available > 4'000'000'000 ? memory : std::filesystem::temp_directory_path().string();
}

const std::string& EngineTest::TemporaryFolder() {
    if (temporaryFolder.empty()) {
        temporaryFolder = FolderOfTests() + "/corvane-test-XXXXXX";
        // `mkdtemp` writes the unique name over the six X in place.
        if (!mkdtemp(temporaryFolder.data())) Throw("No temporary folder can be made");
    }
    return temporaryFolder;
}

void EngineTest::OnLog(const LogMessage& message) {
    messages.Add(message.text);
    if (message.IsError()) errors.Add(message.text);
}

}
