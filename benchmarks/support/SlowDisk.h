#pragma once

namespace Com::Velquor {

// While one lives, the disk needs so long for each file or folder that somebody waits for.
struct SlowDisk {
    explicit SlowDisk(double secondsToSync);
    SlowDisk(const SlowDisk&) = delete;
    SlowDisk& operator=(const SlowDisk&) = delete;
    ~SlowDisk();
};

}
