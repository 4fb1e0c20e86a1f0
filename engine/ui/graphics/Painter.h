#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/List.h"

namespace Com::Velquor {

class DrawList;
class Graphic;
class SceneObject;
class Texture;
struct Picture;

// Turns the scene into the frame's picture, and knows what lies under a point.
class Painter {
public:
    // The graphics that a press at this point can hit, topmost first. Leaves out what masks hide and what canvas groups protect from
    // presses, and `skipped` with all its descendants. None if the point is outside the game's picture.
    static List<Ref<Graphic>> GraphicsAt(Vec2 screenPoint, const SceneObject* skipped = nullptr);
    static Ref<Graphic> TopGraphicAt(Vec2 screenPoint, const SceneObject* skipped = nullptr);

    // Draws the scene as it is now. The picture is empty without a window.
    static Picture TakePicture();
    // Writes a picture of the screen to a PNG file. If there is no window, or the file can't be written, logs that and returns false.
    static bool SavePicture(const std::string& pngPath);

    // Returns a picture of the scene as it is now, to be shown after the scene has changed. Null if there is no window. If pictures are
    // drawn only on demand (`SetOnDemand`), also null if none was drawn in the last second.
    static Ptr<Texture> TakeStill();

    // Draws the picture. Only the frame loop calls it, when something has changed.
    static void Paint();
    // True if this frame isn't drawn because it has created many components, such as those of a window. The next frame is drawn.
    static bool SkipsPicture();
    // Keeps the game at its full frame rate. Five minutes after the last call, touch or new window, only every third picture is drawn, to
    // spare the battery of a phone that nobody uses. Call it for all that moves without a touch, such as reels.
    static void StayAwake();
    // If set, pictures are drawn only when one is saved or read, and not for each frame: for runs off screen.
    static void SetOnDemand(bool isOnDemand);
    static const DrawList& LastDrawList();

private:
    static void FilmTargetsOf(const DrawList& shown, int depth);
};

}
