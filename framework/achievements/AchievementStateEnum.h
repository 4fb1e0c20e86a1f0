#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Pelmont {

// How far an achievement has come. `Completed` means that its target is reached and its reward can be collected.
ENUM(AchievementStateEnum, None, NotStarted, InProgress, Completed, Collected, Expired)

}
