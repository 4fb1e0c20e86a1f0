#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor::Pelmont {

// When it starts, writes the text of a localization key into the label of the same object, unless code writes that label.
class BaseLocalizedText : public Component {
public:
    bool IsValidComponent() override { return isDynamicText || manualTextPopulation || HasValidKey(); }

    bool IsDynamicText() const { return isDynamicText; }
    const std::string& LocalizationKey() const { return localizationKey; }
    // Whether the localization key exists. If not, that is logged.
    bool HasValidKey() const;

protected:
    void OnStart() override;

private:
    void Complain(std::string_view complaint) const;

    bool isDynamicText = false;
    bool manualTextPopulation = false;
    std::string localizationKey;

    FIELDS(BaseLocalizedText, Component, isDynamicText, manualTextPopulation, localizationKey)
};

}
