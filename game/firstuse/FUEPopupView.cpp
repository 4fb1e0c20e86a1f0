#include "game/firstuse/FUEPopupView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/ui/animation/TweenUtils.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

COMPONENT(FUEPopupView)

namespace {

constexpr float CountingSeconds = 1.5f, SecondsUntilOpen = 0.3f;

}

void FUEPopupView::Populate(Delegate<void()> onClick) {
    GameEngine::LogEntry(GameTimeLogger::GetAllReports("FUEPopupView - Game Loaded"));
    PopupClickAction = std::move(onClick);
    letsGoButton->OnClick().Add({this, &FUEPopupView::OnPlayButtonClick});
    if (!GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible()) return CountCoins();
    OwnerSceneObject().SetActive(false);
    GameEngine::AddEventListener(BaseLoadingScreenEvent::OnHidden, {this, &FUEPopupView::OnLoadingScreenHidden});
}

void FUEPopupView::OnLoadingScreenHidden() {
    OwnerSceneObject().SetActive(true);
    CountCoins();
}

void FUEPopupView::CountCoins() {
    TweenUtils::TweenNumber(0, CorvaneEngine::PlayerStats()->RegularCurrency(), coinsText, CountingSeconds).Delay(SecondsUntilOpen);
}

void FUEPopupView::OnPlayButtonClick() {
    PopupClickAction();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordWelcomeFUE();
}

}
