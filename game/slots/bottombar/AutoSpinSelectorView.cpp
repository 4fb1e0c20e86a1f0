#include "game/slots/bottombar/AutoSpinSelectorView.h"

#include "engine/platform/Input.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(AutoSpinSelectorButton)
COMPONENT(AutoSpinSelectorView)

void AutoSpinSelectorButton::OnComponentReady() { button->SetOnClick({this, &AutoSpinSelectorButton::OnButtonClick}); }

void AutoSpinSelectorButton::Populate(int count) {
    numberOfSpins = count;
    if (!isInfiniteButton) buttonText->SetText(ToText(count));
}

void AutoSpinSelectorButton::OnButtonClick() {
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnAutoSpinSeleced, Ref<AutoSpinSelectorButton>(this));
}

void AutoSpinSelectorView::Populate() {
    const List<int> counts = StringExtensions::StringToValueList<int>(GameSettings().AutoSpinNumberOfSpins());
    for (int i = 0; i < buttonsArr.Count(); ++i) {
        buttonsArr[i]->ToggleVisibility(counts.HasIndex(i));
        if (counts.HasIndex(i)) buttonsArr[i]->Populate(counts[i]);
    }
    if (infiniteSpinsButton) infiniteSpinsButton->Populate(BaseSlotsMachineView::EndlessSpins);
}

void AutoSpinSelectorView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    if (!isVisible) return GameEngine::RemoveOnUpdateListener({this, &AutoSpinSelectorView::OnFrameUpdate});
    numOfTouchRelease = 0;
    AudioUtils::PlayAudioClip(GameSettings().AutoSpinButtonSoundId());
    GameEngine::AddOnUpdateListener({this, &AutoSpinSelectorView::OnFrameUpdate});
}

// Closes the selector when the player lets go for the second time, as the first ends the press that has opened it. If he has tapped an
// AutoSpinSelectorButton, its click was handled earlier in this frame.
void AutoSpinSelectorView::OnFrameUpdate() {
    if (Input::WasPointerReleased() && ++numOfTouchRelease > 1) Hide();
}

}
