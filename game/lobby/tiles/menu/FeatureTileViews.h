#pragma once
#include "game/lobby/tiles/menu/MenuTileView.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class BlackjackLauncherView;
struct TournamentListing;

// Counts down to the invitational tournament's start or end, and afterwards points to its results for some hours.
class InvitationalTileView : public MenuTileView, public ICullible {
public:
    void Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) override;
    void RefreshVisibility() override;

protected:
    void OnUpdate() override;

private:
    void PickTournament();

    Ptr<TournamentListing> displayedTournament;
    std::string_view shownHeaderKey;

    Ref<BaseCountdownTimer> invitationalTimer;
    Ref<SceneObject> statusTransform, visibilityTransform;
    Ref<Label> tournamentTimerHeader, tapForResultsText, tournamentTypeText;

    OPTIONAL(visibilityTransform, tournamentTypeText)
    FIELDS(InvitationalTileView, MenuTileView, invitationalTimer, statusTransform, visibilityTransform, tournamentTimerHeader,
           tapForResultsText, tournamentTypeText)
};

// Opens the choice of tables, which goes with it. Like a machine, it can be a favourite.
class BlackjackTileView : public MenuTileView {
public:
    void Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) override;
    void OnAutoOpen() override { OnTileButtonClicked(); }

protected:
    void OnComponentDestroyed() override;
    void OnTileButtonClicked() override;

private:
    void OnHeartClicked();

    Ref<BlackjackLauncherView> launcherView;

    Ptr<Template> launcherTemplate;
    Ref<Button> heartButton;
    Ref<SceneObject> heartTransform;

    FIELDS(BlackjackTileView, MenuTileView, launcherTemplate, heartButton, heartTransform)
};

// The door to the high-roller room, which tells when a new machine stands there.
class HighRollerTileView : public MenuTileView {
public:
    void Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) override;

protected:
    bool IsValidComponent() override;

private:
    Ref<SceneObject> headerContainer, infoContainer;

    FIELDS(HighRollerTileView, MenuTileView, headerContainer, infoContainer)
};

}
