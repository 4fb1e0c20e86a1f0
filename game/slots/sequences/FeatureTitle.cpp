#include "game/slots/sequences/FeatureTitle.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"

namespace Com::Velquor::Corvane {

COMPONENT(FeatureTitle)

void FeatureTitle::Announce(const BaseSlotsMachineView& machine) {
    // The usual texts stay if the player has won this feature and not bought it. If he has won it during a bought feature, CurrentSpin
    // isn't 0.
    if (!machine.IsHyperBonusActive() || machine.Data()->CurrentSpin > 0) return;
    Replace(OwnerSceneObject().Get<Label>(), GameEngine::GetLocalizedString(boughtKey));
    const auto& offer = machine.HyperBonusPopupView()->SelectedButton();
    const std::string gift = offer && saysGift ? offer->Gift() : "";
    if (captionText) Replace(captionText, gift.empty() ? GameEngine::GetLocalizedString("SequenceGoodLuck") : gift);
}

void FeatureTitle::Reset() {
    for (const auto& [label, text] : replaced) label->SetText(text);
    replaced.Clear();
}

void FeatureTitle::Replace(const Ref<Label>& label, std::string text) {
    replaced.Add({label, label->Text()});
    label->SetText(text);
}

}
