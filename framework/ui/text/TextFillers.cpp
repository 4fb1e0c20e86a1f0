#include "framework/ui/text/TextFillers.h"

#include "engine/core/text/Regex.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"

#include <algorithm>

namespace Com::Velquor::Pelmont {

COMPONENT(LongTextMesh)
COMPONENT(RichTextMatch)
COMPONENT(TextSizeMatch)

bool LongTextMesh::IsValidComponent() { return firstTextField && !regex.empty() && Regex(regex).IsValid(); }

void LongTextMesh::OnComponentReady() {
    if (!clearTextOnReady) return;
    RemoveCopies();
    firstTextField->SetText("");
}

void LongTextMesh::SetText(std::string_view value) {
    if (value == fullText) return;
    fullText = value;
    if (!fullText.empty()) Rebuild();
}

void LongTextMesh::RemoveCopies() {
    SceneObjectExtensions::RemoveAllChildrenExcept(firstTextField->OwnerSceneObject().Parent(), {&firstTextField->OwnerSceneObject()});
}

void LongTextMesh::Rebuild() {
    RemoveCopies();
    const List<std::string> splitText = Regex(regex).Split(fullText);
    splitTextFields = {firstTextField};
    while (splitTextFields.Count() < splitText.Count()) {
        const Ref<SceneObject> copy = firstTextField->OwnerSceneObject().Clone();
        SceneObjectExtensions::SetParentAndResetTransform(copy, firstTextField->OwnerSceneObject().Parent());
        splitTextFields.Add(copy->Get<Label>());
    }
    for (int i = 0; i < splitText.Count(); ++i) splitTextFields[i]->SetText(splitText[i]);
}

void RichTextMatch::OnEnable() {
    Base::OnEnable();
    if (TextMesh() && targetText) ON_TEXT_CHANGED(targetText);
}

void RichTextMatch::ON_TEXT_CHANGED(Ref<Label> label) {
    if (label != targetText) return;
    TextMesh()->SetText(targetText->Text());
    TextMesh()->Rebuild();
}

// Gives all labels the smallest font size among them, whenever one has another size.
void TextSizeMatch::OnUpdate() {
    if (std::ranges::any_of(textList, [&](const Ref<Label>& label) { return label->FontSize() != matchedSize; })) UpdateScale();
}

void TextSizeMatch::UpdateScale() {
    matchedSize = 1000;
    for (const Ref<Label>& label : textList) matchedSize = std::min(matchedSize, label->FontSize());
    for (const Ref<Label>& label : textList) label->SetMaxFontSize(matchedSize);
}

}
