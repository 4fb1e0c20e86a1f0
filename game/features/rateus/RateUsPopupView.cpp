/*
 * Shows the rating popup and passes the player's answer on. `InstantiatePopup` creates it from an
 * asset that is already loaded, and `Populate` must follow, as it sets the callback and the button
 * handlers. Both buttons and `Close` end in `OnAnswer`, which hides the popup and then reports the
 * answer.
 */
#include "game/features/rateus/RateUsPopupView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/screens/UIEvents.h"

namespace Com::Velquor::Corvane {

COMPONENT(RateUsPopupView)

Ref<RateUsPopupView> RateUsPopupView::InstantiatePopup(const std::string& assetId) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (!assetId.empty() && assets->IsAssetLoaded(assetId))
        return assets->InstantiateComponentFromAvailableSources<RateUsPopupView>(assetId);
    GameEngine::LogWarning("Attempting to Instantiate Rate Us Popup, but asset {0} is not loaded.", assetId);
    return {};
}

void RateUsPopupView::Populate(Delegate<void(bool)> action) {
    LandscapeKeeper::Join(*this);
    popupClickAction = std::move(action);
    rateUsButton->SetOnClick({this, [this] { AudioUtils::PlayHappyButtonSound(), OnAnswer(true); }});
    maybeLaterButton->SetOnClick({this, [this] { AudioUtils::PlayButtonSound(), OnAnswer(false); }});
    // The text label is optional, so a popup asset may come without one.
    if (contentText) contentText->SetText(Format(GetLocalizedString("RateUsLeaveARating"), GetLocalizedString("RateUsPlayStore")));
}

void RateUsPopupView::OnAnswer(bool hasRated) {
    Hide(true);
    // The member is emptied before the call, so the popup no longer holds the callback while it
    // runs.
    std::exchange(popupClickAction, {})(hasRated);
}

// Announces that the popup has closed. The popup is always in landscape, so a portrait machine then turns the screen back.
void RateUsPopupView::OnComponentDestroyed() {
    // The popup may be destroyed when the events service isn't there, so its presence is tested
    // first.
    if (GameEngine::HasService<IGameEventsManager>()) GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
}

}
