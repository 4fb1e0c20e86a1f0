#pragma once
#include "engine/ui/graphics/Image.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Gives its image a material that makes whatever is behind the image bulge like a drum.
class ReelWarpEffect : public BaseViewComponent {
public:
    void ToggleVisibility(bool isVisible) override;
    void AssignWarpMaterial();
    void ResetMaterialToDefault();
    void UpdateMaterialProperties();

    bool IsValidComponent() override;

protected:
    void OnComponentReady() override { AssignWarpMaterial(); }
    void OnEnable() override { AssignWarpMaterial(); }
    void OnUpdate() override;
    void OnRectSizeChanged() override { UpdateMaterialProperties(); }

private:
    Ref<Image> SymbolImage() const { return OwnerSceneObject().Get<Image>(); }

    Ptr<Material> ownMaterial; // a copy of `_material` for this image alone, as it contains the image's position

    Ptr<Material> _material;
    float _EllipsSize = 0.5f;

    FIELDS(ReelWarpEffect, BaseViewComponent, _material, _EllipsSize)
};

}
