#include "framework/ui/text/RichTextComponent.h"

#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Pelmont {

void RichTextComponent::OnEnable() {
    if (TextMesh()) Label::TextChanged().Add({this, &RichTextComponent::ON_TEXT_CHANGED});
}

void RichTextComponent::OnDisable() { Label::TextChanged().Remove({this, &RichTextComponent::ON_TEXT_CHANGED}); }

Ref<Label> RichTextComponent::TextMesh() {
    if (!textMesh) textMesh = OwnerSceneObject().Get<Label>();
    return textMesh;
}

}
