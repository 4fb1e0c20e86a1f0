/*
 * Reports a missing main camera on waking, but goes on running without one.
 */
#include "framework/ui/rendering/BaseCameraManager.h"

#include "engine/ui/graphics/Camera.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseCameraManager)

void BaseCameraManager::OnWake() {
    if (!mainCamera) GameEngine::LogError("[BaseCameraManager] Fatal Error, MainCamera is missing.");
}

}
