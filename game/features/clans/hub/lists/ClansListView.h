#pragma once
#include "game/features/clans/ClansEvent.h"
#include "game/features/clans/hub/ClansView.h"

namespace Com::Velquor::Corvane {

class ClanLogoMiniView;
class ClanRankView;
class ClansListView;
class InfiniteScroll;

// A clan in the list. Its button lets the player join or ask to join, or says why he can't.
class ClansListTileView : public BaseViewComponent {
public:
    void Populate(Ref<ClansListView> list, Ptr<ClanBasicInfoTO> clan);
    void RefreshClanButtonState();

protected:
    void OnComponentReady() override;

private:
    void OnTileClick();

    Ref<ClansListView> ownerClanList;
    Ptr<ClanBasicInfoTO> clanInfoTo;

    Ref<Label> clanName, memberCount, actionButtonText;
    Ref<Button> tileButton, actionButton;
    Ref<ClanRankView> clanRankView;
    Ref<ClanLogoMiniView> clanLogoView;

    FIELDS(ClansListTileView, BaseViewComponent, clanName, memberCount, actionButtonText, tileButton, actionButton, clanRankView,
           clanLogoView)
};

// The clans that the player could join: the results of a search, or all clans. Further pages are fetched as he scrolls.
class ClansListView : public BaseViewComponent {
public:
    void Populate(Ref<ClansView> clansView);
    void RequestJoin(const std::string& clanId);
    // Updates the tiles, and tells the player if his request was refused. `ClanProfilePopupView` uses this for its own requests too.
    void OnJoinAnswered(Ptr<ClansEvent> reply);
    const Ref<ClansView>& Hub() const { return hub; }

private:
    void OnClansArrived(const Ptr<ClansEvent>& event);
    void OnPositionChanged(int position);
    Routine FetchingPage(int page);
    void RefreshTiles();

    Ref<ClansView> hub;
    List<Ptr<ClanBasicInfoTO>> cache;
    int nextPage = 0; // 0 if no further page follows
    Running fetching;

    Ref<InfiniteScroll> infiniteScroll;
    Ref<SceneObject> emptyNote, visibleAfterJoinFailed, visibleAfterRequestTimeout;

    FIELDS(ClansListView, BaseViewComponent, infiniteScroll, emptyNote, visibleAfterJoinFailed, visibleAfterRequestTimeout)
};

}
