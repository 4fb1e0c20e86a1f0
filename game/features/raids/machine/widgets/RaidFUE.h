#pragma once
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

// Explains the raids and what the symbols pay.
class RaidFUE : public FeatureWindowView {
public:
    void Populate();

private:
    enum class States { Overview, Symbols };

    void Refresh(States state);

    Ref<WindowTab> overviewTabButton, symbolsTabButton;
    Ref<SceneObject> overviewContent, symbolsContent;
    Ref<Button> continueButton;

    FIELDS(RaidFUE, FeatureWindowView, overviewTabButton, symbolsTabButton, overviewContent, symbolsContent, continueButton)
};

}
