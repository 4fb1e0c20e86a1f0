#include "game/features/raids/machine/widgets/RaidFUE.h"

#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/raids/RaidsManager.h"

namespace Com::Velquor::Corvane {

// Says what three of a symbol pay, or if there is no symbol, what a spin without a match pays.
class RaidSymbolPayout : public BaseViewComponent {
protected:
    bool IsValidComponent() override { return !localizationKey.empty() && Base::IsValidComponent(); }
    void OnComponentReady() override {
        rewardText->SetText(
            Format(GetLocalizedString(localizationKey), FormatCount(RaidsManager::GetRewardAmountForSymbol(symbolReference))));
    }

private:
    Ref<Label> rewardText;
    std::string localizationKey, symbolReference;

    FIELDS(RaidSymbolPayout, BaseViewComponent, rewardText, localizationKey, symbolReference)
};

COMPONENT(RaidSymbolPayout)
COMPONENT(RaidFUE)

void RaidFUE::Populate() {
    AddTab(overviewTabButton, {this, [this] { Refresh(States::Overview); }});
    AddTab(symbolsTabButton, {this, [this] { Refresh(States::Symbols); }});
    continueButton->SetOnClick({this, [this] { Close(); }});
    ShowAsOpen(overviewTabButton);
    Refresh(States::Overview);
}

void RaidFUE::Refresh(States state) {
    overviewContent->SetActive(state == States::Overview);
    symbolsContent->SetActive(state == States::Symbols);
}

}
