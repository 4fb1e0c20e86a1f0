#include "game/hud/options/AudioSettingView.h"

#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(AudioSettingView)

void AudioSettingView::OnComponentReady() {
    if (toggle) toggle->OnValueChanged().Add({this, &AudioSettingView::ToggleChannel});
    if (!slider) return;
    slider->SetRange(BaseAudioManager::MinVolumeValue, BaseAudioManager::MaxVolumeValue);
    slider->OnValueChanged().Add({this, &AudioSettingView::SetChannelVolume});
}

void AudioSettingView::SyncAudioController() {
    if (toggle) toggle->SetIsOnWithoutNotify(!GameEngine::AudioManager()->IsChannelMuted(channel));
    if (slider) slider->SetValueWithoutNotify(GameEngine::AudioManager()->GetChannelVolume(channel));
}

float AudioSettingView::NormalizedVolume() const { return slider ? slider->NormalizedValue() : toggle->IsOn(); }

List<AudioChannelTypeEnum> AudioSettingView::Channels() const {
    using enum AudioChannelTypeEnum;
    if (channel == SFX) return {SFX, GamePlay, Narration, UI};
    return {channel};
}

void AudioSettingView::SetMuted(bool isMuted) {
    for (const AudioChannelTypeEnum each : Channels()) GameEngine::AudioManager()->ToggleChannelMute(isMuted, each);
}

void AudioSettingView::ToggleChannel(bool isOn) {
    AudioUtils::PlayToggleSound();
    SetMuted(!isOn);
    // If the volume is at its lowest, raises it, as the switch must not say ON while nothing can be heard.
    if (isOn && GameEngine::AudioManager()->GetChannelVolume(channel) <= BaseAudioManager::MuteVolumeValue) SetChannelVolume(0);
    SyncAudioController();
}

void AudioSettingView::SetChannelVolume(float decibels) {
    const auto audio = GameEngine::AudioManager();
    if (audio->IsChannelMuted(channel)) SetMuted(false);
    if (toggle) toggle->SetIsOnWithoutNotify(true);

    const bool isAtBottom = decibels - BaseAudioManager::MinVolumeValue < 0.1f;
    for (const AudioChannelTypeEnum each : Channels())
        audio->SetChannelVolume(each, isAtBottom ? BaseAudioManager::MuteVolumeValue : decibels);
}

}
