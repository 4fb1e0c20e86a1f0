#include "engine/animation/Animator.h"
#include "engine/core/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/tournaments/TournamentsSettings.h"
#include "game/features/tournaments/mini/widgets/BaseMiniTournamentView.h"
#include "game/features/tournaments/mini/widgets/TeamBadges.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// The row of one team, with its rank. The rows never change places.
class MiniTeamTournamentEntryView : public BaseViewComponent {
public:
    void Populate(Ref<BaseMiniTournamentView> owner, std::string name) { ownerView = std::move(owner), teamName = std::move(name); }

    void UpdateDetails(const MiniTournamentDetailsTO& details, bool playerContributed) {
        const Ptr<LeaderboardTeamTO> team = details.LeaderBoardTeamTOList.Find(
            [&](const Ptr<LeaderboardTeamTO>& each) { return each && Text::ToLower(each->TeamName) == teamName; });
        if (!team) return ResetDetails();
        if (std::exchange(latestRank, team->Rank) != team->Rank) positionTextAnimator->SetTrigger("Update");

        const std::int64_t full = details.TargetScore() != 0 ? details.TargetScore() : details.TopTeamScore();
        progressBar->SetProgress(full != 0 ? float(double(team->Score) / double(full)) : 0);
        scoreText->SetText(IntegerExtensions::FormatWithCommas(team->Score));

        const bool isMine = details.MyTeamTO() && details.MyTeam == team->TeamName;
        SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenAssignedTeam, isMine);
        if (!playerContributed || !isMine || !ownerView->Live()) return;
        for (const Ref<Animator>& animator : playerContributionAnimators) animator->SetTrigger("Pop");
        ownerView->ResetLatestPlayerContributed();
    }

    void ResetDetails() {
        latestRank = NoRank;
        progressBar->SetProgress(0);
        scoreText->SetText("0");
        positionText->SetText("-");
        SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenAssignedTeam, false);
    }

private:
    static constexpr std::int64_t NoRank = -1;

    void SwapData() {
        if (latestRank != NoRank) positionText->SetText(IntegerExtensions::FormatOrdinal(latestRank + 1, true));
    }

    Ref<BaseMiniTournamentView> ownerView;
    std::string teamName;
    std::int64_t latestRank = NoRank;

    Ref<Label> positionText, scoreText;
    Ref<Animator> positionTextAnimator;
    Ref<BaseProgressBar> progressBar;
    List<Ref<Animator>> playerContributionAnimators;
    List<Ref<SceneObject>> visibleWhenAssignedTeam;

    OPTIONAL(visibleWhenAssignedTeam)
    CALLS(MiniTeamTournamentEntryView, SwapData)
    FIELDS(MiniTeamTournamentEntryView, BaseViewComponent, positionText, positionTextAnimator, progressBar, scoreText,
           playerContributionAnimators, visibleWhenAssignedTeam)
};

// The board of team tournaments. Three teams compete to win the most coins. In some, the first team that reaches a goal wins at once.
// Afterwards the board shows the winner until the next cycle.
class MiniTeamTournamentView : public BaseMiniTournamentView {
public:
    void Populate(Ptr<MiniTournament> schedule, Ref<BaseSlotsHomeView> screen) override {
        Base::Populate(std::move(schedule), std::move(screen));
        infoButton->SetOnClick({this, &MiniTeamTournamentView::OnInfoClicked});
        for (int i = 0; i < entryViews.Count(); ++i) entryViews[i]->Populate(this, TeamBadges::Teams[i]);
    }

    bool Live() const override { return Base::Live() && !(displayedUpdate && displayedUpdate->IsAtTargetScore()); }
    void ToggleCriticalContent(bool isOn) override { infoButton->SetInteractable(isOn); }

private:
    bool IsValidComponent() override { return Base::IsValidComponent() && entryViews.Count() == std::ssize(TeamBadges::Teams); }

    void OnComponentDestroyed() override {
        if (infoView) infoView->Destroy();
    }

    void UpdateDetails(const Ptr<MiniTournamentDetailsTO>& details, bool playerContributed) override {
        for (const Ref<MiniTeamTournamentEntryView>& row : entryViews) row->UpdateDetails(*details, playerContributed);
        ShowTexts(details->PoolSize, details->TargetScore());
        displayedUpdate = details;
        ShowMyPart(*details);
        ShowResult(*details);
    }

    // When the mini tournament ends, requests the final standings, as other players may have scored since the last ones. Also asks for the
    // player's prize: if a team has reached the target score early, the backend announces prizes only at the scheduled end.
    void OnLiveChanged() override {
        if (Live()) return;
        MiniTournaments().RequestCurrentDetails(*config);
        if (displayedUpdate && displayedUpdate->MyCurrentWinnings() > 0) MiniTournaments().RequestWonMiniTournaments(displayedUpdate);
    }

