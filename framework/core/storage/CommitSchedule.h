#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Pelmont {

// Decides when a store writes its file: at once if the commit is `immediate` or the last write is long enough ago, otherwise when the
// interval is over.
class CommitSchedule : public Object {
public:
    // `command` is what the log calls a commit. If `immediate`, `write` must finish the file before it returns.
    CommitSchedule(const char* command, int intervalSeconds, Delegate<void(bool immediate)> write)
        : command(command), commitIntervalSeconds(intervalSeconds), write(std::move(write)) {}

    void Commit(bool immediate);
    // Lets no commit write until `Resume`, and cancels one that is waiting for the end of the interval.
    void Suspend();
    void Resume() { areCommitsSuspended = false; }

private:
    void UpdateCommitCooldown(float);
    bool CanWrite() const;

    const char* command;
    int commitIntervalSeconds;
    Delegate<void(bool)> write;
    DateTime nextCommitTimeStamp; // in UTC, which does not jump back in autumn
    bool areCommitsSuspended = false;
};

}
