/*
 * Greets the player with his coins and one button. If the loading screen is still visible, the
 * popup hides itself and reappears when that screen is gone. A click runs the caller's action and
 * then records the welcome.
 */
#include "game/firstuse/FUEPopupView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

COMPONENT(FUEPopupView)

void FUEPopupView::Populate(Delegate<void()> onClick) {
    GameEngine::LogEntry(GameTimeLogger::GetAllReports("FUEPopupView - Game Loaded"));
    PopupClickAction = std::move(onClick);
    letsGoButton->OnClick().Add({this, &FUEPopupView::OnPlayButtonClick});
    // The number doesn't count up. The player already has these coins, and might think that he gets them in addition.
    coinsText->SetText(FormatCount(CorvaneEngine::PlayerStats()->RegularCurrency()));
    // Everything is filled in by now, so a popup that has to wait needs only to be activated
    // later.
    if (!GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible()) return;
    OwnerSceneObject().SetActive(false);
    GameEngine::AddEventListener(BaseLoadingScreenEvent::OnHidden, {this, &FUEPopupView::OnLoadingScreenHidden});
}

void FUEPopupView::OnLoadingScreenHidden() { OwnerSceneObject().SetActive(true); }

void FUEPopupView::OnPlayButtonClick() {
    PopupClickAction();
    // If there is no analytics manager, the click still runs the action, and nothing is recorded.
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordWelcomeFUE();
}

}
