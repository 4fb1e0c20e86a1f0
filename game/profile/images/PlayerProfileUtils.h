#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Image;
class Sprite;
}

// Puts a player's picture into an image's override sprite. A picture is an avatar's asset id or a web address.
namespace Com::Velquor::Corvane::PlayerProfileUtils {

// So many downloaded pictures are kept; the one that came first goes first.
inline constexpr int CACHE_SIZE = 16;

// Of overlapping requests for one image only the last is shown. A failure is logged and changes nothing. As any player may have set any
// text as his picture, only the game's own avatars, the social network and our CDN are asked.
void LoadProfileImage(const std::string& picture, const Ref<Image>& image);
// A picture that is still on its way will not be shown.
void CancelLoad(const Ref<Image>& image);

bool IsCurrentPlayerFacebookProfileImage(const std::string& address);
void CacheSprite(const std::string& address, Ptr<Sprite> sprite);

}
