/*
 * Shows a toast when a `RaidsAttackedEvent` comes. Static initialization registers `CreateView`
 * for that event type, so no other code has to call this file. `CreateView` asks for the asset
 * named in the settings, and `Populate` turns the event's message into the toast's three texts.
 */
#include "game/features/raids/lobby/RaidsAttackedNotificationView.h"

#include "framework/core/extensions/IntegerExtensions.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/notifications/LoadingToast.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(RaidsAttackedNotificationView)

static const bool isToastKnown = NotificationKind::Register(
    {.eventTypes = {RaidsAttackedEvent::RaidsAttacked}, .createView = RaidsAttackedNotificationView::CreateView});

Ref<BaseViewComponent> RaidsAttackedNotificationView::CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onNotificationDisappear) {
    return CreateToastOnceLoaded<RaidsAttackedNotificationView>(GameSettings<RaidsSettings>().RaidsAttackedNotificationAssetId(), event,
                                                                std::move(onNotificationDisappear),
                                                                "Failed to load the raid's notification [{0}]");
}

void RaidsAttackedNotificationView::Populate(const Event& event) {
    userNameText->SetText(event.Message->attackerName);
    // This is the change of the player's stash, so a loss is negative and the tests below compare
    // with 0. For -1500 the toast has the ordinary message and an amount. For 0 it has the "in
    // vain" message, and the amount's label is emptied.
    const std::int64_t stolen = event.Message->coinsStolen;
    message->SetText(GetLocalizedString(stolen == 0 ? "RaidsAttackedInVain" : "RaidsAttackedMessage"));
    amountText->SetText(stolen == 0 ? "" : IntegerExtensions::FormatWithCommas(stolen, true));
}

}
