/*
 * Holds the COMPONENT lines for the console's views, whose members the header defines.
 */
#include "framework/ui/debugging/BaseDebugConsoleView.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseDebugConsoleNotificationView)
COMPONENT(BaseLogParserView)
COMPONENT(BaseLogExecutorView)
COMPONENT(BaseMacrosView)
COMPONENT(BaseDebugConsoleView)

}
