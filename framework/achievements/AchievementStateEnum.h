#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Pelmont {

// How far a task has come. `Completed` has reached its target, and its reward waits to be collected.
ENUM(AchievementStateEnum, None, NotStarted, InProgress, Completed, Collected, Expired)

}
