/*
 * Checks a localization key and, at the start, puts its text into the label once. IsValidComponent
 * and OnStart share the same key check, and each failure is logged with the names of the object
 * and its parent, so that it can be found in the scene.
 */
#include "framework/core/localization/BaseLocalizedText.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/localization/ILocalizationManager.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseLocalizedText)

bool BaseLocalizedText::HasValidKey() const {
    // Without a localization manager, as while the content is checked, every key is valid.
    const auto texts = GameEngine::LocalizationManager();
    if (localizationKey.empty()) Complain("does not have a Localization Key set.");
    else if (texts && !texts->HasString(localizationKey))
        Complain(Format("Localization Key {0} was not found in Localization manager.", localizationKey));
    else return true;
    return false;
}

void BaseLocalizedText::OnStart() {
    // The two flags are tested first, because HasValidKey would log an error for a label that
    // needs no key.
    if (isDynamicText || manualTextPopulation || !HasValidKey()) return;
    if (const auto label = OwnerSceneObject().Get<Label>()) label->SetText(GameEngine::GetLocalizedString(localizationKey));
    else Complain("expected a Text component but didn't find one.");
}

void BaseLocalizedText::Complain(std::string_view complaint) const {
    const auto parent = OwnerSceneObject().Parent();
    // An object without a parent is logged with an empty parent name.
    GameEngine::LogError("<color=fuchsia>BaseLocalizedText</color> on <color=aqua>{0} > {1}</color> {2}", parent ? parent->Name() : "",
                         OwnerSceneObject().Name(), complaint);
}

}
