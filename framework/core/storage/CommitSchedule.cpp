#include "framework/core/storage/CommitSchedule.h"

#include "framework/core/GameEngine.h"
#include "framework/core/storage/BackedUpFile.h"

namespace Com::Velquor::Pelmont {

void CommitSchedule::Commit(bool immediate) {
    if (areCommitsSuspended) return GameEngine::LogWarning("All state commits are suspended.  Aborting {0} command.", command);
    if (!immediate && !CanWrite()) return GameEngine::AddOnUpdateListener({this, &CommitSchedule::UpdateCommitCooldown});
    nextCommitTimeStamp = DateTime::UtcNow().AddSeconds(commitIntervalSeconds);
    write(immediate);
}

// Whether it is time to write again: the latest write was long enough ago, or the clock has been set back since then.
bool CommitSchedule::IsDue() const {
    const DateTime now = DateTime::UtcNow();
    return now > nextCommitTimeStamp || now < nextCommitTimeStamp.AddSeconds(-commitIntervalSeconds);
}

// Whether a write is due, and can start without waiting for the previous one.
bool CommitSchedule::CanWrite() const { return IsDue() && storeWrites.IsIdle(); }

void CommitSchedule::Suspend() {
    areCommitsSuspended = true;
    GameEngine::RemoveOnUpdateListener({this, &CommitSchedule::UpdateCommitCooldown});
}

void CommitSchedule::UpdateCommitCooldown(float) {
    if (!CanWrite()) return;
    GameEngine::RemoveOnUpdateListener({this, &CommitSchedule::UpdateCommitCooldown});
    write(false);
}

}
