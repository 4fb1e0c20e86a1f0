#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/clans/ClansEvent.h"

namespace Com::Velquor {
class Label;
class Template;
}

namespace Com::Velquor::Corvane {

class ClanLogoView;
class ClanRankView;
class ClansListView;

// The profile of any clan, with its members. A window that opens it must load the asset "ClansProfilePopupView" before.
class ClanProfilePopupView : public BaseWindowView {
public:
    // Makes the popup from its asset. Returns null if that isn't loaded.
    static Ref<ClanProfilePopupView> Instantiate();

    // Shows the clan and its members. `list` is the list of clans from which the player has opened this popup. A leaderboard passes none:
    // then he can't ask to join the clan, nor open its members' profiles, as the clans' window handles both.
    void Populate(const ClanBasicInfoTO& clan, Ref<ClansListView> list = {});
    void RefreshButtonState();

private:
    void OnClanMembersFetched(Ptr<ClansEvent> event);
    void OnSendRequestClicked();
    void OnJoinAnswered(Ptr<ClansEvent> reply);

    ClanBasicInfoTO clanTo;
    Ref<ClansListView> ownerClanList;

    Ref<Label> clanNameText, ownerNameText, createdDateText, sendRequestText;
    Ref<ClanLogoView> clanLogoView;
    Ref<ClanRankView> rankView;
    Ref<SceneObject> memberTileContainer;
    Ref<Button> sendRequestButton;
    Ptr<Template> memberTileTemplate;

    FIELDS(ClanProfilePopupView, BaseWindowView, clanNameText, ownerNameText, createdDateText, sendRequestText, clanLogoView, rankView,
           memberTileContainer, sendRequestButton, memberTileTemplate)
};

}
