#include "game/slots/machine/AutoSpins.h"

#include "framework/core/GameEngine.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

bool AutoSpins::CountSpin() {
    if (left != Endless) left = std::max(left, 1) - 1;
    return left > 0;
}

void AutoSpins::Schedule(bool isTurbo, const TimedTaskListener& onDue) {
    const auto& settings = GameSettings();
    const int divisor = isTurbo ? settings.GlobalTurboMultiplier() : 1;
    Unschedule();
    autoSpinTimedTask = GameEngine::TimeManager()->NewTask(divisor == 0 ? 0 : settings.AutoSpinDelayMS() / divisor, onDue);
}

void AutoSpins::Unschedule() {
    const Ptr<ITimedTask> task = std::exchange(autoSpinTimedTask, nullptr);
    if (ITimeManager* time = GameEngine::FindService<ITimeManager>()) time->RemoveTask(task);
    isOverdue = false;
}

}
