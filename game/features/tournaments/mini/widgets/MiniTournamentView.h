#pragma once
#include "game/features/tournaments/mini/widgets/BaseMiniTournamentView.h"

namespace Com::Velquor {
class Animator;
class Image;
class Template;
}

namespace Com::Velquor::Pelmont {
class TweenedNumber;
}

namespace Com::Velquor::Corvane {

// One of the solo widget's three places. It turns over for a new occupant, and only counts for the same one.
class MiniTournamentEntryView : public BaseViewComponent {
public:
    void PopulateWithPlayer(const LeaderboardPlayerTO& player, const MiniTournamentDetailsTO& details, bool animate = true);
    void PopulateWithTeam(const Ptr<LeaderboardTeamTO>& team, const MiniTournamentDetailsTO& details, bool animate = true);
    void RefreshTile();

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    struct Occupant {
        std::string id, title, imageUrl;
        std::int64_t score = 0;
        Color color{0, 0, 0, 0};
        bool isSolo = false, isPlayer = false, isWinner = false;
    };

    void Seat(Occupant next, bool animate);

    Occupant occupant;
    bool isTurning = false;
    Ptr<TweenedNumber> scoreTweener;

    Ref<Label> titleText, scoreText;
    Ref<Animator> refreshAnimator;
    Ref<SceneObject> textContainer;
    Ref<Image> backgroundColorTint, portraitImage;
    List<Ref<SceneObject>> soloTransforms, teamTransforms, isPlayerTransforms, isWinnerTransforms;

    OPTIONAL(backgroundColorTint, portraitImage, soloTransforms, teamTransforms, isPlayerTransforms, isWinnerTransforms)
    CALLS(MiniTournamentEntryView, RefreshTile)
    FIELDS(MiniTournamentEntryView, BaseViewComponent, titleText, scoreText, refreshAnimator, textContainer, backgroundColorTint,
           portraitImage, soloTransforms, teamTransforms, isPlayerTransforms, isWinnerTransforms)
};

// The solo widget: the pool, the leader, whom the player has to pass, and himself.
class MiniTournamentView : public BaseMiniTournamentView {
public:
    static constexpr int Places = 3;

    // Who is shown in the places. Nothing for standings that lack a row.
    static std::optional<LeaderboardPlayers> PlayersToShow(const MiniTournamentDetailsTO& details);

    void Populate(Ptr<MiniTournament> schedule, Ref<BaseSlotsHomeView> screen) override;
    void ToggleCriticalContent(bool isOn) override;

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && entryViewContainers.Count() == Places; }
    void OnComponentDestroyed() override;
    void UpdateDetails(const Ptr<MiniTournamentDetailsTO>& details, bool playerContributed) override;

private:
    void ShowPlayers(const MiniTournamentDetailsTO& details);
    void ShowTeams(const MiniTournamentDetailsTO& details);
    MiniTournamentEntryView& TileAt(int place);
    void OpenInfo(int tab);

    std::array<Ref<MiniTournamentEntryView>, Places> entryViews;
    Ptr<TweenedNumber> prizePoolTweener;

    Ref<Button> infoButton, prizeButton;
    Ref<Label> prizePoolAmountText, winnerCountText;
    List<Ref<SceneObject>> entryViewContainers;
    Ptr<Template> tileTemplate;

    FIELDS(MiniTournamentView, BaseMiniTournamentView, infoButton, prizeButton, prizePoolAmountText, winnerCountText, entryViewContainers,
           tileTemplate)
};

}
