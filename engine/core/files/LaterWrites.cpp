/*
 * Keeps at most one write running and stores its FileError until Step hands it to the hearer, so
 * that hearers are called from a frame and not from inside Finish.
 */
#include "engine/core/files/LaterWrites.h"

#include "engine/core/files/Files.h"

namespace Com::Velquor {

void LaterWrites::Begin(std::function<void()> write, Delegate<void(const std::string& error)> whenFailed) {
    Finish();
    failed = std::move(whenFailed);
    written = std::make_unique<Aside<void>>(std::move(write));
}

void LaterWrites::Finish() {
    if (!written) return;
    const auto whenFailed = std::exchange(failed, {});
    try {
        std::exchange(written, {})->Take();
    } catch (const FileError& error) {
        failures.Add({whenFailed, error.what()});
    }
}

void LaterWrites::Step() {
    if (written && written->IsDone()) Finish();
    // The list is taken out first, as a hearer may call Begin, which can add to failures during
    // the loop.
    for (const Failure& failure : std::exchange(failures, {})) failure.hearer(failure.error);
}

void LaterWrites::Reset() {
    Finish();
    failures.Clear();
}

}
