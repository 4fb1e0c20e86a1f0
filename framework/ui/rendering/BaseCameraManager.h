/*
 * Hands out the camera assigned in its fields. `MainCamera` may return null, as `OnWake` merely
 * logs that case.
 */
#pragma once
#include "engine/scene/Component.h"
#include "framework/ui/rendering/ICameraManager.h"

namespace Com::Velquor::Pelmont {

class BaseCameraManager : public Component, public ICameraManager {
public:
    Ref<Camera> MainCamera() const override { return mainCamera; }

protected:
    void OnWake() override;

private:
    Ref<Camera> mainCamera;

    FIELDS(BaseCameraManager, Component, mainCamera)
};

}
