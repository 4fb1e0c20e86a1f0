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

// A player's picture, with a loader until it is there. A player without one gets the template's own.
class PlayerProfileImageView : public BaseViewComponent {
public:
    void Populate(Ptr<Sprite> sprite);
    // An avatar's asset id or a web address; empty for a player without one. None: not known yet, so the loader shows.
    void Populate(const std::optional<std::string>& picture);
    void LoadProfileImage(const std::string& picture);

protected:
    void OnComponentDestroyed() override { StopWaiting(); }

private:
    void HideLoaderOnArrival();
    void StopWaiting();

    std::string avatarSuffix; // of the drawing that suits this view's size, for the avatars that have one
    Ref<Image> playerImage;
    Ref<SceneObject> loaderContainer;

    FIELDS(PlayerProfileImageView, BaseViewComponent, avatarSuffix, playerImage, loaderContainer)
};

// The local player's picture in the lobby's top bar. It opens his profile.
class AvatarButtonView : public BaseViewComponent {
public:
    // Outside the lobby it stays hidden.
    void Populate(bool hasRoom);

private:
    void Refresh();
    void OnClick();

    Ref<Button> button;
    Ref<PlayerProfileImageView> picture;

    FIELDS(AvatarButtonView, BaseViewComponent, button, picture)
};

}
