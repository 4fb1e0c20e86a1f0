#include "engine/core/files/LaterWrites.h"

#include "engine/core/files/Files.h"

#include <chrono>

namespace Com::Velquor {

void LaterWrites::Begin(std::function<void()> write, Delegate<void(const std::string& error)> whenFailed) {
    Finish();
    failed = std::move(whenFailed);
    written = std::async(haveThread ? std::launch::async : std::launch::deferred, std::move(write));
}

void LaterWrites::Finish() {
    if (!written.valid()) return;
    const auto whenFailed = std::exchange(failed, {});
    try {
        std::exchange(written, {}).get();
    } catch (const FileError& error) {
        whenFailed(error.what());
    }
}

void LaterWrites::Step() {
    if (written.valid() && written.wait_for(std::chrono::seconds(0)) != std::future_status::timeout) Finish();
}

void LaterWrites::Reset() {
    failed = {};
    Finish();
}

}
