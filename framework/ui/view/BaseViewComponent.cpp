#include "framework/ui/view/BaseViewComponent.h"

#include "engine/ui/graphics/Afterimage.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/localization/ILocalizationManager.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseViewComponent)

namespace {
bool HasEvents() { return GameEngine::HasService<IGameEventsManager>(); }

void LeaveAfterimage(const SceneObject& object) {
    if (const auto afterimage = object.Get<Afterimage>()) afterimage->Leave();
}

}

bool BaseViewComponent::IsVisible() const { return OwnerSceneObject().IsActiveInHierarchy(); }
void BaseViewComponent::Show() { ToggleVisibility(true); }

void BaseViewComponent::Hide(bool destroy) {
    ToggleVisibility(false);
    if (destroy) Destroy();
}

void BaseViewComponent::ToggleVisibility(bool isVisible) {
    if (!isVisible) LeaveAfterimage(OwnerSceneObject());
    OwnerSceneObject().SetActive(isVisible);
    OnVisibilityChanged(isVisible);
}

void BaseViewComponent::Destroy() {
    if (isDestroyed) return;
    LeaveAfterimage(OwnerSceneObject());
    DestroyViewsThatNeverWoke();
    OwnerSceneObject().Destroy();
}

std::string BaseViewComponent::GetLocalizedString(const std::string& key) { return GameEngine::GetLocalizedString(key); }
bool BaseViewComponent::HasLocalizedString(const std::string& key) { return GameEngine::LocalizationManager()->HasString(key); }

void BaseViewComponent::OnWake() {
    willAutoDestroy = true;
    if (!IsValidComponent()) {
        LogInvalidComponentError();
        if (HasEvents()) GameEngine::DispatchEvent(OnBaseViewValidationErrorEvent);
        return;
    }
    if (!(SdTransforms.IsEmpty() && HdTransforms.IsEmpty()) && HasEvents())
        GameEngine::AddEventListener(GameEngineEvent::OnDisplayDefinitionChangeEvent,
                                     {this, &BaseViewComponent::OnDisplayDefinitionChangeEvent});
    RefreshDisplayDefinition();
    OnComponentReady();
}

void BaseViewComponent::OnStart() { OnComponentStarted(); }

void BaseViewComponent::OnDestroy() {
    isDestroyed = true;
    // If a view above this one is being destroyed, too, it has already done this for all views inside it.
    const Ref<SceneObject> parent = OwnerSceneObject().Parent();
    const Ref<BaseViewComponent> around = parent ? parent->GetInParent<BaseViewComponent>() : nullptr;
    if (!around || !around->isDestroyed) DestroyViewsThatNeverWoke();
    RunDestroyedHook();
}

void BaseViewComponent::DestroyViewsThatNeverWoke() {
    for (const Ref<BaseViewComponent>& view : OwnerSceneObject().GetAllInChildren<BaseViewComponent>(Search::IncludeInactive))
        if (view && !std::exchange(view->willAutoDestroy, true)) view->RunDestroyedHook();
}

void BaseViewComponent::RunDestroyedHook() {
    if (!std::exchange(hasRunDestroyedHook, true)) Guarded([this] { OnComponentDestroyed(); });
}

void BaseViewComponent::ForceSdView() { ShowDefinition(true); }

void BaseViewComponent::ShowDefinition(bool isSd) {
    for (const Ref<SceneObject>& part : HdTransforms)
        if (part) part->SetActive(!isSd);
    for (const Ref<SceneObject>& part : SdTransforms)
        if (part) part->SetActive(isSd);
}

void BaseViewComponent::RefreshDisplayDefinition() {
    ShowDefinition(GameEngine::IsSdPerformance());
    // Only views that scale a canvas listen for a turned screen. If thousands of symbols and tiles listened too, registering would be slow.
    if (canvasScalerBehavior != CanvasScalerBehaviorEnum::AutoScale) return;
    RefreshCanvasScaler();
    if (HasEvents()) GameEngine::AddEventListener(BaseGameEvent::OnOrientationChanged, {this, &BaseViewComponent::RefreshCanvasScaler});
}

void BaseViewComponent::RefreshCanvasScaler() {
    if (canvasScaler) canvasScaler->SetReferenceResolution(Screen::ReferenceSize());
}

void BaseViewComponent::LogInvalidComponentError() const {
    GameEngine::LogError("Invalid component [{0}] on game object [{1}].  Please validate all required parameters are set.\n{2}",
                         GetClass().Name(), OwnerSceneObject().Name(), DescribeFields());
}

}
