/*
 * Registers the toast for `LinkRefusalEvent` through the initializer of `isKnown`, whose factory
 * creates the view and hands it the event, or returns null if there is no view.
 */
#include "game/features/deeplinks/LinkRefusalToast.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/hud/topbar/NotificationKind.h"

namespace Com::Velquor::Corvane {

COMPONENT(LinkRefusalToast)

static const bool isKnown = NotificationKind::Register(
    {.eventTypes = {LinkRefusalEvent::ShowNotification},
     .createView = [](const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) -> Ref<BaseViewComponent> {
         const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<LinkRefusalToast>("LinkRefusalToast");
         return view ? view->ShowNotification(*Cast<LinkRefusalEvent>(event), std::move(onDisappear)) : nullptr;
     }});

// An event with the key "Abc" shows the texts "AbcTitle" and "AbcNote".
void LinkRefusalToast::Populate(const LinkRefusalEvent& event) {
    title->SetText(GetLocalizedString(event.Key + "Title"));
    message->SetText(GetLocalizedString(event.Key + "Note"));
}

}
