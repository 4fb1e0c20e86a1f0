/*
 * Shows a toast while a tapped link waits for the lobby. `CreateView` and `LeaveOnceFollowed` both
 * ask `IsWaiting`, which reads the state that `DeeplinkListener` and `DeepLinksManager` keep, so
 * no event is needed to make the toast go away.
 */
#include "game/features/deeplinks/LinkToast.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/deeplinks/DeepLinksManager.h"
#include "game/features/deeplinks/DeeplinkListener.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/notifications/LoadingToast.h"

namespace Com::Velquor::Corvane {

COMPONENT(LinkToast)

static const bool isKnown =
    NotificationKind::Register({.eventTypes = {LinkWaitsEvent::ShowNotification}, .createView = LinkToast::CreateView, .answersTap = true});

bool LinkToast::IsWaiting(bool isInvitation) {
    const auto* gifts = GameEngine::FindService<DeepLinksManager>();
    // Without a `DeepLinksManager` no gift counts as waiting. Ids that are being verified don't
    // count either.
    return isInvitation ? DeeplinkListener::Waiting().AutoOpenInvitational : gifts && gifts->IsAnyWaiting();
}

Ref<BaseViewComponent> LinkToast::CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    const LinkWaitsEvent& link = *Cast<LinkWaitsEvent>(event);
    // The link may have been followed since the event was sent.
    if (!IsWaiting(link.IsInvitation)) return {};
    return CreateToast<LinkToast>("LinkToast", link, std::move(onDisappear));
}

void LinkToast::Populate(const LinkWaitsEvent& event) {
    const std::string key = event.IsInvitation ? "InvitationWaits" : "GiftWaits";
    ImageExtension::LoadSprite(icon, event.IsInvitation ? "iconCrown" : "iconGift");
    title->SetText(GetLocalizedString(key + "Title"));
    message->SetText(GetLocalizedString(key + "Note"));
    Start(LeaveOnceFollowed(event.IsInvitation));
}

// Looks again in every frame. Another waiting link of the same kind keeps the toast up, as only
// the kind is checked.
Routine LinkToast::LeaveOnceFollowed(bool isInvitation) {
    while (IsWaiting(isInvitation)) co_await NextFrame{};
    DismissNotification();
}

}
