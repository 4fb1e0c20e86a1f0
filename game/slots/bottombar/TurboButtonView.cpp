#include "game/slots/bottombar/TurboButtonView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Taps.h"
#include "framework/core/GameEngine.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(TurboButtonView)

void TurboButtonView::OnComponentReady() { turboButton->SetOnClick({this, &TurboButtonView::OnTurboButtonClick}); }

void TurboButtonView::Populate(Delegate<void(bool)> onToggle, bool startsOn, bool mayBeUsed) {
    SetIsOn(startsOn);
    isAllowed = mayBeUsed;
    onToggleCallback = std::move(onToggle);
}

void TurboButtonView::SetIsOn(bool value) {
    isOn = value;
    onContainer->SetActive(isOn);
    offContainer->SetActive(!isOn);
    if (isAllowed) GameEngine::LocalPlayerDataManager()->SetBool(IsTurboModeKey, isOn);
}

void TurboButtonView::OnTurboButtonClick() {
    if (!isAllowed) return;
    Taps::Renew(turboButton->OwnerSceneObject());
    SetIsOn(!isOn);
    const auto& settings = GameSettings();
    AudioUtils::PlayAudioClip(isOn ? settings.TurboButtonOnSoundId() : settings.TurboButtonOffSoundId());
    onToggleCallback(isOn);
}

}
