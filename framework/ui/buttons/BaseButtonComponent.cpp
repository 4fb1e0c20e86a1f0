/*
 * Links a button to its click sound and its labels. OnComponentReady collects the labels once and
 * listens for clicks, and a click goes through Play to the matching AudioUtils call. SetButtonText
 * works on that collected list, so a call before then writes nothing. Toggle swaps two sets of
 * graphics but keeps no state, so its caller has to remember which look is on.
 */
#include "framework/ui/buttons/BaseButtonComponent.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseButtonComponent)
COMPONENT(ToggleButton)

Ref<Velquor::Button> BaseButtonComponent::Button() const { return OwnerSceneObject().Get<Velquor::Button>(); }

bool BaseButtonComponent::IsValidComponent() {
    if (Button()) return Base::IsValidComponent();
    GameEngine::LogError("BaseButtonComponent must be added on a game object with Button component");
    return false;
}

void BaseButtonComponent::OnComponentReady() {
    texts = OwnerSceneObject().GetAllInChildren<Label>();
    // The choice is made once: a button whose sound is None at this moment gets no click listener.
    if (sound != ButtonSound::None) Button()->OnClick().Add({this, &BaseButtonComponent::OnButtonClick});
}

void BaseButtonComponent::SetButtonText(std::string_view text) {
    for (const Ref<Label>& label : texts)
        if (label) label->SetText(text);
}

void BaseButtonComponent::Play(ButtonSound sound) {
    switch (sound) {
    case ButtonSound::None: return;
    case ButtonSound::Button: return AudioUtils::PlayButtonSound();
    case ButtonSound::Toggle: return AudioUtils::PlayToggleSound();
    case ButtonSound::Next: return AudioUtils::PlayNextButtonSound();
    case ButtonSound::Close: return AudioUtils::PlayClosePopupSound();
    case ButtonSound::Happy: return AudioUtils::PlayHappyButtonSound();
    case ButtonSound::Sad: return AudioUtils::PlaySadButtonSound();
    }
}

void ToggleButton::Toggle(bool on) {
    for (const Ref<SceneObject>& graphic : activeGraphics) graphic->SetActive(on);
    for (const Ref<SceneObject>& graphic : inactiveGraphics) graphic->SetActive(!on);
}

}
