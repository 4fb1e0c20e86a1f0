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

// Whether the latest write has ended and was long enough ago. The interval also counts as over if the clock has been set back since then.
bool CommitSchedule::CanWrite() const {
    const DateTime now = DateTime::UtcNow();
    const bool isDue = now > nextCommitTimeStamp || now < nextCommitTimeStamp.AddSeconds(-commitIntervalSeconds);
    return isDue && storeWrites.IsIdle();
}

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
