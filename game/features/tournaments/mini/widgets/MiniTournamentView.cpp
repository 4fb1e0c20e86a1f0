#include "game/features/tournaments/mini/widgets/MiniTournamentView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/ui/animation/TweenedNumber.h"
#include "game/features/tournaments/mini/widgets/MiniTournamentInfoView.h"
#include "game/profile/images/PlayerProfileUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(MiniTournamentEntryView)
COMPONENT(MiniTournamentView)

void MiniTournamentEntryView::OnComponentReady() {
    const auto write = [](std::int64_t score) {
        return Format(GetLocalizedString("MiniTournamentsCoins"), IntegerExtensions::FormatWithCommas(score, true, true, 1));
    };
    scoreTweener = Create<TweenedNumber>(scoreText, TweenedNumber::Formatter(this, write), 0);
}

void MiniTournamentEntryView::PopulateWithPlayer(const LeaderboardPlayerTO& player, const MiniTournamentDetailsTO& details) {
    Seat({.id = player.PlayerId,
          .title = IntegerExtensions::FormatOrdinal(player.Rank),
          .imageUrl = player.ProfileImageUrl(),
          .score = player.Score,
          .isSolo = true,
          .isPlayer = player.IsDisplayingMyData(),
          .isWinner = details.NumberOfWinners >= player.Rank});
}

void MiniTournamentEntryView::PopulateWithTeam(const Ptr<LeaderboardTeamTO>& team, const MiniTournamentDetailsTO& details) {
    Seat({.id = team->TeamName,
          .title = team->TeamName,
          .score = team->Score,
          .color = team->Color(),
          .isPlayer = team == details.MyTeamTO(),
          .isWinner = team == details.LeaderBoardTeamTOList.First()});
}

// Shows `next`, a player or a team, in this row of the standings. If another one was there before, the row first turns over.
void MiniTournamentEntryView::Seat(Occupant next) {
    const bool isNew = next.id != occupant.id;
    occupant = std::move(next);
    if (!isNew && !isTurning) return RefreshTile();
    isTurning = true;
    textContainer->SetActive(false);
    refreshAnimator->SetBool("Refresh", true);
}

void MiniTournamentEntryView::RefreshTile() {
    using SceneObjectExtensions::ToggleVisibilityForEach;
    isTurning = false;
    refreshAnimator->SetBool("Refresh", false);
    textContainer->SetActive(true);
    titleText->SetText(Format(GetLocalizedString("MiniTournamentsRank"), occupant.title));
    scoreTweener->TweenTo(occupant.score, 0.5f);
    if (portraitImage && !occupant.imageUrl.empty()) {
        PlayerProfileUtils::LoadProfileImage(occupant.imageUrl, portraitImage);
    } else if (portraitImage) {
        PlayerProfileUtils::CancelLoad(portraitImage);
        portraitImage->SetOverrideSprite(nullptr);
    }
    if (backgroundColorTint) backgroundColorTint->SetColor(occupant.color);
    ToggleVisibilityForEach(teamTransforms, !occupant.isSolo);
    ToggleVisibilityForEach(soloTransforms, occupant.isSolo);
    ToggleVisibilityForEach(isPlayerTransforms, occupant.isPlayer);
    ToggleVisibilityForEach(isWinnerTransforms, occupant.isWinner);
}

void MiniTournamentView::Populate(Ptr<MiniTournament> schedule, Ref<BaseSlotsHomeView> screen) {
    Base::Populate(std::move(schedule), std::move(screen));
    infoButton->SetOnClick({this, [this] { OpenInfo(MiniTournamentInfoView::RulesTab); }});
    prizeButton->SetOnClick({this, [this] { OpenInfo(MiniTournamentInfoView::PrizesTab); }});
    const auto write = [](std::int64_t pool) { return IntegerExtensions::FormatWithCommas(pool, true, true, 2); };
    prizePoolTweener = Create<TweenedNumber>(prizePoolAmountText, TweenedNumber::Formatter(this, write), 0);
}

void MiniTournamentView::ToggleCriticalContent(bool isOn) {
    infoButton->SetInteractable(isOn);
    prizeButton->SetInteractable(isOn);
    pollUpdatesEnabled = isOn;
    if (isOn && !IsWinSecret()) ShowLatest();
    TryPollingUpdate();
}

void MiniTournamentView::UpdateDetails(const Ptr<MiniTournamentDetailsTO>& details, bool) {
    // With these new standings, the next request for standings can wait.
    if (details->Id() == config->CurrentDetailsId()) PutOffPolling();
    if (displayedUpdate && displayedUpdate->Id() != details->Id())
        for (Ref<MiniTournamentEntryView>& tile : entryViews)
            if (tile) std::exchange(tile, {})->Destroy();
    displayedUpdate = details;
    if (config->TournamentType() == MiniTournamentTypeEnum::Team) ShowTeams(*details);
    else ShowPlayers(*details);
    prizePoolTweener->TweenTo(details->PoolSize, 1);
}

std::optional<LeaderboardPlayers> MiniTournamentView::PlayersToShow(const MiniTournamentDetailsTO& details) {
    const Ptr<LeaderboardPlayerTO> me = details.MyEntity;
    if (!me || me->Rank < Places) return details.TopThreePlayers;
    const Ptr<LeaderboardPlayerTO> toPass =
        details.PrevEntity && details.NumberOfWinners >= me->Rank ? details.PrevEntity : details.LowestRankedWinner;
    if (!toPass) return std::nullopt;
    return LeaderboardPlayers{details.TopThreePlayers.At(0), toPass, me};
}

void MiniTournamentView::ShowPlayers(const MiniTournamentDetailsTO& details) {
    winnerCountText->SetText(Format(GetLocalizedString("MiniTournamentsTopWinners"), details.NumberOfWinners));
    const std::optional<LeaderboardPlayers> players = PlayersToShow(details);
    if (!players) return GameEngine::LogWarning("Unexpected Dynamic Data. Found My Rank without Rank Above me");
    for (int place = 0; place < Places; ++place)
        if (const Ptr<LeaderboardPlayerTO> player = players->At(place)) TileAt(place).PopulateWithPlayer(*player, details);
}

void MiniTournamentView::ShowTeams(const MiniTournamentDetailsTO& details) {
    winnerCountText->SetText(GetLocalizedString("MiniTournamentsTopTeam"));
    for (int place = 0; place < Places; ++place)
        if (const Ptr<LeaderboardTeamTO> team = details.LeaderBoardTeamTOList.At(place)) TileAt(place).PopulateWithTeam(team, details);
}

MiniTournamentEntryView& MiniTournamentView::TileAt(int place) {
    if (!entryViews[place]) entryViews[place] = tileTemplate->Instantiate<MiniTournamentEntryView>(entryViewContainers[place]);
    return *entryViews[place];
}

void MiniTournamentView::OpenInfo(int tab) {
    if (latestUpdate) OpenPopup<MiniTournamentInfoView>("MiniTournamentInfoView")->Populate(*latestUpdate, tab);
}

}
