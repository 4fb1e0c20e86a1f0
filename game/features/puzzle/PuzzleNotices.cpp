#include "game/features/puzzle/PuzzleNotices.h"

#include "engine/animation/Animator.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/features/puzzle/PuzzleManager.h"
#include "game/features/puzzle/PuzzleSettings.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/notifications/LoadingToast.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

COMPONENT(PuzzleNotificationView)
COMPONENT(PuzzleNotificationBadgeView)

namespace {

const bool hasToast = NotificationKind::Register({.eventTypes = {PuzzleMilestoneEvent::ShowNotification},
                                                  .createView = PuzzleNotificationView::CreateView,
                                                  .findsOf = [](const IGameEvent&) {
                                                      return List<Find>{{"puzzleEmblem", 1, GameEngine::GetLocalizedString("PuzzleTitle")}};
                                                  }});

const WaitingCoins waitingMilestones(60, {.icon = "puzzleEmblem", .name = "PuzzleTitle", .window = "Puzzle", .find = [] {
                                              auto* puzzle = GameEngine::FindService<PuzzleManager>();
                                              return puzzle ? WaitingCoins::In(puzzle->RewardsToClaim()) : std::nullopt;
                                          }});

}

Ref<BaseViewComponent> PuzzleNotificationView::CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    return CreateToastOnceLoaded<PuzzleNotificationView>(GameSettings<PuzzleSettings>().PuzzleNotificationAssetId(), event,
                                                         std::move(onDisappear),
                                                         "Unable to load assets for Puzzle Notification View. AssetId: {0}");
}

void PuzzleNotificationView::Populate(const Event& event) {
    puzzleText->SetText(Format(GetLocalizedString("PuzzleNotificationDescription"), GetLocalizedString(event.PuzzleMilestoneVO->Title)));
}

void PuzzleNotificationBadgeView::OnComponentReady() {
    for (const char* event : {PuzzleGameEvent::PuzzleTOUpdated, PuzzleGameEvent::MilestoneClaimed, PuzzleGameEvent::PuzzlePiecePlaced,
                              PuzzleGameEvent::PuzzleEventEnded, BasePlayerStateEvent::OnStateUpdate})
        GameEngine::AddEventListener(event, {this, &PuzzleNotificationBadgeView::RefreshCount});
    RefreshCount();
}

void PuzzleNotificationBadgeView::RefreshCount() {
    if (!GameEngine::HasService<PuzzleManager>()) return notification->SetActive(false);
    if (!Puzzle().ActivePuzzleInfo()) return;
    const int count = (includeMilestones ? Puzzle().NumberOfUnclaimedMilestones() : 0) +
                      (includePuzzlePieces ? Puzzle().UnplacedPieceIndexes().Count() : 0);
    notification->SetActive(count > 0);
    text->SetText(FormatCount(count));
    if (std::exchange(lastCount, count) != count) animator->SetTriggerIfActive("Pop");
}

}
