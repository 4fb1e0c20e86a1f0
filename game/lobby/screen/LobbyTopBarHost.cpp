#include "game/lobby/screen/LobbyTopBarHost.h"

#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

COMPONENT(LobbyTopBarHost)

void LobbyTopBarHost::HoldToasts(bool isOn) {
    if (std::exchange(isHolding, isOn) == isOn) return;
    if (!isOn) TopBarView()->DisplayNextPendingNotification();
    else if (const Ref<NotificationView> toast = NotificationView::Latest()) toast->Destroy();
}

}