    void ShowMyPart(const MiniTournamentDetailsTO& details) {
        const std::int64_t added = details.TeamRewards ? details.TeamRewards->MyScore : 0;
        addedText->SetText(added > 0 ? Format(GetLocalizedString("TeamTournamentAdded"), FormatCount(added)) : infoText->Text());
        const std::int64_t share = added > 0 ? details.TeamRewards->MyRewardAmount : 0;
        shareText->SetText(
            share > 0 ? Format(GetLocalizedString("TeamTournamentShare"), FormatCount(share, {.form = CountForm::Short, .decimals = 1}))
                      : "");
    }

    // Shows which team has won, once the tournament is over. The board can have several sizes, and only the first has room for this.
    void ShowResult(const MiniTournamentDetailsTO& details) {
        const bool isOver = !Live() && details.TopTeamScore() > 0 && HasFirstSize();
        result->SetActive(isOver);
        if (!isOver) return;
        TeamBadges::Show(details.LeaderBoardTeamTOList.First()->TeamName, winners, winnerText, "TeamTournamentWinner");
        const std::int64_t coins = details.MyCurrentWinnings(), place = details.MyPlace();
        resultMine->SetActive(place > 1);
        if (place > 1)
            TeamBadges::Show(details.MyTeam, mine, resultMineText, "TeamTournamentMyPlace", IntegerExtensions::FormatOrdinal(place));
        resultAddedText->SetText(place > 0 ? addedText->Text() : GetLocalizedString("TeamTournamentJoin"));
        resultLight->SetActive(coins > 0);
        resultShare->SetActive(coins > 0);
        resultShareText->SetText("+" + FormatCount(coins));
        nextRace->UpdateTimer(config->NextStartTime());
    }

    void ResetDetails() override {
        for (const Ref<MiniTeamTournamentEntryView>& row : entryViews) row->ResetDetails();
        ShowTexts(0, config->Config().TargetScore);
        displayedUpdate = nullptr;
        addedText->SetText(infoText->Text());
        shareText->SetText("");
        result->SetActive(false);
    }

    void ShowTexts(std::int64_t pool, std::int64_t goal) {
        prizeAmountText->SetText(IntegerExtensions::FormatWithCommas(pool, true, false, 1));
        goalAmountText->SetText(IntegerExtensions::FormatWithCommas(goal, true, false, 1));
        SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenHasGoal, goal != 0);

        const bool hasGoal = config->Config().TargetScore != 0;
        const Ptr<GameLauncherVO> game = GameEngine::GetConfigController<GamesLauncherConfigController>()->GetByCasinoGame(
            slotsHomeView->SlotMachineView()->ActiveSlotsConfigVO()->CasinoGamesEnum());
        titleText->SetText(Format(GetLocalizedString(hasGoal ? "TeamTournamentTargetTitle" : "TeamTournamentTimedTitle"),
                                  game ? Text::ToUpper(GetLocalizedString(game->Title)) : ""));
        infoText->SetText(GetLocalizedString(hasGoal ? "TeamTournamentTargetDescription" : "TeamTournamentTimedDescription"));
        prizeText->SetText(GetLocalizedString(hasGoal ? "TeamTournamentPrize" : "TeamTournamentPrizePool"));
    }

    void OnInfoClicked() {
        infoView = OpenPopup<BaseFeatureFUEPopupView>("TeamTournamentFeaturePopupView");
        infoView->Populate(GameSettings<TournamentsSettings>().MiniTeamTournamentFUEKey(), {});
    }

    Ref<BaseFeatureFUEPopupView> infoView;

    Ref<Label> titleText, infoText, goalAmountText, prizeText, prizeAmountText;
    Ref<Button> infoButton;
    List<Ref<MiniTeamTournamentEntryView>> entryViews;
    List<Ref<SceneObject>> visibleWhenHasGoal;
    Ref<Label> addedText, shareText, winnerText, resultMineText, resultAddedText, resultShareText;
    Ref<SceneObject> result, resultLight, resultMine, resultShare;
    List<Ref<SceneObject>> winners, mine; // each has the badges of all teams, in the order of `TeamBadges::Teams`, and shows one of them
    Ref<BaseCountdownTimer> nextRace;

    OPTIONAL(visibleWhenHasGoal)
    FIELDS(MiniTeamTournamentView, BaseMiniTournamentView, titleText, infoText, goalAmountText, prizeText, prizeAmountText, infoButton,
           entryViews, visibleWhenHasGoal, addedText, shareText, winnerText, resultMineText, resultAddedText, resultShareText, result,
           resultLight, resultMine, resultShare, winners, mine, nextRace)
};

COMPONENT(MiniTeamTournamentEntryView)
COMPONENT(MiniTeamTournamentView)

}
