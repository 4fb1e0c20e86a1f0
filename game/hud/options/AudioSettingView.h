#pragma once
#include "framework/services/audio/AudioChannelTypeEnum.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Slider;
class Toggle;
}

namespace Com::Velquor::Corvane {

// The switch and the volume for one kind of sound. A template may have only one of them. The channel SFX stands for all sounds except music
// and ambience.
class AudioSettingView : public BaseViewComponent {
public:
    // Makes the switch and the slider show the present volume of this kind of sound, without changing it.
    void SyncAudioController();
    // From 0 to 1. Without a slider it is either 0 or 1.
    float NormalizedVolume() const;

protected:
    bool IsValidComponent() override { return toggle || slider; }
    void OnComponentReady() override;

private:
    void ToggleChannel(bool isOn);
    void SetChannelVolume(float decibels);
    void SetMuted(bool isMuted);
    List<AudioChannelTypeEnum> Channels() const;

    AudioChannelTypeEnum channel = AudioChannelTypeEnum::SFX;
    Ref<Toggle> toggle;
    Ref<Slider> slider;

    OPTIONAL(toggle, slider)
    FIELDS(AudioSettingView, BaseViewComponent, channel, toggle, slider)
};

}
