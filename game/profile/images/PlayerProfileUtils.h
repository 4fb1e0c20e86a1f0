#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Image;
class Sprite;
}

// Loads a player's picture into the override sprite of an Image. `picture` is an avatar's asset id or a web address.
namespace Com::Velquor::Corvane::PlayerProfileUtils {

// How many downloaded pictures are kept. When there are more, the oldest is removed.
inline constexpr int CACHE_SIZE = 16;

// If several pictures are requested for one image, only the last is shown. If a picture can't be loaded, an error is logged, and the image
// stays as it is. Players can set any text as their picture, so only avatars of the game, the social network and the game's own CDN are
// used.
void LoadProfileImage(const std::string& picture, const Ref<Image>& image);
// Makes sure that a picture that is still loading won't be shown on this image.
void CancelLoad(const Ref<Image>& image);

bool IsCurrentPlayerFacebookProfileImage(const std::string& address);
void CacheSprite(const std::string& address, Ptr<Sprite> sprite);

}
