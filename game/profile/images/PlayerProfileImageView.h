#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor {
class Button;
class Image;
class Sprite;
}

namespace Com::Velquor::Corvane {

// A player's picture, with a spinner while it loads. For a player without one, the template's picture is shown.
class PlayerProfileImageView : public BaseViewComponent {
public:
    void Populate(Ptr<Sprite> sprite);
    // Shows a picture, given as an avatar's asset id or a web address; an empty text means that the player has none. Without a value, shows
    // the spinner, as the picture isn't known yet.
    void Populate(const std::optional<std::string>& picture);
    void LoadProfileImage(const std::string& picture);

private:
    void HideLoaderOnArrival();
    void StopWaiting();

    std::string avatarSuffix; // added to an avatar's id if there is a version of the picture for this view's size
    Ref<Image> playerImage;
    Ref<SceneObject> loaderContainer;

    FIELDS(PlayerProfileImageView, BaseViewComponent, avatarSuffix, playerImage, loaderContainer)
};

// The local player's picture in the lobby's top bar. It opens his profile.
class AvatarButtonView : public BaseViewComponent {
public:
    // Shows the button if the top bar has space for it (`hasRoom`). Outside the lobby, it is always hidden.
    void Populate(bool hasRoom);

private:
    void Refresh();
    void OnClick();

    Ref<Button> button;
    Ref<PlayerProfileImageView> picture;

    FIELDS(AvatarButtonView, BaseViewComponent, button, picture)
};

}
