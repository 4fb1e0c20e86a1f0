#include "game/profile/images/PlayerProfileImageView.h"

#include "engine/render/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialContract.h"
#include "game/profile/IProfileHost.h"
#include "game/profile/images/PlayerProfileUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerProfileImageView)
COMPONENT(AvatarButtonView)

void PlayerProfileImageView::Populate(Ptr<Sprite> sprite) {
    PlayerProfileUtils::CancelLoad(playerImage);
    playerImage->SetOverrideSprite(std::move(sprite));
}

void PlayerProfileImageView::Populate(const std::optional<std::string>& picture) {
    LoadProfileImage(picture.value_or(""));
    if (!picture) loaderContainer->SetActive(true);
}

void PlayerProfileImageView::LoadProfileImage(const std::string& picture) {
    StopWaiting();
    PlayerProfileUtils::CancelLoad(playerImage);
    playerImage->SetOverrideSprite(nullptr); // removes the last player's picture
    loaderContainer->SetActive(false);
    if (picture.empty()) return;
    PlayerProfileUtils::LoadProfileImage(Sprite::Exists(picture + avatarSuffix) ? picture + avatarSuffix : picture, playerImage);
    if (playerImage->OverrideSprite()) return;
    loaderContainer->SetActive(true);
    GameEngine::AddOnUpdateListener({this, &PlayerProfileImageView::HideLoaderOnArrival});
}

void PlayerProfileImageView::HideLoaderOnArrival() {
    if (!playerImage->OverrideSprite()) return;
    loaderContainer->SetActive(false);
    StopWaiting();
}

void PlayerProfileImageView::StopWaiting() { GameEngine::RemoveOnUpdateListener({this, &PlayerProfileImageView::HideLoaderOnArrival}); }

void AvatarButtonView::Populate(bool hasRoom) {
    const bool isShown = hasRoom && OwnerSceneObject().GetInParent<IProfileHost>();
    ToggleVisibility(isShown);
    if (!isShown) return;
    button->SetOnClick({this, &AvatarButtonView::OnClick});
    for (const char* event : {PlayerStatsEvent::OnRequestForcePlayerStatsRefresh, SocialEvents::OnWelcomeBackPopup})
        GameEngine::AddEventListener(event, {this, &AvatarButtonView::Refresh});
    Refresh();
}

void AvatarButtonView::Refresh() { picture->Populate(CorvaneEngine::PlayerStats()->ProfileImageUrl()); }

void AvatarButtonView::OnClick() {
    AudioUtils::PlayButtonSound();
    OwnerSceneObject().GetInParent<IProfileHost>()->OpenPlayerProfile();
}

}
