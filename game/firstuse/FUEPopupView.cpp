#include "game/firstuse/FUEPopupView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/ui/animation/TweenUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

COMPONENT(FUEPopupView)

namespace {

constexpr float CountingSeconds = 1.5f, SecondsUntilSeen = 0.4f; // behind the loading screen

}

void FUEPopupView::Populate(Delegate<void()> onClick) {
    GameEngine::LogEntry(GameTimeLogger::GetAllReports("FUEPopupView - Game Loaded"));
    PopupClickAction = std::move(onClick);
    letsGoButton->OnClick().Add({this, &FUEPopupView::OnPlayButtonClick});
    TweenUtils::TweenNumber(0, CorvaneEngine::PlayerStats()->RegularCurrency(), coinsText, CountingSeconds).Delay(SecondsUntilSeen);
}

void FUEPopupView::OnPlayButtonClick() {
    PopupClickAction();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordWelcomeFUE();
}

}
