#include "game/machines/kit/Lights.h"

#include "framework/services/audio/IAudioManager.h"

namespace Com::Velquor::Corvane {

void Lights::Add(const List<Ref<Animator>>& animators, Names triggers) {
    for (const auto& animator : animators) lights.Add({.animator = animator, .names = triggers});
}

void Lights::Add(Ref<BaseSkeletonAnimationControllerComponent> skeleton, Names animations, bool loopsInSpin) {
    lights.Add({.skeleton = std::move(skeleton), .names = animations, .loopsInSpin = loopsInSpin});
}

void Lights::Show(MachineStates state) const {
    for (const Light& light : lights) {
        const char* name = light.names[std::size_t(state)];
        if (name && light.skeleton) light.skeleton->Play(name, {}, {}, light.loopsInSpin || state != MachineStates::Spin);
        if (!name || !light.animator) continue;
        // Of two states in one frame, the later must be the one that stays.
        for (const char* other : light.names)
            if (other) light.animator->ResetTrigger(other);
        light.animator->SetTrigger(name);
    }
}

void MusicDuck::Start() const {
    GameEngine::AudioManager()->Play(reelLoopId);
    GameEngine::AudioManager()->ChangeClipVolume(reelLoopId, 0);
}

void MusicDuck::OnSpinStarted() const {
    GameEngine::AudioManager()->ChangeClipVolume(musicId, duckedVolume, musicFadeSeconds);
    GameEngine::AudioManager()->ChangeClipVolume(reelLoopId, 1, loopFadeSeconds);
}

void MusicDuck::OnResultReady() const { GameEngine::AudioManager()->ChangeClipVolume(reelLoopId, 0, loopFadeSeconds); }
void MusicDuck::OnReelsStopped() const { GameEngine::AudioManager()->ChangeClipVolume(musicId, 1, musicFadeSeconds); }

void LitMachineView::Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGame,
                              Ref<IFreeGameLogicController> freeGame, Ref<IBonusGameLogicController> bonusGame) {
    Base::Populate(homeView, baseGame, freeGame, bonusGame);
    SetMachineState(MachineStates::Idle);
}

void LitMachineView::StartSpin() {
    Base::StartSpin();
    SetMachineState(MachineStates::Spin);
}

void LitMachineView::OnAllReelsStopped() {
    Base::OnAllReelsStopped();
    // With nothing to show, the base may have started the next spin already.
    if (!IsSpinning()) SetMachineState(HasWin() ? MachineStates::Win : MachineStates::Idle);
}

void LitMachineView::SetMachineState(MachineStates state) { lights.Show(lightsState = state); }

}
