#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class DragRelay;
class Label;
struct PointerEvent;
}

namespace Com::Velquor::Corvane {

class PlayerProfileImageView;

// A player who has no profile yet leafs through the avatars and saves one. They begin with his own picture, so that he keeps it if he just
// saves.
class CreateNewProfileView : public BaseWindowView {
public:
    // A saved profile calls `onClose`, then `onCreate` with true. Empty when the asset is missing.
    static Ref<CreateNewProfileView> CreateView(Delegate<void(bool)> onCreate, Delegate<void()> onClose = {});
    void Populate(Delegate<void(bool)> onCreate, Delegate<void()> onClose);

private:
    // Among the avatars, his picture in the social network.
    static constexpr const char* SocialPictureId = "null";
    // What everybody sees of a player without a picture.
    static constexpr const char* GuestPicture = "";

    void Leaf(int step);
    void OnSwipe(const PointerEvent& event);
    void ShowCurrentAvatar();
    std::string AvatarAt(int offset) const;
    void OnCreateClicked();
    Routine Save();
    void ToggleButtons(bool isOn);

    List<std::string> avatarsAssetsIds;
    int currentAvatarIndex = 0;
    bool usingFacebook = false;
    Delegate<void(bool)> onCreate;

    Ref<PlayerProfileImageView> profileImage, previousImage, nextImage;
    Ref<Button> previousImageButton, nextImageButton, createButton;
    Ref<Label> callsignText;
    Ref<Animator> animator;
    Ref<DragRelay> swipeArea;

    FIELDS(CreateNewProfileView, BaseWindowView, profileImage, previousImage, nextImage, previousImageButton, nextImageButton, createButton,
           callsignText, animator, swipeArea)
};

}
