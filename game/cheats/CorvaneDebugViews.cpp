/*
 * Lists the console's views as components and prepares the view that steps through logged spins.
 */
#include "game/cheats/CorvaneDebugViews.h"

namespace Com::Velquor::Corvane {

COMPONENT(CorvaneDebugConsoleView)
COMPONENT(CorvaneLogParserView)
COMPONENT(CorvaneSlotLogExecutorView)
COMPONENT(MacroButtonView)
COMPONENT(MacrosListView)
COMPONENT(MacrosNewMacroView)
COMPONENT(MacrosRecodringProgressView)
COMPONENT(MacrosPlayingView)
COMPONENT(MacrosPlaybackEndView)
COMPONENT(MacrosView)
COMPONENT(CheatSymbolAnimationView)

void CorvaneSlotLogExecutorView::Populate(Ref<BaseLogParserView> owner) {
    OwnerParserView = Cast<CorvaneLogParserView>(owner);
    currentLogIndex = 0;
    Show();
    // Drops the handlers of an earlier log. Populate attaches no new one, so a handler for
    // `executeButton` must be added after this call.
    executeButton->OnClick().Clear();
    skipButton->SetOnClick({this, &CorvaneSlotLogExecutorView::OnSkipClick});
}

}
