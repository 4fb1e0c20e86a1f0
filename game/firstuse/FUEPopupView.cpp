#include "game/firstuse/FUEPopupView.h"

#include "engine/ui/controls/Button.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(FUEPopupView)

void FUEPopupView::Populate(Delegate<void()> onClick) {
    GameEngine::LogEntry(GameTimeLogger::GetAllReports("FUEPopupView - Game Loaded"));
    PopupClickAction = std::move(onClick);
    letsGoButton->OnClick().Add({this, &FUEPopupView::OnPlayButtonClick});
}

void FUEPopupView::OnPlayButtonClick() {
    PopupClickAction();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordWelcomeFUE();
}

}
