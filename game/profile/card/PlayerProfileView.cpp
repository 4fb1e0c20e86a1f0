/*
 * Fills a player's card and puts it into a popup or the lobby. Both overloads of CreateView lead
 * to Populate, which writes the texts, builds the rows of statistics and decides whether to wait
 * for the social profile. If that loads later, the card changes its name and picture in place.
 * LobbyProfileView adds the sign-in button below its own card and passes closing on to its host.
 */
#include "game/profile/card/PlayerProfileView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialContract.h"
#include "game/profile/IProfileHost.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/profile/popup/BasePlayerProfileComponent.h"

namespace Com::Velquor::Corvane {

COMPONENT(ProfileStatsTextEntryView)
COMPONENT(PlayerProfileView)
COMPONENT(PlayerProfilePopupView)
COMPONENT(LobbyProfileView)

void ProfileStatsTextEntryView::Populate(const std::string& title, const std::string& content) {
    textfield->SetText(title + ": " + content);
}

// The template must be available, as the new view is used at once. It gets its parent before it is
// filled.
Ref<PlayerProfileView> PlayerProfileView::CreateView(Ref<SceneObject> parent, const PlayerProfile& profile, std::int64_t coins) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<PlayerProfileView>("PlayerProfile");
    view->OwnerSceneObject().SetParentAndResetTransform(std::move(parent));
    view->Populate(profile, coins);
    return view;
}

Ref<PlayerProfileView> PlayerProfileView::CreateView(Ref<SceneObject> parent, const PlayerStatsTO& stats) {
    PlayerProfile profile = PlayerProfile::Of(stats);
    // The card shows the level from the stats, whatever level Of has put into the profile.
    profile.PlayerLevel = stats.Level;
    return CreateView(std::move(parent), profile, stats.RegularCurrency);
}

void PlayerProfileView::Populate(const PlayerProfile& profile, std::int64_t coins) {
    profileImage->Populate(profile.ProfileImageUrl());
    callSignText->SetText(profile.Callsign);
    coinsText->SetText(FormatCount(coins));
    // The coins disappear when the amount is zero, so a caller can pass 0 to show a card without
    // them.
    coinsContainer->SetActive(coins > 0);
    levelText->SetText(FormatCount(profile.PlayerLevel));
    rankText->SetText(FormatCount(profile.Shields));

    // The columns are emptied first, so that filling the card again doesn't double its rows. The
    // row template must therefore stay outside these columns, or it would be removed with them.
    for (const Ref<SceneObject>& column : {statsTopColumn, statsLeftColumn, statsRightColumn}) column->RemoveAllChildren();
    CreateStatsEntry(statsTopColumn, "ProfileBiggestWin", FormatCount(profile.BiggestBattleWin));
    CreateStatsEntry(statsLeftColumn, "ProfileJackpotsWon", FormatCount(profile.TotalJackpotWon));
    CreateStatsEntry(statsLeftColumn, "ProfileTotalTournamentsWon", FormatCount(profile.TotalTournamentsWon));
    CreateStatsEntry(statsRightColumn, "ProfileTotalGames", FormatCount(profile.BattlesPlayed));
    CreateStatsEntry(statsRightColumn, "ProfileWinRate", FormatCount(profile.WinRatio) + "%");

    // Shows the name and picture of the social network's account only on the player's own card, as the account is his.
    const auto* social = GameEngine::FindService<ISocialLogin>();
    // Waits only while the social profile is still to come. In all other cases the call passes
    // false, which takes off listeners left from an earlier Populate, so a card filled again for
    // another player doesn't get the local player's name.
    ListenToSocialProfile(social && !social->IsProfileLoaded() && profile.PlayerId == CorvaneEngine::PlayerId());
}

void PlayerProfileView::CreateStatsEntry(const Ref<SceneObject>& column, const std::string& labelKey, const std::string& value) {
    // Each row is a copy of a row in the card itself. The copy is switched on explicitly, so the
    // template can stay hidden.
    const Ref<SceneObject> row = statsTextEntryTemplate->OwnerSceneObject().Clone(column);
    row->SetName(labelKey);
    row->SetActive(true);
    row->Get<ProfileStatsTextEntryView>()->Populate(GetLocalizedString(labelKey), value);
}

void PlayerProfileView::ListenToSocialProfile(bool isOn) {
    ToggleListener(isOn, SocialEvents::OnProfileLoaded, {this, &PlayerProfileView::OnSocialProfileLoaded});
    // After a failed load only the picture is set again, and the call sign from Populate stays.
    ToggleListener(isOn, SocialEvents::OnProfileLoadFailed, {this, &PlayerProfileView::ReloadOwnPicture});
}

void PlayerProfileView::OnSocialProfileLoaded() {
    callSignText->SetText(GameEngine::GetService<ISocialLogin>()->FirstName());
    ReloadOwnPicture();
}

// Reads the local player's stats instead of the profile given to Populate. That fits because the
// listeners are set only on his own card.
void PlayerProfileView::ReloadOwnPicture() { profileImage->Populate(CorvaneEngine::PlayerStats()->ProfileImageUrl()); }

Ref<PlayerProfilePopupView> PlayerProfilePopupView::Instantiate(const PlayerProfile& profile) {
    const auto popup = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<PlayerProfilePopupView>("PlayerProfilePopup");
    // No coins are passed here, so the default in the declaration decides whether the card shows
    // them.
    popup->profileView = Corvane::PlayerProfileView::CreateView(popup->profileContainer, profile);
    return popup;
}

// Can be called again, for example after the player has signed in: both containers are emptied
// before they are filled. The host must be set before Close is called, which uses it.
void LobbyProfileView::Populate(Ref<IProfileHost> homeView) {
    ownerHomeView = std::move(homeView);
    profileRoot->SetActive(true);
    profileRoot->RemoveAllChildren();
    PlayerProfileView::CreateView(profileRoot, *CorvaneEngine::PlayerStats()->PlayerStatsTO());

    facebookSignInView->RemoveAllChildren();
    // Without the sign-in service, or if the player isn't to be invited, the container stays
    // empty.
    if (auto* signIn = GameEngine::FindService<ISocialSignIn>(); signIn && BasePlayerProfileComponent::IsGuestInvited())
        signIn->ShowSignIn("SignInButton", {}, {}, facebookSignInView);
}

void LobbyProfileView::Close() { ownerHomeView->ClosePlayerProfile(); }

}
