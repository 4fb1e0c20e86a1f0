#pragma once
#include "game/features/clans/hub/ClanHubTab.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor {
class Animator;
class Image;
}

namespace Com::Velquor::Corvane {

class ClansSearchBar;
class PlayerHomeView;
class PlayerProfileViewV2;
struct ClansEvent;

// The clans' window. It shows one view at a time: for a member one of his tabs, for anybody else a step of founding or joining a clan.
class ClansView : public FeatureWindowView {
public:
    // The local entry with the id of the clan that he knows to be in. The lobby's button welcomes him to any other.
    static constexpr const char* KnownClan = "HomeBottomBarView.ClanAcceptTooltipSeen";

    void Populate(Ref<PlayerHomeView> lobby);
    // Shows what is new, or else the tab that was open last.
    void Refresh();
    // Does nothing when that view is shown.
    void Display(ClanViewEnum view);
    void OnBannerDesignDone(std::string logo);
    void RefreshTabs();
    // The player has been accepted: the spinner turns until the clan's record is there.
    void AwaitClan();

    void OpenRankPopup();
    // For an admin the profile has the buttons that promote, demote and kick.
    void LoadPlayerProfile(const std::string& playerId) { Start(LoadingProfile(playerId)); }

    const Ref<PlayerHomeView>& HomeView() const { return homeView; }
    ClanViewEnum CurrentView() const { return currentViewEnum; }

    // What the founder has chosen so far, while he goes between the form and the designer.
    std::string PendingBannerString, PendingClanName;
    bool PendingAutoAccept = true;

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override { CloseProfile(); }

private:
    enum class ConfirmationActionTypeEnum { Promote, Kick, Demote };

    Dictionary<ClanViewEnum, Ref<WindowTab>> Tabs() const;
    void PopulateNewView(ClanViewEnum view);
    void MakeSubView();
    void CelebrateLevelUp();
    void UpdateRankImage();
    Routine AwaitingClan();

    void OnChatMessage();
    void OnClanToUpdate();
    void OnKicked(const ClansEvent& event);
    void OnClanQuestDataReceived();

    Routine LoadingProfile(std::string playerId);
    void ShowMemberActionConfirmationPopup(ConfirmationActionTypeEnum action, const std::string& playerId);
    void ActOnMember(ConfirmationActionTypeEnum action, const std::string& playerId);
    void OnPlayerActionComplete();
    void CloseProfile();

    Ref<PlayerHomeView> homeView;
    ClanViewEnum currentViewEnum = ClanViewEnum::NoClan;
    Ref<BaseViewComponent> subView;
    Ref<PlayerProfileViewV2> playerProfileView;
    Running awaitingClan;

    Ref<WindowTab> mainTabButton, chatTabButton, eventsTabButton, tournamentTabButton;
    Ref<SceneObject> contentContainer, tabsContainer, membersNotification, chatNotification;
    Ref<Label> membersNotificationText;
    Ref<Animator> chatNotificationAnimator, pageAnimator;
    Ref<Button> rankButton, backButton; // to the choice between joining and founding
    Ref<Image> pageWell, rankImage;
    Ref<ClansSearchBar> searchBar;
    float tabsHeight = 0; // a view with neither tabs nor search bar takes their room

    FIELDS(ClansView, FeatureWindowView, mainTabButton, chatTabButton, eventsTabButton, tournamentTabButton, contentContainer, pageWell,
           tabsContainer, membersNotification, chatNotification, membersNotificationText, chatNotificationAnimator, pageAnimator,
           rankButton, backButton, rankImage, searchBar, tabsHeight)
};

}
