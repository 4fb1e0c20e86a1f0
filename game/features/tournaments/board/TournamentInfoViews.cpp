#include "game/features/tournaments/board/TournamentInfoViews.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(TournamentInfoRewardTile)
COMPONENT(TournamentInfoTimerView)
COMPONENT(BoardQuickInfoView)

void TournamentInfoRewardTile::Render(const List<Ref<TournamentInfoRewardTile>>& tiles, const Prizes& prizes, std::int64_t shortfall) {
    const int listed = prizes.byRank.Count();
    for (int i = 0; i + 1 < tiles.Count(); ++i) {
        tiles[i]->ToggleVisibility(i < listed);
        if (i < listed) tiles[i]->ShowPrize(prizes.byRank[i], shortfall, i + 1);
    }
    const bool hasRest = listed < prizes.numberOfWinners;
    tiles.Last()->ToggleVisibility(hasRest);
    if (hasRest) tiles.Last()->ShowPrize(prizes.ofTheRest, shortfall, listed + 1, prizes.numberOfWinners);
}

void TournamentInfoRewardTile::ShowPrize(std::int64_t amount, std::int64_t shortfall, int rankStart, int rankEnd) {
    using IntegerExtensions::FormatOrdinal;
    Populate(amount, 1, shortfall);
    rankText->SetText(
        rankEnd < 1 ? Format(GetLocalizedString("TournamentRank"), FormatOrdinal(rankStart, true))
                    : Format(GetLocalizedString("TournamentRemainderRanks"), FormatOrdinal(rankStart, true), FormatOrdinal(rankEnd, true)));
}

void TournamentInfoTimerView::Populate(const TimeWindow& tournamentTime) {
    time = tournamentTime;
    phase.reset();
    Show();
    OnUpdate();
}

void TournamentInfoTimerView::OnUpdate() {
    if (!time) return;
    if (const Phase now = time->HasEnded() ? Phase::Ended : time->HasStarted() ? Phase::Running : Phase::Waiting; now != phase)
        ShowPhase(now);
    const TimeSpan left = phase == Phase::Waiting ? time->TimeUntilStart() : time->TimeLeft();
    if (std::exchange(shownSeconds, left.WholeMilliseconds() / 1000) == left.WholeMilliseconds() / 1000) return;
    timerText->SetText(isRough ? TimeSpanExtensions::ToFriendlyString(left)
                               : IntegerExtensions::FormatTimeFromMilliSeconds(left.WholeMilliseconds(), false));
}

void TournamentInfoTimerView::ShowPhase(Phase value) {
    phase = value;
    titleText->SetText(GetLocalizedString(textPrefix + (value == Phase::Ended     ? "Ended"
                                                        : value == Phase::Running ? "EndsIn"
                                                                                  : "StartsIn")));
    timerText->OwnerSceneObject().SetActive(value != Phase::Ended);
    SceneObjectExtensions::ToggleVisibilityForEach(lights, value == Phase::Running);
}

void BoardQuickInfoView::Populate(const Info& info) {
    if (info.time) tournamentInfoTimerView->Populate(*info.time);
    else tournamentInfoTimerView->Hide();
    rulesButton->SetOnClick(info.onRules);
    rulesButton->SetInteractable(info.hasRules);
    previousButton->OwnerSceneObject().SetActive(info.isCurrent);
    previousButton->SetInteractable(info.hasPrevious);
    currentButton->OwnerSceneObject().SetActive(!info.isCurrent);
    for (const Ref<Button>& button : {previousButton, currentButton}) button->SetOnClick(info.onNavigate);
}

bool AreRulesDue(const char* flagKey, const TimeWindow& tournamentTime) {
    if (GameEngine::LocalPlayerDataManager()->GetBool(flagKey)) return false;
    GameEngine::LocalPlayerDataManager()->SetBool(flagKey, true);
    return !tournamentTime.HasEnded();
}

}
