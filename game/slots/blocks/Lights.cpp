#include "game/slots/blocks/Lights.h"

#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/services/audio/IAudioManager.h"

namespace Com::Velquor::Corvane {

void Lights::Add(const List<Ref<Animator>>& animators, Names triggers, Reach reach) {
    for (const auto& animator : animators) lights.Add({.animator = animator, .names = triggers, .reach = reach});
}

void Lights::Add(Ref<BaseSkeletonAnimationControllerComponent> skeleton, Names animations, bool loopsInSpin) {
    lights.Add({.skeleton = std::move(skeleton), .names = animations, .loopsInSpin = loopsInSpin});
}

void Lights::Show(MachineStates state) const {
    for (const Light& light : lights) {
        const char* name = light.names[std::size_t(state)];
        if (name && light.skeleton) light.skeleton->Play(name, {}, {}, light.loopsInSpin || state != MachineStates::Spin);
        if (!name || !light.animator) continue;
        if (light.reach == Reach::OnlyActive && !light.animator->OwnerSceneObject().IsActiveInHierarchy()) continue;
        // Resets the other triggers: if the state changes twice in one frame, only the later trigger may be set.
        for (const char* other : light.names)
            if (other) light.animator->ResetTrigger(other);
        light.animator->SetTrigger(name);
    }
}

void MusicDuck::Fade(const std::string& soundId, float volume, float seconds) {
    if (const auto sound = GameEngine::GetVO<IAudioManifestVO>(soundId))
        GameEngine::AudioManager()->ChangeClipVolume(soundId, volume * sound->Volume(), seconds);
}

void MusicDuck::Start() const {
    GameEngine::AudioManager()->Play(reelLoopId);
    Fade(reelLoopId, 0, 0);
}

void MusicDuck::OnSpinStarted() const {
    Fade(musicId, duckedVolume, musicFadeSeconds);
    Fade(reelLoopId, 1, loopFadeSeconds);
}

void MusicDuck::OnResultReady() const { Fade(reelLoopId, 0, loopFadeSeconds); }
void MusicDuck::OnReelsStopped() const { Fade(musicId, 1, musicFadeSeconds); }

void LitMachineView::OnComponentReady() {
    Base::OnComponentReady();
    lights.Add(animators);
}

void LitMachineView::OnPopulate() {
    Base::OnPopulate();
    SetMachineState(MachineStates::Idle);
}

void LitMachineView::StartBaseGameAudio() {
    Base::StartBaseGameAudio();
    if (reelLoopSetting.empty()) return;
    const auto number = [&](const char* name) { return GameSettings().Get<SettingKind::Float>(Title() + name); };
    duck = {.musicId = ActiveSlotsConfigVO()->AudioConfigVO()->MusicLoopId,
            .reelLoopId = OwnSetting(reelLoopSetting),
            .duckedVolume = number("BGMusicMinVol"),
            .musicFadeSeconds = number("BGMusicFadeDuration"),
            .loopFadeSeconds = number("SpinSoundFadeDuration")};
    duck->Start();
}

void LitMachineView::StartSpin() {
    if (duck) duck->OnSpinStarted();
    Base::StartSpin();
    SetMachineState(MachineStates::Spin);
}

void LitMachineView::SetReelsSpinData() {
    Base::SetReelsSpinData();
    if (duck) duck->OnResultReady();
}

void LitMachineView::OnAllReelsStopped() {
    if (duck) duck->OnReelsStopped();
    Base::OnAllReelsStopped();
    SetMachineState(HasWin() ? MachineStates::Win : MachineStates::Idle);
}

// Ends the lights of the last free spin's win, which must not go on in the base game.
void LitMachineView::SwitchToFeatureEnded() {
    SetMachineState(MachineStates::Idle);
    Base::SwitchToFeatureEnded();
}

void LitMachineView::SetMachineState(MachineStates state) {
    if (!AreLightsStill()) lights.Show(lightsState = state);
}

}
