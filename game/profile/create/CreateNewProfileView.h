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

// Lets a player without a profile choose an avatar and save it. The first one is his present picture, so that he keeps it if he only taps
// SAVE.
class CreateNewProfileView : public BaseWindowView {
public:
    // When the profile is saved, calls `onClose`, then `onCreate` with true. Null if the asset is missing.
    static Ref<CreateNewProfileView> CreateView(Delegate<void(bool)> onCreate, Delegate<void()> onClose = {});
    void Populate(Delegate<void(bool)> onCreate, Delegate<void()> onClose);

private:
    // Stands for the player's picture in the social network, in the list of avatars. To the backend, "null" means that he has no avatar.
    static constexpr const char* SocialPictureId = "null";
    // Stands for the picture of a player who has not chosen any, in the list of avatars.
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
