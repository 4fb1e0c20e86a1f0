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
    // The raycast targets at a screen point, topmost first, as masks and canvas groups allow; none beside the picture, and none of
    // `skipped` or below it.
    static List<Ref<Graphic>> GraphicsAt(Vec2 screenPoint, const SceneObject* skipped = nullptr);
    static Ref<Graphic> TopGraphicAt(Vec2 screenPoint, const SceneObject* skipped = nullptr);

    // Draws the scene as it is now. The picture is empty without a window.
    static Picture TakePicture();
    // Logs and answers false without a window, or when the file can't be written.
    static bool SavePicture(const std::string& pngPath);

    // The scene as it is now, to be shown on when it has changed. Empty without a window, and where nobody has looked for a second.
    static Ptr<Texture> TakeStill();

    // The frame loop does this when something has changed.
    static void Paint();
    // Whether so much has come to life in this frame, such as a window, that it leaves its picture to the next, which has time for it.
    static bool LeavesPicture();
    // Five minutes after the last touch, new window or call of this, only every third picture is drawn, to spare the battery of a phone
    // that lies about. What turns without a touch, such as reels, calls it.
    static void StayAwake();
    // Where nobody watches, only the frames that are taken as pictures need painting.
    static void SetOnDemand(bool isOnDemand);
    static const DrawList& LastDrawList();

private:
    static void FilmTargetsOf(const DrawList& shown, int depth);
};

}
