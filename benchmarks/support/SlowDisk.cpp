#include "benchmarks/support/SlowDisk.h"

#include <atomic>
#include <sys/syscall.h>
#include <unistd.h>

namespace {
std::atomic<int> microsecondsToSync = 0;
}

// Takes the place of the system's `fsync` in this program, so that a `SlowDisk` can make it slower.
extern "C" int fsync(int file) {
    usleep(microsecondsToSync);
    return int(syscall(SYS_fsync, file));
}

namespace Com::Velquor {

SlowDisk::SlowDisk(double secondsToSync) { microsecondsToSync = int(secondsToSync * 1e6); }
SlowDisk::~SlowDisk() { microsecondsToSync = 0; }

}
