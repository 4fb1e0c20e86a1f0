#include "framework/ui/rendering/RenderingComponents.h"

#include "engine/core/Log.h"
#include "engine/core/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Camera.h"

namespace Com::Velquor::Pelmont {
namespace {

void LogInvalid(const Component& component) {
    Log::Error(Format("Invalid [{0}] on game object [{1}]", component.GetClass().Name(), component.OwnerSceneObject().Name()));
}

}

COMPONENT(OffScreenRenderingComponent)
COMPONENT(RendererSortingComponent)

OffScreenRenderingComponent::OffScreenRenderingComponent() = default;
OffScreenRenderingComponent::~OffScreenRenderingComponent() = default;

void OffScreenRenderingComponent::OnWake() {
    if (!targetCamera || !sourceRenderTexture || targetCamera->TargetTexture() != sourceRenderTexture) LogInvalid(*this);
}

void OffScreenRenderingComponent::OnDestroy() {
    if (!sourceRenderTexture) return;
    if (const Ref<Camera> camera = std::exchange(targetCamera, nullptr)) camera->SetTargetTexture(nullptr);
    if (sourceRenderTexture->IsOnDevice()) std::exchange(sourceRenderTexture, nullptr)->Release();
}

void RendererSortingComponent::OnWake() {
    if (!targetRenderer || layerName.empty()) return LogInvalid(*this);
    targetRenderer->SetSortingOrder(sortOrder);
    if (!includeChildren) return;
    for (const Ref<Graphic>& graphic : OwnerSceneObject().GetAllInChildren<Graphic>()) graphic->SetSortingOrder(sortOrder);
}

}
