/*
 * Attaches handlers to buttons and input fields so that setup code can run repeatedly, and tells
 * whether a label's text is dynamic.
 */
#pragma once
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/localization/BaseLocalizedText.h"

namespace Com::Velquor::Pelmont {

// Adds listeners to controls. Does nothing if the template has no such control, or if it already has this listener.
namespace ButtonExtensions {

inline void AddUniqueOnClickListener(const Ref<Button>& button, const Delegate<void()>& action) {
    if (!button) return;
    // Removing first keeps one entry: a second call with an equal action takes out the earlier one
    // before adding it again, so a click still runs it once.
    button->OnClick().Remove(action);
    button->OnClick().Add(action);
}

}

namespace RichTextExtensions {

// The validator is set rather than added to a list, so nothing has to be removed first.
inline void AddUniqueOnValidateInputListener(const Ref<InputField>& field, const InputField::Validator& validator) {
    if (field) field->SetValidator(validator);
}

inline void AddUniqueOnEndEditInputListener(const Ref<InputField>& field, const Delegate<void(const std::string&)>& handler) {
    if (!field) return;
    field->OnEndEdit().Remove(handler);
    field->OnEndEdit().Add(handler);
}

inline bool IsDynamicText(const Ref<Label>& label) {
    // The text binding is looked up on the label's own scene object. A missing label or binding
    // gives false.
    const auto binding = label ? label->OwnerSceneObject().Get<BaseLocalizedText>() : nullptr;
    return binding && binding->IsDynamicText();
}

}

}
