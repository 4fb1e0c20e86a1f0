/*
 * Builds the profile window and spreads one PlayerProfile over its stat views. Instantiate loads
 * the window and fills it at once; a successful sign-in later writes the new name and id into the
 * same profile and fills the window again. Populate therefore has to be repeatable, and it resets
 * the action buttons and the sign-in area before it fills them. Call SetupButtons after Populate,
 * as the reverse order hides the buttons again.
 */
#include "game/profile/popup/PlayerProfileViewV2.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/journey/JourneyContract.h"
#include "game/features/social/SocialContract.h"
#include "game/profile/popup/ProfileStatsViews.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerProfileViewV2)

Ref<PlayerProfileViewV2> PlayerProfileViewV2::Instantiate(const Ptr<PlayerProfile>& profile) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<PlayerProfileViewV2>("ProfilePopup_v2");
    if (view) view->Populate(profile);
    return view;
}

Ptr<PlayerProfile> PlayerProfileViewV2::Convert(const PlayerStatsTO& stats) { return Create<PlayerProfile>(PlayerProfile::Of(stats)); }

void PlayerProfileViewV2::Populate(const Ptr<PlayerProfile>& profile) {
    Base::Populate(profile);
    SetupButtons({});
    ListenToWelcomeBack(PrivateVisible());
    // Empties the container first, so that a repeated Populate doesn't leave an earlier sign-in
    // button in it.
    facebookSignInView->RemoveAllChildren();
    if (auto* signIn = GameEngine::FindService<ISocialSignIn>(); signIn && FacebookVisible())
        signIn->ShowSignIn("SignInButton", {this, &PlayerProfileViewV2::OnSignIn}, {}, facebookSignInView);

    nameTextField->SetText(profile->Callsign);
    primaryStatsView->Populate(profile);
    battleStatsView->Populate(profile);
    tournamentStatsView->Populate(profile->TournamentTrophy);
    journeyStatsView->Populate(*profile);
    if (PrivateVisible()) collectionChestStatsView->Populate(*profile);

    journeyStatsView->ToggleVisibility(GameEngine::HasService<IJourney>());
    // In the player's own profile, chests that he has already collected keep this part visible
    // even without the collections service. With neither service nor chests it is hidden.
    collectionChestStatsView->ToggleVisibility(PrivateVisible() &&
                                               (GameEngine::HasService<ICollections>() || !profile->CollectedChests.IsEmpty()));
}

void PlayerProfileViewV2::SetupButtons(const List<PlayerProfileButton::Params>& actions) {
    PlayerProfileButton::SetupButtons(buttons, actions);
    buttonsContainer->SetActive(!actions.IsEmpty());
}

void PlayerProfileViewV2::OnSignIn(bool isSuccess) {
    // Comes before the check of the result, so that the window is shown after a failed sign-in
    // too.
    Show();
    if (!isSuccess) return;
    const PlayerStatsTO& linked = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    // The shared profile is changed in place, and before Populate, which reads the name from it.
    playerProfile->Callsign = linked.CallSign;
    playerProfile->FacebookId = linked.FacebookId;
    Populate(playerProfile);
}

void PlayerProfileViewV2::ListenToWelcomeBack(bool isOn) {
    ToggleListener(isOn, SocialEvents::OnWelcomeBackPopup, {this, &PlayerProfileViewV2::StepAside});
    ToggleListener(isOn, SocialEvents::OnWelcomeBackPopupClose, {this, &BaseViewComponent::Show});
}

}
