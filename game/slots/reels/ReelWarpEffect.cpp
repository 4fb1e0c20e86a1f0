#include "game/slots/reels/ReelWarpEffect.h"

namespace Com::Velquor::Corvane {

COMPONENT(ReelWarpEffect)

bool ReelWarpEffect::IsValidComponent() { return SymbolImage() && _material && Base::IsValidComponent(); }

void ReelWarpEffect::ToggleVisibility(bool isVisible) {
    if (!isVisible) ResetMaterialToDefault();
    Base::ToggleVisibility(isVisible);
}

void ReelWarpEffect::AssignWarpMaterial() {
    if (!SymbolImage() || !_material) return;
    if (!ownMaterial) ownMaterial = _material->Copy();
    SymbolImage()->SetMaterial(ownMaterial);
    UpdateMaterialProperties();
}

void ReelWarpEffect::ResetMaterialToDefault() {
    if (const auto image = SymbolImage()) image->SetMaterial({});
}

void ReelWarpEffect::OnUpdate() {
    if (!OwnerSceneObject().HasTransformChanged()) return;
    UpdateMaterialProperties();
    OwnerSceneObject().ClearTransformChanged();
}

void ReelWarpEffect::UpdateMaterialProperties() {
    if (!ownMaterial) return;
    const auto corners = OwnerSceneObject().WorldCorners();
    ownMaterial->SetFloat(Material::EllipseSize, _EllipsSize);
    ownMaterial->SetVector(Material::SourceBottomLeft, {corners[0].x, corners[0].y, 0});
    ownMaterial->SetVector(Material::SourceTopRight, {corners[2].x, corners[2].y, 0});
}

}
