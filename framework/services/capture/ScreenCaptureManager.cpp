/*
 * Saves the screen as a PNG file and hands its path, or a sprite made from it, to a callback. The
 * sprite version runs the PNG version and reads the file back, so both share the busy flag.
 */
#include "framework/services/capture/ScreenCaptureManager.h"

#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/ui/graphics/Painter.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

bool ScreenCaptureManager::TakeScreenShotToPng(Delegate<void(const std::string&)> onReady) {
    // Tests and sets the flag in one step. A refused call leaves it set for the picture that is
    // still being taken.
    if (std::exchange(isBusy, true)) return false;
    Start(Capture(std::move(onReady)));
    return true;
}

bool ScreenCaptureManager::TakeScreenshotToSprite(Delegate<void(Ptr<Sprite>)> onReady) {
    return TakeScreenShotToPng({this, [onReady](const std::string& path) {
                                    // An empty path or an unreadable file both end as a null
                                    // sprite.
                                    const std::optional<std::string> png = path.empty() ? std::nullopt : Files::Read(path);
                                    onReady(png ? Sprite::FromTexture(Texture::FromPicture(*png, "ScreenShot")) : nullptr);
                                }});
}

Routine ScreenCaptureManager::Capture(Delegate<void(const std::string&)> onReady) {
    co_await EndOfFrame{};
    std::string path = Device::DataFolder() + "/ScreenShot.png";
    if (Painter::SavePicture(path)) GameEngine::DebugMsg("Took screenshot to: {0}", path);
    else path.clear();
    // Cleared before the callback, so that `onReady` can ask for the next picture. That one
    // overwrites the same file.
    isBusy = false;
    onReady(path);
}

}
