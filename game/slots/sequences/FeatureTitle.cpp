#include "game/slots/sequences/FeatureTitle.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"

namespace Com::Velquor::Corvane {

COMPONENT(FeatureTitle)

void FeatureTitle::Announce(const BaseSlotsMachineView& machine) {
    // Leaves the usual texts if the player hasn't bought this feature: if he has bought none, or if the bought one has won a further one.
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
