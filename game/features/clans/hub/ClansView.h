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

// The clans' window. It shows one view at a time: one of the tabs for a member, and otherwise a step of founding or joining a clan.
class ClansView : public FeatureWindowView {
public:
    // Under this key, the device stores the id of the clan to which the player knows that he belongs. If he belongs to another one, the
    // lobby's button tells him that it has accepted him.
    static constexpr const char* KnownClan = "HomeBottomBarView.ClanAcceptTooltipSeen";

    void Populate(Ref<PlayerHomeView> lobby);
    // Opens the tab on which something is new, or else the one that was open last.
    void Refresh();
    // Opens the given page of the window, unless it is already open.
    void Display(ClanViewEnum view);
    void OnBannerDesignDone(std::string logo);
    void RefreshTabs();
    // Called when a clan has accepted the player. Shows the spinner until the clan's record has come.
    void AwaitClan();

    void OpenRankPopup();
    // Opens a member's profile. An admin also gets buttons there to promote, demote or remove him.
    void LoadPlayerProfile(const std::string& playerId) { Start(LoadingProfile(playerId)); }

    const Ref<PlayerHomeView>& HomeView() const { return homeView; }
    ClanViewEnum CurrentView() const { return currentViewEnum; }

    // What the player has entered for his new clan. Kept here while he switches between the form and the logo designer.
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
    Ref<Button> rankButton, backButton; // `backButton` leads to the choice between joining and founding a clan
    Ref<Image> pageWell, rankImage;
    Ref<ClansSearchBar> searchBar;
    float tabsHeight = 0; // height of the tabs; a view that hides them gets this space too

    FIELDS(ClansView, FeatureWindowView, mainTabButton, chatTabButton, eventsTabButton, tournamentTabButton, contentContainer, pageWell,
           tabsContainer, membersNotification, chatNotification, membersNotificationText, chatNotificationAnimator, pageAnimator,
           rankButton, backButton, rankImage, searchBar, tabsHeight)
};

}
