#include "game/profile/create/CreateNewProfileView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/ListExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/localization/LocalizationManager.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialContract.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(CreateNewProfileView)

Ref<CreateNewProfileView> CreateNewProfileView::CreateView(Delegate<void(bool)> created, Delegate<void()> closed) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<CreateNewProfileView>("NewProfile");
    if (view) view->Populate(std::move(created), std::move(closed));
    return view;
}

void CreateNewProfileView::Populate(Delegate<void(bool)> created, Delegate<void()> closed) {
    onCreate = std::move(created);
    SetOnClose(std::move(closed));
    previousImageButton->SetOnClick({this, [this] { Leaf(-1); }});
    nextImageButton->SetOnClick({this, [this] { Leaf(1); }});
    createButton->SetOnClick({this, &CreateNewProfileView::OnCreateClicked});
    swipeArea->Began.Add({this, &CreateNewProfileView::OnSwipe});

    avatarsAssetsIds = GameSettings().CompetitiveProfileAvatarsArr();
    ListExtensions::Shuffle(avatarsAssetsIds);
    // Checks IsLoggedIn, as ISocialLogin still has the picture after a logout.
    const auto* login = GameEngine::FindService<ISocialLogin>();
    const auto* social = login && login->IsLoggedIn() ? login : nullptr;
    const std::string own = CorvaneEngine::PlayerStats()->PlayerStatsTO()->ProfileImage;
    const bool hasOwn = avatarsAssetsIds.Remove(own), hasSocial = social && social->ProfileSprite();
    if (hasSocial) avatarsAssetsIds.Insert(0, SocialPictureId);
    if (hasOwn || !hasSocial) avatarsAssetsIds.Insert(0, hasOwn ? own : GuestPicture);
    currentAvatarIndex = 0;
    ShowCurrentAvatar();

    usingFacebook = social && !social->FirstName().empty();
    const std::string callSign = CorvaneEngine::Callsign();
    if (usingFacebook) callsignText->SetText(social->FirstName());
    else callsignText->SetText(GameEngine::GetService<LocalizationManager>()->IsRandomCallSign(callSign) ? "Guest" : callSign);
}

std::string CreateNewProfileView::AvatarAt(int offset) const {
    const int count = avatarsAssetsIds.Count();
    return count == 0 ? "" : avatarsAssetsIds[((currentAvatarIndex + offset) % count + count) % count];
}

void CreateNewProfileView::ShowCurrentAvatar() {
    int offset = -1;
    for (const Ref<PlayerProfileImageView>& image : {previousImage, profileImage, nextImage}) {
        const std::string id = AvatarAt(offset++);
        image->Populate(id == SocialPictureId ? GameEngine::GetService<ISocialLogin>()->ProfileImageUrl() : id);
    }
}

void CreateNewProfileView::Leaf(int step) {
    AudioUtils::PlaySwipeSound();
    currentAvatarIndex += step;
    ShowCurrentAvatar();
    animator->SetTrigger("Leaf");
}

void CreateNewProfileView::OnSwipe(const PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    if (nextImageButton->Interactable() && std::abs(way.x) > std::abs(way.y)) Leaf(way.x > 0 ? -1 : 1);
}

void CreateNewProfileView::OnCreateClicked() {
    AudioUtils::PlayHappyButtonSound();
    Velquor::Start(Save());
}

Routine CreateNewProfileView::Save() {
    ToggleButtons(false);
    const std::string facebookUserId = usingFacebook ? GameEngine::GetService<ISocialLogin>()->FacebookUserId() : "";
    auto saved = SavePlayerProfileService(facebookUserId, AvatarAt(0),
                                          {.caller = "LobbyNewProfileView.OnSaveProfileServiceFail", .failure = "Failed to save profile"});
    co_await saved;
    if (!saved) {
        ToggleButtons(true);
        co_return onCreate(false);
    }
    PlayerStatsTO& player = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    if (!saved->CallSign.empty()) player.CallSign = saved->CallSign;
    player.ProfileImage = saved->ProfileImage;
    player.IsProfileSet = 1;
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnRequestForcePlayerStatsRefresh);
    Close();
    std::exchange(onCreate, {})(true);
}

void CreateNewProfileView::ToggleButtons(bool isOn) {
    for (const Ref<Button>& button : {previousImageButton, nextImageButton, createButton, closeButton}) button->SetInteractable(isOn);
}

}
