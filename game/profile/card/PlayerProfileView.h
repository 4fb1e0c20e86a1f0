#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/profile/popup/BasePlayerProfileComponent.h"
#include "game/profile/popup/PlayerProfileButton.h"

// A small card with a player's profile. Only tests use it: in the game, the player sees the popup in game/profile/popup instead.
namespace Com::Velquor::Corvane {

namespace Backend {
struct PlayerStatsTO;
}
class IProfileHost;
class PlayerProfileImageView;

// One line of statistics: "Win rate: 28%".
class ProfileStatsTextEntryView : public BaseViewComponent {
public:
    void Populate(const std::string& title, const std::string& content);

private:
    Ref<Label> textfield;

    FIELDS(ProfileStatsTextEntryView, BaseViewComponent, textfield)
};

class PlayerProfileView : public BaseViewComponent {
public:
    // Shows a player's profile. Pass `coins` only for the player of this client, as nobody else's coins are known.
    static Ref<PlayerProfileView> CreateView(Ref<SceneObject> parent, const PlayerProfile& profile, std::int64_t coins = 0);
    static Ref<PlayerProfileView> CreateView(Ref<SceneObject> parent, const Backend::PlayerStatsTO& stats);

    void Populate(const PlayerProfile& profile, std::int64_t coins);
    void SetupButtons(const List<PlayerProfileButton::Params>& actions) { PlayerProfileButton::SetupButtons(buttons, actions); }

private:
    void CreateStatsEntry(const Ref<SceneObject>& column, const std::string& labelKey, const std::string& value);
    void ListenToSocialProfile(bool isOn);
    void OnSocialProfileLoaded();
    void ReloadOwnPicture();

    Ref<PlayerProfileImageView> profileImage;
    Ref<Label> callSignText, rankText, levelText, coinsText;
    Ref<SceneObject> coinsContainer, statsTopColumn, statsLeftColumn, statsRightColumn;
    Ref<ProfileStatsTextEntryView> statsTextEntryTemplate;
    List<Ref<PlayerProfileButton>> buttons;

    OPTIONAL(buttons)
    FIELDS(PlayerProfileView, BaseViewComponent, profileImage, callSignText, rankText, levelText, coinsContainer, coinsText, statsTopColumn,
           statsLeftColumn, statsRightColumn, statsTextEntryTemplate, buttons)
};

class PlayerProfilePopupView : public BaseWindowView {
public:
    static Ref<PlayerProfilePopupView> Instantiate(const PlayerProfile& profile);

    const Ref<Corvane::PlayerProfileView>& PlayerProfileView() const { return profileView; }

private:
    Ref<Corvane::PlayerProfileView> profileView;

    Ref<SceneObject> profileContainer;

    FIELDS(PlayerProfilePopupView, BaseWindowView, profileContainer)
};

// The player's own profile card in the lobby. `Close` leaves it to the lobby to remove the card.
class LobbyProfileView : public BaseWindowView {
public:
    void Populate(Ref<IProfileHost> homeView);
    void Close() override;

private:
    Ref<IProfileHost> ownerHomeView;

    Ref<SceneObject> profileRoot, facebookSignInView;

    FIELDS(LobbyProfileView, BaseWindowView, profileRoot, facebookSignInView)
};

}
