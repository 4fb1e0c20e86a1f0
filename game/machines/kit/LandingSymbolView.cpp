#include "game/machines/kit/LandingSymbolView.h"

#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(LandingSymbolView)

void LandingSymbolView::Land(const std::string& soundId) {
    AudioUtils::PlayAudioClip(soundId);
    ToggleLanding(true);
    landingVFX->Play("Landing", {}, {this, [this] { ToggleLanding(false); }});
}

void LandingSymbolView::ToggleLanding(bool isOn) {
    if (!isOn) landingVFX->ClearCurrentOnAnimationCompleteCallback();
    landingVFX->ToggleVisibility(isOn);
    ToggleImage(!isOn);
}

void LandingSymbolView::OnReturnedToPool() {
    ToggleLanding(false);
    Base::OnReturnedToPool();
}

}
