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

// Any clan's profile, with its members. A window that opens it loads its asset "ClansProfilePopupView" along.
class ClanProfilePopupView : public BaseWindowView {
public:
    // Empty when the asset is missing.
    static Ref<ClanProfilePopupView> Instantiate();

    // Only from the list of clans can the player ask to join, and open the members' profiles.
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
