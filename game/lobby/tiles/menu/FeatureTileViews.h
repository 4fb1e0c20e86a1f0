#pragma once
#include "game/lobby/tiles/menu/MenuTileView.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class BlackjackLauncherView;
struct TournamentListing;

// The tile of the invitational tournament. It counts down to the start or the end, and leads to the results for some hours afterwards.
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

// The tile of blackjack. It opens the choice of tables, and can be a favourite like a machine.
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

// The tile that leads to the high-roller room. It says if there is a new machine.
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
