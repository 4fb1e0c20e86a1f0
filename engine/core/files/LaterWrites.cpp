#include "engine/core/files/LaterWrites.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/files/Files.h"

namespace Com::Velquor {
namespace {

std::string ErrorOf(const std::vector<LaterWrites::File>& files) {
    try {
        for (const auto& [path, bytes] : files) Files::Write(path, bytes, Files::Access::OwnerOnly);
        return {};
    } catch (const FileError& error) {
        return error.what();
    }
}

struct Writer final : FrameSystem {
    Writer() : FrameSystem(FramePhase::Arrivals) {}

    // Without a thread it writes here, so that everything comes in the same frame in every run of a test.
    void Step() override {
        if (Clock::Frame() > begun + 1 && written.valid() && written.wait_for(std::chrono::seconds(0)) != std::future_status::timeout)
            Finish();
    }
    void Reset() override {
        failed = {};
        Finish();
    }

    void Finish() {
        if (!written.valid()) return;
        const std::string error = std::exchange(written, {}).get();
        if (!error.empty()) std::exchange(failed, {})(error);
    }

    std::future<std::string> written;
    Delegate<void(const std::string&)> failed;
    std::int64_t begun = 0;
} writer;

}

void LaterWrites::Begin(std::vector<File> files, Delegate<void(const std::string& error)> failed) {
    writer.Finish();
    writer.failed = std::move(failed);
    writer.begun = Clock::Frame();
    writer.written = std::async(LaterWrites::Way(), [files = std::move(files)] { return ErrorOf(files); });
}

void LaterWrites::Finish() { writer.Finish(); }

}
