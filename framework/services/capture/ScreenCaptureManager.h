#pragma once
#include "engine/core/Routine.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor {
class Sprite;
}

namespace Com::Velquor::Pelmont {

// Takes a picture of what the player sees, at the end of the frame, and keeps the last one in the data folder.
class ScreenCaptureManager : public Object, public virtual IGameService {
public:
    bool IsBusy() const { return isBusy; }

    // Both functions return false while another picture is being taken. If no picture can be made or written, `onReady` gets an empty one.
    bool TakeScreenShotToPng(Delegate<void(const std::string& path)> onReady);
    bool TakeScreenshotToSprite(Delegate<void(Ptr<Sprite>)> onReady);

    void Destroy() override {}

private:
    Routine Capture(Delegate<void(const std::string& path)> onReady);

    bool isBusy = false;
};

}
