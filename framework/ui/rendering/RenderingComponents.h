#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {
class Camera;
class Graphic;
class RenderTexture;
}

namespace Com::Velquor::Pelmont {

// Owns the texture that a camera films into. Frees the texture's memory when this component is destroyed.
class OffScreenRenderingComponent : public Component {
public:
    OffScreenRenderingComponent();
    ~OffScreenRenderingComponent() override;

protected:
    void OnWake() override;
    void OnDestroy() override;

    Ref<Camera> targetCamera;
    Ptr<RenderTexture> sourceRenderTexture;

    FIELDS(OffScreenRenderingComponent, Component, targetCamera, sourceRenderTexture)
};

// Gives the graphic `targetRenderer` the sorting order `sortOrder`, and with `includeChildren` also all other graphics in this object.
// `layerName` mustn't be empty, but has no other effect.
class RendererSortingComponent : public Component {
protected:
    void OnWake() override;

private:
    Ref<Graphic> targetRenderer;
    std::string layerName;
    int sortOrder = 0;
    bool includeChildren = false;

    FIELDS(RendererSortingComponent, Component, targetRenderer, layerName, sortOrder, includeChildren)
};

}
