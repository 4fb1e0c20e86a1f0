/*
 * Shows what stands beside a leaderboard: prizes by rank, a countdown that moves on from phase to
 * phase, and buttons for the rules and for another tournament. Prize tiles share a record of when
 * each amount began to count, so what they show first depends on the frame as well as on the data.
 * A stored flag decides whether the rules open unasked.
 */
#include "game/features/tournaments/board/TournamentInfoViews.h"

#include "engine/core/FrameLoop.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/ui/timers/CountdownTimers.h"

#include <map>

namespace Com::Velquor::Corvane {

COMPONENT(TournamentInfoRewardTile)
COMPONENT(TournamentInfoTimerView)
COMPONENT(BoardQuickInfoView)

// On some pages the prizes of a tournament count up. This remembers in which frame each amount began to do so, so that it doesn't begin
// anew when another page shows it.
static class PrizeLooks final : public FrameSystem {
public:
    PrizeLooks() : FrameSystem(FramePhase::Cleanup) {}

    std::int64_t FramesSinceFirst(std::int64_t prize) {
        // `try_emplace` keeps an entry that is already there, so the first call for an amount
        // gives 0 and later ones the frames since then. The key is the amount itself, so tiles
        // with equal prizes share one start.
        return Clock::Frame() - firstFrames.try_emplace(prize, Clock::Frame()).first->second;
    }
    void Reset() override { firstFrames.clear(); }

private:
    std::map<std::int64_t, std::int64_t> firstFrames;
} looks;

void TournamentInfoRewardTile::Render(const List<Ref<TournamentInfoRewardTile>>& tiles, const Prizes& prizes, std::int64_t shortfall) {
    const int listed = prizes.byRank.Count();
    // The last tile is kept for the rest, so there must be at least one tile. With 4 tiles, 3
    // prizes by rank and 10 winners, the loop fills three tiles and the last one shows ranks 4 to
    // 10.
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
    // If `CoinsPerFrame` were 10, a shortfall of 500 would be down to 300 after 20 frames, and 0
    // from frame 50 on.
    Populate(amount, 1, std::max<std::int64_t>(0, shortfall - looks.FramesSinceFirst(amount) * CoinsPerFrame));
    rankText->SetText(
        rankEnd < 1 ? Format(GetLocalizedString("TournamentRank"), FormatOrdinal(rankStart, true))
                    : Format(GetLocalizedString("TournamentRemainderRanks"), FormatOrdinal(rankStart, true), FormatOrdinal(rankEnd, true)));
}

void TournamentInfoTimerView::Populate(const TimeWindow& tournamentTime) {
    time = tournamentTime;
    Show();
    ShowPhase();
}

void TournamentInfoTimerView::ShowPhase() {
    // An ended tournament has also started, so the title tests the end first. The timer gets this
    // method as its callback, which moves the view to the next phase. After the end no new
    // countdown is set.
    const bool hasStarted = time.HasStarted(), hasEnded = time.HasEnded();
    titleText->SetText(GetLocalizedString(textPrefix + (hasEnded ? "Ended" : hasStarted ? "EndsIn" : "StartsIn")));
    SceneObjectExtensions::ToggleVisibilityForEach(lights, hasStarted && !hasEnded);
    timerText->ToggleVisibility(!hasEnded);
    if (!hasEnded) timerText->Populate(hasStarted ? time.end : time.start, {this, &TournamentInfoTimerView::ShowPhase});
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
    // The flag is set before the end is checked, so a first call after the tournament's end uses
    // it up, and later calls with this key return false as well.
    GameEngine::LocalPlayerDataManager()->SetBool(flagKey, true);
    return !tournamentTime.HasEnded();
}

}
