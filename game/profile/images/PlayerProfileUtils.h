#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Image;
class Sprite;
}

// Loads a player's picture and shows it on an Image, in place of the Image's own sprite. `picture` is an avatar's asset id or a web
// address.
namespace Com::Velquor::Corvane::PlayerProfileUtils {

// How many downloaded pictures are kept. When there are more, the oldest is removed.
inline constexpr int CACHE_SIZE = 16;

// Loads a player's picture and shows it on `image`. As players can store any text as their picture, only avatars of the game, the social
// network and the game's own CDN are loaded. If that fails, logs an error and leaves the image as it is.
void LoadProfileImage(const std::string& picture, const Ref<Image>& image);
// Makes sure that a picture that is still loading won't be shown on this image.
void CancelLoad(const Ref<Image>& image);

bool IsCurrentPlayerFacebookProfileImage(const std::string& address);
void CacheSprite(const std::string& address, Ptr<Sprite> sprite);

}
