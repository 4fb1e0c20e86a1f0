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

// One of the three rows of a mini tournament's leaderboard. It turns over when another player or team takes its place.
class MiniTournamentEntryView : public BaseViewComponent {
public:
    void PopulateWithPlayer(const LeaderboardPlayerTO& player, const MiniTournamentDetailsTO& details);
    void PopulateWithTeam(const Ptr<LeaderboardTeamTO>& team, const MiniTournamentDetailsTO& details);
    void RefreshTile();

protected:
    void OnComponentReady() override;

private:
    struct Occupant {
        std::string id, title, imageUrl;
        std::int64_t score = 0;
        Color color{0, 0, 0, 0};
        bool isSolo = false, isPlayer = false, isWinner = false;
    };

    void Seat(Occupant next);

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

// The board of a mini tournament for single players: the prize pool, the leader, the player to overtake, and the player himself.
class MiniTournamentView : public BaseMiniTournamentView {
public:
    static constexpr int Places = 3;

    // The players in the three rows. Empty if `details` lacks one of them.
    static std::optional<LeaderboardPlayers> PlayersToShow(const MiniTournamentDetailsTO& details);

    void Populate(Ptr<MiniTournament> schedule, Ref<BaseSlotsHomeView> screen) override;
    void ToggleCriticalContent(bool isOn) override;

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && entryViewContainers.Count() == Places; }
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
