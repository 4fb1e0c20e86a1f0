#include "game/slots/reels/BaseReelAnticipationView.h"

#include "framework/core/GameEngine.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseReelAnticipationView)

float BaseReelAnticipationView::FadeDuration() { return GameSettings().AnticipationVFXDimmerFadeDuration(); }

void BaseReelAnticipationView::Populate(Ref<BaseReelView> reel) {
    ownerReel = std::move(reel);
    if (const auto color = Color::TryParse(ownerReel->ActiveController()->SlotsConfigVO()->AnticipationVFXDimmerColor))
        dimmer->SetColor(*color);
    dimmer->OwnerSceneObject().SetActive(false);
    vfxParent->SetActive(false);
    canvasGroup->SetAlpha(0);
}

void BaseReelAnticipationView::ToggleDrama(bool isOn) {
    dimmer->OwnerSceneObject().SetActive(false);
    // Moves the scatters from this view back to the reel, or they would fade out with the view.
    ownerReel->TransferAllScatters(false);
    // Darkens the other reels. For a reel of an extra window, WindowsMachineView::FollowDecision does so.
    if (const auto machine = ownerReel->OwnerMachineView(); isOn && machine->Reels().Contains(ownerReel))
        machine->DimOtherReels(ownerReel->ReelNumber());
    Fade(isOn, vfxParent);
}

void BaseReelAnticipationView::ToggleDimmer(bool isOn) {
    vfxParent->SetActive(false);
    Fade(isOn, &dimmer->OwnerSceneObject());
    if (!isOn || ownerReel->IsStopped()) ownerReel->TransferAllScatters(isOn);
}

void BaseReelAnticipationView::Fade(bool isOn, Ref<SceneObject> look) {
    if (isOn) {
        look->SetActive(true);
        Show();
    }
    OwnerSceneObject().SetAsLastSibling();
    KillTween();
    if (!isOn && canvasGroup->Alpha() == 0) return look->SetActive(false);
    currentTween = Tween::Fade(canvasGroup, isOn ? 1 : 0, FadeDuration());
    if (!isOn) currentTween.OnComplete({this, [look] { look->SetActive(false); }});
}

Ref<Canvas> BaseReelAnticipationView::SortingCanvas() const {
    const auto own = OwnerSceneObject().Get<Canvas>();
    return own ? own : vfxParent->Get<Canvas>();
}

int BaseReelAnticipationView::CanvasSortingOrder() const {
    const auto canvas = SortingCanvas();
    return canvas ? canvas->SortingOrder() : DEFAULT_CANVAS_SORTING_ORDER;
}

void BaseReelAnticipationView::SetCanvasSortingOrder(int sortingOrder) {
    if (const auto canvas = SortingCanvas()) canvas->SetSortingOrder(sortingOrder);
}

}
