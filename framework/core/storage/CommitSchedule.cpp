#include "framework/core/storage/CommitSchedule.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

void CommitSchedule::Commit(bool immediate) {
    if (areCommitsSuspended) return GameEngine::LogWarning("All state commits are suspended.  Aborting {0} command.", command);
    if (!immediate && !IsDue()) return GameEngine::AddOnUpdateListener({this, &CommitSchedule::UpdateCommitCooldown});
    nextCommitTimeStamp = DateTime::UtcNow().AddSeconds(commitIntervalSeconds);
    write(immediate);
}

void CommitSchedule::Suspend() {
    areCommitsSuspended = true;
    GameEngine::RemoveOnUpdateListener({this, &CommitSchedule::UpdateCommitCooldown});
}

void CommitSchedule::UpdateCommitCooldown(float) {
    if (!IsDue()) return;
    GameEngine::RemoveOnUpdateListener({this, &CommitSchedule::UpdateCommitCooldown});
    write(false);
}

}
