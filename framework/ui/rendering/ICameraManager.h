#pragma once
#include "engine/core/Object.h"

namespace Com::Velquor {
class Camera;
}

namespace Com::Velquor::Pelmont {

class ICameraManager {
public:
    virtual ~ICameraManager() = default;
    virtual Ref<Camera> MainCamera() const = 0;
};

}
