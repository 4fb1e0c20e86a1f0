#pragma once
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {
class Texture;
}

namespace Com::Velquor::Pelmont {

// Prepares a view that is too large for one frame. Call it once a frame until it returns false, and only then instantiate the view. It
// reads the view's template, has its pictures decoded and its letters drawn by other threads, and then puts the pictures on the graphics
// device. It returns false at once if all this is done already, or if there is no window.
bool ReadAhead(const std::string& templateId);

// The textures of all sprites that the object and its descendants show, in images and particles.
List<Texture*> PicturesOf(const SceneObject& top, Search search);

}
