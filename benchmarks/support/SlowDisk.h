#pragma once

namespace Com::Velquor {

// While this object exists, each `fsync` of a file or folder takes `secondsToSync` longer.
struct SlowDisk {
    explicit SlowDisk(double secondsToSync);
    SlowDisk(const SlowDisk&) = delete;
    SlowDisk& operator=(const SlowDisk&) = delete;
    ~SlowDisk();
};

}
