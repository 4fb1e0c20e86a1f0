/*
 * Declares the profile window, which passes one PlayerProfile on to five stat views and offers up
 * to three action buttons. Both ways of filling it end in the same override of Populate, since
 * stats from the server are first converted to a profile.
 */
#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/profile/popup/BasePlayerProfileComponent.h"
#include "game/profile/popup/PlayerProfileButton.h"

namespace Com::Velquor::Corvane {

namespace Backend {
struct PlayerStatsTO;
}
class BattleStatsView;
class CollectionChestStatsView;
class JourneyStatsView;
class PrimaryStatsView;
class TournamentStatsView;

class PlayerProfileViewV2 : public WindowOf<BasePlayerProfileComponent> {
public:
    // Creates the window that shows `profile`. Returns null if the window's asset is missing.
    static Ref<PlayerProfileViewV2> Instantiate(const Ptr<PlayerProfile>& profile);
    static Ptr<PlayerProfile> Convert(const Backend::PlayerStatsTO& stats);

    void Populate(const Ptr<PlayerProfile>& profile) override;
    void Populate(const Backend::PlayerStatsTO& stats) { Populate(Convert(stats)); }
    // Shows a button for each action. There is room for three.
    void SetupButtons(const List<PlayerProfileButton::Params>& actions);

protected:
    // The window is valid only with exactly three buttons, which is where the limit of
    // SetupButtons comes from.
    bool IsValidComponent() override { return Base::IsValidComponent() && buttons.Count() == 3; }

private:
    // On success this populates the window anew, which also hides the action buttons until
    // SetupButtons is called again.
    void OnSignIn(bool isSuccess);
    void ListenToWelcomeBack(bool isOn);
    void StepAside() { Hide(); }

    Ref<Label> nameTextField;
    Ref<PrimaryStatsView> primaryStatsView;
    Ref<CollectionChestStatsView> collectionChestStatsView;
    Ref<JourneyStatsView> journeyStatsView;
    Ref<BattleStatsView> battleStatsView;
    Ref<TournamentStatsView> tournamentStatsView;
    // Populate removes all children of facebookSignInView, so nothing permanent can be placed in
    // it.
    Ref<SceneObject> buttonsContainer, facebookSignInView;
    List<Ref<PlayerProfileButton>> buttons;

    FIELDS(PlayerProfileViewV2, WindowOf<BasePlayerProfileComponent>, nameTextField, primaryStatsView, collectionChestStatsView,
           journeyStatsView, battleStatsView, tournamentStatsView, buttonsContainer, facebookSignInView, buttons)
};

}
