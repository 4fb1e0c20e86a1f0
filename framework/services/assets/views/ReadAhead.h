#pragma once
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {
class Texture;
}

namespace Com::Velquor::Pelmont {

// To be called before a large view is instantiated, once a frame until it is false: reads its template and has its pictures decoded and its
// letters drawn, then puts the pictures on the graphics device, which each takes as long as filling and drawing the view. False at once
// when that was done before, or when nobody sees the frames.
bool ReadAhead(const std::string& templateId);

// The pictures that the images and particles of an object, and of all below it, take their sprites from.
List<Texture*> PicturesOf(const SceneObject& top, Search search);

}
