#pragma once
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {
class Texture;
}

namespace Com::Velquor::Pelmont {

// Call it once a frame before a large view is instantiated, until it is false. It reads the view's template, has its pictures decoded and
// its letters drawn, and then puts the pictures on the graphics device: each of these takes as long as filling and drawing the view. False
// at once when that was done before, or when nobody sees the frames.
bool ReadAhead(const std::string& templateId);

// The pictures that the images and particles of an object, and of all below it, take their sprites from.
List<Texture*> PicturesOf(const SceneObject& top, Search search);

}
