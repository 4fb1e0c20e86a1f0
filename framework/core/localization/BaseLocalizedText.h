#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor::Pelmont {

// Gives the label beside it the text of a localization key when it starts, unless the label is marked as written by code.
class BaseLocalizedText : public Component {
public:
    bool IsValidComponent() override { return isDynamicText || manualTextPopulation || HasValidKey(); }

    bool IsDynamicText() const { return isDynamicText; }
    const std::string& LocalizationKey() const { return localizationKey; }
    // False if the key is missing or unknown, which is logged.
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
